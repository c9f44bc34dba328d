/*
 * Runs the screen of an event popup, whose buttons and packs work on the one open
 * EventPopupController and the data that Init gave it. A purchase goes through Buy and is noted by
 * NoteBought when it arrives; a claim goes to the server and is noted once the answer is good. An
 * offer bought or claimed as a whole ends in NoteSuccess, which saves it as taken and tells the
 * server. Packs are noted singly, and their offer counts as taken when the screen closes with none
 * left to buy.
 */
#include "game/monetisation/event_popups/EventPopupController.h"

#include <algorithm>

#include "engine/canvas/ScreenFile.h"
#include "engine/device/Device.h"
#include "game/core/EventManager.h"
#include "game/core/events/GoalEvents.h"
#include "game/data/DataEventPopup.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/monetisation/event_popups/EventPopupButtons.h"
#include "game/monetisation/event_popups/EventPopupChoices.h"
#include "game/monetisation/event_popups/EventPopupManager.h"
#include "game/monetisation/shop/SHOP_TAB.h"
#include "game/monetisation/store/IAPManager.h"
#include "game/server/requests/APIConstants.h"
#include "game/server/requests/APIHandler.h"
#include "game/server/requests/ServerGift.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/TipText.h"
#include "game/ui/popups/PopupManager.h"

COMPONENT(EventPopupController);
COMPONENT(EventPopupButton);
COMPONENT(EventPopupPackItem);

static constexpr const char* kTaken = R"({"action":"ignored_users"})";

struct APIEventPopupClaim : APIRequest<> {
  APIEventPopupClaim(int eventId, const std::string& code)
      : APIRequest("event-popup/claim", {{"reward_code", code}, {"event_id", std::to_string(eventId)}}) {}
};
struct APIEventPopupCallback : APIRequest<> {
  APIEventPopupCallback(int eventId, const std::string& json)
      : APIRequest("event-popup/callback", {{"callback_data", json}, {"event_id", std::to_string(eventId)}}) {
  }
};

// --- the screen

void EventPopupController::Init(const EventPopupData& popup) {
  data_ = popup;
  if (!timeLeft) return;
  // The lambda holds its own copy of the popup, so the countdown does not depend on the caller's
  // object.
  auto left = [popup] { return static_cast<int>(popup.GetTimeCountDownRemaining()); };
  timeLeft->node().SetActive(left() > 0);
  // Begin is skipped at zero, so a popup with no time left to show is not closed by its own
  // countdown.
  if (left() > 0) timeLeft->Begin(left, {this, &EventPopupController::OnClickBtnClose});
}

void EventPopupController::InitEvents() {
  if (btnSetting) btnSetting->AddListener({this, &EventPopupController::OnClickBtnSetting});
}

void EventPopupController::OnClickBtnSetting() {
  if (imgCheckMark) imgCheckMark->SetActive(!imgCheckMark->activeSelf());
}

void EventPopupController::OnClickBtnClose() {
  // The last pack may have arrived in another run, so this is asked whenever the screen goes.
  if (comesOnce || IsSoldOut())
    NoteSuccess(data_.id, data_.GetParams() ? data_.GetParams()->set_key_action_success : "");
  // Only here does the tick take effect. OnClickBtnSetting just toggles the mark, so a tick that
  // is removed before closing saves nothing.
  if (imgCheckMark && imgCheckMark->activeSelf()) EventPopupChoices::SaveSettings(setting, data_.id);
  // Asks for the map's buttons at once instead of waiting for the next round of the timer.
  if (auto* buttons = EventPopupButtons::Instance()) buttons->Refresh();
  UIPopup::OnClickBtnClose();
}

bool EventPopupController::IsSoldOut() const {
  auto packs = node().GetInChildren<EventPopupPackItem>();
  // all_of is true for an empty list, so without the first check a popup that has no packs would
  // be noted as taken whenever it closes.
  return !packs.empty() && std::ranges::all_of(packs, &EventPopupPackItem::IsBought);
}

void EventPopupController::CheckBuyAllPack() {
  // Closing is enough, as OnClickBtnClose asks IsSoldOut again and does the noting.
  if (IsSoldOut()) OnClickBtnClose();
}

void EventPopupController::SendEventPopupCallBack(const std::string& json) const {
  APIHandler::Instance().Send(APIEventPopupCallback(data_.id, json));
}

void EventPopupController::NoteSuccess(int eventId, const std::string& key) {
  // An offer without a key is still noted as taken; only the extra flag is left out.
  if (!key.empty()) DataManager::Get().evtPopup.SetInt(key, 1);
  EventPopupChoices::SetTaken(eventId);
  EventPopupManager::Instance().NoteBought(eventId);
  TellTaken(eventId);
}

void EventPopupController::TellTaken(int eventId) {
  APIHandler::Instance().Send(APIEventPopupCallback(eventId, kTaken));
}

// --- buying

// What was bought is noted also when it arrives in another run, so all that it takes goes with the purchase.
static void NoteBought(const PurchaseData& product) {
  const Json *pack = product.analytic.Find("pack_id"), *key = product.analytic.Find("key");
  // A single pack returns here, before the whole offer is marked as taken and before the event
  // that removes the map button, so the other packs stay on sale. The id is that of the popup, as
  // Buy filled it in.
  if (pack) return EventPopupChoices::SetKeyBuyPackItem(product.id, static_cast<int>(pack->AsInt()));
  EventPopupController::NoteSuccess(product.id, key ? key->AsText() : "");
  EventManager::Fire(EventPopupBuyEvent{product.id});
}
// The same text as the code that Buy puts into its purchase; the two have to change together.
PURCHASED("EVENT_POPUP", NoteBought);

void EventPopupAction::FollowPrice() {
  InitButtonText();
  // The text is set once at the start and again on store events, as the price may not be known
  // yet.
  IAPManager::onIAPEvent.Add({this, &EventPopupAction::InitButtonText});
}

void EventPopupAction::InitButtonText() {
  if (!btnText || !showPrice || product_id.empty()) return;
  std::string text = IAPManager::Instance().GetIAPData(product_id).price;
  // While there is no price, the button keeps the text it has.
  if (!text.empty()) btnText->SetText(text);
}

std::vector<GameRewardItem> EventPopupAction::ReadRewards() const {
  return GameUtils::GetRewardFromServer(reward);
}

void EventPopupAction::Buy(int packId, Action<> onClaim) {
  EventPopupController* screen = EventPopupController::Instance();
  std::vector<GameRewardItem> rewards = ReadRewards();
  // Unreadable rewards close the screen without a purchase. The void() only gives both branches of
  // the conditional the same type.
  if (!screen || rewards.empty()) return screen ? screen->OnClickBtnClose() : void();
  const EventPopupData& popup = screen->data();
  Json analytic = Json::Map{
      {"change_type", "EVENT_POPUP_IAP"}, {"detail", product_id}, {"des", popup.id}, {"location", "Map"}};
  // EventPopupButton passes 0 for the whole offer and a pack passes its own id. NoteBought tells
  // the two apart by pack_id, so the id of a pack has to be above 0.
  if (packId > 0) {
    analytic["pack_id"] = Json(packId);
    analytic["item_id"] = Json("event_popup_" + std::to_string(popup.id));
  }
  if (popup.GetParams()) analytic["key"] = Json(popup.GetParams()->set_key_action_success);
  Purchase({.productId = product_id,
            .price = price,
            .code = "EVENT_POPUP",
            .name = "EVENT_POPUP_" + std::to_string(popup.id),
            .rewards = std::move(rewards),
            .analytic = std::move(analytic),
            .id = popup.id},
           {.look = {.onClaim = std::move(onClaim), .restId = -1}});
}

// --- buttons

void EventPopupButton::OnStart() {
  Present(GetComponent<Button>()).AddListener({this, &EventPopupButton::OnClickBtnAction});
  // For the other actions the text of the button is left alone, as they have no store price to
  // show.
  if (action == EVENT_POPUP_BUTTON_ACTION::BUY_IAP) FollowPrice();
}

void EventPopupButton::OnClickBtnAction() {
  using enum EVENT_POPUP_BUTTON_ACTION;
  EventPopupController* screen = EventPopupController::Instance();
  if (!screen) return;
  Action<> close(screen, &EventPopupController::OnClickBtnClose);
  switch (action) {
    case NONE:
      return;
    case BUY_IAP:
      return product_id.empty() ? close() : Buy(0, close);
    case CLAIM_REWARD:
      return Claim();
    case OPEN_SHOP:
      close();
      return UIUtils::OpenShop({}, false, SHOP_TAB::GEM);
    case OPEN_SHOP_SALE_PACK:
      close();
      return UIUtils::OpenShop({}, true, SHOP_TAB::GEM, true);
    case OPEN_URL:
      // A path alone is a page of the game's own server.
      if (!web_url.empty()) Device::OpenUrl((web_url[0] == '/' ? APIConstants::API_URL : "") + web_url);
      return close();
    case CALL_BACK:
      screen->SendEventPopupCallBack(callback_data);
      return close();
    case OPEN_POPUP:
      // Checked before closing, so that a name without a screen leaves this popup open.
      if (!ScreenFile::Find(popup)) return;
      close();
      return PopupManager::Instance().OpenPopup(popup);
    case CLOSE_POPUP:
      return close();
  }
}

void EventPopupButton::Claim() {
  // Used without a check because OnClickBtnAction, which calls this, has already returned when
  // there is no screen.
  EventPopupController& screen = *EventPopupController::Instance();
  std::vector<GameRewardItem> rewards = ReadRewards();
  if (rewards.empty()) return screen.OnClickBtnClose();
  // A copy, which the answer's handler copies again along with the rewards and the gift, so that
  // it can read them without the screen.
  EventPopupData popup = screen.data();
  Action<std::string> tell(
      this, [this](const std::string& term) { TipText::Create(&node(), TipDirection::Up, term); });
  std::string gift = ServerGift::OfEvent(popup.id);
  // A gift that is already noted is answered here, and no request is sent.
  if (ServerGift::Has(gift)) return tell("Event/claimed");
  // The answer belongs to the game, not to this screen: the server gives the gift once.
  APIHandler::Instance().Send(
      APIEventPopupClaim(popup.id, reward_code),
      {&APIHandler::Instance(),
       [=, close = Action<>(&screen, &EventPopupController::OnClickBtnClose)](const APIResultBase& reply) {
         // No answer at all gives a general message, a refusal gives the server's own. Either way
         // nothing is noted and the popup stays open, so the player can try again.
         if (!reply.isAnswer) return tell("unexpected_error");
         if (!reply.IsSucessRequest()) return tell(reply.msg);
         // Asked again because another answer may have noted the gift since this request went out;
         // the rewards are then not given a second time.
         if (ServerGift::Has(gift)) return close();
         AnalyticData analytic{{"change_type", "EVENT_POPUP_CLAIM"}, {"des", popup.id}, {"location", "Map"}};
         Rewards::Claim(rewards, analytic,
                        [&] {
                          // Passed into Rewards::Claim so that the notes are made along with the
                          // rewards. The lambda refers to locals of this handler, so it has to run
                          // before the handler returns.
                          ServerGift::Note(gift);
                          EventPopupController::NoteSuccess(
                              popup.id, popup.GetParams() ? popup.GetParams()->set_key_action_success : "");
                        },
                        {.onClaim = close, .restId = -1});
         // NoteBought fires the same event for a purchase; through it EventPopupButtons takes the
         // button off the map.
         EventManager::Fire(EventPopupBuyEvent{popup.id});
         GameAnalytics::TrackEvent("EVENT_POPUP_CLAIM_REWARD", {{"des", popup.id}});
       }},
      {.showIndicator = true});
}

// --- packs

void EventPopupPackItem::OnStart() {
  btnBuy->AddListener({this, &EventPopupPackItem::OnClickBtnAction});
  FollowPrice();
  std::vector<GameRewardItem> rewards = ReadRewards();
  static const std::vector<RewardType> gems{RewardType::Gem};
  // The number is that of the first reward alone, so the order in the reward list matters; with an
  // empty list the text stays as it is.
  if (!rewards.empty()) txtNumGem->SetText(std::to_string(rewards.front().number));
  rewardArrow->SetUIData(rewards, false, 1, &gems);
  UpdateUi();
}

bool EventPopupPackItem::IsBought() const {
  EventPopupController* screen = EventPopupController::Instance();
  // Without an open screen there is no event id to ask for, and the pack counts as not bought.
  return screen && EventPopupChoices::IsBuyPackItem(screen->data().id, pack_id);
}

void EventPopupPackItem::UpdateUi() {
  // Exactly one of the two roots is shown, depending on the saved flag of this pack.
  availableRoot->SetActive(!IsBought());
  purchasedRoot->SetActive(IsBought());
}

void EventPopupPackItem::OnClickBtnAction() {
  if (!product_id.empty())
    Buy(pack_id, {this, [this] {
                    // The pack changes its look first; CheckBuyAllPack then closes the screen if
                    // this was the last one left.
                    UpdateUi();
                    EventPopupController::Instance()->CheckBuyAllPack();
                  }});
}
