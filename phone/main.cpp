// Starts the game in a browser's page. The page has put the content and the saved files in their places
// before.
#include <SDL.h>
#include <emscripten/emscripten.h>
#include <emscripten/html5.h>

#include <filesystem>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "engine/app/App.h"
#include "engine/canvas/Fingers.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Input.h"
#include "engine/canvas/InputField.h"
#include "engine/canvas/ScreenFile.h"
#include "engine/data/Log.h"
#include "engine/data/SettingsStore.h"
#include "engine/device/Device.h"
#include "engine/draw/Atlas.h"
#include "engine/effects/Puppet.h"
#include "engine/object/Guarded.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "engine/sound/Sound.h"
#include "game/Game.h"
#include "game/core/SceneName.h"
#include "game/minigames/common/MiniGameRun.h"
#include "game/start/GameManager.h"
#include "game/start/LoadingController.h"

extern "C" {
void BrowserKeepFiles();
void BrowserEnded();
void BrowserKeyboard(int isOpen, const char* text, const char* hint, int limit, int isNumeric, int isSecret);
void BrowserCorrect(const char* text);
}

namespace {

bool isAway = false;
std::string typed;  // what the keyboard's own field holds

// The phone's keyboard is there while a field has the focus, and writes what the field takes.
void ShowKeyboard(bool isAsked = false) {
  static Ref<Component> shownFor;
  static bool isShown = false;  // also for a field that has gone with its popup
  auto* field = dynamic_cast<InputField*>(TextTarget::Focused());
  if (shownFor == TextTarget::Focused() && isShown == static_cast<bool>(shownFor) && !isAsked) {
    if (field && field->value != typed) BrowserCorrect((typed = field->value).c_str());
    return;
  }
  shownFor = TextTarget::Focused();
  isShown = static_cast<bool>(shownFor);
  typed = field ? field->value : "";
  if (field)
    BrowserKeyboard(1, field->value.c_str(), field->placeholder ? field->placeholder->Shown().c_str() : "",
                    field->limit, field->numeric, field->secret);
  else
    BrowserKeyboard(0, "", "", 0, 0, 0);
}

// What was saved goes on into the browser's own store.
void KeepSaved() {
  static int kept = 0;
  if (std::exchange(kept, SettingsStore::writes) != SettingsStore::writes) BrowserKeepFiles();
}

// Popups are read while a loading screen is shown: later, each would hold up the frame in which it opens.
void ReadPopups() {
  if (!LoadingController::Instance() && Scenes::Active() != SCENE_NAME::DOWNLOAD_DATA) return;
  static std::vector<std::string> left = [] {
    const std::string screens = App::Settings().content + "/screens/";
    std::vector<std::string> paths;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(screens + "Prefabs/UI"))
      if (entry.path().extension() == ".xml") paths.push_back(entry.path().string().substr(screens.size()));
    return paths;
  }();
  double end = emscripten_get_now() + 8;
  while (!left.empty() && emscripten_get_now() < end) {
    std::string path = left.back().substr(0, left.back().rfind('.'));
    left.pop_back();
    Guarded("reading ahead", [&] {
      const Node* screen = ScreenFile::Find(path);
      if (!screen) return;
      // Asking for the sprites reads the lists of their atlases.
      for (Image* image : screen->GetInChildren<Image>()) image->GetSprite();
      for (Puppet* puppet : screen->GetInChildren<Puppet>()) puppet->Has("");
    });
  }
}

void RunFrame() {
  if (isAway) return;
  App::RunFrame();
  ReadPopups();
  ShowKeyboard();
  if (App::IsQuitting()) {
    isAway = true;
    emscripten_cancel_main_loop();
    App::Close();
  }
  KeepSaved();
  if (App::IsQuitting()) BrowserEnded();
}

}  // namespace

// What the page tells.
extern "C" {
// No text: the player is done. A size of 1 then means that the keyboard's own key said so.
__attribute__((used)) void BrowserTyped(const char* text, int size) {
  auto* field = dynamic_cast<InputField*>(TextTarget::Focused());
  if (!field) return;
  if (text) {
    typed.assign(text, static_cast<size_t>(size));
    field->SetText(typed);
    return ShowKeyboard();
  }
  size ? Input::PressKey(Input::Key::Enter) : field->Deactivate();
}
__attribute__((used)) void BrowserAway(int away) {
  isAway = false;
  App::onPause(away);
  World::changed = true;
  RunFrame();
  SettingsStore::EndFrame();  // what the pause has changed, too: the browser may end the page now
  KeepSaved();
  isAway = away;
}
__attribute__((used)) void BrowserKept(int isKept) { SettingsStore::isCopyFailing = !isKept; }
__attribute__((used)) void BrowserTime(double utcMillis) {
  Device::TrustTime(static_cast<int64_t>(utcMillis));
}
__attribute__((used)) void BrowserBack() { App::onBackButton(); }
// Whether leaving would cost something.
__attribute__((used)) int BrowserIsPlaying() { return GameManager::IsCooking() || MiniGameRun::Instance(); }
__attribute__((used)) void BrowserFirstFinger() { Fingers::AllLeft(); }
__attribute__((used)) void BrowserTouchesTaken() {
  SDL_FlushEvents(SDL_FINGERDOWN, SDL_FINGERMOTION);  // of which the game hasn't heard yet
  Fingers::AllLeft();
}
__attribute__((used)) void BrowserTouched() {
  RunFrame();
  // The phone may have put the keyboard away, or not have shown it: it does so only for a finger.
  Node* touched = Input::PressedTarget();
  auto* field = touched ? touched->GetInParents<InputField>() : nullptr;
  if (field && field->IsFocused()) ShowKeyboard(true);
}
__attribute__((used)) void BrowserRedraw() {
  SDL_Event event{};
  event.type = SDL_RENDER_DEVICE_RESET;
  SDL_PushEvent(&event);
}
}

int main(int count, char** arguments) {
  std::map<std::string, std::string> options;
  for (int i = 1; i + 1 < count; i += 2) options[arguments[i]] = arguments[i + 1];
  AppSettings settings;
  settings.content = "/content";
  settings.data = "/save";
  settings.server = options["--server"];
  settings.width = std::stoi(options["--width"]);
  settings.height = std::stoi(options["--height"]);
  // Seven millimetres, on all phones of the last years.
  Fingers::tip = 45 * static_cast<float>(emscripten_get_device_pixel_ratio());
  Sound::blockSize = 2048;         // the page mixes between its frames
  Log::shown = LogLevel::Warning;  // nobody reads the rest, and the browser is slow to take it
  Game::Open(settings);
  // The first question comes while the first scene does, and would be words without a box.
  if (auto device = Sprites::GetAtlas("device")) device->ReadAhead();
  // A browser does not tell the phone's name, which is what the social account is called at first: only one
  // player can have each.
  Device::Info().name = "Phone " + Device::Info().id.substr(0, 5);
  emscripten_set_main_loop(RunFrame, 0, 0);
}
