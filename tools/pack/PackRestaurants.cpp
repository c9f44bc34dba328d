/*
 * Gathers what was made for each restaurant into an archive and writes its version into the tables
 * that name it. Package reads levels, screens, atlases and sounds from the output, so PackData,
 * PackCopies, PackArt and PackSounds have to run before PackRestaurants. WriteArchive compares a
 * digest of the content with the one noted beside the archive, and only a difference or a missing
 * archive brings a new version. The tables are read from their plain sources, and replace the
 * packed ones when they differ.
 */
#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <optional>

#include "engine/data/Bundle.h"
#include "engine/data/Cipher.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Zip.h"
#include "game/data/EncryptUtils.h"
#include "game/gameplay/APIManager.h"
#include "tools/pack/Steps.h"

namespace fs = std::filesystem;

namespace {

constexpr const char* kTable = "tables/table_bundle_gameplay.json";

using Parts = NamedFiles;

// Rows of restaurants' packages; a table that cannot be read is reported when it is packed.
Json ReadTable(const Packing& packing) {
  // A missing or unreadable table gives an empty list, so that the loops over it do nothing.
  try {
    return Json::Parse(Files::Read(packing.content + "/" + kTable).value_or("[]"));
  } catch (const std::exception&) {
    return Json::MakeList();
  }
}

// 0 stands for a row without an id.
int RestaurantOf(const Json& row) {
  const Json* id = row.Find("rest_id");
  return id ? static_cast<int>(id->AsInt()) : 0;
}

// Everything of one restaurant, as the game asks for it in its folder.
class Package {
 public:
  // All the work is done here; afterwards only files is of use. Parts that were not made are left
  // out without a report.
  Package(Packing& packing, int restaurant)
      : packing_(packing), number_(std::to_string(restaurant)), folder_("Restaurant" + number_) {
    // Levels lie openly in the restaurant's folder, while the other kinds are put into bundles.
    Each("levels", ".json", [&](const std::string& name, const std::string& bytes) {
      files.emplace_back(folder_ + "/" + name + ".json", bytes);
    });
    std::string kitchen = "Kitchens/" + folder_ + "/";
    AddBundle("gameplay", Template(kitchen + "gameplay" + number_));
    AddBundle("atlas", AtlasParts("atlas"));
    AddBundle("upgrade", AtlasParts("upgrade"));
    Parts foods, sounds;
    EachIn("screens/" + kitchen + "foods", ".xml", [&](const std::string& name, const std::string& bytes) {
      foods.emplace_back("template/" + name, bytes);
    });
    AddBundle("food", foods);
    Each("sounds", ".sound", [&](const std::string& name, const std::string& bytes) {
      sounds.emplace_back("sound/" + name, bytes);
    });
    AddBundle("sound", sounds);
    AddBundle("MapBg", Picture("Maps/MapBg", "map"));
    AddBundle("decorate", Picture("Decorations/decorate", "decorate"));
  }

  Parts files;

 private:
  using Take = std::function<void(const std::string& name, const std::string& bytes)>;

  void Each(const std::string& kind, const std::string& ending, const Take& take) {
    EachIn(kind + "/" + folder_, ending, take);
  }
  // What was made of each source file in a folder.
  void EachIn(const std::string& folder, const std::string& ending, const Take& take) {
    // The source folder gives the names, and the bytes come from the output. A source from which
    // nothing was made is passed over.
    packing_.Each(folder, ending, [&](const fs::directory_entry& file, const std::string&) {
      std::string made = folder + "/" + file.path().stem().string() + ending;
      if (auto bytes = Files::Read(packing_.PathOf(made))) take(file.path().stem().string(), *bytes);
    });
  }

  // For restaurant 3, "Kitchens/Restaurant3/gameplay3" is read below screens and named
  // "template/gameplay3". A missing screen gives no parts.
  Parts Template(const std::string& path) {
    auto text = Files::Read(packing_.PathOf("screens/" + path + ".xml"));
    return text ? Parts{{"template/" + path.substr(path.rfind('/') + 1), *text}} : Parts{};
  }
  Parts AtlasParts(const std::string& kind) {
    std::string name = kind + number_;
    auto index = Files::Read(packing_.PathOf("atlas/" + name + ".json")),
         pixels = Files::Read(packing_.PathOf("atlas/" + name + ".rgba"));
    // Index and pixels are of use only together, so if one is missing, neither is taken.
    return index && pixels ? Parts{{"atlas/" + name, *index}, {"pixels/" + name, *pixels}} : Parts{};
  }
  // A screen with the atlas that it is drawn from.
  Parts Picture(const std::string& screen, const std::string& atlas) {
    // Either half may be empty; the bundle is then made of the other.
    Parts all = Template(screen + number_), drawings = AtlasParts(atlas);
    all.insert(all.end(), drawings.begin(), drawings.end());
    return all;
  }
  void AddBundle(const std::string& kind, const Parts& parts) {
    // Without parts there is no bundle at all, rather than an empty one.
    if (!parts.empty()) files.emplace_back(folder_ + "/" + kind + number_, Bundle::Write(parts));
  }

  Packing& packing_;
  // The order matters: members are initialised as declared, and folder_ is built from number_.
  std::string number_, folder_;
};

// Games update when the version grows, also after everything was packed afresh: so it is the time at which
// the package was found changed.
int NewVersion(int older) {
  using namespace std::chrono;
  auto since = system_clock::now() - sys_days{2026y / January / 1};
  // An hour into 2026 this gives 10306601. If the older version is already that high, as after a
  // clock set back, it grows by one instead.
  return std::max<int>(older + 1, 10'303'001 + static_cast<int>(duration_cast<seconds>(since).count()));
}

}  // namespace

int WriteArchive(Packing& packing, const std::string& name, const NamedFiles& files) {
  std::string all;
  // Paths and contents both count, and so does their order: a renamed or moved file makes a new
  // digest.
  for (const auto& [path, bytes] : files) all += path + "\n" + Cipher::Md5Hex(bytes) + "\n";
  std::string digest = Cipher::Md5Hex(all), archive = "packages/" + name + ".zip",
              note = "packages/" + name + ".version";
  // Both are named to Packing even when nothing is written below.
  packing.Keep(archive);
  packing.Keep(note);
  // "VERSION DIGEST"
  std::string known = Files::Read(packing.PathOf(note)).value_or("0 ");
  // atoi stops at the space. Without a note the version is 0 and the digest empty, which equals no
  // real one.
  int version = std::atoi(known.c_str());
  if (known.substr(known.find(' ') + 1) == digest && Files::Exists(packing.PathOf(archive))) return version;
  version = NewVersion(version);
  // The note follows only a written archive. After a failure the old one stays, so the new digest
  // is not taken for packed.
  if (Zip::Pack(packing.PathOf(archive), files))
    packing.Write(note, std::to_string(version) + " " + digest);
  else
    packing.Report(archive + ": cannot be written");
  return version;
}

void FindDownloadedRestaurants(Packing& packing) {
  // Fills the set in Packing by the game's own rule of which restaurants it reads locally; rows
  // without an id are left out.
  Json table = ReadTable(packing);
  for (const Json& row : table.Items())
    if (int restaurant = RestaurantOf(row); restaurant && !GamePlay::APIManager::IsRestReadLocal(restaurant))
      packing.downloadedRestaurants.insert(restaurant);
}

// The tulip event names the package of its restaurant once more.
static void TellTheTulipEvent(Packing& packing, const Json& packages) {
  constexpr const char* kEvent = "tables/table_event_tulip.json";
  // The source is read, because the packed table is enciphered.
  auto text = Files::Read(packing.content + "/" + kEvent);
  if (!text) return;
  try {
    Json event = Json::Parse(*text);
    Json* named = event.Find("bundle_game_play");
    // An event without a package needs no version, and its table stays as packed.
    if (!named) return;
    for (const Json& row : packages.Items())
      if (const Json* version = row.Find("version"); version && RestaurantOf(row) == RestaurantOf(*named))
        (*named)["version"] = *version;
    std::string made = EncryptUtils::EncryptStringDefault(event.Write());
    // Replaces what PackData wrote, which has the version of the source, and only if the bytes
    // differ.
    if (Files::Read(packing.PathOf(kEvent)) != made) packing.Write(kEvent, made);
  } catch (const std::exception&) {
    // Reported when it was packed.
  }
}

// packages/restaurantN.zip for each row of the table, whose version grows whenever the package changes.
void PackRestaurants(Packing& packing) {
  Json table = ReadTable(packing), versioned = Json::MakeList();
  for (Json row : table.Items()) {
    // Version 0 stays when there are no files, and the row is then left as it is. Otherwise a
    // given 5 is raised to the archive's version, while a given 0 is kept.
    int restaurant = RestaurantOf(row), version = 0;
    Package package(packing, restaurant);
    if (!package.files.empty())
      version = WriteArchive(packing, "restaurant" + std::to_string(restaurant), package.files);
    // 0 says that the restaurant needs no package.
    if (Json* given = row.Find("version"); given && given->AsInt() > 0 && given->AsInt() < version)
      *given = Json(version);
    versioned.Add(std::move(row));
  }
  // Also the way out for an unreadable table, so that the packed one is not replaced by an empty
  // list.
  if (versioned.Items().empty()) return;
  std::string text = EncryptUtils::EncryptStringDefault(versioned.Write());
  if (Files::Read(packing.PathOf(kTable)) != text) packing.Write(kTable, text);
  // Needs the rows with their new versions, so it comes last.
  TellTheTulipEvent(packing, versioned);
}
