#pragma once

#include <string>

#include "engine/object/Singleton.h"
#include "game/core/OfDevice.h"
#include "game/core/device/AnalyticData.h"

enum class AdvertKind;
enum class NetStatus;
struct AdvertImpression;

// Talks to the advert service: asks the player for consent, keeps a video and a full-screen picture at hand,
// and shows them. Features ask AllAdsManager. One request of each kind runs at a time; a newer one takes the
// place of the older.
class IronsourceAdsController : public SingletonPersistent<IronsourceAdsController> {
 public:
  // When the last of each kind was shown.
  static constexpr const char *LAST_INTERSTITIAL = "LAST_TIME_SHOW_INTERSTITIAL",
                              *LAST_REWARDED = "LAST_TIME_SHOW_REWARDED";
  OF_DEVICE_UNTIL_SIGN_OUT(LAST_INTERSTITIAL, LAST_REWARDED);

  // Starts the service unless it has been. True when it asks for consent first, and no advert can come yet.
  bool DoInit();

  bool CanShowRewardedVideo() const;
  bool CanShowInterstitial() const;
  bool IsShowing() const;

  // See AllAdsManager for what the callers hear.
  bool ShowRewardedVideo(Action<bool> onFinish, const std::string& AdPlace, Action<bool> isCanShow);
  bool ShowInterstitial(const std::string& AdPlace, const Action<bool>& showSuccess, Action<> onOpen,
                        Action<> onFinish);

  void LoadRewardedAd();
  void LoadInterstitial();

 private:
  // --- starting
  void OnConsentInfoUpdated(const std::string& error);
  void StartIfAllowed(bool isAgreed);
  void DoInitAfterCMP();
  void SdkInitializationCompletedEvent();
  void OnNetStatusChanged(NetStatus status);
  void ImpressionDataReadyEvent(const AdvertImpression& impression);

  // --- what the service tells
  void OnReady(AdvertKind kind);
  void OnLoadFailed(AdvertKind kind, int code, const std::string& description);
  void OnShown(AdvertKind kind);
  void OnShowFailed(AdvertKind kind);
  void OnClosed(AdvertKind kind);
  void OnVideoClosed();
  void OnInterstitialClosed();

  // --- a video, or what takes its place
  Routine DelayShowReward(double seconds);
  Routine RetryShowAdsAfterLoading(double seconds);
  Routine DelayShowInterstitial_ForReward(double seconds);
  Routine CallBackShowReward();
  void ShowHappinessTask();
  void AnswerCanShow(bool isThere);
  void GiveUpReward();

  // --- a full-screen picture
  Routine DelayShowInterstitial(double seconds);
  void EndInterstitial();

  void BeginHold();  // all that stands still below an advert
  void EndHold();
  void Show(AdvertKind kind);
  Routine UnMuteAudio();
  void Track(const std::string& event, AnalyticData data = {}) const;

  Ref<Node> hold_;  // there while an advert is shown, or about to be
  std::string lastInited_SDK_KEY_, trackingSDKKey_;
  bool isCalledInitAfterCMP_ = false, isInitingSDK_ = false;

  std::string RewardVideAdPlace_;
  Action<bool> onVideoFinish_, isCanShowVideo_;
  bool isRewardedVideoRewarded_ = false;
  int countRetryShow_ = 0;
  int rewardedvideo_load_retry_ = 0;

  std::string InterstitialAdPlaceShowing_;
  Action<> onInterstitialFinish_, onInterstitialOpen_;
  bool interstitialShowForReward_ = false;  // it stands in for a video
  bool isLoadingInterstitial_ = false;
  int interstitial_load_retry_ = 0;
};
