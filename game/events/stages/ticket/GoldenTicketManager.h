#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/object/Action.h"
#include "game/core/device/AnalyticData.h"
#include "game/data/OfPlayer.h"
#include "game/events/Ladder.h"

struct GameRewardItem;
struct TableGoldenTicket;

namespace GoldenTicket {

struct PointConfig;
struct PointPerLoss;
enum class TicketType;

// Where the player stands on the ladder: points within the level that is being worked towards.
struct ProgressBarData {
  int currentLevel = 0, currentScore = 0, scoreTarget = 0;
  bool operator==(const ProgressBarData&) const = default;
};

// The golden ticket: a pass with a free and a golden gift on each of its levels. Won levels of the newest
// restaurant lead up its ladder, by more points the more levels were lost before.
class GoldenTicketManager {
 public:
  static inline std::shared_ptr<const TableGoldenTicket> TableConfigs;
  static inline int cachedScore = 0;  // won last, and not yet shown on the map
  OF_PLAYER(cachedScore);

  static bool HasTimeEvent();
  static bool IsNewestRest();
  static bool IsFeatureUnlocked();
  static bool IsDropDownUnlocked();
  static bool IsMaxScore();
  static bool IsEventAvailable();
  static bool CanShowDropDownOnLevelGoal() { return IsEventAvailable(); }
  static bool CanShowGoldenTicketOnGameWin();
  static bool CanShowEventIcon();
  static bool IsShowFirstTutorial();
  static bool CanShowFirstTutorial();
  static bool CanShowLastTutorial();

  static const PointPerLoss& GetPointPerLossConfig(bool isHardLevel);
  static PointConfig GetPointConfig(const PointPerLoss& pointPerLoss, int lossCount);
  static int GetScorePerLoss(bool isHardLevel);  // what winning such a level gives now
  static void OnGameWin(bool isHardLevel, int& scoreDisplay);
  static void CheckAddScore(int score, bool raiseEvent, const AnalyticData& tracking);
  static void CheckCountLoss();

  static Ladder GetLadder();
  static ProgressBarData GetProgressBarData();

  static std::vector<int> GetListClaim(TicketType type);
  static bool CanShowNotification();  // something can be claimed
  // Hands out the gift of a level. False: it was taken before, or is not the player's yet.
  static bool Claim(TicketType type, int level);
  // After its end: whatever could be claimed comes in one gift box, and a ticket that was never used waits
  // for the next event. False: there was no gift.
  static bool HandOverGifts();

  static void OnBuyGoldenTicketSuccess();
  // A ticket that was paid for counts for the event that runs when it arrives; without one it waits.
  static void UseOwedTicket();
  static std::vector<GameRewardItem> GetListGoldenRewards();
  static std::vector<GameRewardItem> AccumulateGoldenRewards();  // summed by kind

  static Action<> CanAutoShowFirstTime();
  static Action<> CanAutoShowLastTime();
  // What a further loss changes; leads back to the popup of that name, or to the loss.
  static void OpenGoldenTicketLossAlert(const std::string& popupName);
  static void SetCachedScore(int score) { cachedScore = score; }
};

}  // namespace GoldenTicket
