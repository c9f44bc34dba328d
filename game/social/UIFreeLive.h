/*
 * Describes the gifts and the two requests that list and claim them, with the popup, row and
 * button that show them. The button passes its fetched list to the popup through SetGift; the
 * popup works on its own copy and removes each gift from it once claimed.
 */
#pragma once

#include <vector>

#include "engine/canvas/ListView.h"
#include "engine/object/Singleton.h"
#include "game/data/RewardType.h"
#include "game/server/requests/APIBase.h"
#include "game/server/requests/RecordReply.h"
#include "game/social/PersonRow.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// What a teammate has sent, until it is taken.
struct GiftData {
  int gift_id = 0, sender_id = 0, receiver_id = 0;
  RewardType gift_type{};
  int number = 0;
  FIELDS(GiftData, gift_id, sender_id, receiver_id, gift_type, number)
};
struct DataGiftList {
  std::vector<GiftData> list_gift;
  FIELDS(DataGiftList, list_gift)
};
// The payload may be missing from a good reply; the reader takes that as an empty list.
struct APIGetGift : APIRequest<RecordReply<DataGiftList>> {
  APIGetGift() : APIRequest("player/get_gift", {}) {}
};
// Sends only the gift's id. The reply is used just for success or failure, so the caller adds the
// heart itself.
struct APIClaimGift : APIRequest<> {
  explicit APIClaimGift(int giftId) : APIRequest("player/claim_gift", {{"gift_id", giftId}}) {}
};

class UIFreeLive;

class FreeLiveItem : public PersonRow {
 public:
  Ref<Button> btnClaim;

  void OnCreate() override;
  void SetData(const GiftData& gift);

  FIELDS(FreeLiveItem, btnClaim)

 private:
  // Set by SetData each time the row is filled, and read when btnClaim is tapped.
  int giftId_ = 0;
};

// Lives from teammates, taken one by one.
class UIFreeLive : public SingletonOnce<UIFreeLive, UIPopup> {
 public:
  static constexpr const char* Path = UIConstants::UIFreeLive;

  Ref<ListView> scrollView;
  Ref<Button> btnRequest;
  Ref<Text> txtNumHeart;
  Ref<Node> objEmpty;

  void InitEvents() override;
  void OnShow() override;
  void SetGift(const std::vector<GiftData>& gifts);
  void ClaimGift(int giftId, Node& from);
  void OnClickBtnClose() override;
  // Takes the same way out as the close button, so the popup that sells hearts closes too.
  void OnClickBtnOutSide() override { OnClickBtnClose(); }

  FIELDS(UIFreeLive, scrollView, btnRequest, txtNumHeart, objEmpty)

 private:
  void OnClickBtnRequest();
  void OnClaimed(int giftId, const Ref<Node>& from);
  void ShowGifts();

  std::vector<GiftData> listGift_;
  // True from the sending of a claim until its outcome is known; holds back a second claim.
  bool isClaiming_ = false;
};

// On the popup that sells lives: how many teammates have sent, and the way to them.
class FreeLiveButton : public Component {
 public:
  Ref<Button> button;
  Ref<Node> badge;
  Ref<Text> txtNumHeart;

  void OnCreate() override;

  FIELDS(FreeLiveButton, button, badge, txtNumHeart)

 private:
  void Show(bool isUsable);
  void OnLives(const std::vector<GiftData>& lives);
  void OnClick();

  std::vector<GiftData> listGift_;
  bool isKnown_ = false;  // what has been sent
  // Worked out when the list arrives. While false, a tap brings only a notice.
  bool isUsable_ = false;
};
