#pragma once

#include <string>

class IAPUtils {
 public:
  // The sign shown before a price; an unknown code is its own sign.
  static std::string GetCurrencySymbol(const std::string& code);
};
