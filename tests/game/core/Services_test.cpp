// The services that run beside the screens: texts, sounds, scenes, reminders and player segments.

#include <gtest/gtest.h>

#include <cmath>
#include <set>

#include "engine/canvas/Button.h"
#include "engine/canvas/Text.h"
#include "engine/data/Files.h"
#include "engine/data/SettingsStore.h"
#include "engine/device/Device.h"
#include "engine/device/DeviceLog.h"
#include "engine/device/NotificationService.h"
#include "engine/object/Scenes.h"
#include "engine/time/Calm.h"
#include "engine/time/Time.h"
#include "game/core/text/I18nManager.h"
#include "game/core/text/WordFilterManager.h"
#include "game/data/DataCommon.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataDownLoad.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/DataUtils.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableManager.h"
#include "game/monetisation/store/UserSegmentManager.h"
#include "game/start/GameManager.h"
#include "game/start/GameSceneManager.h"
#include "game/start/LoadingController.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/resources/AssetbundleLoader.h"
#include "game/ui/resources/AudioManager.h"
#include "tests/Play.h"

TEST(I18n, LabelsFollowTheLanguage) {
  EngineTest engine;
  I18nManager& texts = I18nManager::Instance();
  auto* label = Node::Create("label", &World::SceneRoot())->AddComponent<Text>();
  I18nExtension::SetTextI18n(label, "downloading", {{"NUM", "7"}});
  EXPECT_EQ(label->Shown(), "Downloading 7%");
  texts.ChangeLanguage("Vietnamese");
  EXPECT_EQ(label->Shown(), "Đang tải 7%");
  EXPECT_EQ(SettingsStore::GetString("language"), "Vietnamese");
  I18nExtension::SetTextNumber(label, 1200);
  EXPECT_EQ(label->Shown(), "1200");
  I18nExtension::SetTextI18n(label, "no such term", {{"NUM", "7"}});
  texts.ChangeLanguage("English");
  EXPECT_EQ(label->Shown(), "no such term");
  EXPECT_EQ(texts.GetTextI18n("{[NUM]}", {{"NUM", "3"}}), "{[NUM]}");
}

TEST(Bundles, ADamagedDownloadGivesWayToThePackage) {
  EngineTest engine;
  ASSERT_TRUE(TableManager::Instance().Init());
  Files::Write(App::Settings().data + "/bundles/UILoading", "half of a bu");
  DataManager::Get().download.SetInt("BundleUI", 10303001);
  const Node* screen = nullptr;
  AssetbundleLoader::Instance().LoadBundleUI(LoadingController::Path,
                                             [&](const Node* found) { screen = found; });
  EXPECT_TRUE(screen);
}

TEST(Audio, OneVoiceForEachName) {
  EngineTest engine;
  AudioManager& audio = AudioManager::Instance();
  audio.list_music = {AudioConstant::Bg_Map};
  audio.list_audio_loop = {AudioConstant::Bg_Map};
  AudioConstant::SetSoundVolume(-0.2f);
  audio.PlayButtonAudio();
  EXPECT_TRUE(Sound::Playing().empty());
  AudioConstant::SetSoundVolume(1.7f);
  EXPECT_EQ(AudioConstant::GetSoundVolume(), 1);
  auto* button = Node::Create("button", &World::SceneRoot())->AddComponent<Button>();
  for (int tap = 0; tap < 2; ++tap) button->OnPointerClick({});
  audio.PlayAudio(AudioConstant::Bg_Map);
  EXPECT_EQ(Sound::Playing(), (std::vector<std::string>{"Sound_Button", "Bg_Map"}));
  audio.PauseAll();
  EXPECT_TRUE(Sound::Playing().empty());
  audio.UnPauseAll();
  audio.StopSingleAudio(AudioConstant::Bg_Map);
  EXPECT_EQ(Sound::Playing(), std::vector<std::string>{"Sound_Button"});
}

TEST(Audio, APanThatIsDoneLeavesTheOthersFrying) {
  EngineTest engine;
  AudioManager& audio = AudioManager::Instance();
  auto pan = [] { return Node::Create("pan", &World::SceneRoot())->AddComponent<Text>(); };
  Text *first = pan(), *second = pan(), *third = pan();
  for (Text* one : {first, second, third}) audio.PlayFor(one, "cook_fry");
  audio.StopFor(first, "cook_fry");
  audio.StopFor(first, "cook_fry");
  Driver::Wait(20);  // longer than the clip
  EXPECT_EQ(Sound::Playing(), std::vector<std::string>{"cook_fry"});
  World::Destroy(&second->node());
  Driver::Wait(0.1);
  audio.StopFor(third, "cook_fry");
  EXPECT_TRUE(Sound::Playing().empty()) << "one that is gone needs nothing";
}

TEST(Audio, ATapIsNeverHeardTwiceTheSame) {
  EngineTest engine;
  std::set<std::string> heard;
  std::string last;
  for (int i = 0; i < 20; ++i) {
    AudioManager::Instance().PlayAudio(AudioConstant::TapTopping);
    ASSERT_EQ(Sound::Playing().size(), 1u);
    EXPECT_NE(std::exchange(last, Sound::Playing()[0]), Sound::Playing()[0]);
    heard.insert(last);
  }
  EXPECT_EQ(heard.size(), 3u);
}

// How loud the music is alone, just after a combo, and some seconds later.
TEST(Audio, MusicStepsBackForACombo) {
  EngineTest engine;
  AudioManager& audio = AudioManager::Instance();
  audio.list_music = audio.list_audio_loop = {AudioConstant::Bg_Gameplay};
  Sound::Listen();
  auto loudness = [](double seconds) {
    std::vector<float> pairs(2 * static_cast<size_t>(seconds * Sound::kRate));
    Sound::Hear(pairs.data(), pairs.size() / 2);
    double power = 0;
    for (float sample : pairs) power += sample * sample;
    return std::sqrt(power / static_cast<double>(pairs.size()));
  };
  audio.PlayAudio(AudioConstant::Bg_Gameplay);
  double alone = loudness(4);
  audio.PlayAudio(AudioConstant::Combo5);
  audio.StopSingleAudio(AudioConstant::Combo5);
  loudness(0.1);
  EXPECT_LT(loudness(0.8), alone * 0.6);
  loudness(1.5);
  EXPECT_GT(loudness(4), alone * 0.8);
}

TEST(Scenes, RequestsBehindALoadingScreenTakeTurns) {
  Play play;
  play.RunEngine([] { DataManager::Get().GetDataMap(1).SetLevel(3); });
  play.Run([] {
    Device::isOnline = false;
    Driver::Wait(6);
    ASSERT_EQ(Scenes::Active(), "Map");
    GameSceneManager& scenes = GameSceneManager::Instance();
    std::string done;
    auto note = [&](const char* name) { return [&done, name] { done += name; }; };
    scenes.LoadScene("no such scene", true, note("never"));
    scenes.LoadScene("Map", false, note("1"));
    scenes.LoadScene("Map", true, note("2"));
    Driver::Wait(3);
    EXPECT_EQ(done, "") << "the scene that was asked for waits for leave";
    EXPECT_TRUE(LoadingController::Instance());
    newPerFrame = 0.002;  // by a new renderer, after the GPU was taken away
    scenes.ActiveScene();
    Driver::Wait(1.1);
    EXPECT_EQ(done, "1");
    Driver::Wait(2);
    EXPECT_EQ(done, "12");
    EXPECT_FALSE(LoadingController::Instance());
    EXPECT_NEAR(NewInThisFrame(), 0.002, 1e-6);
    // A scene without a screen is followed by one with it, as when a saved game comes from the server.
    scenes.LoadSceneCustom("Map", true, {}, [&] { scenes.LoadScene("Map", true, note("3")); });
    Driver::Wait(5);
    EXPECT_EQ(done, "123");
    EXPECT_FALSE(LoadingController::Instance());

    float progress = 0;
    scenes.LoadSceneCustom(
        "Map", false, [&](float value) { progress = value; }, note("4"));
    Driver::Wait(3);
    EXPECT_EQ(progress, 0) << "without a screen, too, a scene waits for leave";
    scenes.ActiveSceneCustom();
    Driver::Wait(2);
    EXPECT_EQ(progress, 1);
    EXPECT_EQ(done, "1234");
    // The other screen does not wait its turn, and leaves none standing.
    scenes.LoadScene("Map", false, note("never"));
    Driver::Wait(2);
    scenes.LoadSceneNew("Map", true, note("5"));
    EXPECT_TRUE(Driver::IsShown("UILoadingNew"));
    PopupManager::Instance().CloseAllPopups();
    Driver::Wait(3);
    EXPECT_EQ(done, "12345");
    EXPECT_FALSE(Driver::IsShown("UILoading") || Driver::IsShown("UILoadingNew"));
    // Nor does a scene without a screen hold up the one that follows it.
    for (double later : {0., 1.}) {
      scenes.LoadSceneCustom("Map", true, {}, note("never"));
      Driver::Wait(later);
      scenes.LoadScene("Map", true, note("6"));
      Driver::Wait(5);
    }
    EXPECT_EQ(done, "1234566");
    EXPECT_FALSE(LoadingController::Instance());
  });
}

TEST(Reminders, PlannedWhenTheGameIsLeftAndGoneWhenItIsBack) {
  EngineTest engine;
  ASSERT_TRUE(TableManager::Instance().Init());
  GameManager::Instance();
  Driver::Wait(0.1);
  // To eight in the evening: due at two, which is night.
  int64_t toEvening = (20 - DateTime::Now().Hour() + 24) % 24;
  Time::ShiftDeviceClock((toEvening * 3600 - DateTime::Now().Minute() * 60 - DateTime::Now().Second()) *
                         1000);
  DateTime today = DateTime::Now().Date();
  App::onPause(true);
  std::vector<DateTime> times;
  bool isWelcomed = false;
  for (const LocalNotification& planned : Device::Notifications().Scheduled()) {
    if (planned.id >= 4000 && planned.id < 5000) times.push_back(planned.DeliveryTime());
    isWelcomed |= planned.id == 9001;
  }
  ASSERT_EQ(times.size(), 20u);
  auto hour = [&](size_t i) {
    return (times[i] - today + 1000) / 3'600'000;
  };  // rounded from a moment before
  EXPECT_EQ(hour(0), 24 + 9);
  EXPECT_EQ(hour(1), 24 + 15);
  EXPECT_EQ(hour(2), 24 + 21);
  EXPECT_EQ(hour(3), 48 + 9);
  EXPECT_TRUE(isWelcomed);
  App::onPause(false);
  EXPECT_TRUE(Device::Notifications().Scheduled().empty());
  App::onPause(true);
  for (const LocalNotification& planned : Device::Notifications().Scheduled()) EXPECT_NE(planned.id, 9001);
}

TEST(UserSegment, BySpendingAdvertsAndDays) {
  EngineTest engine;
  struct Case {
    float spent;
    int purchases, adverts, days;
    const char *country, *segment;
  };
  for (const Case& one : {Case{45, 1, 0, 2, "", "IAP_WHALE"},
                          {45, 1, 0, 5, "", "IAP_MINNOW"},
                          {65, 4, 0, 9, "", "IAP_DOPHIL"},
                          {65, 3, 0, 9, "", "IAP_WHALE"},
                          {80, 10, 0, 9, "", "IAP_WHALE"},
                          {0, 0, 25, 2, "", "ADDICTED_ADS"},
                          {0, 0, 25, 5, "", "EXPLORE_GAME"},
                          {0, 0, 25, 9, "", "None-Value"},
                          {0, 0, 3, 1, "", "TIER_UNKNOWN"},
                          {0, 0, 3, 1, "??", "TIER_4"},
                          {0, 0, 3, 2, "VN", "None-Value"}}) {
    DataCurrency& totals = DataManager::Get().currency;
    totals.SetTotalMoneySpent(one.spent);
    totals.SetTotalBuyIAP(one.purchases);
    totals.SetTotalWatchAds(one.adverts);
    DataManager::Get().common.SetInt("login_day_count", one.days);
    DataUtils::SetString("countryCode", one.country);
    EXPECT_EQ(UserSegmentManager::Instance().GetCurrentUserSegment(), one.segment)
        << one.spent << " " << one.adverts;
  }
}

TEST(UserSegment, TheFirstNewDayCountsAsNone) {
  EngineTest engine;
  UserSegmentManager& segments = UserSegmentManager::Instance();
  auto isCounted = [] { return DataManager::Get().common.GetIntValuesDict().contains("login_day_count"); };
  segments.CheckResetNewDay();
  segments.GetCurrentUserSegment();
  EXPECT_FALSE(isCounted());
  Time::ShiftDeviceClock(25 * 3'600'000);
  segments.CheckResetNewDay();
  EXPECT_TRUE(isCounted());
  EXPECT_EQ(segments.GetDailyLoginCount(), 0);
  segments.CheckResetNewDay();
  EXPECT_EQ(segments.GetDailyLoginCount(), 0);
}

TEST(Analytics, NumbersStayNumbersOnlyIfTheyAreSmallOrExact) {
  EngineTest engine;
  GameAnalytics::TrackEvent("lost");  // asks the service, which answers a little later
  Driver::Wait(0.2);
  GameAnalytics::TrackEvent("empty", {});
  GameAnalytics::TrackEvent("full",
                            {{"int", 5}, {"long", int64_t{1} << 40}, {"float", 1.5f}, {"double", 1.5}});
  EXPECT_EQ(DeviceLog::Count("analytics", "empty"), 0);
  ASSERT_EQ(DeviceLog::Count("analytics", "full"), 1);
  EXPECT_EQ(DeviceLog::Last("analytics", "full")->values.Write(),
            R"({"int":5,"long":"1099511627776","float":"1.5","double":1.5,"is_test":"0"})");
}

TEST(WordFilter, HidesWhatPlayersShallNotRead) {
  EngineTest engine;
  WordFilterManager::Init();
  EXPECT_EQ(WordFilterManager::Replace("What a shitty, nice day"), "What a ******, nice day");
  EXPECT_EQ(WordFilterManager::Replace("see www.free-gems.com now"), "see " + std::string(17, '*') + " now");
  EXPECT_EQ(WordFilterManager::Replace("GIVE ME HEARTS!!!!!!"), "give me hearts!!!");
  EXPECT_EQ(WordFilterManager::Replace("Chào cả nhà, 2.5 sao"), "Chào cả nhà, 2.5 sao");
}
