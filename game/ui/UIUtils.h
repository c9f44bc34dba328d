#pragma once

#include <functional>
#include <string>

#include "engine/object/Action.h"
#include "engine/object/Vec.h"
#include "engine/time/Tween.h"
#include "game/core/device/GATrackingItemType.h"
#include "game/data/analytics/GameAnalytics.h"

class Graphic;
class Node;
class ScrollRect;
class Text;
class UIGameReward;
enum class RewardType;
enum class SHOP_TAB;
struct GameRewardItem;
struct MessageBoxData;
struct TipPopupData;
struct UIRewardBoxData;

// Opens the dialogs and overlays that every feature uses, and counts numbers up and down.
class UIUtils {
 public:
  // --- overlays, each a new copy on the popup canvas
  static void CreatRewardBox(const UIRewardBoxData& boxData, const AnalyticData& analytic = {},
                             const std::string& trackItemType = GATrackingItemType::Other);
  static void CreatBoxAuto(Vec3 startScale, Vec3 startPos, Vec3 endPos, float timeMove,
                           Action<> onFinish = {});
  static void CreateRewardItemFly(const GameRewardItem& rewardItem, Node* startPosition, float flyDuration,
                                  float flyDistance, Action<> onEnd = {});
  static void ShowTipPopup(const TipPopupData& data, float duration);
  static void ForceCloseGiftBoxOnSync();
  static inline Ref<UIGameReward> gameReward;  // the reward box opened last

  // --- dialogs
  static void ShowMsgBox(const MessageBoxData& data, const std::string& suffixName = "");
  static void NoInternetConnection(Action<> callBack = {});
  static void UnExpectedErrorNotice();
  static void FailedToPurchase();
  // For whoever waits for something else than one answer: see SendOptions. Each ends the one of its own name.
  static void ShowLoadIndicator(float time, Action<> onHideCallBack, const std::string& suffixName);
  static void HideLoadIndicator(const std::string& suffixName);

  // --- animations; real time, so a paused level does not stop them
  static Tween OnPlayCountAnimation(int countFrom, int countTo, float timeCount, Text* txtCount,
                                    const std::string& prefix = "", Action<> callBack = {});
  static Tween OnPlayCountAnimationV2(int countFrom, int countTo, float timeCount, Text* txtCount,
                                      const std::string& suffix = "", Action<> callBack = {});
  static Tween CountIntValue(int from, int to, float time, Action<int> onProgress, Action<> onFinish = {});
  static Tween CountFloatValue(float from, float to, float time, Action<float> onProgress,
                               Action<> onFinish = {});

  // --- texts, colours and containers
  static std::string GetItemPrefix(RewardType type);
  static std::string GetRewardText(int number, RewardType rewardType);  // "500", "x3", "1h30m"
  static Color HexToColor(const std::string& hex);                      // "FF8000"
  static void SetAlpha(Graphic* graphic, float alpha);
  static void Reset(Node* node);
  static void Destroy(Node* container);  // what is in it, not itself
  static void forceOpenURL(const std::string& facebookApp, const std::string& facebookAddress);
  static void ScrollRectFocusTo(ScrollRect* scrollRect, Node* target, bool forceUpdateCanvas = false);

  // --- each written beside the screen that it opens
  static void OpenShop(Action<> onHideCallBack, bool hideShowMoreBtn, SHOP_TAB tab,
                       bool scrollToIapItem = false, bool showMiniGamePack = false);
  static void OpenSmallIAP(int gemNeed);
  // Offers what the player lacks for a price.
  static void OfferGems(int price);
  static void OpenUpgrade(int hotelId, Action<> onHide = {});
  static void ShowRewardLoyaltyCard(RewardType rewardType, int number, const AnalyticData& analytic = {});
};
