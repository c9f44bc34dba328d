/*
 * Turns text into Base64 ciphertext and back with AES. The text functions hash the password with
 * SHA-256, and the AES pair stretches that hash into a key and an initial vector through KeyAndIv,
 * which remembers its results. Enciphering and deciphering must take the same steps with the same
 * salt, or nothing written earlier can be read.
 */
#include "game/data/EncryptUtils.h"

#include <cctype>
#include <map>

#include "engine/data/Cipher.h"

// Both come from the build's settings and must equal those with which the data files were enciphered.
static constexpr std::string_view DEFAULT_ENCRYPTED_PASSWORD = DATA_PASSWORD;
// The explicit length keeps a zero byte inside the salt from ending it early. The 9 checked below
// is these 8 bytes and the literal's closing zero.
static constexpr std::string_view kSalt{DATA_SALT, 8};
static_assert(sizeof(DATA_SALT) == 9, "the salt has 8 bytes");

// Deriving a key takes longer than deciphering a table with it, and nearly every call uses the same password.
static const std::string& KeyAndIv(std::string_view passwordBytes) {
  static std::map<std::string, std::string, std::less<>> known;
  auto found = known.find(passwordBytes);
  if (found == known.end()) {
    // Clears before adding, so the entry returned is not the one thrown away. At most 17 results
    // are kept, and a reference from an earlier call must not be held across another call.
    if (known.size() > 16) known.clear();
    found =
        known.emplace(std::string(passwordBytes), Cipher::DeriveSha1(passwordBytes, kSalt, 1000, 48)).first;
  }
  return found->second;
}

std::string EncryptUtils::AES_Encrypt(std::string_view bytes, std::string_view passwordBytes) {
  // Of the 48 derived bytes, the first 32 are the key and the other 16 the initial vector.
  std::string_view derived = KeyAndIv(passwordBytes);
  return Cipher::AesEncrypt(bytes, derived.substr(0, 32), derived.substr(32));
}
std::string EncryptUtils::AES_Decrypt(std::string_view bytes, std::string_view passwordBytes) {
  std::string_view derived = KeyAndIv(passwordBytes);
  return Cipher::AesDecrypt(bytes, derived.substr(0, 32), derived.substr(32));
}

std::string EncryptUtils::EncryptText(std::string_view input, std::string_view password) {
  return Cipher::ToBase64(AES_Encrypt(input, Cipher::Sha256(password)));
}
std::string EncryptUtils::DecryptText(std::string_view input, std::string_view password) {
  return AES_Decrypt(Cipher::FromBase64(input), Cipher::Sha256(password));
}
std::string EncryptUtils::DecryptText(std::string_view input) {
  return DecryptText(input, DEFAULT_ENCRYPTED_PASSWORD);
}
std::string EncryptUtils::EncryptStringDefault(std::string_view data) {
  return EncryptText(data, DEFAULT_ENCRYPTED_PASSWORD);
}

std::string EncryptUtils::EncryptStringRandom(std::string_view text, std::string_view password) {
  return EncryptText(GetRandomBytes().append(text), password);
}
std::string EncryptUtils::DecryptStringRandom(std::string_view text, std::string_view password) {
  std::string plain = DecryptText(text, password);
  // Exactly 8 bytes are valid and stand for an empty text; the 8 must match GetRandomBytes.
  if (plain.size() < 8) throw CipherError("enciphered without random bytes");
  return plain.substr(8);
}
std::string EncryptUtils::GetRandomBytes() { return Cipher::RandomBytes(8); }

bool EncryptJsonEditor::IsBase64Encoded(std::string_view str) {
  std::string bare(str);
  // Line breaks and blanks are dropped before the test, and nothing is deciphered. The unsigned
  // parameter matters, because isspace is undefined for negative values.
  std::erase_if(bare, [](unsigned char c) { return std::isspace(c); });
  try {
    Cipher::FromBase64(bare);
    return true;
  } catch (const CipherError&) {
    return false;
  }
}
