#include "game/core/JsonUtils.h"

// A value a line, two spaces deeper in each list or map; the text is sound and compact.
std::string JsonUtils::Indent(std::string_view json) {
  std::string out;
  size_t depth = 0;
  bool isText = false;
  auto newLine = [&] { out += "\n" + std::string(depth * 2, ' '); };
  for (size_t i = 0; i < json.size(); ++i) {
    char c = json[i];
    if (isText || c == '"') {
      out += c;
      if (isText && c == '\\')
        out += json[++i];
      else if (c == '"')
        isText = !isText;
      continue;
    }
    bool isEmpty = i > 0 && (json[i - 1] == '[' || json[i - 1] == '{');
    if ((c == ']' || c == '}') && (--depth, !isEmpty)) newLine();
    out += c;
    if (c == ':') out += ' ';
    if (c == '[' || c == '{') ++depth;
    bool isFollowed = i + 1 < json.size() && json[i + 1] != ']' && json[i + 1] != '}';
    if (c == ',' || ((c == '[' || c == '{') && isFollowed)) newLine();
  }
  return out;
}
