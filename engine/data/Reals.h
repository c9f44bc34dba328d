#pragma once

#include <string_view>

// Reads a number with a decimal point, the same in every country. False unless the text is one from end to
// end.
bool ReadReal(std::string_view text, float& value);
bool ReadReal(std::string_view text, double& value);
