// The browser's standard library has no std::from_chars for reals yet.
#include "engine/data/Reals.h"

#include <cstdlib>
#include <string>

template <class Real>
static bool Read(std::string_view text, Real& value, Real (*read)(const char*, char**)) {
  if (text.empty() || text.find_first_not_of("0123456789.eE+-") != text.npos || text[0] == '+') return false;
  std::string whole(text);
  char* end = nullptr;
  Real number = read(whole.c_str(), &end);
  if (end != whole.c_str() + whole.size()) return false;
  value = number;
  return true;
}

bool ReadReal(std::string_view text, float& value) { return Read(text, value, std::strtof); }
bool ReadReal(std::string_view text, double& value) { return Read(text, value, std::strtod); }
