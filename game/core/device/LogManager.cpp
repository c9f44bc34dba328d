/*
 * Fills numbered places by replacing text, one argument after the other, and logs the result as an
 * error.
 */
#include "game/core/device/LogManager.h"

#include "engine/data/Names.h"

void LogManager::LogErrorFormat(std::string_view format, const std::vector<std::string>& arguments) {
  std::string text(format);
  for (size_t i = 0; i < arguments.size(); ++i) ReplaceAll(text, "{" + std::to_string(i) + "}", arguments[i]);
  LogError(text);
}
