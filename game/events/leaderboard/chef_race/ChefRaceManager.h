#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/object/Action.h"
#include "game/data/DataChefRace.h"

struct MemberData;
struct TableChefRace;
namespace GamePlay {
struct LevelDataCount;
}

namespace EventChefRace {

struct BotConfig;

// The rules of the chef race: rounds against four others, whose names are those of real players. What they
// score follows curves of the table, by the minutes since the round began. Whoever reaches the goal takes the
// next place, and the first three places have a reward. Everything lives in the saved game; screens ask here.
class ChefRaceManager {
 public:
  static constexpr int myId = -1;  // the player's among the racers
  static inline std::shared_ptr<const TableChefRace> TableConfigs;
  static inline int cachedScore = 0;  // of the last won level, until the map has shown it

  // --- the event
  static bool IsFeatureUnlocked();
  static bool HasTimeEvent();
  static bool CanShowEventIcon() { return IsFeatureUnlocked() && HasTimeEvent(); }
  static bool CanShowDropDown() { return CanShowEventIcon(); }
  static bool CanShowMainPopup();  // there are racers to show
  static bool CanShowLosingScoreAlert() { return CanShowEventIcon() && IsRoundAvailable(); }
  static bool CanShowPopupIntro() { return !hasShowPopupIntro && CanShowEventIcon() && !IsRoundAvailable(); }
  static bool CanShowPopupRoundEnd() { return CanShowEventIcon() && IsRoundAvailable() && IsRoundEnded(); }
  static Action<> CanAutoPopupIntro();
  static Action<> CanAutoPopupRoundEnd();
  static void ClearTemporaryLists();  // the round, or the player, is another one

  // --- a round
  static void CheckGetPlayerData();  // looks for opponents, unless they are there
  static void StartRound(const std::vector<MemberData>& opponents);
  static void SetRandomGoalMode();  // of the coming round, once
  static int GetCurrentGoal();
  static std::string GetKeyI2CurrentGoalLong(bool isLongDesc);  // takes the parameter GOAL
  static bool IsRoundAvailable();
  static bool IsMaxScore();   // the player has reached the goal
  static bool OutOfReward();  // three others have
  static bool IsRewardDue();  // the player has a place among the first three, and has not been paid
  static void EndRound();     // forgets it, and tells everybody
  static bool IsRoundEnded() { return IsMaxScore() || OutOfReward(); }

  // --- the racers
  static std::vector<PlayerModel> GetRacers();  // the player, then the others by their lanes
  static int GetMyRank();                       // 0: no round
  static int ServerIdOf(const PlayerModel& racer);
  static void AddMyScoreOnWin(const GamePlay::LevelDataCount& dataCount, int coinTotal);
  static void SetCachedScore(int score) { cachedScore = score; }
  static int GetScoreLost();  // what the level that is being played would add as it stands
  static void UpdateScoreBotOnLose();
  static void CheckAddScoreBot();  // after the game was closed
  // Brings the others to where they are by now, and ranks everybody. In the step in which the player reaches
  // the goal nobody else moves.
  static void CheckAddScoreBotOnWin();
  static void RefreshRankings();

 private:
  static bool CanAddScore() { return CanShowEventIcon() && IsRoundAvailable() && !IsMaxScore(); }
  static std::vector<int> GetRandomBotId(size_t count);
  static void AddBotScoreByTimeElapsed();
  static int GetTimeElapsedInMinutes();  // -1 when it cannot be told
  static void TrackingRoundEnd();

  static inline bool hasShowPopupIntro = false;
};

}  // namespace EventChefRace
