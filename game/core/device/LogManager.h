#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Log.h"

// The log through which saved data and tables report what went wrong.
class LogManager {
 public:
  static void Log(std::string_view message) { ::Log::Info(message); }
  static void LogError(std::string_view message) { ::Log::Error(message); }
  // Puts the arguments in the places "{0}", "{1}" and so on.
  static void LogErrorFormat(std::string_view format, const std::vector<std::string>& arguments);
};
