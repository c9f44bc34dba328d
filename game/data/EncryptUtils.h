#pragma once

#include <string>
#include <string_view>

// The cipher of the game's data files: text in, Base64 out, and back. The same text always gives the same
// result, so enciphered texts also serve as keys of saved values. Failures are thrown as CipherError.
class EncryptUtils {
 public:
  static std::string AES_Encrypt(std::string_view bytesToBeEncrypted, std::string_view passwordBytes);
  static std::string AES_Decrypt(std::string_view bytesToBeDecrypted, std::string_view passwordBytes);

  static std::string EncryptText(std::string_view input, std::string_view password);
  static std::string DecryptText(std::string_view input, std::string_view password);
  static std::string DecryptText(std::string_view input);
  static std::string EncryptStringDefault(std::string_view data);
  static std::string DecryptStringDefault(std::string_view data) { return DecryptText(data); }
  static std::string Encrypt(std::string_view data) { return EncryptStringDefault(data); }
  static std::string DeEncrypt(std::string_view data) { return DecryptText(data); }

  // With random bytes in front, so that equal texts give different results.
  static std::string EncryptStringRandom(std::string_view text, std::string_view password);
  static std::string DecryptStringRandom(std::string_view text, std::string_view password);
  static std::string GetRandomBytes();
  static int GetSaltLength() { return 8; }
};

// For tools that are handed a data file and must tell an enciphered one from plain JSON.
struct EncryptJsonEditor {
  static bool IsBase64Encoded(std::string_view str);
};
