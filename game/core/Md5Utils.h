/*
 * Gives the MD5 digest of a text as hexadecimal digits, computed by Cipher.
 */
#pragma once

#include <string>
#include <string_view>

#include "engine/data/Cipher.h"

class Md5Utils {
 public:
  // 32 lower-case hexadecimal digits.
  static std::string CreateMD5Hash(std::string_view input) { return Cipher::Md5Hex(input); }
};
