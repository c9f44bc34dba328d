#pragma once

#include <cctype>
#include <string>
#include <string_view>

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
    while (end < text.size() && (std::isalnum(static_cast<unsigned char>(text[end])) || text[end] == '_')) ++end;
    out += valueOf(std::string(text.substr(at + 1, end - at - 1)), at);
    at = end;
  }
  return out;
}
