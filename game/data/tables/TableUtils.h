#pragma once

#include <string>

// The place for a step between a table's file and its reader. There is none, so tables don't come this way.
struct TableUtils {
  static std::string GetConfig(const std::string& text) { return text; }
};
