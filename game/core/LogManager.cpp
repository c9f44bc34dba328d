/*
 * Fills numbered marks such as {0} in a format with the arguments, then logs the text as an error.
 */
#include "game/core/LogManager.h"

void LogManager::LogErrorFormat(std::string_view format, const std::vector<std::string>& arguments) {
  std::string text(format);
  for (size_t i = 0; i < arguments.size(); ++i) {
    std::string mark = "{" + std::to_string(i) + "}";
    // The search resumes behind the inserted text, so an argument that contains its own mark
    // cannot loop forever.
    for (size_t at = text.find(mark); at != text.npos; at = text.find(mark, at + arguments[i].size()))
      text.replace(at, mark.size(), arguments[i]);
  }
  LogError(text);
}
