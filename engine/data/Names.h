#pragma once

#include <cctype>
#include <string>
#include <string_view>

// Replaces every `what` in a text; what was put in is not searched again.
inline bool ReplaceAll(std::string& text, std::string_view what, std::string_view by) {
  size_t first = text.find(what);
  for (size_t at = first; at != text.npos; at = text.find(what, at + by.size()))
    text.replace(at, what.size(), by);
  return first != text.npos;
}

// Replaces each $name in a text by what `valueOf(name, at)` gives for it.
template <class ValueOf>
std::string FillNames(std::string_view text, ValueOf valueOf) {
  std::string out;
  for (size_t at = 0; at < text.size();) {
    if (text[at] != '$') {
      out += text[at++];
      continue;
    }
    size_t end = at + 1;
    while (end < text.size() && (std::isalnum(static_cast<unsigned char>(text[end])) || text[end] == '_'))
      ++end;
    out += valueOf(std::string(text.substr(at + 1, end - at - 1)), at);
    at = end;
  }
  return out;
}
