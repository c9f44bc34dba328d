/*
 * Works out the state of chapters and quests from two sources: the table of chapters and the
 * player's saved data. Nothing is cached here, so each question reads the saved data afresh and a
 * claim shows in the next answer. One saved index, that of the last claimed chapter, decides which
 * chapter is current and overrides the points of the quests before it. The two claim methods check
 * the state, note the claim, pay the reward and send the event, in that order.
 */
#include "game/goals/chapters/ChapterManager.h"

#include <algorithm>

#include "game/data/DataChapter.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableChapter.h"

static const std::vector<ChapterData>& Chapters() { return TableChapter::Get().configs; }
static QuestData SavedOf(const QuestItem& quest) {
  return DataManager::Get().chapter.GetQuestDataById(quest.quest_id);
}
// A place in the table; below 0 while no chapter has been claimed.
static int LastClaimed() { return DataManager::Get().common.LastClaimedChapterIndex(); }

bool ChapterManager::HasChapters() {
  return !Chapters().empty() &&
         (LastClaimed() >= 0 || !DataManager::Get().chapter.GetChapterDataDict().IsEmpty());
}

int ChapterManager::GetCurrentChapterConfigIndex() {
  // The chapter after the last claimed one. With 5 chapters, -1 gives 0 and 4 gives 5, which is
  // cut back to 4, so the last chapter stays current once all are claimed. An empty table gives 0.
  return std::clamp(LastClaimed() + 1, 0, std::max(0, static_cast<int>(Chapters().size()) - 1));
}

static int IdAt(int index) {
  // 0 stands for no chapter. A place past the end gives the id of the last chapter.
  if (index < 0 || Chapters().empty()) return 0;
  return Chapters()[std::min(static_cast<size_t>(index), Chapters().size() - 1)].chapter_id;
}
int ChapterManager::GetCurrentChapterId() { return IdAt(GetCurrentChapterConfigIndex()); }
int ChapterManager::GetLastClaimedChapterId() { return IdAt(LastClaimed()); }

int ChapterManager::GetChapterByQuestId(int questId) {
  for (size_t i = 0; i < Chapters().size(); ++i)
    if (std::ranges::count(Chapters()[i].list_quest, questId, &QuestItem::quest_id))
      return static_cast<int>(i);
  return -1;
}
bool ChapterManager::CheckChapterIsClaimedByQuest(int questId) {
  int index = GetChapterByQuestId(questId);
  // The test for -1 matters: without it an unknown quest would pass the comparison, as -1 <= 2,
  // and count as claimed.
  return index != -1 && index <= LastClaimed();
}

// --- quests

static bool IsCompleted(const QuestItem& quest) { return SavedOf(quest).cs >= quest.config_count.goal; }

bool ChapterManager::CheckQuestIdCanClaim(int questId) {
  const QuestItem* quest = TableChapter::Get().GetQuestConfigById(questId);
  // The points must also differ from 0, so a quest with a goal of 0 can't be claimed before it has
  // any.
  return quest && SavedOf(*quest).icl != 1 && SavedOf(*quest).cs != 0 && IsCompleted(*quest);
}

int ChapterManager::GetFirstCompletedQuestIdEachChapter(int index) {
  // A place outside the table gives 1, the same answer as a chapter with no completed quest.
  if (index < 0 || index >= static_cast<int>(Chapters().size())) return 1;
  const auto& quests = Chapters()[static_cast<size_t>(index)].list_quest;
  auto first = std::ranges::find_if(quests, IsCompleted);
  return first == quests.end() ? 1 : first->quest_id;
}

QuestState ChapterManager::GetState(const QuestItem& quest) {
  // A claimed chapter closes all its quests, even those whose own icl was never set.
  if (SavedOf(quest).icl == 1 || CheckChapterIsClaimedByQuest(quest.quest_id)) return QuestState::Done;
  return CheckQuestIdCanClaim(quest.quest_id) ? QuestState::Claimable : QuestState::InProgress;
}

int ChapterManager::CountCompleted(const ChapterData& chapter) {
  // Claimed chapters count as full whatever points are saved. The comparison relies on ids rising
  // along the table.
  if (GetLastClaimedChapterId() >= chapter.chapter_id) return static_cast<int>(chapter.list_quest.size());
  return static_cast<int>(std::ranges::count_if(chapter.list_quest, IsCompleted));
}
bool ChapterManager::CanClaimChapter(const ChapterData& chapter) {
  // The second test is needed for the last chapter: it stays current after its claim, and would
  // otherwise be claimable again. The quests must be claimed, not merely completed.
  return chapter.chapter_id == GetCurrentChapterId() && GetLastClaimedChapterId() < chapter.chapter_id &&
         std::ranges::all_of(chapter.list_quest,
                             [](const QuestItem& quest) { return SavedOf(quest).icl == 1; });
}

bool ChapterManager::ClaimQuest(const QuestItem& quest) {
  if (GetState(quest) != QuestState::Claimable || quest.reward_quest.empty()) return false;
  // Noted before the reward is paid, so that GetState already answers Done and a repeated call
  // returns false.
  DataManager::Get().chapter.SetClaimQuest(quest.quest_id, 1);
  GameUtils::SaveGameRewardItem(quest.reward_quest[0], false,
                                {{"change_type", "QUEST_CHAPTER_CLAIM"},
                                 {"location", "Map"},
                                 {"chapterId", quest.chapter_id},
                                 {"questId", quest.quest_id}},
                                GATrackingItemType::REWARD);
  GameAnalytics::TrackEvent("ClaimQuestChapter",
                            {{"chapterId", quest.chapter_id}, {"questId", quest.quest_id}});
  return true;
}

bool ChapterManager::ClaimChapter(const ChapterData& chapter) {
  if (!CanClaimChapter(chapter)) return false;
  // Turns an id into a place, which holds as long as ids count up from 1 in table order: claiming
  // chapter 3 saves 2, and the current place becomes 3, chapter 4.
  DataManager::Get().common.SetLastClaimedChapterIndex(chapter.chapter_id - 1);
  GameUtils::SaveListGameRewardItem(
      chapter.reward_chapter, false,
      {{"change_type", "CHAPTER_CLAIM"}, {"location", "Map"}, {"chapterId", chapter.chapter_id}},
      GATrackingItemType::REWARD);
  GameAnalytics::TrackEvent("ClaimChapter", {{"chapterId", chapter.chapter_id}});
  return true;
}
