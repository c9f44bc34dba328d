#include "engine/data/Cipher.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>

namespace {

const unsigned char* Bytes(std::string_view text) {
  return reinterpret_cast<const unsigned char*>(text.data());
}
unsigned char* Bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

std::string Digest(std::string_view bytes, const EVP_MD* kind) {
  std::string out(static_cast<size_t>(EVP_MD_size(kind)), '\0');
  if (!EVP_Digest(bytes.data(), bytes.size(), Bytes(out), nullptr, kind, nullptr))
    throw CipherError("digest failed");
  return out;
}

std::string Aes(std::string_view bytes, std::string_view key, std::string_view iv, bool encrypt) {
  if (key.size() != 32 || iv.size() != 16) throw CipherError("wrong key length");
  std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                          EVP_CIPHER_CTX_free);
  std::string out(bytes.size() + 32, '\0');
  int length = 0, rest = 0;
  if (!EVP_CipherInit_ex(context.get(), EVP_aes_256_cbc(), nullptr, Bytes(key), Bytes(iv), encrypt) ||
      !EVP_CipherUpdate(context.get(), Bytes(out), &length, Bytes(bytes), static_cast<int>(bytes.size())) ||
      !EVP_CipherFinal_ex(context.get(), Bytes(out) + length, &rest))
    throw CipherError("not enciphered with this key, or cut short");
  out.resize(static_cast<size_t>(length + rest));
  return out;
}

}  // namespace

std::string Cipher::Md5Hex(std::string_view bytes) {
  static constexpr char kDigits[] = "0123456789abcdef";
  std::string hex;
  for (char c : Digest(bytes, EVP_md5())) {
    hex += kDigits[static_cast<unsigned char>(c) >> 4];
    hex += kDigits[c & 15];
  }
  return hex;
}

std::string Cipher::Sha256(std::string_view bytes) { return Digest(bytes, EVP_sha256()); }

std::string Cipher::DeriveSha1(std::string_view password, std::string_view salt, int rounds, int length) {
  std::string out(static_cast<size_t>(length), '\0');
  if (!PKCS5_PBKDF2_HMAC(password.data(), static_cast<int>(password.size()), Bytes(salt),
                         static_cast<int>(salt.size()), rounds, EVP_sha1(), length, Bytes(out)))
    throw CipherError("key derivation failed");
  return out;
}

std::string Cipher::AesEncrypt(std::string_view bytes, std::string_view key, std::string_view iv) {
  return Aes(bytes, key, iv, true);
}
std::string Cipher::AesDecrypt(std::string_view bytes, std::string_view key, std::string_view iv) {
  return Aes(bytes, key, iv, false);
}

std::string Cipher::ToBase64(std::string_view bytes) {
  std::string out((bytes.size() + 2) / 3 * 4 + 1, '\0');
  out.resize(static_cast<size_t>(EVP_EncodeBlock(Bytes(out), Bytes(bytes), static_cast<int>(bytes.size()))));
  return out;
}

std::string Cipher::FromBase64(std::string_view text) {
  while (!text.empty() && (text.back() == '\n' || text.back() == '\r' || text.back() == ' '))
    text.remove_suffix(1);
  size_t padding = text.ends_with("==") ? 2 : text.ends_with("=") ? 1 : 0;
  // Padding elsewhere would pass as zeros.
  if (text.size() % 4 != 0 || text.find('=') < text.size() - padding) throw CipherError("not Base64");
  std::string out(text.size() / 4 * 3 + 1, '\0');
  int length = EVP_DecodeBlock(Bytes(out), Bytes(text), static_cast<int>(text.size()));
  if (length < 0) throw CipherError("not Base64");
  out.resize(static_cast<size_t>(length) - padding);  // which the library counts as bytes
  return out;
}

std::string Cipher::RandomBytes(int count) {
  std::string out(static_cast<size_t>(count), '\0');
  if (RAND_bytes(Bytes(out), count) != 1) throw CipherError("no randomness");
  return out;
}
