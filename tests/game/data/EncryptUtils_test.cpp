/*
 * Checks that text comes back whole from EncryptUtils, both in its repeatable form and with random
 * bytes in front, and that the foreign or damaged input tried here ends in a CipherError.
 */
#include "game/data/EncryptUtils.h"

#include <gtest/gtest.h>

#include "engine/data/Cipher.h"

TEST(EncryptUtils, TheSameTextGivesTheSameResultAndComesBack) {
  for (std::string text : {"", "{\"a\":1}", "Phở bò và bánh mì", "exactly 16 bytes"}) {
    std::string enciphered = EncryptUtils::Encrypt(text);
    // Padding fills up to the next whole 16 bytes and adds a full block when none are missing,
    // then base64 makes four characters of each three bytes begun: 16 bytes become 32, then 40 + 4
    // = 44.
    EXPECT_EQ(enciphered.size(),
              (text.size() / 16 + 1) * 16 / 3 * 4 + ((text.size() / 16 + 1) * 16 % 3 ? 4 : 0));
    EXPECT_EQ(enciphered, EncryptUtils::Encrypt(text));
    EXPECT_EQ(EncryptUtils::DeEncrypt(enciphered), text);
    EXPECT_NE(EncryptUtils::EncryptText(text, "another password"), enciphered);
  }
}

TEST(EncryptUtils, RandomBytesInFrontMakeEqualTextsDiffer) {
  std::string first = EncryptUtils::EncryptStringRandom("coins", "word");
  EXPECT_NE(first, EncryptUtils::EncryptStringRandom("coins", "word"));
  EXPECT_EQ(EncryptUtils::DecryptStringRandom(first, "word"), "coins");
}

TEST(EncryptUtils, WhatWasNotEncipheredHereIsRefused) {
  std::string whole = Cipher::FromBase64(EncryptUtils::Encrypt("thirty-two bytes of plain text.."));
  // The 32 bytes of text make 48, so dropping one leaves 47, which is not a whole number of
  // blocks.
  EXPECT_THROW(EncryptUtils::DecryptText(Cipher::ToBase64(whole.substr(1))), CipherError);
  EXPECT_THROW(EncryptUtils::DecryptText("{\"plain\": \"json\"}"), CipherError);
  EXPECT_THROW(EncryptUtils::DecryptText(""), CipherError);
  EXPECT_THROW(EncryptUtils::DecryptStringRandom(EncryptUtils::EncryptText("short", "word"), "word"),
               CipherError);
}
