/*
 * Fills a popup with a restaurant's name and gifts, then grants them and closes on a tap.
 */
#include "game/map/UIRewardHotel.h"

#include "game/core/text/I18nExtension.h"
#include "game/data/tables/TableMap.h"
#include "game/map/RestaurantUtils.h"
#include "game/ui/rewards/Rewards.h"

COMPONENT(UIRewardHotel);

void UIRewardHotel::InitEvents() { btnClaim->AddListener({this, &UIRewardHotel::OnClickBtnClaim}); }

void UIRewardHotel::Init(const MapData& restaurant) {
  // Copied, so the claim does not need the restaurant's data to stay alive.
  rewards_ = restaurant.rewards;
  rewardUi->SetUIData(rewards_, true);
  I18nExtension::SetTextI18n(txtContent.Get(), "reward_hotel_content",
                             {{"HOTEL_NAME", RestaurantUtils::GetRestaurantNameI18n(restaurant.rest_id)}});
}

void UIRewardHotel::OnClickBtnClaim() {
  // Disabled first, so a second tap cannot claim twice.
  btnClaim->SetEnabled(false);
  Rewards::Claim(rewards_, {}, {});
  OnClickBtnClose();
}
