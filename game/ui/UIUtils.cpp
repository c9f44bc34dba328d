#include "game/ui/UIUtils.h"

#include <cmath>

#include "engine/canvas/ScreenFile.h"
#include "engine/canvas/ScrollRect.h"
#include "engine/canvas/Text.h"
#include "engine/data/Log.h"
#include "engine/device/Device.h"
#include "game/data/CurrencyManager.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/RestDataManager.h"
#include "game/level_screens/going_on/UIPurchaseCancel.h"
#include "game/monetisation/event_popups/EventPopupManager.h"
#include "game/monetisation/shop/IAPSmallController.h"
#include "game/monetisation/shop/ShopController.h"
#include "game/monetisation/wheels/UIRewardLoyalty.h"
#include "game/progression/upgrades/UpgradeController.h"
#include "game/progression/upgrades/UpgradeManager.h"
#include "game/ui/messages/MessageBoxData.h"
#include "game/ui/messages/MsgBoxBase.h"
#include "game/ui/messages/TipPopupData.h"
#include "game/ui/messages/UITipPopup.h"
#include "game/ui/popups/Foreground.h"
#include "game/ui/popups/LoadingIndicatorController.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/rewards/FlyingRewards.h"
#include "game/ui/rewards/UIBoxAuto.h"
#include "game/ui/rewards/UIGameReward.h"

// A new copy of a template on the popup canvas, given its data before it is seen. `what` names it in the log.
template <class T, class SetUp>
static void ShowOverlay(const char* what, const std::string& path, const SetUp& setUp) {
  Node* overlay = ScreenFile::Create(path, &PopupManager::Instance().uiCanvas->node());
  if (!overlay) {
    Log::Error(std::string(what) + " is null at path " + path);
    return;
  }
  overlay->SetScale(1);
  overlay->SetLocalPosition({});
  if (T* component = overlay->GetComponent<T>()) setUp(*component);
  overlay->SetActive(true);
}

void UIUtils::CreatRewardBox(const UIRewardBoxData& boxData, const AnalyticData& analytic,
                             const std::string& trackItemType) {
  ShowOverlay<UIGameReward>("rewardbox", "Prefabs/GiftBox/UIGiftBox", [&](UIGameReward& box) {
    if (gameReward) box.Cover(*gameReward);
    gameReward = &box;
    box.SetUIData(boxData, analytic, trackItemType);
    Foreground::ShowFront();
  });
}

void UIUtils::CreatBoxAuto(Vec3 startScale, Vec3 startPos, Vec3 endPos, float timeMove, Action<> onFinish) {
  ShowOverlay<UIBoxAuto>("box auto", "Prefabs/GiftBox/UIBoxAuto",
                         [&](UIBoxAuto& box) { box.Fly(startScale, startPos, endPos, timeMove, onFinish); });
}

void UIUtils::CreateRewardItemFly(const GameRewardItem& rewardItem, Node* startPosition, float flyDuration,
                                  float flyDistance, Action<> onEnd) {
  ShowOverlay<OneItemRewardFly>("OneItemRewardFly", "Prefabs/GiftBox/OneItemRewardFly",
                                [&](OneItemRewardFly& item) {
                                  item.SetData(rewardItem, startPosition, flyDuration, flyDistance, onEnd);
                                });
}

void UIUtils::ShowRewardLoyaltyCard(RewardType rewardType, int number, const AnalyticData& analytic) {
  ShowOverlay<UIRewardLoyalty>(
      "rewardbox", "Prefabs/UI/Loyalty/UIRewardLoyalty",
      [&](UIRewardLoyalty& reward) { reward.SetData(rewardType, number, analytic); });
}

void UIUtils::ShowTipPopup(const TipPopupData& data, float duration) {
  ShowOverlay<UITipPopup>("tip popup", UIConstants::UITipPopup,
                          [&](UITipPopup& tip) { tip.SetData(data, duration); });
}

void UIUtils::ForceCloseGiftBoxOnSync() {
  while (gameReward) gameReward->ForceCloseGiftBoxOnSync();
}

// --- dialogs

void UIUtils::ShowMsgBox(const MessageBoxData& data, const std::string& suffixName) {
  Popups::Open<MsgBoxBase>([&](auto& box) { box.SetData(data); }, {}, suffixName);
}

void UIUtils::NoInternetConnection(Action<> callBack) {
  MessageBoxData data;
  data.title = "notice";
  data.message = "no_internet";
  data.yesText = "OK";
  data.chooseYes = data.chooseNo = data.chooseClose = data.chooseOutside = callBack;
  ShowMsgBox(data);
}

void UIUtils::UnExpectedErrorNotice() {
  MessageBoxData data;
  data.title = "unexpected_error_notice";
  data.message = "unexpected_error_content";
  data.yesText = "OK";
  data.uiTopLayer = true;  // whatever has failed may be up there itself
  ShowMsgBox(data);
}

void UIUtils::FailedToPurchase() { Popups::Open<UIPurchaseCancel>(); }

void UIUtils::ShowLoadIndicator(float time, Action<> onHideCallBack, const std::string& suffixName) {
  HideLoadIndicator(suffixName);  // nobody could end it any more
  Popups::Open<LoadingIndicatorController>(
      [&](auto& indicator) { indicator.Init(time, std::move(onHideCallBack)); }, {}, suffixName);
}

void UIUtils::HideLoadIndicator(const std::string& suffixName) {
  PopupManager::Instance().CloseLoadingIndicator(UIConstants::UILoadIndicator, nullptr, suffixName);
}

void UIUtils::OpenShop(Action<> onHideCallBack, bool hideShowMoreBtn, SHOP_TAB tab, bool scrollToIapItem,
                       bool showMiniGamePack) {
  // What an event or a mini-game sells stands among the purchase items, below the fold.
  bool isForOffers =
      (tab == SHOP_TAB::GEM && EventPopupManager::Instance().cacheHasEventActive) || showMiniGamePack;
  if (isForOffers) {
    hideShowMoreBtn = false;
    scrollToIapItem = true;
  }
  if (ShopController* shop = ShopController::Instance())
    return shop->OpenTab(tab, hideShowMoreBtn, scrollToIapItem);
  Popups::Open<ShopController>(
      [=](auto& shop) {
        shop.showMiniGamePack = showMiniGamePack;
        shop.OpenTab(tab, hideShowMoreBtn, scrollToIapItem);
      },
      std::move(onHideCallBack));
}

void UIUtils::OpenSmallIAP(int gemNeed) {
  Popups::Open<IAPSmallController>([=](auto& offers) { offers.Init(gemNeed); });
}

void UIUtils::OfferGems(int price) { OpenSmallIAP(price - CurrencyManager::GetGem()); }

void UIUtils::OpenUpgrade(int hotelId, Action<> onHide) {
  UpgradeController::UpgradeArgs arguments;
  arguments.mapId = hotelId;
  arguments.regionId = RestDataManager::GetRegionIdByMapId(hotelId);
  arguments.data = UpgradeManager::GetUpgradeDatas(hotelId);
  if (arguments.data) {
    arguments.exchangeRate = arguments.data->exchangeRate;
    arguments.data_progress = arguments.data->data_progress;
  }
  Popups::Open<UpgradeController>([&](auto& screen) { screen.Init(std::move(arguments)); },
                                  std::move(onHide));
}

// --- animations

Tween UIUtils::OnPlayCountAnimation(int countFrom, int countTo, float timeCount, Text* txtCount,
                                    const std::string& prefix, Action<> callBack) {
  return CountIntValue(countFrom, countTo, timeCount,
                       {txtCount, [=](int value) { txtCount->SetText(prefix + std::to_string(value)); }},
                       std::move(callBack))
      .SetEase(Ease::OutQuad);
}

Tween UIUtils::OnPlayCountAnimationV2(int countFrom, int countTo, float timeCount, Text* txtCount,
                                      const std::string& suffix, Action<> callBack) {
  return CountIntValue(countFrom, countTo, timeCount,
                       {txtCount, [=](int value) { txtCount->SetText(std::to_string(value) + suffix); }},
                       std::move(callBack))
      .SetEase(Ease::OutQuad);
}

Tween UIUtils::CountIntValue(int from, int to, float time, Action<int> onProgress, Action<> onFinish) {
  // Counted as a fraction: a float is too coarse for large numbers.
  auto apply = [=](float part) {
    onProgress(from + static_cast<int>(std::lround((static_cast<double>(to) - from) * part)));
  };
  return Tween::Value(onProgress.Owner().Get(), 0, 1, time, apply)
      .UseRealTime()
      .SetEase(Ease::Linear)
      .OnComplete(std::move(onFinish));
}

Tween UIUtils::CountFloatValue(float from, float to, float time, Action<float> onProgress,
                               Action<> onFinish) {
  return Tween::Value(onProgress.Owner().Get(), from, to, time, [=](float value) { onProgress(value); })
      .UseRealTime()
      .OnComplete(std::move(onFinish));
}

// --- texts, colours and containers

std::string UIUtils::GetItemPrefix(RewardType type) {
  return type == RewardType::Coin || type == RewardType::Gem ? "" : "x";
}

std::string UIUtils::GetRewardText(int number, RewardType rewardType) {
  switch (rewardType) {
    case RewardType::InfiniteLives:
    case RewardType::HEART_WT:
    case RewardType::HEART_TULIP:
    case RewardType::NoBurntUnlimit:
    case RewardType::InstantCookUnlimit:
    case RewardType::DoubleCoinUnlimit:
    case RewardType::FreezeComboUnlimit:
    case RewardType::InstantServeUnlimit:
      return GameUtils::GetTimeString(number);
    default:
      return GetItemPrefix(rewardType) + std::to_string(number);
  }
}

Color UIUtils::HexToColor(const std::string& hex) {
  auto part = [&](size_t at) { return static_cast<float>(std::stoi(hex.substr(at, 2), nullptr, 16)) / 255; };
  return {part(0), part(2), part(4), 1};
}

void UIUtils::SetAlpha(Graphic* graphic, float alpha) { graphic->SetAlpha(alpha); }

void UIUtils::Reset(Node* node) {
  node->SetLocalPosition({});
  node->SetScale(1);
  node->SetRotation({});
}

void UIUtils::Destroy(Node* container) {
  if (container) container->DestroyChildren();
}

void UIUtils::forceOpenURL(const std::string& facebookApp, const std::string&) {
  Device::OpenUrl(facebookApp);
}

void UIUtils::ScrollRectFocusTo(ScrollRect* scrollRect, Node* target, bool forceUpdateCanvas) {
  if (forceUpdateCanvas) Layout::Rebuild(scrollRect->node());
  Matrix toView = scrollRect->node().WorldMatrix().Inverse();
  Vec2 difference =
      toView * Vec2(scrollRect->content->WorldPosition()) - toView * Vec2(target->WorldPosition());
  Vec3 place = scrollRect->content->AnchoredPosition();
  if (scrollRect->horizontal || !scrollRect->vertical) place.x = difference.x;
  if (scrollRect->vertical || !scrollRect->horizontal) place.y = difference.y;
  scrollRect->content->SetAnchoredPosition(place);
}
