// Starts the game in a browser's page. The page has put the content and the saved files in their places
// before.
#include <SDL.h>
#include <emscripten/emscripten.h>
#include <sys/stat.h>

#include <map>
#include <string>

#include "engine/app/App.h"
#include "engine/canvas/Input.h"
#include "engine/canvas/InputField.h"
#include "engine/device/Device.h"
#include "engine/object/World.h"
#include "engine/sound/Sound.h"
#include "game/Game.h"

extern "C" {
void BrowserKeepFiles();
void BrowserEnded();
void BrowserKeyboard(int isOpen, const char* text, int limit, int isNumeric);
}

namespace {

bool isAway = false;

// The phone's keyboard is there while a field has the focus.
void ShowKeyboard() {
  static Ref<Component> shownFor;
  if (shownFor == TextTarget::Focused()) return;
  shownFor = TextTarget::Focused();
  auto* field = dynamic_cast<InputField*>(TextTarget::Focused());
  if (field)
    BrowserKeyboard(1, field->value.c_str(), field->limit, field->numeric);
  else
    BrowserKeyboard(0, "", 0, 0);
}

// What was saved goes on into the browser's own store. The newest of it is in the log beside the file.
void KeepSaved() {
  static std::map<std::string, std::pair<timespec, off_t>> kept;
  bool hasChanged = false;
  for (const char* path : {"/save/save.db", "/save/save.db-wal"}) {
    struct stat now {};
    if (stat(path, &now) != 0) continue;
    auto& [time, size] = kept[path];
    hasChanged |=
        now.st_mtim.tv_sec != time.tv_sec || now.st_mtim.tv_nsec != time.tv_nsec || now.st_size != size;
    time = now.st_mtim;
    size = now.st_size;
  }
  if (hasChanged) BrowserKeepFiles();
}

void RunFrame() {
  if (isAway) return;
  App::RunFrame();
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
  if (text) return field->SetText(std::string(text, static_cast<size_t>(size)));
  size ? Input::PressKey(Input::Key::Enter) : field->Deactivate();
}
__attribute__((used)) void BrowserAway(int away) {
  isAway = false;
  App::onPause(away);
  World::changed = true;
  RunFrame();  // saves what the pause has changed; the browser may end the page now
  isAway = away;
}
__attribute__((used)) void BrowserBack() { App::onBackButton(); }
__attribute__((used)) void BrowserTouched() { RunFrame(); }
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
  Sound::blockSize = 2048;  // the page mixes between its frames
  Game::Open(settings);
  // A browser does not tell the phone's name, which is what the social account is called at first: two phones
  // with the same one would have the same account.
  Device::Info().name = "Phone " + Device::Info().id.substr(0, 5);
  emscripten_set_main_loop(RunFrame, 0, 0);
}
