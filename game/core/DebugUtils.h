#pragma once

#include <string>
#include <string_view>
#include <vector>

// Where the server and data layers report details that only a developer wants. Silent; a build that hunts a
// fault may send them to the log from here.
class DebugUtils {
 public:
  static void Log(std::string_view) {}
  static void LogError(std::string_view) {}
  static void LogErrorFormat(std::string_view, const std::vector<std::string>&) {}
  static void LogErrorAPI(std::string_view) {}
  static void LogErrorFormatAPI(std::string_view, const std::vector<std::string>&) {}
};
