#include "game/Game.h"

#include <filesystem>

#include "engine/data/Fields.h"
#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/data/Palette.h"
#include "engine/object/Scenes.h"
#include "game/core/PlainNotice.h"

static void ReadPalette(const std::string& file) {
  try {
    Json colors = Json::Parse(Files::Read(file).value_or("{}"));
    for (const auto& [name, color] : colors.Members()) Palette::Set(name, ParseColor(color.AsText()));
  } catch (const std::exception& error) {
    Log::Error(file + ": " + error.what());
  }
}

void Game::Open(const AppSettings& settings) {
  ReadPalette(settings.content + "/palette.json");
  App::Open(settings);
  PlainNotice::WatchScreens();
  Scenes::Load("DownloadData");
}

void Game::Explain(AppSettings settings, const SaveError& error) {
  // The saved game stays untouched: this run has a folder of its own.
  settings.data = std::filesystem::temp_directory_path().string() + "/restaurant-notice";
  Files::Remove(settings.data);
  ReadPalette(settings.content + "/palette.json");
  App::Open(settings);
  PlainNotice::Show(error.isInUse ? "save_in_use" : "save_unusable");
  App::Run();
  App::Close();
  Files::Remove(settings.data);
}
