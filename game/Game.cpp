#include "game/Game.h"

#include "engine/data/Fields.h"
#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/data/Palette.h"
#include "engine/object/Scenes.h"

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
  Scenes::Load("DownloadData");
}
