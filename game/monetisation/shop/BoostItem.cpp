/*
 * Shows one booster as a card, open or locked, and sells a fixed number of it for gems. Init
 * copies the table row and fills in texts and pictures; OnStart connects the buttons and the
 * balance event. A purchase and the lesson's gift both end in Receive, which adds the boosters and
 * plays the effect, while the gem cost and the daily quest belong to the purchase alone.
 */
#include "game/monetisation/shop/BoostItem.h"

#include "engine/object/World.h"
#include "game/core/EventManager.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/BoostManager.h"
#include "game/data/CurrencyManager.h"
#include "game/data/GameUtils.h"
#include "game/data/Whereabouts.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/goals/daily_quests/DailyQuestManager.h"
#include "game/monetisation/shop/BoostController.h"
#include "game/ui/UIUtils.h"
#include "game/ui/lessons/TutorialGetPosition.h"
#include "game/ui/messages/MessageBoxData.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/resources/CommonResources.h"

COMPONENT(BoostItem);

// Shared by the label on a locked card and the message box, so both name the same level and
// restaurant.
static I18nParams WhereItOpens(const BoostData& boost) {
  return {{"LEVEL", std::to_string(boost.unlockAtLvl)},
          {"REST_NAME", GameUtils::GetRestaurantName(boost.restId)}};
}

void BoostItem::OnStart() {
  btnBuy->AddListener({this, &BoostItem::OnClickBtnBuy});
  btnBuyDis->AddListener({this, &BoostItem::OnClickBtnBuyDis});
  btnInfor->AddListener({this, [this] {
                           if (controller_) controller_->CreateHintText(boostData, node().WorldPosition());
                         }});
  // The amount owned can change outside this card, so it follows the event and not just its own
  // purchases.
  EventManager::Subscribe<BoostChangeEvent>(this, {this, &BoostItem::UpdateQuantity});
}

void BoostItem::Init(const BoostData& data, BoostController* controller) {
  boostData = data;
  node().name = ToString(data.type);
  controller_ = controller;
  bool isOpen = BoostManager::IsUnLock(data.type);
  unlockRoot->SetActive(isOpen);
  lockRoot->SetActive(!isOpen);
  txtName->SetTerm(data.name);
  I18nExtension::SetTextI18n(txtUnlock.Get(), "Booster/unlock_at", WhereItOpens(data));
  for (const auto& image : {imgIcon, imgIconBuyAnim})
    image->SetSprite(CommonResources::GetSpriteCommonAtlas(data.img));
  imgIconDis->SetSprite(CommonResources::GetSpriteCommonAtlas(data.img_lock));
  std::string pack = std::to_string(data.quantity_shop);
  txtNumBuyAnim->SetText("+" + pack);
  txtPrice->SetText(std::to_string(data.cost_shop));
  I18nExtension::SetTextI18n(txtQuantity.Get(), "Booster/txt_buy", {{"NUM", pack}});
  // Names the button after its booster so that the lesson can look it up. An existing component is
  // reused, so a second Init adds no other.
  btnBuy->node().GetOrAddComponent<TutorialGetPosition>()->objectName = ToString(data.type);
  // The event's content is not read; the amount is asked for anew.
  UpdateQuantity({});
}

void BoostItem::UpdateQuantity(BoostChangeEvent) {
  txtYouHave->SetText(std::to_string(CurrencyManager::GetBoosterQuantity(boostData.type)));
}

AnalyticData BoostItem::Analytic(const char* changeType) const {
  return {{"change_type", changeType},
          {"location", GameAnalytics::GetTrackingLocation()},
          {"hotel", GamePlay::Whereabouts::currentRes},
          {"level_format", GameAnalytics::GetLevelFormat()},
          {"detail", "SHOP"}};
}

// isPaid decides whether the boosters are booked as purchased or as earned; the amount is the
// same.
void BoostItem::Receive(const char* changeType, bool isPaid) {
  CurrencyManager::AddBooster(boostData.type, boostData.quantity_shop, true, Analytic(changeType),
                              isPaid ? CURRENCY_CHANGE_TYPE::PURCHASE : CURRENCY_CHANGE_TYPE::EARN,
                              GATrackingItemType::BUY_BOOST);
  // Each call flies its own copy, so quick purchases can overlap. The copy rises by 145 in 0.7
  // seconds of real time and is then destroyed.
  Image* flying = World::Instantiate(imgIconBuyAnim.Get(), root.Get());
  flying->node().SetActive(true);
  Tween::AnchoredMoveY(&flying->node(), flying->node().AnchoredPosition().y + 145, 0.7f)
      .UseRealTime()
      .OnComplete({flying, [flying] { World::Destroy(&flying->node()); }});
  AudioManager::Instance().PlayAudio(AudioConstant::Clean_Done);
}

void BoostItem::OnClickBtnBuy() {
  // Too few gems lead to the offer of more, and nothing is taken or given.
  if (CurrencyManager::GetGem() < boostData.cost_shop) return UIUtils::OfferGems(boostData.cost_shop);
  CurrencyManager::CostGem(boostData.cost_shop, Analytic("BUY_BOOST"), GATrackingItemType::MiniShop);
  Receive("BUY_BOOST", true);
  DailyQuestManager::CountBuyBoosterPack();
}

void BoostItem::OnClickBtnBuyDis() {
  MessageBoxData box;
  box.title = boostData.name;
  box.message = "Booster/unlock_at";
  box.msgI18n_params = WhereItOpens(boostData);
  box.yesText = "OK";
  UIUtils::ShowMsgBox(box);
}

// Changes the label only. A tap on the button itself would still cost gems; the gift comes through
// BuyByTutorial.
void BoostItem::SetUpBtnBuyForTut() { txtPrice->SetTerm("Booster/btn_free_tutorial"); }

void BoostItem::BuyByTutorial() {
  Receive("TUTORIAL", false);
  // Puts the real price back over the lesson's label, as the gift is given once.
  txtPrice->SetText(std::to_string(boostData.cost_shop));
}
