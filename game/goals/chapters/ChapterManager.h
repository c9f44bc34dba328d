#pragma once

#include <map>
#include <string>

struct ChapterData;
struct QuestItem;

enum class QuestState { InProgress, Claimable, Done };

// Chapters: sets of quests that are done one after another. The points of the quests come with the player's
// saved game, from the server; nothing that is played counts here, on purpose. So all counters below are
// empty.
class ChapterManager {
 public:
  // --- which chapter is at hand. The table may hold none.
  static bool HasChapters();  // the player's saved game has any points
  static int GetCurrentChapterConfigIndex();
  static int GetCurrentChapterId();
  static int GetLastClaimedChapterId();  // 0: none yet
  static int GetChapterByQuestId(int questId);
  static bool CheckChapterIsClaimedByQuest(int questId);

  // --- quests
  static bool CheckQuestIdCanClaim(int questId);
  static int GetFirstCompletedQuestIdEachChapter(int index);
  static QuestState GetState(const QuestItem& quest);
  static int CountCompleted(const ChapterData& chapter);
  static bool CanClaimChapter(const ChapterData& chapter);

  // Both pay in the same frame as they note it; false if there is nothing to claim.
  static bool ClaimQuest(const QuestItem& quest);
  static bool ClaimChapter(const ChapterData& chapter);

  // --- counters
  static void GameLoseEvent() {}
  static void CountWatchAds(const std::string&) {}
  static void CountBoostBuyNormal(const std::string&, int) {}
  static void CountBoostUseNormal(const std::string&) {}
  static void CountBoostUseMinigame() {}
  static void CountGpUpgradeItem(int, int, int) {}
  static void CountGpServeFoodInHotel(const std::map<std::string, int>&) {}
  static void CountAchievementComplete(int) {}
  static void CountDailyBonusClaimReward(int) {}
  static void CountDailyBonusClaimRewardMultiDays() {}
  static void CountFashionOwnStyleMale(int) {}
  static void CountFashionOwnStyleFemale(int) {}
  static void CountMinigamePlay(int) {}
  static void CountMinigameBuyItemShop(int) {}
  static void CountGemEarn(int) {}
  static void CountGemSpend(int) {}
};
