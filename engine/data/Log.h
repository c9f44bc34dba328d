#pragma once

#include <functional>
#include <string>
#include <string_view>

enum class LogLevel { Info, Warning, Error };

// The engine's log. Written to the standard error stream; a test may listen.
class Log {
 public:
  static void Info(std::string_view text) { Write(LogLevel::Info, text); }
  static void Warning(std::string_view text) { Write(LogLevel::Warning, text); }
  static void Error(std::string_view text) { Write(LogLevel::Error, text); }

  static inline std::function<void(LogLevel, const std::string&)> listener;
  static inline LogLevel shown = LogLevel::Info;

 private:
  static void Write(LogLevel level, std::string_view text);
};
