/*
 * Draws each SVG of the photos folder as a picture of its own, with the same packer and cache
 * folder as the atlases.
 */
#include <filesystem>

#include "tools/pack/ArtPacker.h"
#include "tools/pack/Steps.h"

namespace fs = std::filesystem;

// content/photos/NAME.svg becomes packages/photos/NAME.png, which the game server gives out one by one.
void PackPhotos(Packing& packing) {
  std::string folder = packing.content + "/photos";
  if (!fs::exists(folder)) return;
  ArtPacker packer(packing.content + "/art", packing.output + "/../pack-cache");
  // One time for all photos, because they may contain drawings of the atlases: a change to any
  // photo, drawing or the palette makes them all anew.
  auto changed =
      std::max({Newest(folder), Newest(packing.content + "/art"), Newest(packing.content + "/palette.json")});
  for (const auto& entry : fs::directory_iterator(folder)) {
    if (entry.path().extension() != ".svg") continue;
    std::string target = "packages/photos/" + entry.path().stem().string() + ".png";
    if (packing.IsFresh(target, changed)) continue;
    try {
      packing.Write(target, packer.Picture(entry.path().string()));
    } catch (const std::exception& error) {
      packing.Report(error.what());
    }
  }
}
