/*
 * Names gifts, and keeps a note of each paid one as a 1 among the saved game's currencies, which
 * Has looks up.
 */
#include "game/server/requests/ServerGift.h"

#include <algorithm>

#include "game/data/DataCurrency.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"

// " ab1 " becomes "code_AB1", and blanks alone give just "code_". Only a to z are raised; other
// characters stay as typed.
std::string ServerGift::OfCode(const std::string& code) {
  std::string name = "code_";
  size_t from = code.find_first_not_of(" \t"), to = code.find_last_not_of(" \t");
  if (from == code.npos) return name;
  std::ranges::transform(code.substr(from, to + 1 - from), std::back_inserter(name),
                         [](char c) { return c >= 'a' && c <= 'z' ? static_cast<char>(c - 'a' + 'A') : c; });
  return name;
}

bool ServerGift::Has(const std::string& gift) { return DataManager::Get().currency.GetInt(gift) == 1; }
void ServerGift::Note(const std::string& gift) { DataManager::Get().currency.SetInt(gift, 1); }

// Balances and notes change in the same call, before anything is shown, so the payment doesn't
// depend on the player closing the rewards.
void ServerGift::Claim(const std::vector<std::string>& gifts, const std::vector<GameRewardItem>& rewards,
                       const AnalyticData& analytic, Action<> onClaim) {
  GameUtils::SaveListGameRewardItem(rewards, false, analytic, GATrackingItemType::REWARD);
  std::ranges::for_each(gifts, Note);
  // An answer that comes late may find the player in a level.
  Rewards::ShowOnMap(rewards, {.onClaim = std::move(onClaim)});
}
