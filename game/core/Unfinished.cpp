// Answers that hold until the real ones are there. This file shrinks to nothing.
#include "engine/canvas/Text.h"
#include "game/core/AssetbundleLoader.h"
#include "game/core/AudioManager.h"
#include "game/core/ClipboardExtension.h"
#include "game/core/CommonLogic.h"
#include "game/core/CommonResources.h"
#include "game/core/DownloadData.h"
#include "game/core/DownloadDefine.h"
#include "game/core/DownloadManager.h"
#include "game/core/ExtractFileUtils.h"
#include "game/core/FloatUtils.h"
#include "game/core/GameAnalytics.h"
#include "game/core/GameManager.h"
#include "game/core/GameSceneManager.h"
#include "game/core/GameUtils.h"
#include "game/core/I18nManager.h"
#include "game/core/IAPUtils.h"
#include "game/core/IOUtils.h"
#include "game/core/InternetManager.h"
#include "game/core/LocalNotificationManager.h"
#include "game/core/SafeAreaUtil.h"
#include "game/core/UIUtils.h"
#include "game/core/UserSegmentManager.h"
#include "game/core/WordFilterManager.h"

// The text is dropped. game/core/device/ClipboardExtension.cpp defines a method of the same name,
// and one program can link only one of the two.
void ClipboardExtension::CopyToClipboard(const std::string&) {}
// An empty Action comes back: there is nothing for the caller to run.
Action<> CommonLogic::NeedOpenNavigationAndDownload() { return {}; }

// The five atlas loads return a null pointer at once, so test the result before reading from it.
std::shared_ptr<const Atlas> CommonResources::LoadCommonAtlas() { return {}; }
std::shared_ptr<const Atlas> CommonResources::LoadShopAtlas() { return {}; }
std::shared_ptr<const Atlas> CommonResources::LoadFashionAtlas() { return {}; }
std::shared_ptr<const Atlas> CommonResources::LoadChatAtlas() { return {}; }
std::shared_ptr<const Atlas> CommonResources::LoadNaviAtlas() { return {}; }
// The sprite lookups give an empty SpritePtr for whatever name or number is asked, so a known name
// looks like an unknown one.
SpritePtr CommonResources::GetSpriteCommonAtlas(const std::string&) { return {}; }
SpritePtr CommonResources::GetSpriteShopAtlas(const std::string&) { return {}; }
SpritePtr CommonResources::GetSpriteFashionAtlas(const std::string&) { return {}; }
SpritePtr CommonResources::LoadIconCoin(int) { return {}; }
SpritePtr CommonResources::GetCommonAtlasSprite(const std::string&) { return {}; }
SpritePtr CommonResources::GetTeamEmblemAtlasSprite(const std::string&) { return {}; }

// Nothing is fetched: onFinish runs before this returns, even for an empty list, and the other two
// callbacks stay unused. Whatever onFinish relies on must be ready before the call.
void DownloadData::DownloadFiles(std::vector<ModelDownload>, Action<> onFinish, Action<float>, Action<>) {
  onFinish();
}
void DownloadData::OnCheckDownloadResource() {}
void DownloadData::CheckHasBundleForceDownload() {}
// No scene change follows from this, so a flow that waits for one stays where it is.
void DownloadData::LoadNextScene() {}
// onDone runs inside the call, and no data is read before it.
void DownloadDefine::GetRemoteData(Action<> onDone) { onDone(); }
bool DownloadDefine::CheckFileIsForce(const ModelDownload&) { return false; }
void DownloadDefine::SetKeyDownload(const ModelDownload&) {}
// Each download fails at once: onError runs before the return and the other two callbacks do not
// run. Starting the same download again straight from onError would recurse without end.
void DownloadManager::Download(const std::string&, const std::string&, const std::string&, Action<float>,
                               Action<>, Action<> onError) {
  onError();
}
// Fails inside the call as well, while DownloadFiles above reports success without coming through
// here.
void ExtractFileUtils::ExtractFile(const ModelDownload&, Action<>, Action<> onError) { onError(); }

// std::to_string writes six decimals: 1.5 becomes 1.500000.
std::string FloatUtils::GetExactFormat(float number) { return std::to_string(number); }
// The comma operator first sets number to 0 and then yields false, so the caller's earlier value
// is lost although the parse is reported as failed.
bool FloatUtils::TryParseExact(std::string_view, float& number) { return number = 0, false; }

// The value passed in is not looked at; each location gives the same text as GetTrackingLocation.
std::string ToText(TrackingLocation) { return "Map"; }
std::string ToText(POPUP_SHOW_TYPE) { return "AUTO_POP"; }
// Parameters are dropped unread. As copies of an AnalyticData share one set, it matters that no
// entries are added to the caller's here.
void GameAnalytics::TrackEvent(const std::string&, const AnalyticData&) {}
void GameAnalytics::TrackEvent(const std::string&) {}
void GameAnalytics::TrackEventGamePlayOld(const std::string&, AnalyticData) {}
std::string GameAnalytics::GetLevelFormat() { return ""; }
std::string GameAnalytics::GetTrackingLocation() { return "Map"; }
std::string GameAnalytics::GetUserType() { return "Free"; }
void GameAnalytics::SetLastLevelPlayed() {}
void GameAnalytics::SetLastLevelWin() {}
void GameAnalytics::SetLastLevelLose() {}
void GameAnalytics::SetCountAds() {}
void GameAnalytics::SetFireBaseProperty(const std::string&, const std::string&) {}

void GameManager::Init() {}
void GameManager::UpdateInterval() {}
void GameManager::ScheduleNotification() {}

// None of the callbacks run, unlike those of the downloads above, so code that goes on from a
// callback does not go on.
void GameSceneManager::LoadScene(const std::string&, bool, Action<>, Action<LoadingController*>) {}
void GameSceneManager::LoadSceneCustomHideLoading(const std::string&, bool, Action<>,
                                                  Action<LoadingController*>, bool) {}
void GameSceneManager::LoadSceneCustom(const std::string&, bool, Action<float>, Action<>) {}
void GameSceneManager::ActiveScene() {}
void GameSceneManager::HideLoadingUi() {}

bool GameUtils::HasInternet() { return true; }
// The three scene tests are false together, so a false from one does not mean that another is
// true.
bool GameUtils::InSceneMap() { return false; }
bool GameUtils::InSceneGamePlay() { return false; }
bool GameUtils::InSceneDownloadData() { return false; }
bool GameUtils::IsScreenIpad() { return false; }
// The text comes back unchanged and HasSpecialChars finds nothing, so a name passes as it was
// typed.
std::string GameUtils::RemoveEmoji(const std::string& text) { return text; }
bool GameUtils::HasSpecialChars(const std::string&) { return false; }
bool GameUtils::NeedChangeName() { return false; }
void GameUtils::CheckChangeNameDisconnect() {}
void GameUtils::DeleteKeyCacheChangeName() {}
// Stays false after SetKeyRandomAvatar too, as that stores nothing. A branch guarded by this is
// entered again each time.
bool GameUtils::HasKeyRandomAvatar() { return false; }
void GameUtils::SetKeyRandomAvatar() {}
void GameUtils::RandomAvatar() {}
bool GameUtils::IsNeedUpdateVersion(const std::string&, const std::string&) { return false; }

// The term itself is the answer and the parameters are not filled in: Notification/welcome_title
// comes back as just that.
std::string I18nExtension::GetTextI18n(const std::string& term, const I18nParams&) { return term; }
// The label gets the key as a term, while the two methods below give it finished text. All three
// use the label without a test, so it must not be null.
void I18nExtension::SetTextI18n(Text* label, const std::string& key, const I18nParams&, bool) {
  label->SetTerm(key);
}
void I18nExtension::SetTextNumber(Text* label, int number) { label->SetText(std::to_string(number)); }
void I18nExtension::SetTextString(Text* label, const std::string& value) { label->SetText(value); }

// Each code is handled as an unknown one: USD gives USD.
std::string IAPUtils::GetCurrencySymbol(const std::string& code) { return code; }
void IOUtils::CheckAndCreateDirectory(const std::string&) {}
void IOUtils::SaveCache(const std::string&, const std::string&, std::string_view) {}
// Gives the same answer before and after SaveCache, so a caller sees a miss each time.
std::string IOUtils::LoadCache(const std::string&) { return ""; }
SpritePtr IOUtils::LoadSpriteFromCache(const std::string&) { return {}; }
SpritePtr IOUtils::CreateSpriteFromBytes(std::string_view) { return {}; }
void IOUtils::ClearCacheFiles(const std::string&) {}

// True here while isNetVerified is false, so code that asks for the stronger proof takes its
// offline path even though this says online.
bool InternetManager::HasInternet() { return true; }
bool InternetManager::isNetVerified() { return false; }
// Listeners are not kept, so none is called and removing one needs no earlier subscription.
void InternetManager::SubscribeNetWorkEvent(const Action<NetStatus>&) {}
void InternetManager::UnSubscribeNetWorkEvent(const Action<NetStatus>&) {}

// Nothing is scheduled, so the cancelling methods below have nothing to take back.
void LocalNotificationManager::SendNotification(double, const std::string&, int, const std::string&,
                                                const std::string&, const std::string&, const std::string&,
                                                const std::string&, const std::string&) {}
void LocalNotificationManager::Cancel(int) {}
void LocalNotificationManager::CancelAll() {}
void LocalNotificationManager::SendNoti_WelcomeMsg() {}

void UserSegmentManager::CountAdsRewardView(double) {}
void UserSegmentManager::CountAdsInterstitialView(double) {}
void UserSegmentManager::CountAdsAppOpenView(double) {}
void UserSegmentManager::CountAdsRewardFree() {}
void UserSegmentManager::CountIAPBuy(double) {}
// The counting methods around this keep no numbers, so the answer stays 0 and CheckChangeSegment
// stays false.
int UserSegmentManager::GetDailyLoginCount() { return 0; }
bool UserSegmentManager::CheckChangeSegment() { return false; }
void UserSegmentManager::CheckResetNewDay() {}
void WordFilterManager::Init() {}
std::string WordFilterManager::Replace(const std::string& text) { return text; }
// The audio methods keep no state, so pausing and unpausing need not be balanced.
void AudioManager::PlayAudio(const std::string&) {}
void AudioManager::StopAll() {}
void AudioManager::PauseAll() {}
void AudioManager::UnPauseAll() {}
void AudioManager::PlayMusicMap() {}
void AudioManager::ResetMusicMap() {}
void AudioManager::PauseSingleAudio(const std::string&) {}
void AudioManager::UnPauseSingleAudio(const std::string&) {}
void AudioManager::StopSingleAudio(const std::string&) {}
void AudioManager::SetPreviousHotelPlayMapToDefault() {}
// The three bundle and atlas loads fail inside the call, so the caller's failure path runs before
// the next statement after the call.
void AssetbundleLoader::LoadBundleUI(const std::string&, Action<const Node*>, Action<> onError,
                                     const AssetBundleConfig*) {
  onError();
}
void AssetbundleLoader::LoadAtlas(const std::string&, Action<AtlasPtr>, Action<> onError,
                                  const AssetBundleConfig*) {
  onError();
}
void AssetbundleLoader::LoadAssetBundleCustom(const std::string&, const std::string&, const std::string&,
                                              Action<const Node*>, Action<> onError) {
  onError();
}
// There is no error callback here: failure arrives as a null node, which onLoaded has to test for.
void AssetbundleLoader::LoadMapTemplate(int, Action<const Node*> onLoaded) { onLoaded(nullptr); }
