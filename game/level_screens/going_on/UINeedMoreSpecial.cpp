#include "game/level_screens/going_on/UINeedMoreSpecial.h"

#include "game/data/tables/TableGlobal.h"

COMPONENT_AS(GamePlay::UINeedMoreSpecial, UINeedMoreSpecial);

namespace GamePlay {

ContinueOffer::Terms UINeedMoreSpecial::GetTerms() const {
  return {Global().priceNMSpecial, "BUY_NM_SPECIAL", {BoostType::NMT, BoostType::NMC}};
}
void UINeedMoreSpecial::Grant() { GrantBoth(Global().timeAddNMTSpecial, Global().cusAddNMCSpecial); }

}  // namespace GamePlay
