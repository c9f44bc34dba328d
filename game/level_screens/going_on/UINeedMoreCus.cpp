/*
 * Offers more guests for gems or for one NMC booster; either way brings the same number,
 * cusAddNMC.
 */
#include "game/level_screens/going_on/UINeedMoreCus.h"

#include "game/data/tables/TableGlobal.h"

COMPONENT_AS(GamePlay::UINeedMoreCus, UINeedMoreCus);

namespace GamePlay {

ContinueOffer::Terms UINeedMoreCus::GetTerms() const {
  return {Global().priceNMC, "BUY_NMC", {BoostType::NMC}};
}
void UINeedMoreCus::Grant() { GrantCustomers(Global().cusAddNMC); }

}  // namespace GamePlay
