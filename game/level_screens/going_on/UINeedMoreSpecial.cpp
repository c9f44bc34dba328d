/*
 * Offers seconds and guests together and tells the player how much the goal still lacks.
 */
#include "game/level_screens/going_on/UINeedMoreSpecial.h"

#include <algorithm>

#include "game/core/text/I18nExtension.h"
#include "game/data/tables/TableGlobal.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayManager.h"

COMPONENT_AS(GamePlay::UINeedMoreSpecial, UINeedMoreSpecial);

namespace GamePlay {

static int Missing(const LevelData& level, const LevelDataCount& count) {
  // Each part stops at 0, so that a surplus in one hides no lack in another: 42 of 50 points, 1 of
  // 3 of the first food and 5 of 4 of the second give 8 + 2 + 0 = 10.
  return std::max(0, APIManager::GetLevelGoal(level) - APIManager::GetGameScore(level, count)) +
         std::max(0, level.food_1_num - count.food_1) + std::max(0, level.food_2_num - count.food_2);
}

void UINeedMoreSpecial::OnStart() {
  ContinueOffer::OnStart();
  const LevelData& level = GamePlayManager::Instance()->currentLevelData;
  // Smiles go before coins, and dishes are named if the level asks for neither.
  const char* term = level.smile > 0  ? "SecondChance/missing_smiles"
                     : level.gold > 0 ? "SecondChance/missing_coins"
                                      : "SecondChance/missing_dishes";
  I18nExtension::SetTextI18n(txtContentReward.Get(), term,
                             {{"NUM", std::to_string(Missing(level, GamePlayManager::dataCount))}});
}

ContinueOffer::Terms UINeedMoreSpecial::GetTerms() const {
  // Two boosters make the base show the special amounts and take gems only.
  return {Global().priceNMSpecial, "BUY_NM_SPECIAL", {BoostType::NMT, BoostType::NMC}};
}
void UINeedMoreSpecial::Grant() { GrantBoth(Global().timeAddNMTSpecial, Global().cusAddNMCSpecial); }

}  // namespace GamePlay
