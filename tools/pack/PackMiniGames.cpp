#include <fmt/format.h>

#include "engine/data/Bundle.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "game/data/EncryptUtils.h"
#include "tools/pack/Steps.h"

namespace fs = std::filesystem;

static constexpr const char* kTable = "tables/table_mini_game.json";

static std::string LastPart(const std::string& path) { return path.substr(path.rfind('/') + 1); }

static std::string TextOf(const Json& row, const char* key) {
  const Json* value = row.Find(key);
  return value ? value->AsText() : "";
}

// All data files of a folder, enciphered, under the names by which the game asks for them.
static NamedFiles DataFiles(Packing& packing, const std::string& folder) {
  NamedFiles files;
  packing.Each("minigames/" + folder, ".json", [&](const fs::directory_entry& file, const std::string& path) {
    std::string text = Files::Read(file.path().string()).value_or(""), name = path;
    if (path.starts_with("LevelData/")) name.replace(name.size() - 5, 5, ".bytes");
    try {
      files.emplace_back(name, EncryptUtils::EncryptStringDefault(Json::Parse(text).Write()));
    } catch (const std::exception& error) {
      packing.Report(fmt::format("{}:1: {}", file.path().string(), error.what()));
    }
  });
  return files;
}

// The screen with the drawings that only it uses.
static std::string ScreenBundle(Packing& packing, const std::string& screen, const std::string& atlas) {
  auto read = [&](const std::string& target) {
    auto bytes = Files::Read(packing.PathOf(target));
    if (!bytes) packing.Report(fmt::format("{}/{}:1: there is no {}", packing.content, kTable, target));
    return bytes.value_or("");
  };
  return Bundle::Write({{"template/" + screen, read("screens/MiniGames/" + screen + ".xml")},
                        {"atlas/" + atlas, read("atlas/" + atlas + ".json")},
                        {"pixels/" + atlas, read("atlas/" + atlas + ".rgba")}});
}

// packages/NAME.zip for each game of the table, out of minigames/NAME, screens/MiniGames and the atlas that
// its local_path names. The table's version grows whenever the package changes.
void PackMiniGames(Packing& packing) {
  Json table, versioned = Json::MakeList();
  try {
    table = Json::Parse(Files::Read(packing.content + "/" + kTable).value_or("[]"));
  } catch (const std::exception&) {
    return;  // reported when the table was packed
  }
  for (Json row : table.Items()) {
    if (Json* download = row.Find("bundle_download")) {
      std::string name = LastPart(TextOf(*download, "path_save")),
                  screen = LastPart(TextOf(row, "download_path"));
      NamedFiles files = DataFiles(packing, name);
      files.emplace_back(screen, ScreenBundle(packing, screen, TextOf(row, "local_path")));
      (*download)["version"] = Json(WriteArchive(packing, name, files));
    }
    versioned.Add(std::move(row));
  }
  if (versioned.Items().empty()) return;
  std::string text = EncryptUtils::EncryptStringDefault(versioned.Write());
  if (Files::Read(packing.PathOf(kTable)) != text) packing.Write(kTable, text);
}
