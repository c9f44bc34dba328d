// What would break the game if a designer's table had it.
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <map>
#include <set>

#include "SourceFolder.h"
#include "engine/data/Files.h"
#include "engine/draw/Atlas.h"
#include "game/data/tables/RestDataManager.h"
#include "game/data/tables/TableBackPack.h"
#include "game/data/tables/TableBooster.h"
#include "game/data/tables/TableBundles.h"
#include "game/data/tables/TableDailyQuest.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableIAP.h"
#include "game/data/tables/TableManager.h"
#include "game/data/tables/TableStarGift.h"
#include "game/data/tables/TableUser.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/HardLevelConfig.h"
#include "game/gameplay/LevelData.h"
#include "game/progression/decoration/DecorateConfig.h"
#include "game/progression/upgrades/UpgradeConfig.h"
#include "tests/Play.h"

namespace {

// The level that the tables give to a feature meant to stay shut.
constexpr int kNever = 999999;

// The folder is read at run time, so a new table comes under these checks without being listed
// here.
std::vector<std::string> TableFiles() {
  std::vector<std::string> files;
  for (const auto& entry : std::filesystem::directory_iterator(App::Settings().content + "/tables"))
    files.push_back(entry.path().filename().string());
  return files;
}

// Calls back for each record of a table, at any depth.
template <class Visit>
void ForEachMap(const Json& json, const Visit& visit) {
  if (json.IsList())
    for (const Json& item : json.Items()) ForEachMap(item, visit);
  if (!json.IsMap()) return;
  // The outer record goes first and its members after it, so a reward nested in another record is
  // seen as well.
  visit(json);
  for (const auto& [key, value] : json.Members()) ForEachMap(value, visit);
}

bool HasText(const Json& texts, const std::string& term) { return texts.Find(term) != nullptr; }

}  // namespace

// The engine is declared before tables and so exists before the singleton is asked for. If Init
// fails, the ASSERT in SetUp keeps the test body from running, which follows pointers such as
// tableMap unchecked.
class ShippedTables : public testing::Test {
 protected:
  void SetUp() override { ASSERT_TRUE(tables.Init()); }
  EngineTest engine;
  TableManager& tables = TableManager::Instance();
};

// Those of the tables are found by the pack tool, which puts a restaurant's files in as they are.
TEST(ShippedRestaurants, HaveNoMisspeltKeys) {
  // Static, so that the hook below reaches it without a capture; it is emptied for each
  // restaurant.
  static std::vector<std::string> unknown;
  onUnknownKey = [](const FieldTable& table, const std::string& key) {
    unknown.push_back(std::string(table.record) + "." + key);
  };
  for (const auto& restaurant : std::filesystem::directory_iterator(SOURCE_FOLDER "/content/levels")) {
    unknown.clear();
    // The record passed in just chooses the type to read into and is thrown away; what counts is
    // the hook's calls. A file that does not exist is passed over.
    auto read = [&](const char* file, auto record) {
      if (auto text = Files::Read(restaurant.path() / file)) ReadInto(record, Json::Parse(*text));
    };
    // A restaurant without endless levels belongs to an event, and its levels are a map by number
    // instead of a list.
    bool isOfEvent = !std::filesystem::exists(restaurant.path() / "DataEndless.json");
    isOfEvent ? read("DataFile.json", std::map<int, LevelData>())
              : read("DataFile.json", std::vector<LevelData>());
    read("DataEndless.json", std::vector<LevelData>());
    read("HardLevelConfig.json", std::vector<HardLevelConfig>());
    read("UpgradeConfig.json", UpgradeConfig());
    read("DecorateConfig.json", Decorate::DecorateConfig());
    EXPECT_EQ(unknown, std::vector<std::string>()) << restaurant.path();
  }
  // The hook is global and would go on collecting in later tests.
  onUnknownKey = nullptr;
}

TEST_F(ShippedTables, EveryRestaurantCanBeReachedAndPlayed) {
  std::set<int> seen;
  for (const MapData& map : tables.tableMap->datas) {
    SCOPED_TRACE(map.rest_id);
    EXPECT_TRUE(seen.insert(map.rest_id).second);
    EXPECT_GT(map.total_level, 0);
    EXPECT_EQ(map.start_level_challenge, map.total_level + 1);
    // Exactly one row: 0 means a missing entry, 2 a doubled one.
    auto hasRow = [&](const auto& rows, auto field) {
      return std::ranges::count(rows, map.rest_id, field) == 1;
    };
    EXPECT_TRUE(hasRow(tables.tableBundleUi->mapBg, &AssetBundleConfig::restId));
    // A restaurant that is not read locally needs one package to download.
    EXPECT_TRUE(GamePlay::APIManager::IsRestReadLocal(map.rest_id) ||
                hasRow(tables.tableBundleGamePlay->configs, &ModelDownload::rest_id));
  }
  for (const ModelDownload& package : tables.tableBundleGamePlay->configs)
    EXPECT_EQ(package.file_key, "bundle_res" + std::to_string(package.rest_id));
}

TEST_F(ShippedTables, BoostersOpenWithinTheGameAndHaveNamesAndPictures) {
  Json english = Json::Parse(Files::Read(App::Settings().content + "/texts/en/tables.json").value());
  Json vietnamese = Json::Parse(Files::Read(App::Settings().content + "/texts/vi/tables.json").value());
  for (const BoostData& boost : tables.tableBooster->datas) {
    SCOPED_TRACE(boost.name);
    EXPECT_LE(boost.unlockAtLvl, RestDataManager::GetTotalLevel(boost.restId));
    EXPECT_GT(boost.cost, 0);
    // The price check below multiplies crosswise instead of dividing: three for 250 against 100
    // apiece is 250 * 1 <= 100 * 3. A quantity of 0 would make its left side 0 and the check
    // empty.
    EXPECT_GT(boost.quantity, 0);
    // More at once is never dearer.
    EXPECT_LE(boost.cost_shop * boost.quantity, boost.cost * boost.quantity_shop);
    for (const std::string& term : {boost.name, boost.des})
      EXPECT_TRUE(HasText(english, term) && HasText(vietnamese, term)) << term;
    EXPECT_TRUE(Sprites::Find(boost.img)) << boost.img;
  }
  // The loop above sees the rows there are; this one notices a booster whose row is missing.
  for (BoostType type :
       {BoostType::NoBurnt, BoostType::InstantCook, BoostType::DoubleCoin, BoostType::FreezeCombo,
        BoostType::InstantServe, BoostType::Pudding, BoostType::Cupcake, BoostType::Groceries, BoostType::NMT,
        BoostType::NMC, BoostType::NSC})
    EXPECT_TRUE(tables.tableBooster->GetBoostData(type)) << ToString(type);
}

TEST_F(ShippedTables, RewardsAreRealAndWhatIsSoldIsAProduct) {
  std::set<std::string> products;
  for (const auto& product : tables.tableIAP->configs) products.insert(product.id);
  for (const std::string& file : TableFiles()) {
    SCOPED_TRACE(file);
    ForEachMap(Json::Parse(TableBase::GetConfigLocalText(file)), [&](const Json& record) {
      // A record with both type and number is taken for a reward, wherever it stands.
      if (const Json* type = record.Find("type"), *number = record.Find("number"); type && number) {
        // A booster drawn by lot has its picture once it is drawn, which only the daily quests do.
        bool isDrawn =
            type->AsInt() == static_cast<int>(RewardType::RandomBoost) && file == TableDailyQuest::FILE_NAME;
        EXPECT_TRUE(isDrawn ||
                    !GameRewardItem::GetIconName2(static_cast<RewardType>(type->AsInt()), 1).empty())
            << type->AsInt();
        EXPECT_GT(number->AsInt(), 0);
      }
      for (const char* key :
           {"productId", "product_id", "iap_product_id", "product_id_pack1", "product_id_pack2"})
        if (const Json* product = record.Find(key)) {
          EXPECT_TRUE(products.contains(product->AsText())) << product->AsText();
        }
    });
  }
}

TEST_F(ShippedTables, StarGiftsComeInOrderAndCanAllBeEarned) {
  const auto& gifts = tables.tableStarGift->star_gift_dict;
  ASSERT_TRUE(gifts.Has("rest_all"));
  for (const auto& [key, restaurant] : gifts) {
    // Both start anew for each restaurant. stars holds the latest requirement and so ends as the
    // highest, which the last check limits to 40, or in rest1 to 33 if the box opened at level 8.
    int stage = 0, stars = 0;
    for (const StarGiftData& gift : restaurant.star_gift_data) {
      // A stage of -1 marks a gift for endless stars, which stands outside the numbered order.
      if (gift.stage == -1) {
        EXPECT_GT(gift.star_endless, 0) << key;
        continue;
      }
      EXPECT_EQ(gift.stage, stage++) << key;
      // std::exchange hands back the previous requirement while storing this one, so 5 followed by
      // 12 compares 12 > 5; an equal requirement fails, and so does a first one of 0.
      EXPECT_GT(gift.require_star, std::exchange(stars, gift.require_star)) << key;
    }
    // Restaurant 1 gives no stars before the box opens.
    EXPECT_LE(stars, 40 - (key == "rest1" ? tables.tableGlobal->starGiftUnlock.level - 1 : 0)) << key;
  }
}

TEST_F(ShippedTables, TheStarsOfEachRestaurantBringCardsForABooster) {
  for (const auto& [key, restaurant] : tables.tableStarGift->star_gift_dict) {
    std::map<RewardType, int> cards;
    for (const StarGiftData& gift : restaurant.star_gift_data)
      for (const GameRewardItem& reward : gift.reward) cards[reward.type] += reward.number;
    // One rule that can be paid is enough. Three gifts of 4 cards add up to 12 and meet a cost of
    // 10; a card never given counts as 0.
    EXPECT_TRUE(std::ranges::any_of(
        TableBackPack::Get().convertConfigs,
        [&](const BackPackConvertData& rule) { return cards[rule.cardType] >= rule.cost; }))
        << key;
  }
}

TEST_F(ShippedTables, EveryBoosterCardAndTimedBoosterCanBeWon) {
  // Collected from all tables first, since a card may be won far from the table that uses it.
  std::set<RewardType> won;
  for (const std::string& file : TableFiles())
    ForEachMap(Json::Parse(TableBase::GetConfigLocalText(file)), [&](const Json& record) {
      if (record.Find("type") && record.Find("number"))
        won.insert(static_cast<RewardType>(record.Find("type")->AsInt()));
    });
  for (const BackPackConvertData& rule : TableBackPack::Get().convertConfigs)
    EXPECT_TRUE(won.contains(rule.cardType)) << static_cast<int>(rule.cardType);
  using enum RewardType;
  for (RewardType timed :
       {NoBurntUnlimit, InstantCookUnlimit, DoubleCoinUnlimit, FreezeComboUnlimit, InstantServeUnlimit})
    EXPECT_TRUE(won.contains(timed)) << static_cast<int>(timed);
}

// Level 41 is reached by winning all 40.
TEST_F(ShippedTables, FeaturesOpenAtALevelThatExistsOrStayShut) {
  for (const std::string& file : TableFiles())
    ForEachMap(Json::Parse(TableBase::GetConfigLocalText(file)), [&](const Json& record) {
      // An unlock rule is known by its shape, a small map with a level in it; a map of more than
      // three members is taken for something else and left alone.
      for (const auto& [key, value] : record.Members())
        if (value.IsMap() && value.Find("level") && value.Members().size() <= 3) {
          EXPECT_TRUE(value.Find("level")->AsInt() <= 41 || value.Find("level")->AsInt() == kNever)
              << file << " " << key;
        }
    });
}

TEST_F(ShippedTables, CountriesAreFoundByTheirCodeInLowerCase) {
  for (const CountryData& country : tables.tableCountry->countryDatas) {
    EXPECT_EQ(country.code.size(), 2u);
    for (char letter : country.code) EXPECT_TRUE(letter >= 'a' && letter <= 'z') << country.code;
  }
  EXPECT_EQ(tables.tableCountry->getCountry("us")->tier, 1);
  // The lookup takes a country's name as well as its code.
  EXPECT_EQ(tables.tableCountry->getCountry("Vietnam")->code, "vn");
}
