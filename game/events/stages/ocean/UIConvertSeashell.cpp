/*
 * Shows what the remaining shells and cards are worth, saves the gems and ends the run, all in
 * OnShow. The button then presents a reward that is already saved, so closing the game in between
 * loses nothing.
 */
#include "game/events/stages/ocean/UIConvertSeashell.h"

#include "game/data/CurrencyManager.h"
#include "game/data/DataManager.h"
#include "game/data/DataOcean.h"
#include "game/data/GameUtils.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/events/stages/ocean/OceanController.h"
#include "game/events/stages/ocean/OceanManager.h"
#include "game/ui/rewards/Rewards.h"

namespace EventOcean {

COMPONENT(UIConvertSeashell);

// Shows a balance and what it makes, or nothing of both.
static void ShowShare(int balance, int gems, Node& block, Text& from, Text& to) {
  block.SetActive(gems > 0);
  from.SetText(std::to_string(balance));
  to.SetText(std::to_string(gems));
}

void UIConvertSeashell::OnShow() {
  UIPopup::OnShow();
  DataOcean& left = DataManager::Get().ocean;
  // The amounts and balances are read before FinishRun, which clears the run they come from.
  totalGemSeashell = OceanManager::GemsForSeashells();
  totalGemFishCard = OceanManager::GemsForFishCards();
  ShowShare(left.Seashell(), totalGemSeashell, *seashellRoot, *txtSeashell, *txtGemSeashell);
  ShowShare(left.FishCard(), totalGemFishCard, *fishCardRoot, *txtFishCard, *txtGemFishCard);
  if (int gems = Sum(totalGemSeashell, totalGemFishCard)) listCurrentReward = {{RewardType::Gem, gems}};
  GameUtils::SaveListGameRewardItem(
      listCurrentReward, false,
      {{"change_type", "OCEAN_CONVERT_GEM"}, {"location", "Map"}, {"des", "save_reward_convert_ocean"}});
  // Comes after the gems are saved, as from here on the run can't be converted again.
  OceanManager::FinishRun();
  GameAnalytics::TrackEvent("OCEAN_SHOW_CONVERT_POPUP");
}

void UIConvertSeashell::OnClickBtnConvert() {
  // The close button and a tap outside lead here too; the first of them switches the button off,
  // so the reward is shown once.
  if (!btnConvert->interactable) return;
  btnConvert->SetInteractable(false);
  // The event's popup may be open below, or not be there at all.
  if (auto* popup = OceanController::Instance()) popup->ClosePopup();
  Rewards::Show(listCurrentReward, {.onClaim = {this, [this] { OnHideAnimation(); }}});
}

}  // namespace EventOcean
