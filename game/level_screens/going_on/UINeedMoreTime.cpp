/*
 * Offers more seconds for gems or for one NMT booster; either way brings the same number,
 * timeAddNMT.
 */
#include "game/level_screens/going_on/UINeedMoreTime.h"

#include "game/data/tables/TableGlobal.h"

COMPONENT_AS(GamePlay::UINeedMoreTime, UINeedMoreTime);

namespace GamePlay {

ContinueOffer::Terms UINeedMoreTime::GetTerms() const {
  return {Global().priceNMT, "BUY_NMT", {BoostType::NMT}};
}
void UINeedMoreTime::Grant() { GrantTime(Global().timeAddNMT); }

}  // namespace GamePlay
