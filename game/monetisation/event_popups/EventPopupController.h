#pragma once

#include <vector>

#include "engine/canvas/Image.h"
#include "engine/object/Singleton.h"
#include "game/data/EventPopupData.h"
#include "game/ui/popups/UIPopup.h"
#include "game/ui/rewards/GameRewardArrow.h"
#include "game/ui/widgets/Countdown.h"

// The screen of a popup that the server sends. Its file was downloaded, and says by itself what its buttons
// do: see EventPopupButton.
class EventPopupController : public SingletonOnce<EventPopupController, UIPopup> {
 public:
  EVENT_POPUP_SETTING setting = EVENT_POPUP_SETTING::NONE;  // what the check box stands for
  bool comesOnce = false;  // it only tells something: whoever has closed it has read it
  OptionalRef<Button> btnSetting;
  OptionalRef<Node> imgCheckMark;
  OptionalRef<Countdown> timeLeft;

  void Init(const EventPopupData& popup);
  const EventPopupData& data() const { return data_; }

  void InitEvents() override;
  void OnClickBtnClose() override;
  void OnClickBtnOutSide() override { OnClickBtnClose(); }

  // Closes once every pack has been bought.
  void CheckBuyAllPack();
  void SendEventPopupCallBack(const std::string& json) const;
  // The player has taken the offer: it is noted for popups that follow from it.
  static void NoteSuccess(int eventId, const std::string& key);
  // So that the server sends it no more.
  static void TellTaken(int eventId);

  FIELDS(EventPopupController, setting, comesOnce, btnSetting, imgCheckMark, timeLeft)

 private:
  bool IsSoldOut() const;  // every one of its packs; false when it has none
  void OnClickBtnSetting();
  EventPopupData data_;
};

enum class EVENT_POPUP_BUTTON_ACTION {
  NONE,
  BUY_IAP,
  OPEN_SHOP,
  OPEN_URL,
  CLAIM_REWARD,
  CLOSE_POPUP,
  CALL_BACK,
  OPEN_POPUP,
  OPEN_SHOP_SALE_PACK
};
inline constexpr const char* kEventPopupActionNames[] = {"none",  "buy",   "shop",  "url",      "claim",
                                                         "close", "reply", "popup", "shop_sale"};
constexpr auto& EnumNames(EVENT_POPUP_BUTTON_ACTION) { return kEventPopupActionNames; }

// What the buttons and the packs of an event popup have in common.
class EventPopupAction : public Component {
 public:
  std::string product_id;  // in the store
  std::string reward;      // a JSON list
  float price = 0;
  bool showPrice = true;  // the store's price in the place of the text
  OptionalRef<Text> btnText;

  FIELDS(EventPopupAction, product_id, reward, price, showPrice, btnText)

 protected:
  void FollowPrice();
  // The rewards; none, with a line in the log, when they cannot be read. Then nothing is bought or claimed.
  std::vector<GameRewardItem> ReadRewards() const;
  void Buy(int packId, Action<> onClaim);

 private:
  void InitButtonText();
};

// A button of an event popup.
//
//   <EventPopupButton style="leaf" action="claim" reward='[{"type":1,"number":20}]' reward_code="SUMMER"/>
class EventPopupButton : public EventPopupAction {
 public:
  EVENT_POPUP_BUTTON_ACTION action{};
  std::string reward_code, web_url, callback_data, popup;

  void OnStart() override;
  FIELDS(EventPopupButton, action, reward_code, web_url, callback_data, popup)

 private:
  void OnClickBtnAction();
  void Claim();
};

// One of several packs of an event popup.
class EventPopupPackItem : public EventPopupAction {
 public:
  int pack_id = 1;
  Ref<Node> availableRoot, purchasedRoot;
  Ref<Button> btnBuy;
  Ref<GameRewardArrow> rewardArrow;
  Ref<Text> txtNumGem;

  void OnStart() override;
  bool IsBought() const;
  FIELDS(EventPopupPackItem, pack_id, availableRoot, purchasedRoot, btnBuy, rewardArrow, txtNumGem)

 private:
  void UpdateUi();
  void OnClickBtnAction();
};
