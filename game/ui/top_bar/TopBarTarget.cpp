/*
 * Turns a kind of reward into the world position of its counter's icon and the controller method
 * that makes this icon swell. The position is taken at the call and does not follow the bar
 * afterwards.
 */
#include "game/ui/top_bar/TopBarTarget.h"

#include "game/ui/top_bar/TopBarManager.h"

TopBarTarget TopBarTarget::Of(RewardType type) {
  TopBarController* bar = TopBarManager::Instance().topBarController.Get();
  // With no bar yet, the result has a default place and no pulse.
  if (!bar) return {};
  switch (type) {
    case RewardType::Coin:
      return {bar->GetPosCoin(), {bar, &TopBarController::ZoomCoinTopbar}};
    case RewardType::Gem:
      return {bar->GetGemPos(), {bar, &TopBarController::ZoomGemTopbar}};
    case RewardType::RUBY:
      return {bar->GetRubyPos(), {bar, &TopBarController::ZoomRubyTopbar}};
    case RewardType::MINI_GAME_STONE:
      return {bar->imgStone->node().WorldPosition(), {bar, &TopBarController::ZoomStoneTopbar}};
    case RewardType::FISH_CARD:
      return {bar->GetFishCardPos(), {bar, &TopBarController::ZoomFishCardTopbar}};
    case RewardType::SEASHELL:
      return {bar->GetSeashellPos(), {bar, &TopBarController::ZoomSeashellTopbar}};
    case RewardType::HEART_WT:
      // If the hook names a place, hearts go there without a pulse, as no icon of the bar is
      // reached. By default it names none, and they go to the boosters.
      if (auto place = placeOfTourHearts()) return {*place, {}};
      return {bar->GetAllBoostPos(), {bar, &TopBarController::ZoomAllBoostTopbar}};
    case RewardType::GoldLoyaltyCard:
      return {bar->GetGoldLoyaltyPos(), {bar, &TopBarController::ZoomGoldLoyaltyTopbar}};
    default:
      return {bar->GetAllBoostPos(), {bar, &TopBarController::ZoomAllBoostTopbar}};
  }
}
