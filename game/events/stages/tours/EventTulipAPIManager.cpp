/*
 * Keeps the player's place in the tulip event and moves it on wins, losses and claims. The saved
 * stage counts those already paid and the saved level is the last one won; both are clamped to the
 * event's table on reading. A win raises the level, ClaimStage pays a finished stage, and a loss
 * either falls back at once through ResetLevel or is noted and settled later. The keeper supplies
 * the remaining time and the run's id, and gets the functions that start and forget this event's
 * own state.
 */
#include "game/events/stages/tours/EventTulipAPIManager.h"

#include <algorithm>

#include "game/data/DataDownLoad.h"
#include "game/data/DataHeartEvent.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/OfPlayer.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableStageEvents.h"
#include "game/events/LiveEvents.h"
#include "game/events/stages/tours/EventHearts.h"
#include "game/events/stages/tours/EventTulipScreens.h"
#include "game/events/stages/tours/TourKeeper.h"
#include "game/events/stages/tours/TourLevel.h"
#include "game/map/AutoPopup.h"
#include "game/map/MapButton.h"
#include "game/start/DownloadData.h"
#include "game/ui/popups/Popups.h"

namespace EventTulip {

MAP_ARRIVAL(AutoPopup::Tulip, APIManager::CanAutoPopEventTulip);

static constexpr const char *kStage = "stg", *kLevel = "lv", *kShown = "first";
static constexpr const char* kLoss = "lost";  // a loss that the player may still make good

static DataTulip& Saved() { return DataManager::Get().tulip; }

// --- when it runs

static void OnRun() {
  // Until this call HeartEventManager::Update does nothing, so no heart grows back before a run is
  // known.
  HeartEventManager::Init();
  if (!APIManager::HotelDownloaded()) APIManager::DownloadHotel();
}
static void Forget() {
  if (auto* popup = UIEventTulip::Instance()) popup->OnClickBtnClose();
  APIManager::playTulip = false;
  APIManager::levelReset = -1;
}
// Its last level may have been won when the time was up.
static std::vector<GameRewardItem> UnpaidStage() {
  return APIManager::IsStageDone() ? APIManager::GetCurrentStageData()->reward
                                   : std::vector<GameRewardItem>();
}
static TourKeeper keeper{{.request = "event_tulip_get_current",
                          .title = "TulipEvent/title",
                          .hearts = kHearts,
                          .unclaimed = &UnpaidStage,
                          .forget = &Forget,
                          .go = &OnRun}};

void APIManager::GetEventData() { keeper.Fetch(); }
int APIManager::GetTimeRemainEvent() { return keeper.SecondsToPlay(); }
int APIManager::GetRunId() { return keeper.Current() ? keeper.Current()->id : 0; }
void APIManager::ClearAllData() {
  keeper.Forget();
  Forget();
}
OF_PLAYER(APIManager::ClearAllData);
LIVE_EVENT(APIManager::GetEventData);
bool APIManager::IsUnlocked() { return GameUtils::IsFeatureUnlocked(TableGlobal::Get().tulipUnlock); }

// --- its restaurant

bool APIManager::HotelDownloaded() {
  // Compares the version saved under the package's key with the one that the table asks for: 3
  // saved and 4 wanted gives false. A package without a key counts as present. The table must be
  // set, as it is read without a null test.
  const ModelDownload& package = data->bundle_game_play;
  return package.file_key.empty() || DataManager::Get().download.GetInt(package.file_key) >= package.version;
}
void APIManager::DownloadHotel() {
  static bool isDownloading = false;
  if (isDownloading) return;
  // The flag outlives the call, so a request made during a download does nothing. Both callbacks
  // passed below clear it, which lets a later request try again.
  isDownloading = true;
  Action<> end = [] {
    isDownloading = false;
    MapButton::RefreshAll();
  };
  DownloadData::Instance().DownloadFiles({data->bundle_game_play}, end, {}, end);
}

// --- stages and levels

int APIManager::GetMaxStage() { return data ? static_cast<int>(data->stage_data.size()) : 0; }
// A saved 7 with a table of 5 stages reads as 5, and without a table the result is 0.
int APIManager::GetCurrentStage() { return std::clamp(Saved().GetInt(kStage), 0, GetMaxStage()); }
int APIManager::GetCurrentLevel() {
  const StageData* stage = GetCurrentStageData();
  return std::clamp(Saved().GetInt(kLevel), 0, stage ? stage->level_to : 0);
}
bool APIManager::GetAllStage() { return GetCurrentStage() >= GetMaxStage(); }
// A stage that is won but unpaid counts as behind the player: with 5 stages, 4 paid and the fifth
// done, 4 + 1 < 5 is false, and hearts are no longer sold.
bool APIManager::HasLevel() { return GetCurrentStage() + (IsStageDone() ? 1 : 0) < GetMaxStage(); }

const StageData* APIManager::GetCurrentStageData() {
  if (!data) return nullptr;
  // Stages are keyed from 1, so with 2 paid the key is 3. When all are paid there is no next key,
  // and the last stage stands in so that the screens still have one to show. The pointer leads
  // into the table and is good only as long as that is.
  auto found = data->stage_data.find(GetCurrentStage() + 1);
  if (found == data->stage_data.end()) found = data->stage_data.find(GetMaxStage());
  return found == data->stage_data.end() ? nullptr : &found->second;
}

bool APIManager::IsStageDone() {
  const StageData* stage = GetCurrentStageData();
  // The second test keeps the last stage from being claimed twice. With all 5 paid, stage 5 is
  // still returned and its last level still reached, but 5 < 5 fails.
  return stage && GetCurrentLevel() >= stage->level_to && GetCurrentStage() < stage->stage;
}
bool APIManager::IsShowNSC() {
  const StageData* stage = GetCurrentStageData();
  // In a stage of levels 4 to 6, level 3 means that none of it is won yet; from 4 on a loss would
  // cost something.
  return stage && GetCurrentLevel() >= stage->level_from;
}
bool APIManager::CanKeepLevel() { return IsShowNSC() && GetTimeRemainEvent() > 0; }

bool APIManager::ClaimStage() {
  if (!IsStageDone()) return false;
  const StageData& stage = *GetCurrentStageData();
  AnalyticData told{{"event_tulip_id", GetRunId()},
                    {"stage", stage.stage},
                    {"level", GetCurrentLevel()},
                    {"detail", "claim stage event tulip"}};
  GameAnalytics::TrackEvent("ClaimStageTulip", told);
  GameUtils::SaveListGameRewardItem(stage.reward, false, told, GATrackingItemType::REWARD);
  // From here on GetCurrentStageData moves to the next stage, so a caller that needs this reward
  // must copy it before claiming.
  Saved().SetInt(kStage, GetCurrentStage() + 1);
  return true;
}

void APIManager::LevelUp() {
  // A run that has ended meanwhile leaves nothing to the next.
  if (Saved().GetInt(TourKeeper::kRun) != 0) Saved().SetInt(kLevel, GetCurrentLevel() + 1);
}

void APIManager::FallBack() {
  // The old level is kept before it is overwritten, so that the event's popup can count down from
  // it. In a stage of levels 4 to 6, level 5 falls to 3, and 4 is played next.
  levelReset = GetCurrentLevel();
  if (const StageData* stage = GetCurrentStageData()) Saved().SetInt(kLevel, stage->level_from - 1);
  Saved().SetInt(kLoss, 0);
}
void APIManager::ResetLevel() {
  if (!TourLevel::IsOfThisRun()) return;
  HeartEventManager::Minus();
  FallBack();
}

void APIManager::NoteLoss() { Saved().SetInt(kLoss, 1); }
void APIManager::KeepLevel() { Saved().SetInt(kLoss, 0); }
void APIManager::SettleLoss() {
  if (Saved().GetInt(kLoss) != 1) return;
  // Takes the heart directly, because Minus also asks for the tulip mode and a level of this run,
  // which need not hold on the map. FallBack then clears the mark, so a second call does nothing.
  kHearts.grows.Take();
  FallBack();
}

// --- on the map

bool APIManager::HasShowFirstTime() { return Saved().GetInt(kShown) == 1; }
void APIManager::SetKeyShowFirstTime() { Saved().SetInt(kShown, 1); }

Action<> APIManager::CanAutoPopEventTulip() {
  if (!IsUnlocked()) return {};
  // This comes before the test of the remaining time, so a level that was played is still shown
  // when the event has ended meanwhile. An empty action means that there is nothing to open.
  if (playTulip)
    return [] {
      playTulip = false;
      Popups::Open<UIEventTulip>();
    };
  if (GetTimeRemainEvent() < 1 || HasShowFirstTime() || !HotelDownloaded()) return {};
  return [] {
    Popups::Open<UIEventTulip>([](auto& popup) { popup.OnClickBtnInfor(); });
    SetKeyShowFirstTime();
    MapButton::RefreshAll();
  };
}

}  // namespace EventTulip
