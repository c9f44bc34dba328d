/*
 * Shows and sells a starter pack that depends on a region and a type. Init must come before a
 * purchase, since it stores the pack and type that the buy handler reads. The map button asks the
 * manager which pack is due in the current region and opens that one.
 */
#include "game/monetisation/offers/UIStarterPack.h"

#include "game/core/text/I18nExtension.h"
#include "game/data/Whereabouts.h"
#include "game/map/RestaurantUtils.h"
#include "game/monetisation/offers/StarterPackManager.h"

COMPONENT(UIStarterPack);
COMPONENT(StarterPackButton);

using GamePlay::Whereabouts;

// Indexed by the number of the pack type for analytics, so the order must match the enum.
static constexpr const char* kNames[] = {"NONE", "WELCOME", "SUPER", "MEGA"};

void UIStarterPack::Init(const StarterPackData& data, STARTER_PACK type) {
  packData_ = data;
  // A region of -1 in a reward stands for the pack's own region. It is replaced in the popup's
  // copy, so the caller's data stays as it was and both display and purchase use the real region.
  for (GameRewardItem& reward : packData_.rewards)
    if (reward.region_id == -1) reward.region_id = data.region;
  packType_ = type;
  // Whatever is neither WELCOME nor SUPER gets the mega title. The region's number is added to the
  // key, so region 2 with WELCOME reads "StarterPack/welcome_pack2".
  const char* title = type == STARTER_PACK::WELCOME ? "StarterPack/welcome_pack"
                      : type == STARTER_PACK::SUPER ? "StarterPack/super_pack"
                                                    : "StarterPack/mega_pack";
  I18nExtension::SetTextI18n(txtTitle.Get(), title + std::to_string(data.region),
                             {{"REGION_NAME", RestaurantUtils::GetRegionNameI18N(data.region)}});
  imgPack->SetSprite("shop/bundle_" + std::to_string(static_cast<int>(type)));
  ShowProduct(data.productId, data.sale);
  ShowRewards(packData_.rewards);
  // Type and region are captured by value, as the countdown keeps asking after Init has returned.
  ShowTime([type, region = data.region] { return StarterPackManager::GetTimeLeft(type, region); });
}

void UIStarterPack::OnClickBtnBuy() {
  // The id packs region and type into one number: region 3 with a type numbered 2 gives 32. It
  // stays unambiguous while type numbers are below 10.
  Sell({.productId = packData_.productId,
        .price = packData_.price,
        .code = "STARTER_PACK",
        .name = "STARTER_PACK_" + std::to_string(Whereabouts::currentRes),
        .rewards = packData_.rewards,
        .analytic = Json::Map{{"change_type", "BUY_STARTER_PACK"},
                              {"detail", kNames[static_cast<int>(packType_)]},
                              {"location", "Map"}},
        .id = packData_.region * 10 + static_cast<int>(packType_)});
}

int StarterPackButton::SecondsLeft() {
  int seconds = 0;
  // The call receives both seconds and type_ to fill in, so asking for the time also settles which
  // pack Open will show.
  return StarterPackManager::CanShowStarterPackButton(Whereabouts::currentRegion, seconds, type_) ? seconds
                                                                                                  : 0;
}

void StarterPackButton::Open() { StarterPackManager::Open(type_, Whereabouts::currentRegion); }
