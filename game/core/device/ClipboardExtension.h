/*
 * Declares the one call by which game code sets the clipboard.
 */
#pragma once

#include <string>

class ClipboardExtension {
 public:
  static void CopyToClipboard(const std::string& text);
};
