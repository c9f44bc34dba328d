#pragma once

#include <string>
#include <vector>

#include "game/core/device/AnalyticData.h"
#include "game/data/GameRewardItem.h"
#include "game/ui/rewards/Rewards.h"

// What the server gives by mail, by code or for a team's quest. The saved game notes beside its balances
// which gifts are in them, and the server looks there: until it finds the note, it says yes to whoever asks
// again. So an answer may be lost and the game may end at any moment: each gift is paid once, and to the
// saved game that lives on.
class ServerGift {
 public:
  static std::string OfMail(int id) { return "mail" + std::to_string(id); }
  static std::string OfEvent(int id) { return "event" + std::to_string(id); }
  static std::string OfTeamQuest(int eventId) { return "quest" + std::to_string(eventId); }
  static std::string OfCode(const std::string& code);  // as typed: case and blanks around it don't matter

  static bool Has(const std::string& gift);
  static void Note(const std::string& gift);  // in the same frame as what it held

  // Pays and notes the gifts, and shows what was in them.
  static void Claim(const std::vector<std::string>& gifts, const std::vector<GameRewardItem>& rewards,
                    const AnalyticData& analytic, Action<> onClaim = {});
};
