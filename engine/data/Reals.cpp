#include "engine/data/Reals.h"

#include <charconv>

template <class Real>
static bool Read(std::string_view text, Real& value) {
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  return error == std::errc() && end == text.data() + text.size();
}

bool ReadReal(std::string_view text, float& value) { return Read(text, value); }
bool ReadReal(std::string_view text, double& value) { return Read(text, value); }
