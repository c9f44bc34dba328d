// Starts the game in a browser's page. The page has put the content and the saved files in their places
// before.
#include <emscripten/emscripten.h>
#include <sys/stat.h>

#include <map>
#include <string>

#include "engine/app/App.h"
#include "engine/canvas/Input.h"
#include "engine/canvas/InputField.h"
#include "game/Game.h"

extern "C" void BrowserKeepFiles();
extern "C" void BrowserKeyboard(int isOpen, const char* text);

extern "C" __attribute__((used)) void BrowserTyped(const char* text, int size) {
  if (!text) return Input::PressKey(Input::Key::Enter);
  if (auto* field = dynamic_cast<InputField*>(TextTarget::Focused()))
    field->SetText(std::string(text, static_cast<size_t>(size)));
}

// The phone's keyboard is there while a field has the focus.
static void ShowKeyboard() {
  static Ref<Component> shownFor;
  if (shownFor == TextTarget::Focused()) return;
  shownFor = TextTarget::Focused();
  auto* field = dynamic_cast<InputField*>(TextTarget::Focused());
  BrowserKeyboard(field != nullptr, field ? field->value.c_str() : "");
}

// A frame, and what it saved into the browser's own store.
static void RunFrame() {
  static timespec kept{};
  App::RunFrame();
  ShowKeyboard();
  struct stat now {};
  if (stat("/save/save.db", &now) != 0 ||
      (now.st_mtim.tv_sec == kept.tv_sec && now.st_mtim.tv_nsec == kept.tv_nsec))
    return;
  kept = now.st_mtim;
  BrowserKeepFiles();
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
  Game::Open(settings);
  emscripten_set_main_loop(RunFrame, 0, 0);
}
