#pragma once

#include <string>

#include "engine/app/App.h"

// Plays the game from a text file, a command a line, and stops at the first that fails. The file "-" is the
// standard input: each command is answered by what it prints and a last line, "ok" or "failed: ...", and the
// game stands still until the next one. Commands and their meaning:
//   wait S | until PATH S | tap PATH | press X Y | drag X Y X Y | type TEXT
//   twice PATH [S] (taps it twice, so many seconds apart) | pinch X Y FACTOR | wheel X Y STEPS
//   key back/escape/enter/backspace
//   text PATH TEXT | shown PATH | gone PATH | saved KEY TEXT | saved KEY FIELD TEXT | set KEY FIELD VALUE
//   size W H | clock S | offline | online | advert ok/fail/none | store ok/fail
//   print PATH or KEY | tree [PATH] | picture FILE | restart | kill
class Script {
 public:
  // Returns the program's exit code. A restart replaces this process by a new one that goes on at the next
  // line.
  static int Run(const std::string& file, int fromLine, const AppSettings& settings, const char* program,
                 void (*open)(const AppSettings&));
};
