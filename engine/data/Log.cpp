#include "engine/data/Log.h"

#include <cstdio>

void Log::Write(LogLevel level, std::string_view text) {
  static constexpr const char* kMarks[] = {"", "warning: ", "error: "};
  if (level >= shown)
    std::fprintf(stderr, "%s%.*s\n", kMarks[static_cast<int>(level)], static_cast<int>(text.size()),
                 text.data());
  if (listener) listener(level, std::string(text));
}
