#include "engine/app/App.h"

#include <SDL.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <ctime>
#include <stdexcept>
#include <string_view>

#include "engine/canvas/Fingers.h"
#include "engine/canvas/Input.h"
#include "engine/canvas/Screen.h"
#include "engine/canvas/ScreenFile.h"
#include "engine/canvas/Stage.h"
#include "engine/data/Log.h"
#include "engine/data/Palette.h"
#include "engine/data/Random.h"
#include "engine/data/SettingsStore.h"
#include "engine/device/Services.h"
#include "engine/draw/Atlas.h"
#include "engine/draw/Fonts.h"
#include "engine/draw/Renderer.h"
#include "engine/effects/PuppetData.h"
#include "engine/object/Scenes.h"
#include "engine/time/Calm.h"
#include "engine/time/Time.h"

namespace {

using Clock = std::chrono::steady_clock;

AppSettings settings;
SDL_Window* window = nullptr;
Painter painter;
std::unique_ptr<Renderer> onScreen;
constexpr Color kBackground{0.10f, 0.07f, 0.12f, 1};

int64_t MachineMillis() {
  return std::chrono::duration_cast<std::chrono::milliseconds>(
             std::chrono::system_clock::now().time_since_epoch())
      .count();
}
int MachineUtcOffset() {
  std::time_t now = std::time(nullptr);
  std::tm local{};
  localtime_r(&now, &local);
  return static_cast<int>(local.tm_gmtoff / 60);
}

// On a fine screen a window's unit is several pixels.
Vec2 FromWindow(int x, int y) {
  int width = 1, height = 1;
  SDL_GetWindowSize(window, &width, &height);
  float scale = static_cast<float>(Screen::height) / static_cast<float>(std::max(1, height));
  return Vec2{static_cast<float>(x), static_cast<float>(height - 1 - y)} * scale;
}
void TakeWindowSize() {
  int width = 0, height = 0;
  SDL_GetWindowSizeInPixels(window, &width, &height);
  Screen::SetSize(width, height);
}

void HandleKey(SDL_Keycode key) {
  switch (key) {
    case SDLK_BACKSPACE:
      return Input::PressKey(Input::Key::Backspace);
    case SDLK_DELETE:
      return Input::PressKey(Input::Key::Delete);
    case SDLK_RETURN:
    case SDLK_KP_ENTER:
      return Input::PressKey(Input::Key::Enter);
    case SDLK_TAB:
      return Input::PressKey(Input::Key::Tab);
    case SDLK_LEFT:
      return Input::PressKey(Input::Key::Left);
    case SDLK_RIGHT:
      return Input::PressKey(Input::Key::Right);
    case SDLK_HOME:
      return Input::PressKey(Input::Key::Home);
    case SDLK_END:
      return Input::PressKey(Input::Key::End);
    case SDLK_AC_BACK:
      return App::onBackButton();
    case SDLK_ESCAPE:
      return App::PressEscape();
    default:
      return;
  }
}

void HandleFinger(const SDL_TouchFingerEvent& event) {
  Vec2 at{event.x * static_cast<float>(Screen::width), (1 - event.y) * static_cast<float>(Screen::height)};
  if (event.type == SDL_FINGERDOWN) Fingers::Down(event.fingerId, at);
  if (event.type == SDL_FINGERMOTION) Fingers::Move(event.fingerId, at);
  if (event.type == SDL_FINGERUP) Fingers::Up(event.fingerId, at);
}

void HandleEvents() {
  SDL_Event event;
  while (SDL_PollEvent(&event)) {
    switch (event.type) {
      case SDL_QUIT:
        App::Quit();
        break;
      case SDL_MOUSEBUTTONDOWN:
        if (event.button.button == SDL_BUTTON_LEFT)
          Input::PointerDown(FromWindow(event.button.x, event.button.y));
        break;
      case SDL_MOUSEMOTION:
        Input::PointerMove(FromWindow(event.motion.x, event.motion.y));
        break;
      case SDL_MOUSEBUTTONUP:
        if (event.button.button == SDL_BUTTON_LEFT)
          Input::PointerUp(FromWindow(event.button.x, event.button.y));
        break;
      case SDL_FINGERDOWN:
      case SDL_FINGERMOTION:
      case SDL_FINGERUP:
        HandleFinger(event.tfinger);
        break;
      case SDL_MOUSEWHEEL:
        Input::Wheel(event.wheel.preciseY, Input::PointerPosition());
        break;
      case SDL_TEXTINPUT:
        Input::TypeText(event.text.text);
        break;
      case SDL_KEYDOWN:
        HandleKey(event.key.keysym.sym);
        break;
      case SDL_RENDER_DEVICE_RESET:  // the GPU has lost all that it held
        onScreen.reset();
        Fonts::Clear();
        onScreen = Renderer::MakeForWindow(window);
        World::changed = true;
        break;
      case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) TakeWindowSize();
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) App::onFocus(true);
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) App::onFocus(false);
        if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) App::onPause(true);
        if (event.window.event == SDL_WINDOWEVENT_RESTORED) App::onPause(false);
        // The window holds another picture, or none.
        if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED ||
            event.window.event == SDL_WINDOWEVENT_EXPOSED) {
          onScreen->Forget();
          World::changed = true;
        }
        break;
    }
  }
}

}  // namespace

const AppSettings& App::Settings() { return settings; }

void App::PressEscape() { onBackButton(); }

void App::Open(const AppSettings& given) {
  settings = given;
  quitting = false;
  Time::Start(settings.startTime.value_or(MachineMillis()), settings.startTime ? 0 : MachineUtcOffset());
  Random::Seed(settings.seed.value_or(static_cast<uint64_t>(MachineMillis())));
  Palette::Read(settings.content + "/palette.json");
  Sprites::SetFolder(settings.content + "/atlas");
  Fonts::SetFolder(settings.content + "/fonts");
  PuppetData::SetFolder(settings.content + "/puppets");
  ScreenFile::SetFolder(settings.content + "/screens");
  SettingsStore::Open(settings.data);
  Screen::SetSize(settings.width, settings.height);
  if (settings.window) OpenWindow();
  Services::Open(settings);
}

void App::OpenWindow() {
  // A machine without a session bus would start one for us.
  setenv("DBUS_SESSION_BUS_ADDRESS", "disabled:", 0);
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");  // fingers are no mouse too
  if (SDL_Init(SDL_INIT_VIDEO) != 0)
    throw std::runtime_error(std::string("no window can be opened: ") + SDL_GetError());
  // Where there is no screen it would draw for nobody.
  if (std::string_view driver = SDL_GetCurrentVideoDriver(); driver == "offscreen" || driver == "dummy")
    throw std::runtime_error(
        "There is no screen here: ./play --phone plays in a browser, ./play --drive by a script.");
  window = SDL_CreateWindow(settings.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                            settings.width, settings.height, SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  if (!window) throw std::runtime_error(std::string("no window can be opened: ") + SDL_GetError());
  SDL_SetWindowMinimumSize(window, 320, 240);  // screens have no room in less
  TakeWindowSize();
  onScreen = Renderer::MakeForWindow(window);
}

void App::Step(double seconds) {
  Scenes::Step();
  Services::Step(seconds);
  World::Frame(seconds);
  // A slow phone's long frame leaves the saving to the next one.
  static bool isSavingLate = false;
  isSavingLate = IsFrameLong() && !isSavingLate;
  if (!isSavingLate) SettingsStore::EndFrame();
}

void App::Draw() {
  Stage::Draw(painter);
  if (!onScreen || painter.quads().empty()) return;  // rather what was there than nothing
  onScreen->Render(painter, kBackground);
  if (!onScreen->IsSettled()) World::changed = true;
}

bool App::SavePicture(const std::string& path) {
  static SoftRenderer renderer;
  renderer.mayMake = SIZE_MAX;
  if (onScreen) Fonts::Clear();  // the GPU may have the only copy of the texts
  // The first pictures settle at what size sprites, and then labels, are worth keeping.
  bool isSettled = false;
  for (int i = 0; i < 4 && !isSettled; ++i) {
    Stage::Draw(painter);
    renderer.Render(painter, kBackground);
    isSettled = renderer.IsSettled() && !World::changed;
  }
  return renderer.SavePng(path);
}

// A minimised window shows nothing.
static bool IsSeen() { return !(SDL_GetWindowFlags(window) & SDL_WINDOW_MINIMIZED); }

void App::RunFrame() {
  static auto last = Clock::now();
  static int late = 0;  // frames in a row that drew nothing
  auto now = frameBegan = Clock::now();
  bool wasStarting = World::IsStarting();
  World::RunStarts();
  HandleEvents();
  // After a long stop the game goes on where it was instead of leaping ahead.
  Step(std::min(std::chrono::duration<double>(now - last).count(), 0.1));
  last = now;
  if (!World::changed || !IsSeen()) return;
  // What opens a screen may take one frame's time to make it and another's to start it; its first picture has
  // the next one, however long that is: a slow machine must see something too.
  int most = wasStarting || World::IsStarting() ? 2 : 1;
  late = IsFrameLong() && late < most ? late + 1 : 0;
  if (late) return;
  World::RunStarts();
  Draw();
}

void App::Run() {
  while (!quitting) {
    auto now = Clock::now();
    RunFrame();
    // As seldom as a step is long, while nobody looks.
    int rate = IsSeen() ? std::max(1, targetFrameRate) : 10;
    auto due = now + std::chrono::microseconds(1'000'000 / rate);
    if (auto rest = std::chrono::duration_cast<std::chrono::milliseconds>(due - Clock::now()).count();
        rest > 0)
      SDL_Delay(static_cast<Uint32>(rest));
  }
}

void App::Close() {
  onQuit();
  SettingsStore::EndFrame();
  World::Clear();
  Scenes::Clear();
  Input::Reset();
  ScreenFile::Forget();
  Fonts::Clear();
  Services::Close();
  SettingsStore::Flush();
  SettingsStore::Close();
  onScreen.reset();
  if (window) SDL_DestroyWindow(std::exchange(window, nullptr));
  SDL_Quit();
}
