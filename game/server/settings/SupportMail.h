#pragma once

#include <string>

// A letter of the player to the publisher's support.
class SupportMail {
 public:
  // Opens the player's mail program with what the support has to know already written.
  static void Write(const std::string& subject, const std::string& introduction = "");
  // The letter of one who was asked for a rating, and would rather say what is wrong. It has lines of its
  // own.
  static void WriteInsteadOfRating();
};
