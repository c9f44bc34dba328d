/*
 * Fills a card for a bundle and passes its purchase to the shop. Init copies the row, then each
 * GameItem picks the reward of its own type from the row's list or hides. The price comes from the
 * store data and is read again at each store event, so it can arrive after the card is made.
 */
#include "game/monetisation/shop/BundleItem.h"

#include <algorithm>

#include "game/core/text/I18nExtension.h"
#include "game/data/BoostManager.h"
#include "game/data/GameUtils.h"
#include "game/data/RewardBooster.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableBooster.h"
#include "game/monetisation/shop/ShopController.h"
#include "game/monetisation/store/IAPManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/resources/CommonResources.h"

COMPONENT(GameItem);
COMPONENT(BundleItem);

void GameItem::Show(const std::vector<GameRewardItem>& rewards) {
  // Takes the first reward of this type; a second one of the same type would not be shown.
  auto found = std::ranges::find(rewards, type, &GameRewardItem::type);
  node().SetActive(found != rewards.end());
  if (found == rewards.end()) return;
  imgIcon->SetSprite(CommonResources::GetSpriteCommonAtlas(GameUtils::GetRewardIcon(*found)));
  txtNum->SetText(UIUtils::GetRewardText(found->number, found->type));
  // Null for rewards that are no booster, and those never count as locked.
  const BoostData* booster = TableBooster::Get().GetBoostData(BoosterOf(type));
  bool isLocked = booster && !BoostManager::IsUnLock(booster->type);
  txtLocked->node().SetActive(isLocked);
  // Set in both cases, so a place that was dimmed before becomes clear again.
  imgIcon->SetAlpha(isLocked ? 0.35f : 1);
  if (isLocked)
    I18nExtension::SetTextI18n(txtLocked.Get(), "Upgrade/txt_unlock",
                               {{"LEVEL", std::to_string(booster->unlockAtLvl)}});
}

void BundleItem::OnStart() {
  btnBuy->AddListener({this, &BundleItem::OnClickBtnBuy});
  IAPManager::onIAPEvent.Add({this, &BundleItem::ShowPrice});
}

void BundleItem::Init(const BundleItemData& row) {
  data = row;
  ShowPrice();
  txtName->SetTerm("Shop/bundle_" + std::to_string(row.id));
  imgIcon->SetSprite(CommonResources::GetSpriteShopAtlas(row.image));
  mostPopular->SetActive(row.item_type == 1);
  bestValue->SetActive(row.item_type == 2);
  // The cast turns a negative number into a huge one, so -1 fails the test like any number past
  // the end, and the background stays as it was.
  if (static_cast<size_t>(row.sprite_bg) < spriteBG.size()) imgBG->SetSprite(spriteBG[row.sprite_bg]);
  for (const auto& place : listGameItems) place->Show(row.rewards);
  loyaltyTag->SetData(row.productId);
}

void BundleItem::ShowPrice() { txtPrice->SetText(IAPManager::Instance().GetIAPData(data.productId).price); }

void BundleItem::OnClickBtnBuy() {
  // The purchase runs through the shop, so without one a tap does nothing.
  if (!ShopController::Instance()) return;
  ShopController::Instance()->BuyProduct(
      {.productId = data.productId,
       .price = data.price,
       .code = "BUNDLE",
       .name = data.name,
       .rewards = data.rewards,
       .analytic = Json::Map{{"change_type", "BUY_IAP_BUNDLE"},
                             {"detail", data.productId},
                             {"location", GameAnalytics::GetTrackingLocation()}}});
}
