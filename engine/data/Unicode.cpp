#include "engine/data/Unicode.h"

#include <utf8proc.h>

std::vector<char32_t> Unicode::Decode(std::string_view utf8) {
  std::vector<char32_t> text;
  while (!utf8.empty()) {
    utf8proc_int32_t character = 0;
    utf8proc_ssize_t length = utf8proc_iterate(reinterpret_cast<const utf8proc_uint8_t*>(utf8.data()),
                                               static_cast<utf8proc_ssize_t>(utf8.size()), &character);
    if (length > 0) text.push_back(static_cast<char32_t>(character));
    utf8.remove_prefix(length > 0 ? length : 1);
  }
  return text;
}

std::string Unicode::Encode(const std::vector<char32_t>& text) {
  std::string utf8;
  for (char32_t character : text) {
    utf8proc_uint8_t bytes[4];
    utf8proc_ssize_t length = utf8proc_encode_char(static_cast<utf8proc_int32_t>(character), bytes);
    utf8.append(reinterpret_cast<char*>(bytes), length);
  }
  return utf8;
}

static utf8proc_category_t Category(char32_t character) {
  return utf8proc_category(static_cast<utf8proc_int32_t>(character));
}

bool Unicode::IsLetterOrDigit(char32_t character) {
  utf8proc_category_t category = Category(character);
  return (category >= UTF8PROC_CATEGORY_LU && category <= UTF8PROC_CATEGORY_LO) ||
         category == UTF8PROC_CATEGORY_ND;
}

bool Unicode::IsWhiteSpace(char32_t character) {
  utf8proc_category_t category = Category(character);
  return (category >= UTF8PROC_CATEGORY_ZS && category <= UTF8PROC_CATEGORY_ZP) ||
         (character >= 9 && character <= 13) || character == 0x85;
}

bool Unicode::IsUpper(char32_t character) { return Category(character) == UTF8PROC_CATEGORY_LU; }
bool Unicode::IsSymbol(char32_t character) { return Category(character) == UTF8PROC_CATEGORY_SO; }
bool Unicode::IsControl(char32_t character) {
  utf8proc_category_t category = Category(character);
  return category == UTF8PROC_CATEGORY_CN || category >= UTF8PROC_CATEGORY_CC;
}

char32_t Unicode::ToLower(char32_t character) {
  return static_cast<char32_t>(utf8proc_tolower(static_cast<utf8proc_int32_t>(character)));
}
