#pragma once

#include <cstdio>
#include <cstdlib>

// Says how far a long piece of work is, if asked to: "progress" in tools/setup.sh reads it.
inline void TellProgress(const char* what, size_t done, size_t all) {
  static const bool isWanted = std::getenv("PROGRESS") != nullptr;
  if (!isWanted) return;
  std::printf("[%zu/%zu] %s\n", done, all, what);
  std::fflush(stdout);
}
