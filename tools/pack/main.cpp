// Turns the folder `content` into the files that the game loads, and checks it on the way.

#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <vector>

#include "engine/canvas/Image.h"
#include "engine/canvas/ScreenFile.h"
#include "engine/data/Files.h"
#include "engine/data/Palette.h"
#include "engine/draw/Atlas.h"
#include "game/data/EncryptUtils.h"
#include "tools/pack/ArtPacker.h"

namespace fs = std::filesystem;

static int mistakes = 0;

static void Report(const std::string& what) {
  fmt::print(stderr, "{}\n", what);
  ++mistakes;
}

// The newest change of anything below a folder.
static fs::file_time_type Newest(const fs::path& folder) {
  auto newest = fs::file_time_type::min();
  if (!fs::exists(folder)) return newest;
  for (const auto& entry : fs::recursive_directory_iterator(folder)) newest = std::max(newest, entry.last_write_time());
  return std::max(newest, fs::last_write_time(folder));
}

static bool IsFresh(const std::string& output, fs::file_time_type changed) {
  std::error_code error;
  auto made = fs::last_write_time(output, error);
  return !error && made > changed;
}

static void ReadPalette(const std::string& file) {
  auto text = Files::Read(file);
  if (!text) return;
  try {
    Json colors = Json::Parse(*text);
    for (const auto& [name, color] : colors.Members()) Palette::Set(name, ParseColor(color.AsText()));
  } catch (const std::exception& error) {
    Report(fmt::format("{}: {}", file, error.what()));
  }
}

static void PackArt(const std::string& content, const std::string& output) {
  ArtPacker packer(content + "/art", output + "/../pack-cache");
  auto shared = std::max(Newest(content + "/art/parts"), fs::last_write_time(content + "/palette.json"));
  for (const auto& entry : fs::directory_iterator(content + "/art")) {
    std::string atlas = entry.path().filename().string();
    if (!entry.is_directory() || atlas == "parts") continue;
    std::string target = output + "/atlas/" + atlas;
    if (IsFresh(target + ".json", std::max(shared, Newest(entry.path())))) continue;
    try {
      fmt::print("drawn: {} ({} pictures)\n", atlas, packer.Pack(atlas, target));
    } catch (const std::exception& error) {
      Report(error.what());
    }
  }
}

// Tables and level files: checked to be JSON, then enciphered.
static void PackData(const std::string& from, const std::string& to) {
  if (!fs::exists(from)) return;
  for (const auto& entry : fs::recursive_directory_iterator(from)) {
    if (entry.path().extension() != ".json") continue;
    std::string target = to + "/" + fs::relative(entry.path(), from).string();
    if (IsFresh(target, entry.last_write_time())) continue;
    try {
      Files::Write(target, EncryptUtils::EncryptStringDefault(Json::Parse(Files::Read(entry.path().string()).value_or("")).Write()));
    } catch (const std::exception& error) {
      Report(fmt::format("{}: {}", entry.path().string(), error.what()));
    }
  }
}

static void Copy(const std::string& from, const std::string& to) {
  if (!fs::exists(from)) return;
  for (const auto& entry : fs::recursive_directory_iterator(from)) {
    if (!entry.is_regular_file()) continue;
    std::string target = to + "/" + fs::relative(entry.path(), from).string();
    if (!IsFresh(target, entry.last_write_time())) Files::Write(target, Files::Read(entry.path().string()).value_or(""));
  }
}

static void PackFonts(const std::string& to) {
  for (const char* font : {"quicksand/Quicksand-Bold", "quicksand/Quicksand-Medium", "noto/NotoSans-Bold", "noto/NotoSans-Regular", "noto/NotoSansArabic-Bold",
                           "noto/NotoSansArabic-Regular", "noto/NotoSansHebrew-Bold", "noto/NotoSansHebrew-Regular"}) {
    std::string from = fmt::format("/usr/share/fonts/truetype/{}.ttf", font), target = to + from.substr(from.rfind('/'));
    if (Files::Exists(target)) continue;
    auto bytes = Files::Read(from);
    if (bytes)
      Files::Write(target, *bytes);
    else
      Report("font is not installed: " + from);
  }
}

// Reads every screen as the game will, and asks for each sprite that it names.
static void CheckScreens(const std::string& content, const std::string& output) {
  std::string folder = content + "/screens";
  if (!fs::exists(folder)) return;
  ScreenFile::SetFolder(folder);
  Sprites::SetFolder(output + "/atlas");
  ScreenFile::onNode = [](Node& node, const std::string& file, int line) {
    if (auto* image = node.GetComponent<Image>(); image && !image->sprite.empty() && !Sprites::Find(image->sprite))
      Report(fmt::format("{}:{}: no such sprite: {}", file, line, image->sprite));
  };
  for (const auto& entry : fs::recursive_directory_iterator(folder)) {
    std::string path = fs::relative(entry.path(), folder).replace_extension().string();
    if (entry.path().extension() != ".xml" || path.starts_with("styles/")) continue;
    try {
      ScreenFile::Find(path);
    } catch (const std::exception& error) {
      Report(error.what());
    }
  }
}

int main(int count, char** arguments) {
  if (count != 3) {
    fmt::print(stderr, "usage: pack CONTENT OUTPUT\n");
    return 2;
  }
  std::string content = arguments[1], output = arguments[2];
  ReadPalette(content + "/palette.json");
  PackArt(content, output);
  PackData(content + "/tables", output + "/tables");
  PackData(content + "/levels", output + "/levels");
  Copy(content + "/screens", output + "/screens");
  Copy(content + "/texts", output + "/texts");
  Files::Write(output + "/palette.json", Files::Read(content + "/palette.json").value_or("{}"));
  PackFonts(output + "/fonts");
  CheckScreens(content, output);
  if (mistakes) fmt::print(stderr, "{} mistake{} in the content\n", mistakes, mistakes == 1 ? "" : "s");
  return mistakes ? 1 : 0;
}
