// Turns the folder `content` into the files that the game loads, and checks it on the way.

#include <fcntl.h>
#include <fmt/format.h>
#include <sys/file.h>

#include <array>

#include "engine/data/Fields.h"
#include "engine/data/Files.h"
#include "engine/data/Palette.h"
#include "game/data/EncryptUtils.h"
#include "tools/Progress.h"
#include "tools/pack/Inventory.h"
#include "tools/pack/Steps.h"

namespace fs = std::filesystem;

// Raise it when the files come out different from the same content.
static constexpr int kFormat = 3;
static constexpr const char* kStamp = "packed";  // newer than everything that was packed without a mistake

static void ReadPalette(Packing& packing) {
  std::string file = packing.content + "/palette.json";
  try {
    Json colors = Json::Parse(Files::Read(file).value_or("{}"));
    for (const auto& [name, color] : colors.Members()) Palette::Set(name, ParseColor(color.AsText()));
  } catch (const std::exception& error) {
    packing.Report(fmt::format("{}:1: {}", file, error.what()));
  }
}

// Several may pack at once; one after another, so that none reads what another is writing.
static void WaitForOthers(const std::string& output) {
  fs::create_directories(output);
  int file = open((output + "/../pack.lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0644);
  if (file >= 0) flock(file, LOCK_EX);  // until the program ends
}

int main(int count, char** arguments) {
  if (count != 3) {
    fmt::print(stderr, "usage: pack CONTENT OUTPUT\n");
    return 2;
  }
  Packing packing(arguments[1], arguments[2]);
  WaitForOthers(packing.output);
  // With another cipher or format nothing of what is there can be used.
  std::string format = EncryptUtils::EncryptStringDefault(std::to_string(kFormat));
  if (Files::Read(packing.output + "/format") != format) {
    Files::Remove(packing.output);
    Files::Remove(packing.apart);
    packing.Write("format", format);
  }
  packing.Keep("format");
  // The tool itself knows the components that screens may name.
  auto changed = std::max(Newest(packing.content), fs::last_write_time("/proc/self/exe"));
  std::string stamp = packing.PathOf(kStamp);
  bool isWhole = !Inventory::RemoveDamaged(Files::Read(stamp).value_or(""));
  if (packing.IsFresh(kStamp, changed) && isWhole) return 0;

  ReadPalette(packing);
  FindDownloadedRestaurants(packing);
  static constexpr std::array kSteps{PackArt,      PackSounds,   PackData,         PackCopies,
                                     PackFonts,    PackBundles,  PackRestaurants,  PackMiniGames,
                                     PackPhotos,   PackPackages, CheckRestaurants, CheckScreens,
                                     CheckPuppets, CheckTables,  CheckTexts};
  for (size_t i = 0; i < kSteps.size(); ++i) {
    TellProgress("Packing the content", i + 1, kSteps.size());
    kSteps[i](packing);
  }
  if (int mistakes = packing.Mistakes()) {
    fmt::print(stderr, "{} mistake{} in the content\n", mistakes, mistakes == 1 ? "" : "s");
    // Without the stamp the next run names them again.
    Files::Remove(stamp);
    return 1;
  }
  packing.RemoveOthers();
  Files::Remove(stamp);
  packing.Write(kStamp, Inventory::Of({packing.output, packing.apart}));
  return 0;
}
