#pragma once

#include <stdexcept>
#include <string>
#include <string_view>

struct CipherError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Digests and ciphers over plain bytes.
class Cipher {
 public:
  static std::string Md5Hex(std::string_view bytes);  // lower case
  static std::string Sha256(std::string_view bytes);  // 32 raw bytes
  static std::string DeriveSha1(std::string_view password, std::string_view salt, int rounds,
                                int length);  // PBKDF2
  static std::string AesEncrypt(std::string_view bytes, std::string_view key,
                                std::string_view iv);  // 256 bits, CBC, PKCS7
  static std::string AesDecrypt(std::string_view bytes, std::string_view key, std::string_view iv);
  static std::string ToBase64(std::string_view bytes);
  static std::string FromBase64(std::string_view text);
  static std::string RandomBytes(int count);
};
