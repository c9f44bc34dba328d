#pragma once

#include "engine/canvas/Image.h"
#include "game/core/events/ServerEvents.h"
#include "game/map/MapButton.h"
#include "game/monetisation/wheels/LoyaltyTagIAP.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"
#include "game/ui/rewards/RewardItem.h"

struct VipPackData;

// One of the two VIP packs: its price, or what can be claimed of it and when.
class VipPackItem : public Component {
 public:
  Ref<Node> canBuyRoot, canClaimRoot, disableRoot, timerRoot;
  Ref<Button> btnBuy, btnGetNow, btnGetNowDis;
  Ref<Text> txtPrice, txtSale, txtTimer, txtTimeNextClaim;
  Ref<RewardItem> instantReward, dailyReward, totalReward;
  Ref<LoyaltyTagIAP> loyaltyTag;

  void OnStart() override;
  void Init(const VipPackData& pack);
  void UpdateUi();

  FIELDS(VipPackItem, canBuyRoot, canClaimRoot, disableRoot, timerRoot, btnBuy, btnGetNow, btnGetNowDis,
         txtPrice, txtSale, txtTimer, txtTimeNextClaim, instantReward, dailyReward, totalReward, loyaltyTag)

 private:
  void UpdatePrice();
  void OnClickBtnBuy();
  void OnClickBtnGetNow();
  void OnClickBtnGetNowDis();

  const VipPackData* data_ = nullptr;  // a row of the table, which outlives every screen
};

class UIVipPack : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIVipPack;

  Ref<VipPackItem> vipPack1, vipPack2;

  void OnShow() override;
  FIELDS(UIVipPack, vipPack1, vipPack2)

 private:
  void OnLogin(const ServerLoginEvent&);
};

// When a pack was bought, and what is still to come of it.
class UIVipPackInfor : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIVipPackInfor;

  Ref<Text> txtBuyAt, txtNextClaim, txtLastClaimTime, txtTotalClaimRemaing;
  Ref<Button> btnOk;

  void InitEvents() override { btnOk->AddListener({this, &UIVipPackInfor::OnClickBtnClose}); }
  void Init(int packId);
  FIELDS(UIVipPackInfor, txtBuyAt, txtNextClaim, txtLastClaimTime, txtTotalClaimRemaing, btnOk)
};

// Moves its button on the map without end.
class VipPackButtonAnim : public Component {
 public:
  void OnEnable() override;
  void OnDisable() override { moving_.Kill(); }

 private:
  Tween moving_;
};

class VipPackButton : public MapButton {
 public:
  Ref<Text> txtSale;

  void OnStart() override;
  FIELDS(VipPackButton, txtSale)

 protected:
  bool CanShow() override;
  bool HasNews() override;
};
