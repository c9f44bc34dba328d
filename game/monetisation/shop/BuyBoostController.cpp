/*
 * Sells a single pack of a booster for gems and then closes. Init copies the row of the wanted
 * type into boostData, which a tap on the button reads. Buy then adds the boosters, takes the gems
 * and counts the daily quest.
 */
#include "game/monetisation/shop/BuyBoostController.h"

#include "game/data/CurrencyManager.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/goals/daily_quests/DailyQuestManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/resources/CommonResources.h"
#include "game/ui/top_bar/ShowsTopBar.h"

COMPONENT(BuyBoostController);

using GamePlay::GamePlayManager;

void BuyBoostController::InitEvents() { btnBuy->AddListener({this, &BuyBoostController::OnClickBtnBuy}); }

void BuyBoostController::OnShow() {
  UIPopup::OnShow();
  ShowsTopBar::On(node(), &TopBarManager::ShowTopBarGem, false);
}

void BuyBoostController::Init(BoostType type) {
  const BoostData* row = TableBooster::Get().GetBoostData(type);
  // An unknown type leaves the popup as it was.
  if (!row) return;
  boostData = *row;
  txtTitle->SetTerm(row->name);
  txtDes->SetTerm(row->des);
  imgIcon->SetSprite(CommonResources::GetSpriteCommonAtlas(row->img));
  txtQuantity->SetText("x" + std::to_string(row->quantity));
  txtPrice->SetText(std::to_string(row->cost));
}

void BuyBoostController::OnClickBtnBuy() {
  // An amount of zero or less means there is nothing to sell.
  if (isBought_ || boostData.quantity <= 0) return;
  if (GamePlayManager::Instance() && GamePlayManager::Instance()->IsInGame())
    GameAnalytics::TrackEventGamePlayOld(
        "Gp_BuyBoostClickBuy",
        {{"boost_type", static_cast<int>(boostData.type)}, {"boost_name", boostData.name}});
  // isBought_ is still false here, so the player can get gems and tap again.
  if (CurrencyManager::GetGem() < boostData.cost) return UIUtils::OfferGems(boostData.cost);
  Buy();
}

void BuyBoostController::Buy() {
  // Set before anything is given and not reset here, so one popup sells once.
  isBought_ = true;
  AnalyticData data{{"change_type", "BUY_BOOST"},
                    {"location", GameAnalytics::GetTrackingLocation()},
                    {"hotel", GamePlayManager::currentRes},
                    {"level_format", GameAnalytics::GetLevelFormat()}};
  CurrencyManager::AddBooster(boostData.type, boostData.quantity, true, data, CURRENCY_CHANGE_TYPE::PURCHASE,
                              GATrackingItemType::BUY_BOOST);
  // Added only now, so the booster's name goes with the gem payment and not with the boosters
  // received.
  data["detail"] = ToString(boostData.type);
  CurrencyManager::CostGem(boostData.cost, data);
  DailyQuestManager::CountBuyBoosterPack();
  OnClickBtnClose();
}
