/*
 * Drives the advert service from consent through loading to the end of an advert. DoInit either
 * requests the consent form or tries to start the SDK; once that reports its start, the remaining
 * service events are bound and both kinds are loaded. A request stores its callbacks in members
 * and waits in a routine before showing; the service's shown, failed and closed events later take
 * those callbacks out and run them. When no video turns up, the retry routine tries an
 * interstitial, then a happiness task, then refuses. The hold node marks the time of an advert,
 * and IsShowing reports it.
 */
#include "game/monetisation/adverts/IronsourceAdsController.h"

#include <algorithm>
#include <utility>

#include "engine/data/Log.h"
#include "engine/device/AdvertService.h"
#include "engine/device/AnalyticsService.h"
#include "engine/device/Device.h"
#include "engine/object/World.h"
#include "engine/time/Tween.h"
#include "game/core/AtStart.h"
#include "game/core/DateTimeUtils.h"
#include "game/core/device/InternetManager.h"
#include "game/data/DataCommon.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataManager.h"
#include "game/data/DataUtils.h"
#include "game/data/GameUtils.h"
#include "game/data/analytics/AdjustController.h"
#include "game/data/analytics/FirebaseController.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/AdsConfig.h"
#include "game/data/tables/TableManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/monetisation/adverts/AdConsent.h"
#include "game/monetisation/adverts/AdMemoryChecker.h"
#include "game/monetisation/adverts/HappinessManager.h"
#include "game/monetisation/adverts/RewardedAdvert.h"
#include "game/monetisation/adverts/UIHappiness.h"
#include "game/monetisation/store/UserSegmentManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/Foreground.h"
#include "game/ui/popups/HoldsLevel.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/resources/AudioManager.h"

COMPONENT(IronsourceAdsController);
AT_START(Foreground::hasAdvert = [] { return IronsourceAdsController::Instance().IsShowing(); });

static constexpr const char* kIndicator = "Ads";
static constexpr int kChecks = 5;  // a second apart, after the first, before something else takes the place

static const AdsConfig& Rules() { return TableManager::Instance().tableAds->adsConfig; }

static void NoteTime(const char* key) {
  DataUtils::SetString(key, DateTimeUtils::GetStringFormatExact(DateTime::Now()));
}

// After 2, 4, 8 ... and at most 64 seconds.
static void LoadAgain(int failures, Action<> load) {
  // Capping the exponent also keeps the shift from overflowing after a long run of failures: the
  // seventh waits 1 << 6 = 64 seconds, just like the sixth.
  Tween::Delay(nullptr, static_cast<float>(1 << std::min(6, failures)), std::move(load)).UseRealTime();
}

void IronsourceAdsController::Track(const std::string& event, AnalyticData data) const {
  // The entries of data are written after this one, so an entry named "key" would replace it.
  // Until the SDK has started, trackingSDKKey_ is empty and events carry it that way.
  AnalyticData all{{"key", trackingSDKKey_}};
  for (const auto& [key, value] : data.Entries()) all[key] = value;
  FirebaseController::Instance().TrackEvent(event, all);
}

// --- starting

bool IronsourceAdsController::DoInit() {
  // True comes back only where the form is requested. False does not promise a started SDK:
  // without consent, and with neither the config switch nor CanRequestAdverts allowing it, nothing
  // is begun. That is why ShowRewardedVideo also looks at isCalledInitAfterCMP_.
  if (AdConsent::IsNeeded() && !AdConsent::IsGiven()) {
    ConsentService& form = Device::Consent();
    if (AdConsent::CheckShowCMP()) {
      form.Reset();
      form.RequestUpdate({this, &IronsourceAdsController::OnConsentInfoUpdated});
      AdConsent::NoteShown();
      return true;
    }
    if (Rules().call_ads_when_cmp_false != 1 && !form.CanRequestAdverts()) return false;
  }
  DoInitAfterCMP();
  return false;
}

void IronsourceAdsController::OnConsentInfoUpdated(const std::string& error) {
  // A failed update skips the form and is judged by CanShowAds, as is a form that ends in an
  // error. Only a form that ended without one is judged by IsGiven.
  if (!error.empty()) return StartIfAllowed(AdConsent::CanShowAds());
  Device::Consent().ShowFormIfRequired({this, [this](const std::string& formError) {
                                          StartIfAllowed(formError.empty() ? AdConsent::IsGiven()
                                                                           : AdConsent::CanShowAds());
                                        }});
}

void IronsourceAdsController::StartIfAllowed(bool isAgreed) {
  // One of the three is enough. If none holds, the service is not started from here, and a later
  // DoInit has to try again.
  if (isAgreed || Rules().call_ads_when_cmp_false == 1 || Device::Consent().CanRequestAdverts())
    DoInitAfterCMP();
}

void IronsourceAdsController::DoInitAfterCMP() {
  const std::string& key = Rules().IRONSOURCE_APP_KEY;
  // Calls stop here while a start is under way or when the service already runs with this key. A
  // different key in the config gets through and starts it again.
  if (lastInited_SDK_KEY_ == key || isInitingSDK_) return;
  // The first flag is never taken back, and it is set at the start, not at its completion. A video
  // asked for while the SDK is still starting is therefore accepted and goes through the retry
  // routine.
  isCalledInitAfterCMP_ = isInitingSDK_ = true;
  AdvertService& service = Device::Adverts();
  // These two are bound before Start, so a start reported from inside the call is still heard. The
  // load and show events can wait, as nothing is loaded until the start is complete.
  service.onStarted = {this, &IronsourceAdsController::SdkInitializationCompletedEvent};
  service.onImpression = {this, &IronsourceAdsController::ImpressionDataReadyEvent};
  Log::Info("advertiser id: " + service.AdvertiserId());
  service.SetMetaData("do_not_sell", "false");
  service.SetMetaData("Facebook_IS_CacheFlag", "IMAGE");
  service.Start(key);
  service.SetConsent(AdConsent::GetConsentValue());
}

// Without a connection nothing is loaded, nor tried again.
void IronsourceAdsController::OnNetStatusChanged(NetStatus status) {
  if (status != NetStatus::NetVerified) return;
  LoadInterstitial();
  LoadRewardedAd();
}

// Enough of a key to tell it from others.
static std::string ShortKey(const std::string& key) {
  return key.size() < 10 ? key : key.substr(0, 5) + "-" + key.substr(0, 5);
}

void IronsourceAdsController::SdkInitializationCompletedEvent() {
  // Cleared nowhere else: until the service reports its start, each further DoInitAfterCMP returns
  // early.
  isInitingSDK_ = false;
  lastInited_SDK_KEY_ = Rules().IRONSOURCE_APP_KEY;
  trackingSDKKey_ = ShortKey(lastInited_SDK_KEY_);
  AdvertService& service = Device::Adverts();
  // The handlers have to stand before the two loads at the end, or an immediate answer to those
  // would go unheard.
  service.onReady = {this, &IronsourceAdsController::OnReady};
  service.onLoadFailed = {this, &IronsourceAdsController::OnLoadFailed};
  service.onShown = {this, &IronsourceAdsController::OnShown};
  service.onShowFailed = {this, &IronsourceAdsController::OnShowFailed};
  // The event only raises a flag. Payment waits for the advert to close, when CallBackShowReward
  // reads the flag and passes it on.
  service.onRewarded = {this, [this] { isRewardedVideoRewarded_ = true; }};
  service.onClosed = {this, &IronsourceAdsController::OnClosed};
  InternetManager::Instance().SubscribeNetWorkEvent({this, &IronsourceAdsController::OnNetStatusChanged});
  LoadInterstitial();
  LoadRewardedAd();
}

void IronsourceAdsController::ImpressionDataReadyEvent(const AdvertImpression& impression) {
  bool isVideo = impression.unit == "rewarded_video", isPicture = impression.unit == "interstitial";
  // An impression without revenue is still logged, with the value 0, and still counts as a view. A
  // unit that is neither of the two names gets an empty place and reaches no segment count.
  double revenue = impression.revenue.value_or(0);
  std::string place = isVideo ? RewardVideAdPlace_ : isPicture ? InterstitialAdPlaceShowing_ : "";
  FirebaseController::Instance().LogEvent("ad_impression", {{"ad_platform", "IronSource"},
                                                            {"ad_source", impression.network},
                                                            {"ad_unit_name", impression.instance},
                                                            {"ad_format", impression.unit},
                                                            {"value", revenue},
                                                            {"currency", "USD"},
                                                            {"placement", impression.placement},
                                                            {"place", place}});
  Device::Attribution().TrackAdvertRevenue(
      {"ironsource_sdk", "USD", impression.network, impression.unit, impression.placement, revenue});
  if (isVideo) UserSegmentManager::Instance().CountAdsRewardView(revenue);
  if (isPicture) UserSegmentManager::Instance().CountAdsInterstitialView(revenue);
}

// --- showing

void IronsourceAdsController::BeginHold() {
  constexpr float kMinute = 60;
  // ShowInterstitial begins a hold before its wait and Show begins another, so the older node goes
  // first and two never stand at once.
  World::Destroy(hold_);
  Node* hold = Node::Create("advert", &node());
  hold->AddComponent<HoldsLevel>();
  hold_ = hold;
  // Some never tell of their end.
  Tween::Delay(hold, kMinute).SetLoops(-1).UseRealTime().OnLoop([hold] {
    // A minute is no limit: an advert still open at 60 seconds keeps its node and is asked about
    // again at 120. The lambda captures the node of its own call, because hold_ may belong to a
    // newer advert by then.
    if (!Device::Adverts().IsOpen()) World::Destroy(hold);
  });
}

void IronsourceAdsController::EndHold() {
  World::Destroy(hold_);
  hold_ = nullptr;
}

void IronsourceAdsController::Show(AdvertKind kind) {
  // The hold comes before the service call. The other way round, a failure reported from inside
  // Show would end the hold first, and a new one would then be left behind.
  BeginHold();
  Device::Adverts().Show(kind);
}

bool IronsourceAdsController::IsShowing() const { return static_cast<bool>(hold_); }

// --- loading

bool IronsourceAdsController::CanShowRewardedVideo() const {
  return Device::Adverts().IsReady(AdvertKind::Rewarded);
}
bool IronsourceAdsController::CanShowInterstitial() const {
  return Device::Adverts().IsReady(AdvertKind::Interstitial);
}

void IronsourceAdsController::LoadRewardedAd() {
  // Returning here also ends a chain of retries, since only OnLoadFailed schedules the next.
  // Loading resumes with a verified connection, a new request or the end of a video.
  if (CanShowRewardedVideo() || !GameUtils::HasInternet() || AdMemoryChecker::IsLow()) return;
  Device::Adverts().Load(AdvertKind::Rewarded);
  Track("ADS_LoadRewardVideo_Call");
}

void IronsourceAdsController::LoadInterstitial() {
  if (isLoadingInterstitial_) return Log::Info("an interstitial is being loaded");
  if (CanShowInterstitial() || !GameUtils::HasInternet() || AdMemoryChecker::IsLow()) return;
  Track("ADS_LoadInterstitial_Call");
  // Set before Load, so that an answer from inside the call can clear it. Set afterwards, it would
  // stay true and turn away later loads.
  isLoadingInterstitial_ = true;
  Device::Adverts().Load(AdvertKind::Interstitial);
}

void IronsourceAdsController::OnReady(AdvertKind kind) {
  if (kind == AdvertKind::Rewarded) {
    // The next failure starts again from the shortest wait, 2 seconds.
    rewardedvideo_load_retry_ = 0;
    return Track("ADS_LoadRewardVideo_Loaded");
  }
  interstitial_load_retry_ = 0;
  isLoadingInterstitial_ = false;
  Track("ADS_LoadInterstitial_Loaded");
}

void IronsourceAdsController::OnLoadFailed(AdvertKind kind, int code, const std::string& description) {
  AnalyticData why{{"error_code", code}, {"error_msg", description}};
  if (kind == AdvertKind::Rewarded) {
    if (AdMemoryChecker::IsLow()) return;
    // The count is raised before it is used, so the first failure passes 1 and waits 2 seconds,
    // and the fifth waits 32.
    LoadAgain(++rewardedvideo_load_retry_, {this, &IronsourceAdsController::LoadRewardedAd});
    return Track("ADS_LoadRewardVideo_Fail", why);
  }
  // Cleared before the memory check: even when low memory rules out a retry, a later
  // LoadInterstitial has to get past this flag.
  isLoadingInterstitial_ = false;
  ++interstitial_load_retry_;
  if (AdMemoryChecker::IsLow()) return;
  LoadAgain(interstitial_load_retry_, {this, &IronsourceAdsController::LoadInterstitial});
  Track("ADS_LoadInterstitial_Fail", why);
}

// --- a video, or what takes its place

bool IronsourceAdsController::ShowRewardedVideo(Action<bool> onFinish, const std::string& AdPlace,
                                                Action<bool> isCanShow) {
  // The callbacks are answered straight from the parameters, so those stored by an earlier request
  // stay as they are.
  if (DoInit() || !isCalledInitAfterCMP_) {
    isCanShow(false);
    onFinish(false);
    return false;
  }
  Track("ADS_ShowRewardedVideo_Call", {{"place", AdPlace}});
  onVideoFinish_ = std::move(onFinish);
  isCanShowVideo_ = std::move(isCanShow);
  RewardVideAdPlace_ = AdPlace;
  UIUtils::ShowLoadIndicator(10, {}, kIndicator);
  if (CanShowRewardedVideo()) {
    // Cleared before the advert shows, so that only this video's own reward event can make it
    // true.
    isRewardedVideoRewarded_ = false;
    StartRoutine(DelayShowReward(0.5));
    return true;
  }
  LoadRewardedAd();
  StartRoutine(RetryShowAdsAfterLoading(1));
  return false;
}

Routine IronsourceAdsController::DelayShowReward(double seconds) {
  countRetryShow_ = 0;
  co_await RealSeconds(seconds);
  UIUtils::HideLoadIndicator(kIndicator);
  AudioManager::Instance().PauseAll();
  co_await RealSeconds(0.01);
  // The video was ready before the two waits and may have lapsed since, so it is asked for again.
  // The sound is already paused by now, which is why giving up has to bring it back as well.
  if (!CanShowRewardedVideo()) {
    GiveUpReward();
    StartRoutine(UnMuteAudio());
    co_return;
  }
  Show(AdvertKind::Rewarded);
  NoteTime(LAST_REWARDED);
  Track("ADS_ShowRewardedVideo_Success", {{"place", RewardVideAdPlace_}});
  AdjustController::Instance().TrackEvent(AdjustController::EVT_KEY_REWARD_VIDEO_SUCCESS);
  GameAnalytics::SetCountAds();
  // This tells the caller only that a video begins. onVideoFinish_ stays stored until the video
  // closes or fails to display.
  AnswerCanShow(true);
}

// Each check is a new routine that first waits a second. From a count of 0, the checks at seconds
// 1 to 5 each raise the count and start another; the one at second 6 finds it at kChecks and turns
// to the substitutes.
Routine IronsourceAdsController::RetryShowAdsAfterLoading(double seconds) {
  Log::Info("looking for a video, check " + std::to_string(countRetryShow_));
  co_await RealSeconds(seconds);
  if (CanShowRewardedVideo()) {
    isRewardedVideoRewarded_ = false;
    StartRoutine(DelayShowReward(0.5));
  } else if (countRetryShow_ < kChecks) {
    ++countRetryShow_;
    StartRoutine(RetryShowAdsAfterLoading(1));
  } else if (Rules().GetConfigInterstitialByCountry().use_inter_for_reward && CanShowInterstitial()) {
    UIUtils::ShowLoadIndicator(1.5f, {}, kIndicator);
    // Marks the picture as a substitute: its closing then pays out through CallBackShowReward, and
    // its failure ends in GiveUpReward, instead of running the interstitial's own callbacks.
    interstitialShowForReward_ = true;
    StartRoutine(DelayShowInterstitial_ForReward(0.5));
  } else if (HappinessManager::ChecCanShowHappiness()) {
    ShowHappinessTask();
  } else {
    GiveUpReward();
  }
}

// The member is emptied before the call, so a callback that asks for another video can store a new
// one without losing it.
void IronsourceAdsController::AnswerCanShow(bool isThere) { std::exchange(isCanShowVideo_, {})(isThere); }

// A refusal is told through isCanShowVideo_ alone. onVideoFinish_ is not run here.
void IronsourceAdsController::GiveUpReward() {
  Track("ADS_ShowRewardedVideo_Failure", {{"place", RewardVideAdPlace_}});
  UIUtils::HideLoadIndicator(kIndicator);
  AnswerCanShow(false);
}

Routine IronsourceAdsController::DelayShowInterstitial_ForReward(double seconds) {
  co_await RealSeconds(seconds);
  UIUtils::HideLoadIndicator(kIndicator);
  AudioManager::Instance().PauseAll();
  Show(AdvertKind::Interstitial);
  Track("ADS_ShowInterstitial_ForReward_Success", {{"place", InterstitialAdPlaceShowing_}});
  AdjustController::Instance().TrackEvent(AdjustController::EVT_KEY_INTERSTITIAL_SUCCESS);
}

void IronsourceAdsController::ShowHappinessTask() {
  // CallBackShowReward hands this flag to the caller as the result, so a finished task pays like a
  // watched video although no reward event comes.
  isRewardedVideoRewarded_ = true;
  Popups::Open<UIHappiness>([this](UIHappiness& popup) {
    // Before the draw: without a task the popup answers at once.
    popup.actionDoneCallback = {this, [this](bool isDone) {
                                  if (!isDone) return GiveUpReward();
                                  StartRoutine(CallBackShowReward());
                                  Track("Happiness_Show_For_Ads", {{"place", RewardVideAdPlace_}});
                                }};
    popup.InitRandomPopup();
  });
  UIUtils::HideLoadIndicator(kIndicator);
}

Routine IronsourceAdsController::CallBackShowReward() {
  // The flag is read after this wait, so a reward event that follows the close within the same
  // frame still counts.
  co_await EndOfFrame();
  DataCurrency& totals = DataManager::Get().currency;
  // Counts each ending that comes this way, earned or not: a video closed early, a substitute
  // picture and a finished happiness task all add one.
  totals.SetTotalWatchAds(totals.TotalWatchAds() + 1);
  // Forgotten first: the callback may ask for the next video.
  std::exchange(onVideoFinish_, {})(std::exchange(isRewardedVideoRewarded_, false));
}

void IronsourceAdsController::OnVideoClosed() {
  // Written at the start and again at the end, so the time since the last video runs from its
  // close. The first stamp stands if no close is reported.
  NoteTime(LAST_REWARDED);
  // The routine resets the reward flag only after the frame ends, so the checks below still see
  // this video's result.
  StartRoutine(CallBackShowReward());
  Track(isRewardedVideoRewarded_ ? "ADS_ShowRewardedVideo_Rewarded" : "ADS_ShowRewardedVideo_Close",
        {{"place", RewardVideAdPlace_}});
  if (isRewardedVideoRewarded_)
    AdjustController::Instance().TrackEvent(AdjustController::EVT_KEY_REWARD_VIDEO_REWARDED);
  LoadRewardedAd();
}

// --- a full-screen picture

bool IronsourceAdsController::ShowInterstitial(const std::string& AdPlace, const Action<bool>& showSuccess,
                                               Action<> onOpen, Action<> onFinish) {
  // The player may have to be asked first whether there may be some.
  bool isAsked = DoInit();
  if (!isAsked) Track("ADS_ShowInterstitial_Call", {{"place", AdPlace}});
  InterstitialAdPlaceShowing_ = AdPlace;
  if (isAsked || !CanShowInterstitial()) {
    if (!isAsked) LoadInterstitial();  // for another time: its moment is over when it comes
    // A refusal runs showSuccess and nothing else. onOpen and onFinish are dropped, so the caller
    // has to go on from this answer.
    showSuccess(false);
    return false;
  }
  onInterstitialFinish_ = std::move(onFinish);
  onInterstitialOpen_ = std::move(onOpen);
  showSuccess(true);
  // Taken before the wait, so IsShowing is already true during the half second in which no advert
  // is visible yet.
  BeginHold();
  UIUtils::ShowLoadIndicator(1.5f, {}, kIndicator);
  StartRoutine(DelayShowInterstitial(0.5));
  return true;
}

Routine IronsourceAdsController::DelayShowInterstitial(double seconds) {
  co_await RealSeconds(seconds);
  UIUtils::HideLoadIndicator(kIndicator);
  co_await RealSeconds(0.01);
  // The caller has heard true, so even a picture that lapsed in the meantime must end through
  // EndInterstitial, which lifts the hold and runs onFinish. The sound is paused only after this
  // check and needs no undoing here.
  if (!CanShowInterstitial()) {
    Track("ADS_ShowInterstitial_Failure", {{"place", InterstitialAdPlaceShowing_}});
    EndInterstitial();
    co_return;
  }
  AudioManager::Instance().PauseAll();
  NoteTime(LAST_INTERSTITIAL);
  Show(AdvertKind::Interstitial);
  Track("ADS_ShowInterstitial_Success", {{"place", InterstitialAdPlaceShowing_}});
  AdjustController::Instance().TrackEvent(AdjustController::EVT_KEY_INTERSTITIAL_SUCCESS);
}

// Whoever waits goes on, whether or not something was shown.
void IronsourceAdsController::EndInterstitial() {
  EndHold();
  // An open callback that never ran is dropped, or it would fire when a later picture is shown,
  // even one standing in for a video.
  onInterstitialOpen_ = {};
  std::exchange(onInterstitialFinish_, {})();
}

void IronsourceAdsController::OnInterstitialClosed() {
  NoteTime(LAST_INTERSTITIAL);
  isLoadingInterstitial_ = false;
  DataManager::Get().common.SetInt("sh_inter", 1);
  // Reading and clearing in one step keeps the next ordinary picture from passing as a substitute.
  // The reward flag is set by hand, as a picture sends no reward event.
  if (std::exchange(interstitialShowForReward_, false)) {
    isRewardedVideoRewarded_ = true;
    StartRoutine(CallBackShowReward());
  } else {
    EndInterstitial();
  }
  LoadInterstitial();
}

// --- what the service tells of both

void IronsourceAdsController::OnShown(AdvertKind kind) {
  // A video's caller is answered from DelayShowReward instead.
  if (kind != AdvertKind::Interstitial) return;
  std::exchange(onInterstitialOpen_, {})();
  Track("ADS_Interstitial_Displayed");
}

void IronsourceAdsController::OnClosed(AdvertKind kind) {
  // The hold ends before the handlers for each kind run, so their callbacks find IsShowing false
  // and may ask for another advert.
  EndHold();
  StartRoutine(UnMuteAudio());
  kind == AdvertKind::Rewarded ? OnVideoClosed() : OnInterstitialClosed();
}

void IronsourceAdsController::OnShowFailed(AdvertKind kind) {
  EndHold();
  StartRoutine(UnMuteAudio());
  if (kind == AdvertKind::Rewarded) {
    // The caller has been told that a video begins, and hears now that it earned nothing.
    isRewardedVideoRewarded_ = false;
    LoadRewardedAd();
    std::exchange(onVideoFinish_, {})(false);
    // A caller that was answered true shows no tip of its own, so the one at the button is asked
    // for here.
    return RewardedAdvert::TellNone();
  }
  isLoadingInterstitial_ = false;
  LoadInterstitial();
  Track("ADS_Interstitial_FailToDisplay", {{"place", InterstitialAdPlaceShowing_}});
  // On the substitute's path the video's caller has had no answer yet, and this refusal is the
  // first it hears.
  if (std::exchange(interstitialShowForReward_, false)) return GiveUpReward();
  EndInterstitial();
}

Routine IronsourceAdsController::UnMuteAudio() {
  // The level is looked at only after this wait, so one that a callback paused or resumed within
  // the closing frame is judged by its new state. Without a level the sound simply comes back.
  co_await EndOfFrame();
  // A level that still stands is heard again when it goes on.
  auto* level = GamePlay::GamePlayManager::Instance();
  if (!level || !level->IsPause()) AudioManager::Instance().UnPauseAll();
}
