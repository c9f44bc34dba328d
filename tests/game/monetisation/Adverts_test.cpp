/*
 * Plays through requests for adverts, from the loading of a video or a picture to what the caller
 * is told and paid, and through the rules that keep adverts away. Device::Steer decides how the
 * advert, consent and remote services answer, Driver::Wait lets the game run on, and the outcome
 * is read from callbacks, from the screen or from counts in DeviceLog. Order matters: steering has
 * to come before the load or the request it is meant for. A rewarded request may fall back from a
 * video to a picture or to a friendly task, and the caller gets an answer even when there is
 * nothing to show.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "engine/device/AdvertService.h"
#include "engine/device/Device.h"
#include "engine/device/DeviceLog.h"
#include "engine/sound/Sound.h"
#include "engine/time/DateTime.h"
#include "engine/time/Time.h"
#include "game/core/DateTimeUtils.h"
#include "game/core/device/AudioConstant.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataCommon.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/DataUtils.h"
#include "game/data/HeartManager.h"
#include "game/data/tables/AdsConfig.h"
#include "game/data/tables/TableAdRewards.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableManager.h"
#include "game/level_screens/hud/UiTopbarGameplay.h"
#include "game/map/MapController.h"
#include "game/monetisation/adverts/AllAdsManager.h"
#include "game/monetisation/adverts/HappinessManager.h"
#include "game/monetisation/adverts/UIWatchAds.h"
#include "game/monetisation/adverts/WatchAdsManager.h"
#include "game/start/GameSceneManager.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/popups/UIConstants.h"
#include "tests/game/level_screens/InLevel.h"
#include "tests/game/monetisation/InGame.h"

namespace {

// Hands out a reference into the loaded table, so assigning through it changes the rules that the
// managers go by, and the change stays for the steps that follow.
InterstitialConditionModel& Rules() { return TableManager::Instance().tableAds->adsConfig.default_ads; }

// A service with a video and a picture at hand, and what a caller hears.
class AdvertRequests : public InGame {
 protected:
  // Steering comes before DoStart, so that the very first load finds consent and an advert. The
  // two seconds let the video and the picture arrive before the test body begins.
  void SetUp() override {
    InGame::SetUp();
    Device::Steer("consent", "ok");
    Device::Steer("advert", "ok");
    AllAdsManager::Instance().DoStart();
    Driver::Wait(2);
  }

  // The last callback tells early whether there is something to show, the first one tells at the
  // end whether it was earned, so a video seen to its end gives "there, earned". Clearing first
  // keeps the answers to an earlier request out of the result.
  void Ask() {
    heard.clear();
    AllAdsManager::Instance().ShowRewardedVideo(
        [this](bool earned) { Hear(earned ? "earned" : "not earned"); }, "TEST",
        [this](bool there) { Hear(there ? "there" : "none"); });
  }
  // The return value says whether a picture is on its way. A false one is noted as "refused",
  // which keeps it apart from a picture that was accepted but failed: that one is heard as
  // "finished" without "open".
  void AskForPicture() {
    heard.clear();
    bool isComing = AllAdsManager::Instance().ShowInterstitial(
        "TEST", {}, [this] { Hear("open"); }, [this] { Hear("finished"); });
    if (!isComing) Hear("refused");
  }
  void Hear(const char* what) { heard += (heard.empty() ? "" : ", ") + std::string(what); }

  // Uses up the video, and lets no other come: the picture stays.
  void LoseVideo() {
    // The connection goes after the video has been spent, so no new one can be loaded, while the
    // picture that came during SetUp is still there.
    Ask();
    Driver::Wait(5);
    Device::isOnline = false;
    Driver::Wait(5);
    // A failed ASSERT leaves this helper but not the test that called it, which would go on with
    // its next line.
    ASSERT_EQ(heard, "there, earned");
    ASSERT_TRUE(Device::Adverts().IsReady(AdvertKind::Interstitial));
  }
  // So that nothing but the rule in question is in the way.
  void AllowPictures() {
    // Level 20 is past the beginner's limit, and without the two saved times there is no earlier
    // advert to keep a distance from. Whatever was changed through Rules() is left as it is.
    DataManager::Get().GetDataMap(1).SetLevel(20);
    DataUtils::DeleteKey("LAST_TIME_SHOW_INTERSTITIAL");
    DataUtils::DeleteKey("LAST_TIME_SHOW_REWARDED");
  }

  std::string heard;
};

// Nothing is steered or started in advance here: the tests choose how consent and adverts answer
// and then make the first load or request themselves.
class AdvertLoading : public InGame {};

// Or one of its variants.
bool IsHeard(const std::string& sound) {
  return std::ranges::any_of(Sound::Playing(), [&](const auto& name) { return name.starts_with(sound); });
}

// Looks at the analytics channel alone; shown adverts and refused consent forms are logged under
// channels of their own.
int Count(const char* event) { return DeviceLog::Count("analytics", event); }

}  // namespace

// The three outcomes differ only in the second answer. Even a video that breaks has been announced
// as "there" by then, so a caller must not take that word for payment.
TEST_F(AdvertRequests, AVideoPaysWhenItWasSeenToItsEnd) {
  struct Case {
    const char *outcome, *heard;
  };
  for (const Case& one :
       {Case{"ok", "there, earned"}, {"fail", "there, not earned"}, {"broken", "there, not earned"}}) {
    SCOPED_TRACE(one.outcome);
    Device::Steer("advert", one.outcome);
    Ask();
    // Long enough for the video to end and for the next one to load before the following case
    // asks.
    Driver::Wait(9);
    EXPECT_EQ(heard, one.heard);
  }
}

// With no video ready the request is looked at again and again, until the picture is shown between
// 6.3 and 6.7 seconds after asking. The caller is paid as for a video but never hears "there".
TEST_F(AdvertRequests, WithoutAVideoAPictureTakesItsPlaceAfterSixChecks) {
  LoseVideo();
  // The log already holds the video that LoseVideo used up, so the picture is counted from here.
  int shown = DeviceLog::Count("advert", "show");
  Ask();
  Driver::Wait(6.3);
  EXPECT_EQ(DeviceLog::Count("advert", "show"), shown);
  Driver::Wait(0.4);
  EXPECT_EQ(DeviceLog::Count("advert", "show"), shown + 1);
  Driver::Wait(3.5);
  EXPECT_EQ(heard, "earned");
}

TEST_F(AdvertRequests, ACallerHearsWhenNothingCanBeShown) {
  LoseVideo();
  // The picture fails as it opens; then there is none.
  Device::Steer("advert", "broken");
  // The first request sits through the checks before the picture is tried and fails, hence 8
  // seconds. The second finds neither video nor picture and must be answered within 3.
  for (double patience : {8.0, 3.0}) {
    Ask();
    Driver::Wait(patience);
    EXPECT_EQ(heard, "none");
  }
}

TEST_F(AdvertRequests, VideosComeBackWithTheConnection) {
  LoseVideo();
  Driver::Wait(70);  // longer than any pause between two tries
  Device::isOnline = true;
  // Three seconds are short against pauses that grow to 64 seconds, so a loader that merely waited
  // for its next try would as a rule be too late here.
  Driver::Wait(3);
  EXPECT_TRUE(Device::Adverts().IsReady(AdvertKind::Rewarded));
}

TEST_F(AdvertRequests, AfterAVideoTheMusicGoesOn) {
  Ask();
  // After three seconds the video is still open and the map's music must be silent; after nine it
  // is over and the music must have been taken up again.
  Driver::Wait(3);
  EXPECT_FALSE(IsHeard(AudioConstant::Bg_Map));
  Driver::Wait(6);
  EXPECT_TRUE(IsHeard(AudioConstant::Bg_Map));
}

// The popup stays open while the hearts change beneath it. The waits of 1.1 seconds give it time
// to look at them again and to show or hide its two buttons.
TEST_F(AdvertRequests, NobodyWatchesForALifeThatHasNoRoom) {
  PopupManager::Instance().OpenPopup(UIConstants::UIBuyHeart);
  Driver::Wait(1);
  EXPECT_FALSE(Driver::IsShown("UIBuyHeart/btnWatch") || Driver::IsShown("UIBuyHeart/btnBuy"));
  // The hearts were full, so one less leaves room for exactly one, and both ways of getting hearts
  // may offer no more than "+1".
  HeartManager::Minus();
  Driver::Wait(1.1);
  EXPECT_TRUE(Driver::IsShown("UIBuyHeart/btnWatch") && Driver::IsShown("UIBuyHeart/btnBuy"));
  EXPECT_EQ(Driver::TextOf("UIBuyHeart/txtNumBuy"), "+1") << "there is room for no more";
  EXPECT_EQ(Driver::TextOf("UIBuyHeart/txtNumWatch"), "+1");
  // While hearts are unlimited another one is worth nothing, so both buttons go although a heart
  // is still missing.
  HeartManager::SetUnlimit(60);
  Driver::Wait(1.1);
  EXPECT_FALSE(Driver::IsShown("UIBuyHeart/btnWatch") || Driver::IsShown("UIBuyHeart/btnBuy"));
  HeartManager::SetUnlimit(0);
  Driver::Wait(1.1);
  // Steered just before the tap: the button is offered and the tap is counted, and only then does
  // the video fail. The player gets a message, and the button must come back for a second try.
  Device::Steer("advert", "broken");
  Driver::Tap("UIBuyHeart/btnWatch");
  EXPECT_EQ(Count("ClickWatchAdsHeart"), 1);
  Driver::Until("UITips/txtMsg", 3);  // there is no video after all
  Driver::Wait(2);
  Device::Steer("advert", "ok");
  Driver::Until("UIBuyHeart/btnWatch", 5);
  Driver::Tap("UIBuyHeart/btnWatch");
  Driver::Wait(6);
  EXPECT_TRUE(HeartManager::IsFull());
  EXPECT_FALSE(Driver::IsShown("UIBuyHeart"));
}

// With adverts steered to "none" the request ends in a happiness task, which pays the caller like
// a video but without a "there" before it. The limit of 2 is used up by the two rounds of the
// loop.
TEST_F(AdvertRequests, AFriendlyTaskMayPayTooSomeTimesADay) {
  Rules().use_happiness_limit = 2;
  TableManager::Instance().tableHappiness->configs.tasks = {{1, HappinessTaskType::timer, 5}};
  Device::Steer("advert", "none");
  for (int i = 0; i < 2; ++i) {
    Ask();
    Driver::Until("UIHappiness/txtCountTIme", 9);
    Driver::Wait(8);
    EXPECT_EQ(heard, "earned");
  }
  EXPECT_FALSE(HappinessManager::ChecCanShowHappiness());
  // One day in milliseconds, 24 * 3600 * 1000. The count belongs to a day, so the task may come
  // again.
  Time::ShiftDeviceClock(86'400'000);
  Ask();
  Driver::Until("UIHappiness/btnClose", 9);
  Driver::Wait(1);
  Driver::Press({0, -500});  // beside the popup
  Driver::Wait(1);
  EXPECT_EQ(heard, "none") << "left before its end";

  // An empty list of tasks must still lead to an answer, or the caller would wait for ever.
  TableManager::Instance().tableHappiness->configs.tasks.clear();
  Ask();
  Driver::Wait(9);
  EXPECT_EQ(heard, "none") << "no task to do";
}

TEST_F(AdvertRequests, TheLadderBeginsAnewWithTheMapOrAtMidnightInItsPopup) {
  DataManager::Get().common.SetInt("wads_progress", 3);
  // Moves the clock to one o'clock tomorrow morning: at 15:00, for example, the shift is ten
  // hours. The progress of 3 then belongs to yesterday, and loading the map has to notice it.
  Time::ShiftDeviceClock(DateTime::Now().Date().AddDays(1).AddSeconds(3600) - DateTime::Now());
  GameSceneManager::Instance().LoadScene(SCENE_NAME::MAP);
  Driver::Wait(3);
  WaitForQuietMap();
  EXPECT_EQ(WatchAdsManager::GetWatchAdsProgress(), 0);
  Device::Steer("advert", "ok");
  Popups::Open<UIWatchAds>();
  Driver::Wait(1.2);
  EXPECT_FALSE(Driver::IsShown("UIWatchAds/btnWatch")) << "while a video is asked for";
  Driver::Wait(12);
  EXPECT_EQ(WatchAdsManager::GetWatchAdsProgress(), 1) << "the video that came by itself";
  EXPECT_TRUE(Driver::IsShown("UIWatchAds/btnWatch"));
  // Three seconds before midnight, with the popup still open. The five seconds that follow cross
  // into the new day without a change of scene, so the popup itself has to put the progress back
  // from 1 to 0.
  Time::ShiftDeviceClock(DateTimeUtils::GetTomorrowTimeStamp().AddSeconds(-3) - DateTime::Now());
  Driver::Wait(5);
  EXPECT_EQ(WatchAdsManager::GetWatchAdsProgress(), 0);
}

// The first gift comes from opening the popup, the second from the watch button. After that
// btnWatchDis is shown, and a tap on the box must not bring a third, so the daily count stays at
// 2.
TEST_F(AdvertRequests, TheBubbleGivesTwoGiftsAndStaysUntilItIsClosed) {
  auto collect = [] {
    Driver::Until("UIBubbleAds/btnCollect", 20);
    Driver::Tap("UIBubbleAds/btnCollect");
    Driver::Wait(3);
  };
  PopupManager::Instance().OpenPopup(UIConstants::UIBubbleAds);
  collect();
  Driver::Tap("UIBubbleAds/btnWatch");
  collect();
  EXPECT_TRUE(Driver::IsShown("UIBubbleAds/btnWatchDis"));
  Driver::Tap("UIBubbleAds/btnBox");
  Driver::Wait(9);
  EXPECT_EQ(DataManager::Get().common.BubbleAdsCountDaily(), 2);
}

TEST_F(AdvertRequests, WhoeverWaitsForAPictureGoesOnceAndAlways) {
  AllowPictures();
  AskForPicture();
  Driver::Wait(6);
  EXPECT_EQ(heard, "open, finished");
  // The video request runs after the picture is over. Had the picture's callbacks been kept,
  // another "finished" would turn up among the answers.
  heard.clear();
  Ask();
  Driver::Wait(9);
  EXPECT_EQ(heard, "there, earned") << "nobody is told a second time";

  // The picture and the video just shown have left their times behind, and these would refuse the
  // next picture before it could fail.
  AllowPictures();
  Device::Steer("advert", "broken");
  AskForPicture();
  Driver::Wait(3);
  EXPECT_EQ(heard, "finished") << "it could not be shown";
}

TEST_F(AdvertRequests, APictureThatNeverTellsOfItsEndHoldsTheMapUpForAMinute) {
  AllowPictures();
  // Takes away the report that an advert was closed, so nothing but a time limit can free the map
  // again.
  Device::Adverts().onClosed = {};
  AskForPicture();
  Driver::Wait(1);
  bool isShown = false;
  MapController::Instance()->AddAutoPopup([&] { isShown = true; }, AutoPopup::SpecialOffer);
  // Called once, while the picture still counts as open. The popup must be held back at 11 seconds
  // and have come by 66, without a second call.
  MapController::Instance()->CheckInvokeAutoPopup();
  Driver::Wait(10);
  EXPECT_FALSE(isShown);
  Driver::Wait(55);
  EXPECT_TRUE(isShown);
}

// Walks through the reasons for refusing a picture. The cases build on one another: AllowPictures
// resets the level and the saved times before each, but changed rules and purchases remain, so
// "named places only" still holds for the cases after it.
TEST_F(AdvertRequests, PicturesKeepTheirPlaceAndTheirDistance) {
  // Writes a moment in the past in the form in which the game saves its times.
  auto ago = [](int seconds) {
    return DateTimeUtils::GetStringFormatExact(DateTime::Now().AddSeconds(-seconds));
  };
  struct Case {
    const char* what;
    std::function<void()> change;
    const char* place;
    bool isAllowed;
  };
  DataCurrency& saved = DataManager::Get().currency;
  // The limits are tested at their edges: 119 seconds after a picture is too soon, 120 is enough.
  // The ignore list is emptied before UILoadIndicator is asked about, so that the list cannot be
  // the reason, and the buyer has pictures switched on again, so that the purchase alone refuses
  // them.
  const Case cases[] = {
      {"usual", [] {}, "Win", true},
      {"an ignored place", [] {}, "UIGamePause(Clone)_Open", false},
      {"brought by an advert itself", [] { Rules().place_ignore.clear(); }, "UILoadIndicator(Clone)_Open",
       false},
      {"a beginner", [] { DataManager::Get().GetDataMap(1).SetLevel(2); }, "Win", false},
      {"soon after another", [&] { DataUtils::SetString("LAST_TIME_SHOW_INTERSTITIAL", ago(119)); }, "Win",
       false},
      {"later", [&] { DataUtils::SetString("LAST_TIME_SHOW_INTERSTITIAL", ago(120)); }, "Win", true},
      {"soon after a video", [&] { DataUtils::SetString("LAST_TIME_SHOW_REWARDED", ago(59)); }, "Win", false},
      {"named places only", [] { Rules().showAdsInterType = ShowAdsInterType::Place; }, "Win", false},
      {"and one of them", [] {}, "UIGameLose(Clone)_Open", true},
      {"switched off", [&] { saved.SetDisableInterAds(1); }, "UIGameLose(Clone)_Open", false},
      {"a buyer", [&] { saved.SetDisableInterAds(0), saved.SetTotalBuyIAP(1); }, "UIGameLose(Clone)_Open",
       false},
  };
  for (const Case& one : cases) {
    SCOPED_TRACE(one.what);
    AllowPictures();
    // Has to follow AllowPictures, which would otherwise delete the time that the case has just
    // saved.
    one.change();
    EXPECT_EQ(AllAdsManager::Instance().CheckShowInterstitialByAdsPlace(one.place), one.isAllowed);
  }
}

TEST_F(AdvertRequests, NoPictureComesWhereSomethingIsSold) {
  // The listener below is not taken off again in this test, so the string it writes to is static
  // and outlives it.
  static std::string asked;
  UIPopup::onAdvertPlace.Add([](const std::string& place) { asked += place + " "; });
  for (const char* name : {"Map/UIShop", "Map/UISmallIAP", "Map/UIBuyHeart", "Map/UISpecialOffer",
                           "MiniGame/UIBuyTicketMiniGame", "WorldTour/UIBuyHeartWT", "Map/UISetting"}) {
    PopupManager::Instance().OpenPopup("Prefabs/UI/" + std::string(name));
    Driver::Wait(1);
    App::onBackButton();
    Driver::Wait(1);
  }
  // These are parts of names: "UIBuyHeart" also covers UIBuyHeartWT, and "UIBuyTicket" covers
  // UIBuyTicketMiniGame.
  for (const char* seller : {"UIShop", "UISmallIAP", "UIBuyHeart", "UISpecialOffer", "UIBuyTicket"})
    EXPECT_EQ(asked.find(seller), asked.npos) << asked;
  // Proves that the listener heard anything at all; without it an empty string would pass the
  // checks above.
  EXPECT_NE(asked.find("UISetting(Clone)_Open"), asked.npos) << asked;
}

TEST_F(AdvertLoading, AsksForConsentOnceAndThenSeldom) {
  Device::Steer("consent", "fail");
  std::string heard;
  // Returns how many forms have been refused so far, so a number that stays the same means that
  // this request brought no form.
  auto ask = [&] {
    AllAdsManager::Instance().ShowRewardedVideo([&](bool) { heard += "f"; }, "TEST",
                                                [&](bool) { heard += "c"; });
    Driver::Wait(1);
    return DeviceLog::Count("consent", "refused");
  };
  EXPECT_EQ(ask(), 1);
  EXPECT_EQ(heard, "cf") << "the form comes first";
  EXPECT_EQ(ask(), 1);
  DataUtils::SetInt("LAST_TIME_SHOW_CMP_LV_COUNT", 10);
  EXPECT_EQ(ask(), 1) << "ten levels, but too soon";
  // Twenty minutes in milliseconds. Together with the ten levels this is enough for a second form;
  // the same pause once more is not, because the count of levels has to begin anew with each form.
  Time::ShiftDeviceClock(1'200'000);
  EXPECT_EQ(ask(), 2);
  Time::ShiftDeviceClock(1'200'000);
  EXPECT_EQ(ask(), 2) << "long enough, but no level won";
}

TEST_F(AdvertLoading, NoneLiesOverTheQuestionWhetherThereMayBeSome) {
  // Without this the picture could be refused for a beginner, and the test would prove nothing
  // about the form.
  DataManager::Get().GetDataMap(1).SetLevel(20);
  Device::Steer("consent", "fail");
  Device::Steer("advert", "ok");
  AllAdsManager::Instance().DoStart();
  Driver::Wait(2);
  // Now the form stays open until it is answered. Levels and time are both sufficient, so the
  // request for a picture brings up the form instead, must return false and must not show an
  // advert over it.
  Device::Steer("consent", "ask");
  DataUtils::SetInt("LAST_TIME_SHOW_CMP_LV_COUNT", 10);
  Time::ShiftDeviceClock(1'200'000);
  EXPECT_FALSE(AllAdsManager::Instance().ShowInterstitial("TEST"));
  Driver::Wait(2);
  EXPECT_TRUE(Device::Consent().IsFormOpen());
  EXPECT_EQ(DeviceLog::Count("advert", "show"), 0);
}

// The same phone runs twice, so the second run finds what the first one stored. With the remote
// service failing, the rule can come from nowhere else.
TEST(AdvertRules, AreRememberedWithoutAConnection) {
  GameServer server;
  Phone phone(server);
  auto showsInPlacesOnly = [] { return Rules().showAdsInterType == ShowAdsInterType::Place; };
  phone.Run([&] { EXPECT_TRUE(WaitFor(showsInPlacesOnly)); });
  phone.Run([&] {
    Device::isOnline = false;
    Device::Steer("remote", "fail");
    Driver::Until("UIMap/btnPlay2", 30);
    EXPECT_TRUE(showsInPlacesOnly());
  });
}

TEST_F(AdvertLoading, TriesAgainLessAndLessOften) {
  Device::Steer("consent", "ok");
  Device::Steer("advert", "none");
  AllAdsManager::Instance().DoStart();
  std::vector<int> pauses;
  double last = -1;
  // Looks every tenth of a second for a new load call. The first call only gives a starting point,
  // so eight calls make seven pauses; the cast cuts off the fraction, which turns 2.1 into 2.
  for (int calls = 0; pauses.size() < 7;) {
    Driver::Wait(0.1);
    if (Count("ADS_LoadRewardVideo_Call") == calls) continue;
    calls = Count("ADS_LoadRewardVideo_Call");
    if (last >= 0) pauses.push_back(static_cast<int>(Time::RealNow() - last));
    last = Time::RealNow();
  }
  // Each pause is twice the one before, up to 64 seconds, where it stays.
  EXPECT_EQ(pauses, (std::vector{2, 4, 8, 16, 32, 64, 64}));
}

TEST(AdvertInLevel, AVideoBringsMoreTime) {
  InLevel(8, [](GamePlay::GamePlayManager& level) {
    DataManager::Get().currency.SetDisableInterAds(1);
    Device::Steer("advert", "ok");
    AllAdsManager::Instance().DoStart();
    level.PauseGame(false);
    PopupManager::Instance().OpenPopup(UIConstants::UINeedMoreTimeAds);
    Driver::Wait(1);
    int seconds = UiTopbarGameplay::Instance()->GetTimeRemain();
    Driver::Tap("UINeedMoreTimeAds/btnAds");
    // Goes on frame by frame and stops as soon as the level runs again, so the clock has no time
    // to lose a second before the ten are checked. The limit of 600 frames ends the loop if the
    // pause never does.
    for (int i = 0; i < 600 && level.IsPause(); ++i) App::Step(Driver::kFrame);
    EXPECT_FALSE(level.IsPause());
    EXPECT_EQ(UiTopbarGameplay::Instance()->GetTimeRemain(), seconds + 10);
  });
}

TEST(AdvertInLevel, HoldsItForAsLongAsItIsOpen) {
  InLevel(8, [](GamePlay::GamePlayManager& level) {
    DataManager::Get().GetDataMap(1).SetLevel(20);
    Device::Steer("consent", "ok");
    Device::Steer("advert", "ask");  // it stays until it is closed
    AllAdsManager::Instance().DoStart();
    Driver::Wait(2);
    ASSERT_TRUE(AllAdsManager::Instance().ShowInterstitial("TEST"));
    // Well past the minute after which the map gives up on a picture that never reports its end.
    // As long as the advert is really open, the level must not start below it.
    Driver::Wait(150);
    EXPECT_TRUE(level.IsPause());
    Driver::Tap("Advert/btnClose");
    Driver::Wait(1);
    EXPECT_FALSE(level.IsPause());
  });
}

TEST(AdvertInLevel, HoldsItAndLeavesItSilentBelowAnOffer) {
  InLevel(8, [](GamePlay::GamePlayManager& level) {
    DataManager::Get().GetDataMap(1).SetLevel(20);
    Device::Steer("advert", "ok");
    Device::Steer("consent", "ok");
    AllAdsManager::Instance().DoStart();
    Driver::Wait(2);
    ASSERT_TRUE(AllAdsManager::Instance().ShowInterstitial("TEST"));
    // Checked without a wait in between: the level has to stop with the call itself, not when the
    // picture appears.
    EXPECT_TRUE(level.IsPause());
    Driver::Wait(2);
    EXPECT_TRUE(level.IsPause());
    Driver::Wait(3);
    EXPECT_FALSE(level.IsPause());
    EXPECT_TRUE(IsHeard(AudioConstant::Bg_Gameplay));

    level.PauseGame(false);
    PopupManager::Instance().OpenPopup(UIConstants::UINeedMoreTimeAds);
    // The video closes early and the offer is still open, so the end of the advert must not start
    // the level's music again as it did above.
    Device::Steer("advert", "fail");  // it is closed early
    Driver::Wait(1);
    Driver::Tap("UINeedMoreTimeAds/btnAds");
    Driver::Wait(4);
    ASSERT_TRUE(Driver::IsShown("UINeedMoreTimeAds"));
    EXPECT_FALSE(IsHeard(AudioConstant::Bg_Gameplay));
  });
}

TEST(WatchAds, PauseNoLongerThanTheyCanWhateverTheClockSaidBefore) {
  EngineTest engine;
  for (int videos = 0; videos < 5; ++videos) WatchAdsManager::CountWatched();
  EXPECT_EQ(WatchAdsManager::GetTimeCoolDownWatch(), 600);
  // Two years back, which in milliseconds is too much for 32 bits. The saved time now lies far in
  // the future, and a wait longer than the 600 seconds it can last must not be believed.
  Time::ShiftDeviceClock(-730 * int64_t{86'400'000});
  EXPECT_TRUE(WatchAdsManager::CanWatchAds());
}

TEST(AdvertInLevel, AVideoMultipliesTheCoinsOfAWonLevelOnce) {
  InLevel(10, [](GamePlay::GamePlayManager& level) {
    Device::Steer("advert", "ok");
    AllAdsManager::Instance().DoStart();
    Driver::Wait(1);
    GamePlay::GamePlayManager::dataCount.gold_tip = 100;
    GamePlay::GamePlayManager::dataCount.gold = 100;
    level.HandleGameWin();
    Driver::Wait(5);
    // Read after the win has been paid out, so that a rise from here on comes from the video.
    int coins = CurrencyManager::GetCoin(1);
    Driver::Tap("UIGameWin/btnWatchAd");
    Driver::Wait(9);
    EXPECT_GT(CurrencyManager::GetCoin(1), coins);
    EXPECT_FALSE(Driver::IsShown("UIGameWin/btnWatchAd"));

    // The video just watched has used up a limit of one. On the next day asking twice costs
    // nothing; the chance goes with CountWatchAdsDoubleCoin.
    Rules().limitAdsDoubleCoin = 1;
    EXPECT_FALSE(WatchAdsManager::CanWatchAdsDoubleCoin());
    Time::ShiftDeviceClock(86'400'000);
    for (int win = 0; win < 2; ++win)
      EXPECT_TRUE(WatchAdsManager::CanWatchAdsDoubleCoin()) << "a new day, and nothing watched";
    WatchAdsManager::CountWatchAdsDoubleCoin();
    EXPECT_FALSE(WatchAdsManager::CanWatchAdsDoubleCoin());
  });
}

TEST_F(AdvertRequests, TheCoinsBesideThePlusGoToTheRegionWhereThePlayerIs) {
  DataManager::Get().currency.SetTotalBuyIAP(1);  // no picture comes by itself
  // A second region is open, but the player is still in the first, so the coins must be added
  // there and the second purse must stay at 0.
  DataManager::Get().GetDataMap(4).SetUnLock(1);  // in the second region
  int coins = CurrencyManager::GetCoin(1);
  PopupManager::Instance().OpenPopup(UIConstants::UIFreeCoin);
  Driver::Wait(1);
  Driver::Tap("UIFreeCoin/btnWatch");
  Driver::Wait(6);
  EXPECT_EQ(CurrencyManager::GetCoin(1), coins + TableManager::Instance().tableGlobal->numCoinWatchAdsFree);
  EXPECT_EQ(CurrencyManager::GetCoin(2), 0);
}
