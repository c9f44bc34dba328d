/*
 * Turns booster cards into boosters by rules taken from a table. SetConvertDataConfigs must run
 * first, as the other methods read the filtered copy it leaves in convertCardConfigs; until then
 * there is nothing to convert. At a map arrival the same rules decide whether the lesson comes,
 * and rewardTut tells it which card to turn.
 */
#include "game/monetisation/offers/BackPackManager.h"

#include <algorithm>

#include "game/data/CurrencyManager.h"
#include "game/data/DataManager.h"
#include "game/data/DataMiniGame.h"
#include "game/data/DataTutorial.h"
#include "game/data/GameUtils.h"
#include "game/data/RewardBooster.h"
#include "game/data/tables/TableBackPack.h"
#include "game/data/tables/TableGlobal.h"
#include "game/map/AutoPopup.h"
#include "game/map/MenuMapController.h"
#include "game/map/TutorialMapManager.h"

MAP_ARRIVAL(AutoPopup::Backpack, BackPackManager::CanAutoPopupBackpack);

static std::vector<BackPackConvertData> convertCardConfigs;

// A rule for something that is no booster card would take nothing and give nothing.
void BackPackManager::SetConvertDataConfigs(std::shared_ptr<const TableBackPack> table) {
  convertCardConfigs = table->convertConfigs;
  std::erase_if(convertCardConfigs, [](const BackPackConvertData& rule) {
    // Convert divides by the cost, so a rule with a cost of 0 must not get past here.
    return rule.cost < 1 || !IsBoosterCard(BoosterOf(rule.cardType)) ||
           BoosterOf(rule.rewardConvertTo) == BoostType::None;
  });
}

// The pointer leads into convertCardConfigs and holds only until the next table is set.
const BackPackConvertData* BackPackManager::FindRule(RewardType card) {
  auto found = std::ranges::find(convertCardConfigs, card, &BackPackConvertData::cardType);
  return found == convertCardConfigs.end() ? nullptr : &*found;
}

int BackPackManager::CountOf(RewardType kind) {
  if (kind == RewardType::MINI_GAME_STONE) return DataManager::Get().minigame.GetNumStone();
  if (kind == RewardType::RUBY) return DataManager::Get().minigame.GetNumRuby();
  return CurrencyManager::GetGameRewardQuantity(kind);
}

static bool IsEnough(const BackPackConvertData& rule) {
  return BackPackManager::CountOf(rule.cardType) >= rule.cost;
}

bool BackPackManager::HasEnoughCardsToConvert() { return std::ranges::any_of(convertCardConfigs, IsEnough); }

// It waits for the button to which it points.
Action<> BackPackManager::CanAutoPopupBackpack() {
  if (!GameUtils::IsFeatureUnlocked(TableGlobal::Get().backPackUnlock) ||
      DataManager::Get().tutorial.GetInt("backpack") == 1 || !HasEnoughCardsToConvert())
    return {};
  // No stop at the first match: when several cards suffice, the last such rule gives the lesson
  // its card.
  for (const BackPackConvertData& rule : convertCardConfigs)
    if (IsEnough(rule)) rewardTut = rule.cardType;
  return [] {
    TutorialMapManager::Instance().CheckCustomTut("backpack");
    if (MenuMapController* menu = MenuMapController::Instance()) menu->OnClickBtnMenu(true);
  };
}

int BackPackManager::Convert(RewardType card) {
  const BackPackConvertData* rule = FindRule(card);
  // Only whole conversions: 7 cards at a cost of 3 make 2 boosters, take 6 cards and leave 1. The
  // number is fixed before either balance changes.
  int number = rule ? CountOf(card) / rule->cost : 0;
  if (number < 1) return 0;
  CurrencyManager::AddBooster(BoosterOf(rule->rewardConvertTo), number, false,
                              {{"change_type", "CONVERT_BOOST_CARD"}}, CURRENCY_CHANGE_TYPE::CONVERT_CARD,
                              "Convert");
  CurrencyManager::MinusBooster(BoosterOf(card), number * rule->cost, {}, false);
  return number;
}
