#include "game/data/OfPlayer.h"

#include <vector>

// Made on first use: what is registered may be initialised before this file.
static std::vector<std::function<void()>>& Parts() {
  static std::vector<std::function<void()>> parts;
  return parts;
}

void OfPlayer::OnNewGame(std::function<void()> begin) { Parts().push_back(std::move(begin)); }

void OfPlayer::BeginAnew() {
  for (const auto& begin : Parts()) begin();
}
