/*
 * Gives the features one place to open overlays and dialogs, to animate counters and to format
 * rewards. Overlays go through ShowOverlay, which is given a callback that fills the new copy;
 * message dialogs are built as a MessageBoxData and meet in ShowMsgBox. The text counters build on
 * CountIntValue and differ only in how they write the number. The state shared between calls here
 * is gameReward, which links reward box creation with the forced closing.
 */
#include "game/ui/UIUtils.h"

#include <cmath>

#include "engine/canvas/ScrollRect.h"
#include "engine/canvas/Text.h"
#include "engine/data/Log.h"
#include "engine/device/Device.h"
#include "game/data/GameUtils.h"
#include "game/ui/messages/Failure.h"
#include "game/ui/messages/MessageBoxData.h"
#include "game/ui/messages/MsgBoxBase.h"
#include "game/ui/messages/TipPopupData.h"
#include "game/ui/messages/UITipPopup.h"
#include "game/ui/popups/Foreground.h"
#include "game/ui/popups/LoadingIndicatorController.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/popups/ShowOverlay.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/rewards/FlyingRewards.h"
#include "game/ui/rewards/UIBoxAuto.h"
#include "game/ui/rewards/UIGameReward.h"

void UIUtils::CreatRewardBox(const UIRewardBoxData& boxData, const AnalyticData& analytic,
                             const std::string& trackItemType) {
  // The callback captures the arguments by reference, so it has to run before this call returns.
  // The same holds for the other overlays below.
  ShowOverlay<UIGameReward>("rewardbox", "Prefabs/GiftBox/UIGiftBox", [&](UIGameReward& box) {
    // The box that was on top is handed over before gameReward is overwritten; after the next line
    // it could no longer be reached from here.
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

void UIUtils::ShowTipPopup(const TipPopupData& data, float duration) {
  ShowOverlay<UITipPopup>("tip popup", UIConstants::UITipPopup,
                          [&](UITipPopup& tip) { tip.SetData(data, duration); });
  Failure::NoteHandled();
}

void UIUtils::ForceCloseGiftBoxOnSync() {
  while (gameReward) gameReward->ForceCloseGiftBoxOnSync();
}

// --- dialogs

void UIUtils::ShowMsgBox(const MessageBoxData& data, const std::string& suffixName) {
  // The suffix goes into the popup's name, which lets a caller tell its dialog from others of the
  // same kind.
  Popups::Open<MsgBoxBase>([&](auto& box) { box.SetData(data); }, {}, suffixName);
}

void UIUtils::NoInternetConnection(Action<> callBack) {
  MessageBoxData data;
  data.title = "notice";
  data.message = "no_internet";
  data.yesText = "OK";
  // Every way out of the dialog runs the same callback, so the caller continues however the player
  // leaves it.
  data.chooseYes = data.chooseNo = data.chooseClose = data.chooseOutside = callBack;
  ShowMsgBox(data);
}

void UIUtils::UnExpectedErrorNotice() {
  // Avoids a second, vaguer dialog when Failure says that the player already has an explanation.
  if (Failure::isExplained()) return;
  MessageBoxData data;
  data.title = "unexpected_error_notice";
  data.message = "unexpected_error_content";
  data.yesText = "OK";
  data.uiTopLayer = true;  // whatever has failed may be up there itself
  ShowMsgBox(data, Failure::kBox);
}

void UIUtils::FailedToPurchase() { PopupManager::Instance().OpenPopup(UIConstants::UIPurchaseCancel); }

void UIUtils::ShowLoadIndicator(float time, Action<> onHideCallBack, const std::string& suffixName) {
  HideLoadIndicator(suffixName);  // nobody could end it any more
  Popups::Open<LoadingIndicatorController>(
      [&](auto& indicator) { indicator.Init(time, std::move(onHideCallBack)); }, {}, suffixName);
}

void UIUtils::HideLoadIndicator(const std::string& suffixName) {
  // The suffix must be the one given to ShowLoadIndicator, or another indicator is meant.
  PopupManager::Instance().CloseLoadingIndicator(UIConstants::UILoadIndicator, nullptr, suffixName);
}

// --- animations

Tween UIUtils::OnPlayCountAnimation(int countFrom, int countTo, float timeCount, Text* txtCount,
                                    const std::string& prefix, Action<> callBack) {
  // The label is the owner of the progress action, and CountIntValue takes that owner for its
  // tween. The OutQuad set at the end replaces the linear ease from there, so the count slows down
  // towards its target.
  return CountIntValue(countFrom, countTo, timeCount,
                       {txtCount, [=](int value) { txtCount->SetText(prefix + std::to_string(value)); }},
                       std::move(callBack))
      .SetEase(Ease::OutQuad);
}

Tween UIUtils::OnPlayCountAnimationV2(int countFrom, int countTo, float timeCount, Text* txtCount,
                                      const std::string& suffix, Action<> callBack) {
  // As above, but the extra text follows the number.
  return CountIntValue(countFrom, countTo, timeCount,
                       {txtCount, [=](int value) { txtCount->SetText(std::to_string(value) + suffix); }},
                       std::move(callBack))
      .SetEase(Ease::OutQuad);
}

Tween UIUtils::CountIntValue(int from, int to, float time, Action<int> onProgress, Action<> onFinish) {
  // Counted as a fraction: a float is too coarse for large numbers.
  auto apply = [=](float part) {
    // The subtraction is done in double, so two distant ints cannot overflow it. Rounding goes to
    // the nearest whole number, halves away from zero: from 10 to 0 at part 0.25 gives -2.5,
    // rounded to -3, so 7 is shown. At part 1 the result is exactly the target.
    onProgress(from + static_cast<int>(std::lround((static_cast<double>(to) - from) * part)));
  };
  // The tween runs from 0 to 1 and belongs to the owner of onProgress, so callers should name an
  // owner that lives as long as what the callback writes to.
  return Tween::Value(onProgress.Owner().Get(), 0, 1, time, apply)
      .UseRealTime()
      .SetEase(Ease::Linear)
      .OnComplete(std::move(onFinish));
}

Tween UIUtils::CountFloatValue(float from, float to, float time, Action<float> onProgress,
                               Action<> onFinish) {
  // Passes the tween's value straight on, without the fraction that the integer version needs, and
  // sets no ease of its own.
  return Tween::Value(onProgress.Owner().Get(), from, to, time, [=](float value) { onProgress(value); })
      .UseRealTime()
      .OnComplete(std::move(onFinish));
}

// --- texts, colours and containers

std::string UIUtils::GetItemPrefix(RewardType type) {
  // Currencies stand bare, as in "500"; everything else is a count of pieces, as in "x3".
  return type == RewardType::Coin || type == RewardType::Gem ? "" : "x";
}

std::string UIUtils::GetRewardText(int number, RewardType rewardType) {
  // For the types listed here the number is a length of time, not a count. A new timed reward has
  // to be added, or it falls to the default and is shown like "x3600".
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
  // Reads two hex digits as one channel: in "FF8000" the pair at 2 is "80", 128 / 255, about 0.5.
  // The text must be six digits without a leading "#", since std::stoi throws on a pair that does
  // not start with a digit. Alpha is always 1.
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
  // Has to come before the positions are read, or a list filled just now would be measured by its
  // old layout.
  if (forceUpdateCanvas) Layout::Rebuild(scrollRect->node());
  Matrix toView = scrollRect->node().WorldMatrix().Inverse();
  // Both points are brought into the view's own space, so the canvas scale drops out. With the
  // content at y 100 and the target at y -300 the difference is 400, and that becomes the
  // content's new y.
  Vec2 difference =
      toView * Vec2(scrollRect->content->WorldPosition()) - toView * Vec2(target->WorldPosition());
  Vec3 place = scrollRect->content->AnchoredPosition();
  // An axis that does not scroll keeps its place. If both or neither are enabled, both are set.
  if (scrollRect->horizontal || !scrollRect->vertical) place.x = difference.x;
  if (scrollRect->vertical || !scrollRect->horizontal) place.y = difference.y;
  scrollRect->content->SetAnchoredPosition(place);
}
