#include "game/Game.h"

#include <filesystem>

#include "engine/data/Files.h"
#include "engine/object/Scenes.h"
#include "game/start/PlainNotice.h"

void Game::Open(const AppSettings& settings) {
  App::Open(settings);
  PlainNotice::WatchScreens();
  Scenes::Load("DownloadData");
}

void Game::Explain(AppSettings settings, const SaveError& error) {
  // The saved game stays untouched: this run has a folder of its own.
  settings.data = std::filesystem::temp_directory_path().string() + "/restaurant-notice";
  Files::Remove(settings.data);
  App::Open(settings);
  PlainNotice::Show(error.isInUse ? "save_in_use" : "save_unusable");
  App::Run();
  App::Close();
  Files::Remove(settings.data);
}
