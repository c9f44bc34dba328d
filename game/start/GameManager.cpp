/*
 * Runs a repeating tick and reacts to loaded scenes, pause and quit. The tick, which begins with
 * Init and not with OnStart, keeps the notice about failing saves up to date and updates hearts
 * and tickets, those of an event only while it has time left. Pausing and quitting plan the
 * reminders afresh, and coming back cancels them. IsCooking decides both whether the notice may be
 * seen and whether quitting costs a heart.
 */
#include "game/start/GameManager.h"

#include "engine/app/App.h"
#include "engine/canvas/ScreenFile.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/data/SettingsStore.h"
#include "engine/object/Scenes.h"
#include "engine/time/DateTime.h"
#include "game/core/OfDevice.h"
#include "game/core/TimerExtensions.h"
#include "game/core/device/LocalNotificationManager.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/DataUtils.h"
#include "game/data/GameUtils.h"
#include "game/data/HeartManager.h"
#include "game/data/tables/TableGlobal.h"
#include "game/events/stages/tours/EventHearts.h"
#include "game/events/stages/tours/EventTulipAPIManager.h"
#include "game/events/stages/tours/EventWTManagers.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/goals/daily_bonus/DailyBonusManager.h"
#include "game/minigames/hub/TicketMiniGameManager.h"
#include "game/monetisation/bakery/CupcakeBakeryManager.h"
#include "game/monetisation/event_popups/EventPopupManager.h"
#include "game/monetisation/offers/PiggyBankManager.h"
#include "game/monetisation/shop/FreeGemManager.h"
#include "game/ui/top_bar/TopBarManager.h"

using GamePlay::GamePlayManager;
using GamePlay::LevelModeType;

COMPONENT(GameManager);

static void UnscheduleNotification() {
  Log::Info("UnscheduleNotification");
  LocalNotificationManager::CancelAll();
}

void GameManager::OnStart() {
  UnscheduleNotification();
  Scenes::onLoaded.Add({this, &GameManager::OnSceneLoaded});
  App::onPause.Add({this, &GameManager::OnApplicationPause});
  App::onQuit.Add({this, &GameManager::OnApplicationQuit});
}

void GameManager::Init() {
  // Both managers are set up before the tick is started, since UpdateInterval uses them.
  HeartManager::Init();
  TicketMiniGameManager::Init();
  TimerExtensions::InvokeRepeatingSafe(this, {this, &GameManager::UpdateInterval}, 0, 0.5);
}

bool GameManager::IsCooking() {
  return GameUtils::InSceneGamePlay() && GamePlayManager::Instance() && GamePlayManager::Instance()->inGame &&
         !GamePlayManager::hasGameResult;
}

// A player who learns of it can make room before anything is lost; the store tries again by itself. In a
// level the notice would lie over the ingredients, and nothing is won yet.
static void TellWhetherSaved() {
  static Ref<Node> notice;
  bool isWanted = SettingsStore::IsFailing() && !GameManager::IsCooking();
  // The notice itself is the state. Past this line either one is there that has to go, or one is
  // missing that has to come.
  if (isWanted == static_cast<bool>(notice)) return;
  if (notice) return World::Destroy(notice);
  // Under the persistent root it survives a change of scene.
  notice = ScreenFile::Create("Prefabs/UI/Common/UISaveFailing", &World::PersistentRoot());
  if (SettingsStore::isCopyFailing) notice->Find("txtMsg")->GetComponent<Text>()->SetTerm("save_refused");
}

void GameManager::UpdateInterval() {
  TellWhetherSaved();
  HeartManager::Update();
  TicketMiniGameManager::Update();
  if (EventWT::EventManagers::GetTimeRemainEvent() > 0) EventWT::HeartEventManager::Update();
  if (EventTulip::APIManager::GetTimeRemainEvent() > 0) EventTulip::HeartEventManager::Update();
}

void GameManager::OnSceneLoaded() {
  TopBarManager::Instance().ClearTopBarConfig();
  EventPopupManager::Instance().IncreateMapCount(Scenes::Active());
}

static constexpr const char* kWelcomed = "FIRST_OPEN_TEST_PUSH";
OF_DEVICE_UNTIL_SIGN_OUT(kWelcomed);

void GameManager::OnApplicationPause(bool isPaused) {
  if (!isPaused) return UnscheduleNotification();
  // Comes before the welcome message: it begins with CancelAll, which would take that message away
  // again.
  ScheduleNotification();
  // The stored flag keeps later pauses from sending the welcome message again.
  if (DataUtils::GetInt(kWelcomed) != 0) return;
  LocalNotificationManager::SendNoti_WelcomeMsg();
  DataUtils::SetInt(kWelcomed, 1);
}

void GameManager::OnApplicationQuit() {
  // Leaving a level that is being played counts as losing it; one that is won or lost has been counted.
  if (IsCooking()) {
    switch (GamePlayManager::currentMode) {
      case LevelModeType::Normal:
        HeartManager::Minus();
        break;
      case LevelModeType::WorldTour:
        EventWT::HeartEventManager::Minus();
        break;
      case LevelModeType::Tulip:
        EventTulip::HeartEventManager::Minus();
        break;
      // An endless level costs no heart.
      case LevelModeType::Endless:
        break;
    }
  }
  // A reminder that cannot be planned is logged and does not disturb quitting.
  try {
    ScheduleNotification();
  } catch (const std::exception& error) {
    Log::Error(std::string("OnApplicationQuit :") + error.what());
  }
}

void GameManager::ScheduleNotification() {
  // Reminders of an earlier call go first; a pause followed by a quit would otherwise plan them
  // twice.
  LocalNotificationManager::CancelAll();
  DailyBonusManager::CheckPushNotification();
  HeartManager::CheckPushNotification2();
  CheckNotificationComeBack();
  PiggyBankManager::CheckPushNotification();
  CupcakeBakeryManager::CheckPushNotification();
  FreeGemManager::CheckPushNotification();
}

// Nobody is woken: what is due at night comes at nine. From the late evening that is the morning after today,
// if the message is due no later.
static DateTime OutsideQuietHours(DateTime due, DateTime now) {
  constexpr int kMorning = 9 * 3600;
  // A message due today at 22:30 moves to 9:00 tomorrow.
  if (due.Hour() >= 22) return std::max(due, now.Date().AddDays(1).AddSeconds(kMorning));
  // The hour 8 is included, so both 3:20 and 8:59 become 9:00 of the same day.
  if (due.Hour() <= 8) return due.Date().AddSeconds(kMorning);
  return due;
}

// Plans the messages as a chain: each delivery is counted from the one before, after that has been
// moved out of the quiet hours. A message that is moved therefore moves those behind it too.
void GameManager::CheckNotificationComeBack() {
  const TableGlobal& table = TableGlobal::Get();
  const std::vector<std::string>& messages = table.comeBackPushMsg;
  const std::vector<int>& gaps = table.comeBackPushInteval;
  if (messages.empty() || gaps.empty()) return;
  const std::string& style = table.localPushTemplate;
  // A blank template means the plain style: the message's own term is the title and the body stays
  // empty. Otherwise the term is the stem of a "_title" and a "_content" term, and the template is
  // added to the layout's name.
  bool isPlain = style.find_first_not_of(' ') == style.npos;

  DateTime now = DateTime::Now(), delivery = now;
  for (int i = 0; i < table.comeBackNotifyCount; ++i) {
    // The first gap counts twice: before the first message and after it.
    size_t gap = static_cast<size_t>(std::max(0, i - 1));
    // The last gap repeats when the table runs out. With gaps of 3600 and 7200 seconds and a start
    // at 12:00, four messages use the entries 0, 0, 1, 1 and come at 13:00, 14:00, 16:00 and
    // 18:00.
    delivery = OutsideQuietHours(delivery.AddSeconds(gaps[std::min(gap, gaps.size() - 1)]), now);
    int picked = Random::Range(0, static_cast<int>(messages.size()));
    // Messages share five layouts in turn: number 7 gives 7 % 5 + 1 = 3.
    std::string layout = "layout_noti_comback" + std::to_string(picked % 5 + 1);
    std::string title = messages[picked], body;
    if (!isPlain) {
      body = I18nExtension::GetTextI18n(title + "_content");
      title += "_title";
      layout += style;
    }
    LocalNotificationManager::SendNotification(delivery.SecondsSince(now), body,
                                               LocalNotificationManager::COMEBACK_ID + i,
                                               I18nExtension::GetTextI18n(title), layout);
  }
}
