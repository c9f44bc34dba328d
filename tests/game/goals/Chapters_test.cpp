/*
 * Checks that quest points from a saved game are paid out on the chapter screen, and that the
 * shipped chapters are consistent. WithPointsOf writes the points into the settings before the
 * game starts, then runs the test on the map. The last test needs no map and reads the chapter
 * table, both languages' texts and the list of restaurants.
 */
#include <gtest/gtest.h>

#include <set>

#include "engine/data/Files.h"
#include "engine/data/SettingsStore.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataChapter.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/tables/RestDataManager.h"
#include "game/data/tables/TableChapter.h"
#include "game/data/tables/TableManager.h"
#include "tests/game/Player.h"

namespace {

// On the map of somebody whose saved game brought the points of the first chapters' quests, if any.
void WithPointsOf(int quests, const std::function<void()>& test) {
  Play play;
  play.RunEngine([=] {
    DataManager::Get().GetDataMap(1).SetLevel(12);
    Json saved = Json::MakeMap();
    // For 10 quests, 1 to 4 get icl 1 and 5 to 10 get 0, which leaves the fifth quest as the one
    // still to claim in the first chapter. For 0 an empty map is saved.
    for (int quest = 1; quest <= quests; ++quest)
      saved[std::to_string(quest)] = Json(Json::Map{{"cs", 1'000'000}, {"icl", quest == 5 ? 0 : quest < 5}});
    SettingsStore::SetString("chapter", saved.Write());
  });
  play.Run([&] {
    WaitForQuietMap();
    test();
  });
}

int LastClaimed() { return DataManager::Get().common.LastClaimedChapterIndex(); }

}  // namespace

TEST(Chapters, ThePointsOfTheSavedGameArePaidQuestByQuestAndThenAsAWhole) {
  WithPointsOf(10, [] {
    Driver::Tap("UIMap/btnChapter");
    Driver::Wait(1);
    EXPECT_FALSE(Driver::IsShown("UIChapter/btnBack"));
    EXPECT_FALSE(Driver::IsShown("chapterProgress/btnClaim")) << "a quest is still to be claimed";
    // Scrolls the list so that the fifth quest can be tapped.
    Driver::Drag({400, -200}, {400, 100});
    Driver::Wait(1);
    int gems = CurrencyManager::GetGem();
    Driver::Tap("chapter_item(4)/btnClaim");
    EXPECT_EQ(CurrencyManager::GetGem(), gems + 3);
    Driver::Tap("chapterProgress/btnClaim");
    // The quest paid 3 gems and the whole chapter adds 15.
    EXPECT_EQ(CurrencyManager::GetGem(), gems + 18);
    EXPECT_EQ(LastClaimed(), 0);
    EXPECT_TRUE(Driver::IsShown("chapterProgress/btnComplete"));
    Driver::Wait(2);
    Driver::Tap("UIChapter/btnNext");
    Driver::Wait(0.5);
    // The second chapter has points waiting from the saved game; the third, one page on, has none.
    EXPECT_TRUE(Driver::IsShown("chapter_item(0)/btnClaim"));
    Driver::Tap("UIChapter/btnNext");
    Driver::Wait(0.5);
    EXPECT_TRUE(Driver::IsShown("chapter_item(0)/btnGoDis"));
  });
}

TEST(Chapters, PlayersWithoutPointsAreNotShownAny) {
  WithPointsOf(0, [] { EXPECT_FALSE(Driver::IsShown("UIMap/btnChapter")); });
}

TEST(Chapters, AllThatAreShippedAreInOrderAndToldInBothLanguages) {
  EngineTest engine;
  ASSERT_TRUE(TableManager::Instance().Init());
  Json english = Json::Parse(Files::Read(App::Settings().content + "/texts/en/goals.json").value());
  Json vietnamese = Json::Parse(Files::Read(App::Settings().content + "/texts/vi/goals.json").value());
  std::set<int> seen, restaurants;
  int number = 0;
  for (const ChapterData& chapter : TableManager::Instance().tableChapter->configs) {
    // Chapters must be numbered 1, 2, 3 and so on in table order, without gaps.
    EXPECT_EQ(chapter.chapter_id, ++number);
    for (const QuestItem& quest : chapter.list_quest) {
      SCOPED_TRACE(quest.quest_id);
      // The set outlives the chapter loop, so a quest id may not return in another chapter either.
      EXPECT_TRUE(seen.insert(quest.quest_id).second);
      EXPECT_EQ(quest.chapter_id, chapter.chapter_id);
      EXPECT_GT(quest.config_count.goal, 0);
      EXPECT_EQ(quest.reward_quest.size(), 1u);
      restaurants.insert(quest.config_count.hotel);
      std::string term = "Chapter/quest_id_" + std::to_string(quest.quest_id);
      EXPECT_TRUE(english.Find(term) && vietnamese.Find(term)) << term;
    }
  }
  // Every restaurant on the map must have at least one quest in some chapter.
  for (const MapData& map : RestDataManager::GetListMapData()) EXPECT_TRUE(restaurants.contains(map.rest_id));
}
