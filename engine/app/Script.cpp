/*
 * Carries out a script, or commands typed on the standard input, by way of Driver. Run reads line
 * after line with ReadLine, handles `set`, `restart` and `kill` itself and leaves the rest to Do,
 * which checks the number of words and makes the call. Whatever fails throws: a script ends there
 * with exit code 1, while a talk gets the message as its answer and goes on. The count of lines
 * read is kept throughout, because a restart hands it to the process that takes over.
 */
#include "engine/app/Script.h"

#include <fmt/format.h>
#include <unistd.h>

#include <cstdio>
#include <fstream>
#include <iostream>
#include <optional>
#include <utility>

#include "engine/app/Driver.h"
#include "engine/canvas/Screen.h"
#include "engine/data/Fields.h"
#include "engine/data/SettingsStore.h"
#include "engine/device/Device.h"
#include "engine/time/Time.h"

namespace {

struct Line {
  int number;
  std::string command, rest;
  std::vector<std::string> words;  // of the rest
};

// The next command, if there is one.
std::optional<Line> ReadLine(std::istream& in, int& number) {
  for (std::string text; std::getline(in, text);) {
    // Blank lines and comments are counted too, so that the number fits the file in error messages
    // and after a restart.
    ++number;
    size_t start = text.find_first_not_of(" \t\r");
    if (start == text.npos || text[start] == '#') continue;
    // Without anything after the command the searches give npos; cut down to the length of the
    // text, it makes `rest` empty where substr would otherwise throw.
    size_t end = std::min(text.find_first_of(" \t\r", start), text.size());
    size_t rest = std::min(text.find_first_not_of(" \t", end), text.size());
    Line line{number, text.substr(start, end - start), text.substr(rest), {}};
    // Also takes off the carriage return of files with Windows line ends.
    while (!line.rest.empty() && std::isspace(static_cast<unsigned char>(line.rest.back())))
      line.rest.pop_back();
    // From "text Title Two  words" come the words Title, Two and words, while `rest` keeps both
    // spaces between the last two.
    for (size_t at = 0; (at = line.rest.find_first_not_of(' ', at)) != line.rest.npos;) {
      size_t stop = std::min(line.rest.find(' ', at), line.rest.size());
      line.words.push_back(line.rest.substr(at, stop - at));
      at = stop;
    }
    return line;
  }
  return {};
}

void Need(const Line& line, size_t least, size_t most) {
  if (line.words.size() < least || line.words.size() > most)
    throw DriverError("wrong number of words after " + line.command);
}

// Everything after the first `count` words, as it was written.
std::string After(const Line& line, size_t count) {
  // Walks over the words in `rest` instead of joining them again, so inner spaces survive: after
  // one word of "Title Two  words" comes "Two  words". If no words are left the result is empty.
  // `count` must not exceed the number of words.
  size_t at = 0;
  for (size_t i = 0; i < count; ++i)
    at = std::min(line.rest.find_first_not_of(' ', at + line.words[i].size()), line.rest.size());
  return line.rest.substr(at);
}

void MustBe(const std::string& what, const std::string& is, const std::string& wanted) {
  if (is != wanted) throw DriverError(fmt::format("{} is \"{}\", not \"{}\"", what, is, wanted));
}

void CheckSaved(const Line& line) {
  Need(line, 2, 1000);
  // A stored text may itself have spaces; the second word is a field if the value is an object that has it.
  const std::string& key = line.words[0];
  if (line.words.size() > 2) {
    // For "saved title two words" the field `two` is tried first; if the stored text is "two
    // words", parsing it throws JsonError and the whole is compared below. A field with another
    // value throws DriverError, which passes through and is not tried again as a text.
    try {
      return MustBe(key + " " + line.words[1], Driver::Saved(key, line.words[1]), After(line, 2));
    } catch (const JsonError&) {
    }
  }
  MustBe(key, Driver::Saved(key), After(line, 1));
}

void Print(const std::string& what) {
  // A node that is shown goes before a saved key of the same name.
  std::string text = Driver::IsShown(what) ? Driver::TextOf(what) : Driver::Saved(what);
  fmt::print("{}\n", text);
}

void Do(const Line& line) {
  const std::string& command = line.command;
  const auto& words = line.words;
  auto number = [&](size_t i) { return ParseFloats(words.at(i), 1, 1)[0]; };
  // The comma makes Need run before any word is read, here and in the lines below, so a missing
  // word gives its message and not an access past the end.
  if (command == "wait") return Need(line, 1, 1), Driver::Wait(number(0));
  if (command == "until") return Need(line, 2, 2), Driver::Until(words[0], number(1));
  if (command == "tap") return Need(line, 1, 1), Driver::Tap(words[0]);
  if (command == "press") return Need(line, 2, 2), Driver::Press({number(0), number(1)});
  if (command == "drag")
    return Need(line, 4, 4), Driver::Drag({number(0), number(1)}, {number(2), number(3)});
  // Takes the rest as it was written, with its inner spaces, so the words are not counted.
  if (command == "type") return Driver::Type(line.rest);
  if (command == "twice")
    return Need(line, 1, 2), Driver::TapTwice(words[0], words.size() > 1 ? number(1) : 0.12);
  if (command == "pinch") return Need(line, 3, 3), Driver::Pinch({number(0), number(1)}, number(2));
  if (command == "wheel") return Need(line, 3, 3), Driver::Wheel({number(0), number(1)}, number(2));
  if (command == "key") return Need(line, 1, 1), Driver::PressKey(words[0]);
  if (command == "text")
    return Need(line, 1, 1000), MustBe(words[0], Driver::TextOf(words[0]), After(line, 1));
  if (command == "shown") {
    Need(line, 1, 1);
    if (!Driver::IsShown(words[0])) throw DriverError(words[0] + " is not shown");
    return;
  }
  if (command == "gone") {
    Need(line, 1, 1);
    if (Driver::IsShown(words[0])) throw DriverError(words[0] + " is shown");
    return;
  }
  if (command == "saved") return CheckSaved(line);
  if (command == "clock")
    return Need(line, 1, 1), Time::ShiftDeviceClock(static_cast<int64_t>(number(0) * 1000.0));
  if (command == "offline" || command == "online")
    return Need(line, 0, 0), void(Device::isOnline = command == "online");
  if (command == "advert" || command == "store") return Need(line, 1, 1), Device::Steer(command, words[0]);
  if (command == "size")  // of the window
    return Need(line, 2, 2), Screen::SetSize(static_cast<int>(number(0)), static_cast<int>(number(1)));
  if (command == "print") return Need(line, 1, 1), Print(words[0]);
  // Without a word `rest` is empty, and Driver::Tree then writes out both roots.
  if (command == "tree") return Need(line, 0, 1), fmt::print("{}", Driver::Tree(line.rest));
  if (command == "picture") return Need(line, 1, 1), Driver::Picture(words[0]);
  throw DriverError("no such command: " + command);
}

[[noreturn]] void StartAgain(const std::string& file, int line, const AppSettings& settings,
                             const char* program) {
  // execv drops whatever still waits in the output buffers, so they are emptied first.
  std::fflush(nullptr);
  // The argument list holds bare pointers; the strings behind them need names here to live until
  // execv. That is why `seed` is made even when it is not passed on.
  std::string number = std::to_string(line);
  std::vector<const char*> arguments{program,
                                     "--drive",
                                     file.c_str(),
                                     "--line",
                                     number.c_str(),
                                     "--data",
                                     settings.data.c_str(),
                                     "--content",
                                     settings.content.c_str()};
  std::string seed = std::to_string(settings.seed.value_or(0));
  if (settings.seed) arguments.insert(arguments.end(), {"--seed", seed.c_str()});
  if (!settings.server.empty()) arguments.insert(arguments.end(), {"--server", settings.server.c_str()});
  arguments.push_back(nullptr);
  // Runs the same executable again in this process; `program` only serves as its first argument.
  // It returns only if it fails, so the throw below is reached in no other case.
  execv("/proc/self/exe", const_cast<char**>(arguments.data()));
  throw DriverError("the game could not be started again");
}

}  // namespace

int Script::Run(const std::string& file, int fromLine, const AppSettings& settings, const char* program,
                void (*open)(const AppSettings&)) {
  const bool isTalk = file == "-";
  std::ifstream script;
  if (!isTalk) script.open(file);
  if (!isTalk && !script) throw DriverError("cannot read " + file);
  std::setvbuf(stdin, nullptr, _IONBF, 0);  // a restart leaves the next commands to its successor
  std::istream& in = isTalk ? std::cin : script;
  int at = isTalk ? fromLine - 1 : 0;
  for (std::string text; at < fromLine - 1 && std::getline(in, text);) ++at;

  bool isOpen = false;
  auto openGame = [&] {
    if (!std::exchange(isOpen, true)) open(settings);
  };
  // Values that are set first are there when the game opens. One that runs reads them after the next restart.
  auto set = [&](const Line& line) {
    Need(line, 3, 1000);
    // Before the game opens, the store is opened just for this change and closed again, so that
    // the game does its own opening later.
    if (!isOpen) SettingsStore::Open(settings.data);
    Driver::Set(line.words[0], line.words[1], After(line, 2));
    if (!isOpen) SettingsStore::Close();
  };
  auto run = [&](const Line& line) {
    if (line.command == "set") return set(line);
    if (line.command != "restart" && line.command != "kill") return Do(line);
    // Only `restart` closes the game in order; `kill` leaves it as it stands, like a process that
    // is ended from outside.
    if (line.command == "restart") App::Close();
    // Answered beforehand, since StartAgain does not come back when it succeeds.
    if (isTalk) fmt::print("ok\n");
    StartAgain(file, line.number + 1, settings, program);
  };
  while (auto line = ReadLine(in, at)) {
    if (line->command != "set") openGame();
    try {
      run(*line);
      if (isTalk) fmt::print("ok\n");
    } catch (const std::exception& error) {
      // What was printed so far goes out before the message on stderr, so the two appear in order.
      std::fflush(stdout);
      if (!isTalk) return fmt::print(stderr, "{}:{}: {}\n", file, at, error.what()), 1;
      fmt::print("failed: {}\n", error.what());
    }
    // Whoever talks through a pipe waits for the answer before sending the next command, so it
    // must not stay in a buffer.
    std::fflush(stdout);
  }
  // A script of nothing but `set` lines still opens the game once, then closes it.
  openGame();
  App::Close();
  return 0;
}
