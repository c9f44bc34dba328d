#pragma once

#include <memory>
#include <vector>

#include "engine/data/Fields.h"
#include "engine/object/Action.h"

struct TableWorldTour;
struct GameRewardItem;

namespace EventWT {

// A rung of the ladder: a level of some restaurant, and what was claimed for it.
struct LevelPlayData {
  int hotelId = 0;
  int level = 0;
  int claimFree = 0;
  int claimVip = 0;
  FIELDS(LevelPlayData, hotelId, level, claimFree, claimVip)
};

// The world tour: a ladder of levels from all restaurants that are open, drawn once for each run of the
// event. Each rung pays, and more with the pass.
class EventManagers {
 public:
  static inline std::shared_ptr<const TableWorldTour> data;
  static inline std::vector<LevelPlayData> listLevel;
  static inline bool cacheWinLevel = false;  // a rung was climbed, and the climb has not been shown

  static void SetData(std::shared_ptr<const TableWorldTour> table) { data = std::move(table); }
  static void GetEventData();  // waits for the server's clock
  static void ClearAllData();  // the account is another one
  static int GetTimeRemainEvent();
  static int GetRunId();
  static bool IsUnlocked();

  static bool HasShowFirstTimeEvent();  // the introduction is still due
  static void SetKeyShowFirstTime();
  static bool IsVipUser();
  static bool IsPassKept();  // for the next tour, once this one is over
  static void BuyPass(Action<> onBought);

  static int GetCurrentLevel();  // the rung to play next, from 1; one more than there are at the end
  static const LevelPlayData* GetCurrentLevelPlay();
  static bool HasLevel() { return GetCurrentLevelPlay(); }  // one is still to be won
  static bool CheckRandomFinish();                          // the ladder is drawn
  static void LevelUp();                                    // the rung is won
  // Each pays once, for a rung that was climbed.
  static bool SetClaimFree(int index) { return Claim(index, false); }
  static bool SetClaimVip(int index) { return Claim(index, true); }
  static bool CanClaim(int index, bool isVip);
  static std::vector<GameRewardItem> GiftsOf(int index, bool isVip);  // as they can be used now
  static bool HasUnclaimed();

  static void CreatLevelToPlay();  // or takes the one that is saved

  static Action<> CanAutoShowWorldTour();

 private:
  static bool Claim(int index, bool isVip);
};

}  // namespace EventWT
