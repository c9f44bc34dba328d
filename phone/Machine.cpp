#include "engine/device/Machine.h"

extern "C" {
void BrowserCopy(const char* text);
void BrowserOpen(const char* url);
}

void Machine::Copy(const std::string& text) { BrowserCopy(text.c_str()); }

// An app's page in a store would be missing there: the game is no app.
bool Machine::OpenPage(const std::string& url) {
  if (!url.starts_with("http") && !url.starts_with("mailto:")) return false;
  BrowserOpen(url.c_str());
  return true;
}
