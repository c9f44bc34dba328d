/*
 * Makes the game's art, sounds, tables, copied files and fonts from their sources. Each step walks
 * its sources, passes over targets that are still good, and hands results to Packing. Mistakes in
 * single files are reported there, so that one bad file does not keep the others from being made.
 */
#include <fmt/format.h>

#include <atomic>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "game/data/EncryptUtils.h"
#include "tools/Progress.h"
#include "tools/pack/ArtPacker.h"
#include "tools/pack/SoundRecipe.h"
#include "tools/pack/Steps.h"

namespace fs = std::filesystem;

// The newest change of an atlas's drawings, and of those of other atlases that they contain
// (src="../map1/background").
static fs::file_time_type NewestDrawing(const fs::path& atlas) {
  constexpr std::string_view kOther = "src=\"../";
  auto newest = Newest(atlas);
  for (const auto& entry : fs::recursive_directory_iterator(atlas)) {
    std::string text = entry.is_regular_file() ? Files::Read(entry.path()).value_or("") : "";
    for (size_t at = text.find(kOther); at != text.npos; at = text.find(kOther, at)) {
      // Stepping past the prefix leaves the path up to the next quote, and makes the next search
      // go on from there. In the example above it is "map1/background", looked up as
      // map1/background.svg beside this atlas's folder.
      at += kOther.size();
      newest =
          std::max(newest, Newest(atlas.parent_path() / (text.substr(at, text.find('"', at) - at) + ".svg")));
    }
  }
  return newest;
}

void PackArt(Packing& packing) {
  std::string art = packing.content + "/art";
  if (!fs::exists(art)) return;
  ArtPacker packer(art, packing.output + "/../pack-cache");
  // Any drawing may use the parts and the palette, so a change there makes all atlases stale.
  auto shared = std::max(Newest(art + "/parts"), Newest(packing.content + "/palette.json"));
  std::vector<std::string> stale;
  for (const auto& entry : fs::directory_iterator(art)) {
    std::string atlas = entry.path().filename().string(), target = "atlas/" + atlas;
    if (!entry.is_directory() || atlas == "parts") continue;
    // Freshness is asked of the index alone, so the pixels beside it have to be named to Packing
    // separately.
    packing.Keep(target + ".rgba");
    if (!packing.IsFresh(target + ".json", std::max(shared, NewestDrawing(entry.path()))))
      stale.push_back(atlas);
  }
  // The stale ones were gathered first, so that the progress can tell how many there are.
  for (size_t i = 0; i < stale.size(); ++i) {
    TellProgress("Drawing the atlases", i + 1, stale.size());
    try {
      packer.Pack(stale[i], packing.PathOf("atlas/" + stale[i]));
    } catch (const std::exception& error) {
      packing.Report(error.what());
    }
  }
}

void PackSounds(Packing& packing) {
  struct Work {
    std::string file, target, sound, mistake;
  };
  // Filled before the threads start and never resized after that, so its elements stay in place
  // while they are written to.
  std::vector<Work> all;
  packing.Each("sounds", ".sound", [&](const fs::directory_entry& file, const std::string& path) {
    std::string target = "sounds/" + path;
    if (!packing.IsFresh(target, file.last_write_time()))
      all.push_back({file.path().string(), target, "", ""});
  });
  std::atomic<size_t> next{0};
  std::vector<std::jthread> workers;
  // hardware_concurrency may return 0 when the number is not known, hence at least one worker.
  for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
    workers.emplace_back([&] {
      // Each worker draws the next index in one atomic step, so no two get the same sound. With
      // three sounds the indexes 0, 1 and 2 are worked on, and any later one ends its worker.
      for (size_t at; (at = next++) < all.size();) {
        TellProgress("Making the sounds", at + 1, all.size());
        try {
          all[at].sound = SoundRecipe::Read(all[at].file, Files::Read(all[at].file).value_or("")).Render();
        } catch (const std::exception& error) {
          all[at].mistake = error.what();
        }
      }
    });
  // Destroying a jthread joins it, so all results are complete before they are read below.
  workers.clear();
  // Writing and reporting wait until here, so that Packing is used by one thread only.
  for (const Work& work : all)
    work.mistake.empty() ? packing.Write(work.target, work.sound) : packing.Report(work.mistake);
}

// The line of a mistake, which the reader of JSON names in its words.
static std::string Placed(const std::string& file, const std::string& error) {
  size_t at = error.find("line ");
  return fmt::format("{}:{}: {}", file, at == error.npos ? 1 : std::max(1, std::atoi(error.c_str() + at + 5)),
                     error);
}

void PackData(Packing& packing) {
  for (const char* folder : {"tables", "levels"})
    packing.Each(folder, ".json", [&](const fs::directory_entry& file, const std::string& path) {
      std::string target = std::string(folder) + "/" + path;
      if (packing.IsFresh(target, file.last_write_time())) return;
      try {
        // Parsing finds mistakes, and what is enciphered is the parsed content written out again,
        // not the bytes of the source.
        packing.Write(target, EncryptUtils::EncryptStringDefault(
                                  Json::Parse(Files::Read(file.path().string()).value_or("")).Write()));
      } catch (const std::exception& error) {
        packing.Report(Placed(file.path().string(), error.what()));
      }
    });
}

void PackCopies(Packing& packing) {
  for (const char* folder : {"screens", "texts", "puppets", "remote_config", "word_filter", "device"})
    packing.Each(folder, "", [&](const fs::directory_entry& file, const std::string& path) {
      std::string target = std::string(folder) + "/" + path;
      if (packing.IsFresh(target, file.last_write_time())) return;
      std::string bytes = Files::Read(file.path().string()).value_or("");
      try {
        // Only a check: the result is dropped, and the bytes are copied as they are.
        if (path.ends_with(".json")) Json::Parse(bytes);
        packing.Write(target, bytes);
      } catch (const std::exception& error) {
        packing.Report(Placed(file.path().string(), error.what()));
      }
    });
  // Written on every run, without asking whether it is fresh; a missing palette becomes an empty
  // map.
  packing.Write("palette.json", Files::Read(packing.content + "/palette.json").value_or("{}"));
}

void PackFonts(Packing& packing) {
  for (const char* font :
       {"quicksand/Quicksand-Bold", "quicksand/Quicksand-Medium", "noto/NotoSans-Bold",
        "noto/NotoSans-Regular", "noto/NotoSansArabic-Bold", "noto/NotoSansArabic-Regular",
        "noto/NotoSansHebrew-Bold", "noto/NotoSansHebrew-Regular", "noto/NotoColorEmoji"}) {
    // The target starts at the last slash, so it becomes "fonts/Quicksand-Bold.ttf" without the
    // family's folder.
    std::string from = fmt::format("/usr/share/fonts/truetype/{}.ttf", font),
                target = "fonts" + from.substr(from.rfind('/'));
    packing.Keep(target);
    // Being there is enough: a font is not copied again when the installed one changes.
    if (Files::Exists(packing.output + "/" + target)) continue;
    if (auto bytes = Files::Read(from))
      packing.Write(target, *bytes);
    else
      packing.Report("font is not installed: " + from);
  }
}
