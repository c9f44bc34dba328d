/*
 * Checks the parts of a player's data that DataManager hands out, and one that lives outside it.
 * Most tests change a part through its methods and then compare the saved text, the sync journal
 * and the values read back. ReloadAll makes the parts read the settings again, which matters when
 * a save was replaced behind their backs. Other tests hold the rules of single parts: scores,
 * deadlines, claimed lists, outfits and packs.
 */
#include "game/data/DataManager.h"

#include <gtest/gtest.h>

#include "engine/data/SettingsStore.h"
#include "engine/time/DateTime.h"
#include "game/core/EventManager.h"
#include "game/core/events/OceanEvents.h"
#include "game/core/events/RaceEvents.h"
#include "game/data/BoostType.h"
#include "game/data/DataAchievement.h"
#include "game/data/DataChapter.h"
#include "game/data/DataChefRace.h"
#include "game/data/DataCommon.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataDailyQuest.h"
#include "game/data/DataDecorate.h"
#include "game/data/DataFailurePack.h"
#include "game/data/DataFashion.h"
#include "game/data/DataGoldenTicket.h"
#include "game/data/DataMap.h"
#include "game/data/DataOcean.h"
#include "game/data/DataPhotoAlbum.h"
#include "game/data/DataStarterPack.h"
#include "game/data/DataSyncUtils.h"
#include "game/data/DataTeamQuest.h"
#include "game/data/SavedItem.h"
#include "game/data/tables/TableFashion.h"
#include "game/data/tables/TableManager.h"
#include "game/gameplay/GamePreviousState.h"
#include "tests/Play.h"

static DataManager& Data() { return DataManager::Get(); }
static std::string Saved(const std::string& key) { return SettingsStore::GetString(key); }
// What was reported to the sync under a category.
static std::string Journal(const std::string& category) {
  // Find gives null for a category without reports, which reads here as empty text.
  const Json* entry = DataSyncUtils::SyncDatas().Find(category);
  return entry ? entry->Write() : "";
}

TEST(DataManager, ANewPlayerHasTheStatedThings) {
  EngineTest engine;
  auto& common = Data().common;
  EXPECT_EQ(Data().currency.Hearts(), 5);
  EXPECT_EQ(Data().currency.Gems(), 0);
  EXPECT_EQ(Data().currency.Booster(BoostType::NoBurnt), 1);
  EXPECT_EQ(Data().currency.Booster(BoostType::Pudding), 3);
  EXPECT_EQ(Data().currency.Booster(BoostType::CardPudding), 0);
  EXPECT_EQ(common.LastClaimedChapterIndex(), -1);
  EXPECT_EQ(
      common.CurrentDayDataHappiness() + common.LastClaimedStageHappiness() + common.OceanEventPlaying(), 3);
  // Reading the defaults has saved them. Gems are read without a default, so no "pg" appears.
  EXPECT_EQ(Saved("cr_i"), R"({"c_pdg":0,"heart":5,"nbt":1,"pdg":3})");
  EXPECT_FALSE(DataSyncUtils::IsNeedSync());
}

TEST(DataManager, ValuesWrittenPastTheItemsAreSeenAfterAReload) {
  EngineTest engine;
  DataMap& map = Data().GetDataMap(5);
  // These calls make the parts hold values of their own before the settings are changed past them;
  // otherwise the first read would be fresh and the reload would prove nothing.
  map.SetStarGift(1);
  Data().GetDataUpgrade(5).SaveModel({7, 2});
  Data().chapter.GetChapterDataDict();
  Data().currency.SetGems(3);
  SettingsStore::SetString("cr_i", R"({"pg":50,"lv5":9,"u5":2})");
  SettingsStore::SetString("map5_i", R"({"star_c":8})");
  SettingsStore::SetString("map5_upgr", R"({"7":{"id":7,"level":4}})");
  SettingsStore::SetString("chapter", R"({"1":{"cs":5,"icl":0}})");
  Data().ReloadAll();
  EXPECT_EQ(Data().GetGem(), 50);
  // The level of a map is kept in the currency dictionary as "lv5", not under the key of the map.
  EXPECT_EQ(Data().GetDataMap(5).Level(), 9);
  EXPECT_EQ(Data().GetDataMap(5).UnLock(), 0) << "only 1 is unlocked";
  EXPECT_EQ(Data().GetDataMap(5).StarGift(), 8);
  EXPECT_EQ(Data().GetDataUpgrade(5).GetModel(7).level, 4);
  EXPECT_EQ(Data().chapter.GetQuestDataById(1).cs, 5);
  // The reload refreshes the same object, so references taken earlier stay usable.
  EXPECT_EQ(&Data().GetDataMap(5), &map);
}

namespace {
struct Basket {
  int id = 0, apples = 0;
  FIELDS(Basket, id, apples)
};
// A saved part that DataManager does not know: whole numbers go under "picnic_i" and the records
// by basket. It shows that saving, wiping and loading reach such a part as well.
struct DataPicnic : SavedItem<DataPicnic, RecordItem<Basket>> {
  static constexpr const char* KEY = "picnic";
  SAVED_INT(Guests, "guests", 2)
  void Fill(int basket, int apples) { SetField(basket, &Basket::apples, apples); }
  int Apples(int basket) { return GetRecord(basket).apples; }
};
}  // namespace

TEST(DataManager, APartThatStandsByItselfFollowsThePlayer) {
  EngineTest engine;
  DataPicnic::Get().SetGuests(5);
  DataPicnic::Get().Fill(1, 7);
  EXPECT_EQ(Journal("picnic_i"), R"({"ch":{"guests":5}})");
  // The whole save has to be taken before the wipe, since it is what gets loaded again below.
  Json save = DataSyncUtils::GetAllPlayerDataDict();
  DataSyncUtils::DeleteAllKeyWithIgnore();  // somebody else plays
  // Without the reload the part could go on showing the guests and apples of the player before.
  DataSyncUtils::ReloadGameData();
  // With nothing saved the stated default of 2 returns, and a missing basket has 0 apples.
  EXPECT_EQ(DataPicnic::Get().Guests(), 2);
  EXPECT_EQ(DataPicnic::Get().Apples(1), 0);
  DataSyncUtils::SaveData(DataSyncUtils::ReadData(save), true);
  EXPECT_EQ(DataPicnic::Get().Guests(), 5);
  EXPECT_EQ(DataPicnic::Get().Apples(1), 7);
}

TEST(DataManager, LostLevelsAreCountedByReason) {
  using GamePlay::GamePreviousState;
  EngineTest engine;
  DataMap& map = Data().GetDataMap(3);
  for (int i = 0; i < 3; ++i) map.AddLoseTimeByType(GamePreviousState::Burn);
  map.AddLoseTimeByType(GamePreviousState::NotEnoughTime);
  // Each reason has its own counter and "ltt" counts them all: 3 burnt and 1 out of time make 4.
  EXPECT_EQ(Saved("map3_i"), R"({"lst4":3,"lst7":1,"ltt":4})");
  // Empties the journal so that it shows the reset alone.
  DataSyncUtils::ClearSyncDatas();
  map.ResetAllLoseTime();
  EXPECT_EQ(map.GetLoseTimeByType(GamePreviousState::Burn) + map.LoseTimeTotal(), 0);
  // The counters are set to 0 instead of being removed, and each is reported as a change.
  EXPECT_EQ(Journal("map3_i"), R"({"ch":{"lst4":0,"lst7":0,"ltt":0}})");
}

TEST(DataManager, RecordsAreSavedWholeAndReportedOneByOne) {
  EngineTest engine;
  // Each row makes a change, then gives the text saved for the whole dictionary and the part of it
  // that is reported.
  struct {
    const char* key;
    std::function<void()> change;
    const char *saved, *reported;
  } cases[] = {
      {"map2_upgr",
       [] {
         // Upgrades are reported as a bare list in the order of their fields, while achievements,
         // packs and decorations keep the field names.
         Data().GetDataUpgrade(2).SaveModel({7, 3, "2026/01/02 03:04:05", 0, 1});
       },
       R"({"7":{"id":7,"level":3,"time_dv":"2026/01/02 03:04:05","claim_dv":0,"w_ad":1}})",
       R"({"ch":{"7":[7,3,"2026/01/02 03:04:05",0,1]}})"},
      {"achi", [] { Data().achievement.AddScore(3, 5), Data().achievement.AddScore(3, 2); },
       R"({"3":{"id":3,"score":7,"cls":0,"rcm":0,"extraData":{}}})",
       R"({"ch":{"3":{"id":3,"score":7,"cls":0,"rcm":0,"extraData":{}}}})"},
      {"flp",
       [] {
         // The time is kept as plain text, so even a word that is no date is saved unchanged.
         Data().failurePack.SaveModel({12, "soon", 3});
       },
       R"({"12":{"id":12,"time":"soon","mapId":3}})", R"({"ch":{"12":{"id":12,"time":"soon","mapId":3}}})"},
      {"deco4",
       [] {
         Data().GetDataDeco(4).SaveModel({7, 1});
       },
       R"({"7":{"id":7,"unlock":1}})", R"({"ch":{"7":{"id":7,"unlock":1}}})"},
      {"team_quest", [] { Data().teamQuest.AddScore(3, 12); }, R"({"3":{"id":3,"sc":12}})",
       R"({"ch":{"3":{"id":3,"sc":12}}})"},
      {"fashion",
       [] { Data().fashion.SetOwnWaiter(4), Data().fashion.SetOwnWaiter(4), Data().fashion.SetOwnWaiter(1); },
       R"({"ow":[4],"or":[],"us":{"wid":1,"rid":2}})", R"({"ch":{"ow":[4]}})"},
      {"starter_pack", [] { Data().starterPack.SetBuyPack(STARTER_PACK::MEGA, 2); }, R"({"b_mega2":1})",
       R"({"ch":{"b_mega2":1}})"},
  };
  // Scores add up, 5 and 2 to 7. Waiter 4 is owned once although set twice, and waiter 1, whom a
  // new player already wears, is not listed at all.
  for (const auto& row : cases) {
    row.change();
    EXPECT_EQ(Saved(row.key), row.saved);
    EXPECT_EQ(Journal(row.key), row.reported);
  }
  // From here on the records have to come from the saved texts.
  Data().ReloadAll();
  EXPECT_EQ(Data().failurePack.GetModel(12)->mapId, 3);
  // A pack that was never saved gives null, so callers have to check before they use it.
  EXPECT_EQ(Data().failurePack.GetModel(13), nullptr);
  EXPECT_EQ(Data().achievement.GetModel(3).score, 7);
  EXPECT_TRUE(Data().fashion.CheckIsOwnWaiter(4));
}

TEST(DataManager, UnreadableRecordsReadAsNoneAndAreKeptAside) {
  EngineTest engine;
  for (const char* key : {"achi", "daily_quest", "flp", "fashion", "ocean", "map1_upgr", "deco1"}) {
    // The key in front makes every broken text different, and the common ending lets them be
    // counted.
    std::string broken = std::string(key) + " {\"1\":";
    SettingsStore::SetString(key, broken);
  }
  Data().achievement.SetClaimStep(1, 1);
  Data().dailyQuest.SaveModel({1});
  Data().failurePack.SaveModel({1});
  Data().fashion.SetCurrentWaiter(3);
  Data().ocean.SetClaimStep(1, 1);
  Data().GetDataUpgrade(1).SaveModel({1, 2});
  Data().GetDataDeco(1).SaveModel({1, 1});
  int kept = 0;
  for (const auto& [key, value] : SettingsStore::All())
    if (auto* text = std::get_if<std::string>(&value)) kept += text->ends_with("{\"1\":");
  // One copy for each of the seven keys. A write that left the broken text in its place beside the
  // copy would raise the count.
  EXPECT_EQ(kept, 7);
}

TEST(DataChefRace, OfEqualScoresTheOlderLeads) {
  EngineTest engine;
  DataChefRace& race = Data().chefRace;
  // The order number grows only when the score really changes: two points give 1 and 2, adding 0
  // or setting the same 2 again leaves it, and setting 5 makes it 3. The lower number therefore
  // reached its score earlier.
  struct {
    std::function<void()> change;
    int score, order;
  } cases[] = {
      {[&] { race.AddScore(7, 1); }, 1, 1}, {[&] { race.AddScore(7, 1); }, 2, 2},
      {[&] { race.AddScore(7, 0); }, 2, 2}, {[&] { race.SetScore(7, 2); }, 2, 2},
      {[&] { race.SetScore(7, 5); }, 5, 3},
  };
  for (const auto& row : cases) {
    row.change();
    EXPECT_EQ(race.GetModel(7).sc, row.score);
    EXPECT_EQ(race.GetModel(7).aso, row.order);
  }
  std::string saved = Saved("mr");
  race.AddScore(8, 0);
  race.ClearDictPlayerData();
  EXPECT_NE(Saved("mr"), saved) << "racer 8 is saved";
  EXPECT_NE(Saved("mr"), "{}") << "emptying the list is not";
  EXPECT_EQ(race.GetPlayerDataDict().Count(), 0);
  race.ForceSetListPlayer(DataChefRace::PlayerModel(1), {DataChefRace::PlayerModel(2)});
  // The player and the one rival in the list are both counted.
  EXPECT_EQ(race.GetPlayerDataDict().Count(), 2);
  // Replacing the list marks the whole category to be sent instead of single racers.
  EXPECT_EQ(DataSyncUtils::GetListCategoryForceSet(), std::vector<std::string>{"mr"});
}

TEST(DataOcean, MissionsCountAndTellIt) {
  struct Hearer : Component {
    std::vector<int> heard;
    void On(EventOcean::MissionDataChangeEvent event) { heard.push_back(event.missionId); }
  };
  EngineTest engine;
  auto* hearer = Node::Create("Hearer", &World::SceneRoot())->AddComponent<Hearer>();
  EventManager::Subscribe(hearer, &Hearer::On);
  DataOcean& ocean = Data().ocean;
  ocean.AddScore(4, 10);
  ocean.AddScore(4, 5);
  ocean.SubtractScore(4, 3);
  // 10 + 5 - 3 = 12.
  EXPECT_EQ(ocean.GetMissionDataById(4).sc, 12);
  // The last argument replaces the score instead of adding to it, which gives 2 and not 14.
  ocean.AddScore(4, 2, true);
  EXPECT_EQ(ocean.GetMissionDataById(4).sc, 2);
  // Four times mission 4: every one of the four changes is told, the replacing one too.
  EXPECT_EQ(hearer->heard, std::vector<int>(4, 4));
  ocean.SetPearlNum(0, 3);
  // Despite its name the call adds up, so 3 and 3 are saved as 6. Index 0 is saved under a key
  // that ends in 1.
  ocean.SetPearlNum(0, 3);
  ocean.SetShownTileList(0, 20);
  ocean.SetShownTileList(0, 7);
  // Removes the mission records but leaves the pearls and tiles, which are saved under keys of
  // their own.
  ocean.ClearKeys();
  EXPECT_FALSE(SettingsStore::Has("ocean"));
  EXPECT_TRUE(ocean.GetMissionDataDict().IsEmpty());
  EXPECT_EQ(Saved("ocean_i") + Saved("ocean_s"), R"({"pis1":6}{"st1":"[20,7]"})");
}

TEST(DataDailyQuest, ATaskOnceCompleteStaysSo) {
  EngineTest engine;
  DataDailyQuest& quests = Data().dailyQuest;
  struct {
    int score;
    bool force;
    int progress, complete;
  } cases[] = {{3, false, 3, 0}, {2, false, 5, 1}, {1, true, 1, 1}};
  for (const auto& row : cases) {
    // The goal is 5: 3 is not enough, 3 + 2 completes the task, and forcing the score back to 1
    // leaves it complete.
    quests.AddScore(9, row.score, 5, row.force);
    EXPECT_EQ(quests.GetTaskDataById(9).sc, row.progress);
    EXPECT_EQ(quests.GetTaskDataById(9).cl, row.complete);
  }
  quests.ClearTaskDataById(9);
  // Task 10 has no record, so clearing it must not be reported as a deletion.
  quests.ClearTaskDataById(10);
  // The deletion takes the place of the earlier changes to task 9, so "ch" is left empty.
  EXPECT_EQ(Journal("daily_quest"), R"({"ch":{},"del":["9"]})");
  quests.SetRepeatOnlyOnceList(4);
  // This list keeps doubles, unlike the list of owned waiters.
  quests.SetRepeatOnlyOnceList(4);
  EXPECT_EQ(quests.GetRepeatOnlyOnceList(), "[4,4]");
  quests.SetString("rol", "{broken");
  quests.SetRepeatOnlyOnceList(4);
  EXPECT_EQ(quests.GetRepeatOnlyOnceList(), "[4]") << "a broken list must not stop the game";
}

TEST(DataPhotoAlbum, TimeIsCountedFromNow) {
  EngineTest engine;
  DataPhotoAlbum& photos = Data().photo;
  photos.SetActivePhoto(2, 1);
  photos.AddPhotoTime(2, 3600);
  // A second hour does not extend the first: the end is again one hour from now, unlike the free
  // booster periods, which add up.
  photos.AddPhotoTime(2, 3600);
  photos.AddToRevealedPiecesList(2, 5);
  photos.AddToRevealedPiecesList(2, 6);
  PhotoData photo = photos.GetPhotoDataById(2);
  EXPECT_EQ(photo.pat, DateTime::TrustedNow().AddSeconds(3600).ToString());
  EXPECT_EQ(photo.rp, "[5,6]");
  // An unknown photo comes back as a record with the id asked for, but it is not stored, as the
  // count below shows.
  EXPECT_EQ(photos.GetPhotoDataById(9).id, 9);
  EXPECT_EQ(photos.GetPhotoDataDict().Count(), 1);
}

TEST(DataFashion, TheWornOutfitHelpsWhereItsListSays) {
  using GamePlay::CharType;
  EngineTest engine;
  Fashion::FashionData waiter, receptionist;
  waiter.id = 4;
  waiter.move_speed = 10;
  waiter.cus_checkin_patience = 30;
  // A negative number excludes: the speed helps in every restaurant but 3.
  waiter.list_move_speed_hotel = {-3};
  receptionist.id = 4;
  receptionist.cus_checkin_patience = 20;
  // Positive numbers admit: the patience helps in 2 and 5, not in 3.
  receptionist.list_cus_checkin_patience_hotel = {2, 5};
  // The test's own outfits replace the lists in the table, so the expected numbers do not depend
  // on the game's content.
  TableManager::Instance().tableFashion->list_waiter = {waiter};
  TableManager::Instance().tableFashion->list_receptionist = {receptionist};
  DataFashion& fashion = Data().fashion;
  EXPECT_TRUE(fashion.CheckUsingFashionDefault(CharType::Reception));
  EXPECT_EQ(fashion.GetFashionMoveSpeed(CharType::MainChar, 1), 0);
  fashion.SetCurrentWaiter(4);
  fashion.SetCurrentReceptionist(4);
  EXPECT_FALSE(fashion.CheckUsingFashionDefault(CharType::Reception));
  EXPECT_EQ(fashion.GetFashionMoveSpeed(CharType::MainChar, 1), 10);
  EXPECT_EQ(fashion.GetFashionMoveSpeed(CharType::MainChar, 3), 0);
  EXPECT_EQ(fashion.GetFashionPatience(CharType::Reception, 5), 20);
  EXPECT_EQ(fashion.GetFashionPatience(CharType::Reception, 3), 0);
  // The waiter has a patience of 30, but no restaurants are listed for it, so it gives nothing.
  EXPECT_EQ(fashion.GetFashionPatience(CharType::MainChar, 5), 0);
  fashion.AddListFashionShowed(9);
  // An outfit shown twice is listed once.
  fashion.AddListFashionShowed(9);
  EXPECT_EQ(fashion.GetString("fs_show"), "[9]");

  // Another saved game has taken the place of this one.
  StoredSettingsManager::SetString("fashion_s", R"({"fs_show":"[5]"})");
  Data().ReloadAll();
  // The next entry has to join the list just loaded; one kept in memory from before would bring
  // the 9 back.
  fashion.AddListFashionShowed(6);
  EXPECT_EQ(fashion.GetString("fs_show"), "[5,6]");
}

TEST(DataGoldenTicket, ClaimsAreKeptByColumn) {
  EngineTest engine;
  using GoldenTicket::TicketType;
  DataGoldenTicket& ticket = Data().goldenTicket;
  // Reading an empty column saves nothing, so "free" has no entry in the text below.
  EXPECT_EQ(ticket.GetClaimListStringByType(TicketType::FREE), "");
  ticket.SetClaimListStringByType(TicketType::GOLDEN, 3);
  // A repeated claim is written down again, so the list may hold doubles.
  ticket.SetClaimListStringByType(TicketType::GOLDEN, 3);
  EXPECT_EQ(Saved("gt_s"), R"({"gold":"[3,3]"})");
}

TEST(DataStarterPack, AnUnknownPackIsNeitherReadNorWritten) {
  EngineTest engine;
  DataStarterPack& packs = Data().starterPack;
  // Neither NONE nor a number outside the known packs has a key. Writes for NONE are dropped, its
  // show count reads as -1 and the time of pack 9 as empty text.
  packs.SetShowPack(STARTER_PACK::NONE, 1);
  EXPECT_EQ(packs.GetShowPack(STARTER_PACK::NONE, 1), -1);
  EXPECT_EQ(packs.GetTimePack(static_cast<STARTER_PACK>(9), 1), "");
  EXPECT_EQ(Saved("starter_pack"), "");
  // The 60 are seconds from now, and what is saved is the moment of the end, not the length.
  packs.SetTimePack(STARTER_PACK::SUPER, 1, 60);
  EXPECT_EQ(packs.GetTimePack(STARTER_PACK::SUPER, 1), DateTime::Now().AddSeconds(60).ToString());
}
