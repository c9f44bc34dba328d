// Starts the game in a window, or plays a script without one:
//   restaurant [--data DIR] [--content DIR] [--seed N] [--server URL] [--drive FILE]

#include <cstdio>
#include <cstdlib>
#include <exception>
#include <map>
#include <string>

#include "engine/app/Script.h"
#include "engine/data/Log.h"
#include "engine/device/DeviceLog.h"
#include "game/Game.h"

// Returns 2 for wrong arguments and 1 after an exception; the result of a script is passed on as
// it is.
int main(int count, char** arguments) {
  std::map<std::string, std::string> options;
  // Names and values come in pairs, hence the step of two. A last name without a value is refused
  // like an unknown one, and a repeated name keeps its last value.
  for (int i = 1; i < count; i += 2) {
    std::string name = arguments[i];
    if (i + 1 == count || (name != "--data" && name != "--content" && name != "--seed" &&
                           name != "--server" && name != "--drive" && name != "--line")) {
      std::fprintf(stderr,
                   "usage: %s [--data DIR] [--content DIR] [--seed N] [--server URL] [--drive FILE]\n",
                   arguments[0]);
      return 2;
    }
    options[name] = arguments[i + 1];
  }
  auto option = [&](const char* name, const char* otherwise) {
    return options.count(name) ? options[name] : std::string(otherwise);
  };

  AppSettings settings;
  settings.content = option("--content", "build/content");
  settings.data = option("--data", "save");
  settings.server = option("--server", "");
  // A script is what takes the window away, so this also decides who gets to see errors.
  settings.window = !options.count("--drive");
  if (settings.window) {  // who plays is told what goes wrong; the rest is for developers
    Log::shown = LogLevel::Warning;
    Log::listener = [](LogLevel, const std::string& line) { DeviceLog::Add("log", line); };
  }
  // Without the option the default of AppSettings stays; text that is no number gives 0.
  if (options.count("--seed")) settings.seed = std::strtoull(options["--seed"].c_str(), nullptr, 10);
  try {
    if (options.count("--drive"))
      return Script::Run(options["--drive"], std::atoi(option("--line", "1").c_str()), settings, arguments[0],
                         Game::Open);
    Game::Open(settings);
    App::Run();
    App::Close();
  } catch (const SaveError& error) {
    std::fprintf(stderr, "%s\n", error.what());
    // Who plays may have no console in sight, so the error also goes to Game::Explain; a script
    // run just prints it.
    if (settings.window) Guarded("notice", [&] { Game::Explain(settings, error); });
    return 1;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
  return 0;
}
