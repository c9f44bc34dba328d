/*
 * Shows how a tulip level ended, above a row built from the levels of the stage. The won and lost
 * popups show where the player stands and lead back to the map, while the confirm popup decides:
 * gems or a video keep the place and open the next attempt, and closing it resets the level before
 * the lost popup opens. All three read the saved level, so a win or a fall must be recorded before
 * its popup appears.
 */
#include "game/events/stages/tours/EventTulipResults.h"

#include "engine/object/World.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/CurrencyManager.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableStageEvents.h"
#include "game/events/stages/tours/EventTulipAPIManager.h"
#include "game/events/stages/tours/EventTulipScreens.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/goals/chapters/ChapterManager.h"
#include "game/level_screens/results/LevelResult.h"
#include "game/monetisation/adverts/AllAdsManager.h"
#include "game/monetisation/adverts/RewardedAdvert.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/TipPopupData.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/widgets/Bounce.h"

namespace EventTulip {

COMPONENT_AS(LevelItem, TulipLevel);
COMPONENT(UIGameWinTulip);
COMPONENT(UIGameLoseTulip);
COMPONENT(UIConfirmTulip);

using GamePlay::GamePlayManager;

// --- the stage's levels

void LevelItem::InitData(int level, int reached, const StageData& stage) {
  txtLevel->SetText(std::to_string(level));
  // Exactly one of the three marks is on. With reached at 5 in levels 4 to 6, level 4 is passed, 5
  // is current and 6 is locked.
  passed->SetActive(level < reached);
  current->SetActive(level == reached);
  locked->SetActive(level > reached);
  bool isLast = level == stage.level_to;
  yellow->node().SetActive(!isLast && level < reached);
  grey->SetActive(!isLast);
}
void LevelItem::Arrive() {
  // Hidden before the delay, or the mark would stand there at full size for 0.8 seconds and then
  // jump to nothing.
  current->SetScale(0.f);
  Tween::Delay(this, 0.8f, [this] {
    Bounce(current.Get(), {{1.3f, 0.25f}, {1, 0.2f}}).UseRealTime();
  }).UseRealTime();
}
void LevelItem::Blink() {
  if (auto* image = current->GetComponent<Image>())
    Tween::Fade(image, 0, 0.5f).SetLoops(-1, true).UseRealTime();
}

LevelItem* TulipResult::ShowLevels(int reached) {
  const StageData& stage = *APIManager::GetCurrentStageData();
  LevelItem* standing = nullptr;
  // The template is hidden so that it does not show as an extra level; the copies are switched on
  // one by one.
  levelItem->node().SetActive(false);
  for (int level = stage.level_from; level <= stage.level_to; ++level) {
    LevelItem* item = World::Instantiate(levelItem.Get(), levels.Get());
    item->node().SetActive(true);
    item->InitData(level, reached, stage);
    // Stays null when reached lies past the last level: with 4 to 6 all won, reached is 7.
    if (level == reached) standing = item;
  }
  return standing;
}

void TulipResult::Leave() {
  // Makes the map open the event's popup by itself, which then shows the gain or the fall.
  APIManager::playTulip = true;
  OnHideAnimation();
  LevelResult::BackToMap();
}

// --- won, lost

void UIGameWinTulip::InitEvents() {
  btnOk->AddListener({this, &UIGameWinTulip::OnClickBtnClose});
  if (LevelItem* next = ShowLevels(APIManager::GetCurrentLevel() + 1)) next->Arrive();
  txtMessage->SetTerm(APIManager::IsStageDone() ? "TulipEvent/won_stage" : "TulipEvent/won_content");
  AchievementManager::CountAddSmileCus(GamePlayManager::dataCount.smile);
  AudioManager::Instance().PlayAudio(AudioConstant::Game_Win);
  mainChar->Enter();
}

void UIGameLoseTulip::InitEvents() {
  btnOk->AddListener({this, &UIGameLoseTulip::OnClickBtnClose});
  // After a fall the level is one before the stage's first, so adding 1 marks that first level as
  // current.
  ShowLevels(APIManager::GetCurrentLevel() + 1);
  mainChar->Enter();
}

// --- lost, unless

void UIConfirmTulip::InitEvents() {
  btnGem->AddListener({this, &UIConfirmTulip::OnClickBtnGem});
  btnWatch->AddListener({this, [this] {
                           // The event is tested before the video and not after it: OnWatched goes
                           // straight to Replay, so a video that outlasts the event still keeps
                           // the place.
                           if (!IsOnSale()) return;
                           RewardedAdvert::Watch(*btnWatch, "NSCTulip", {this, &UIConfirmTulip::OnWatched});
                           GameAnalytics::TrackEventGamePlayOld("WatchAdsNSCTulip");
                         }});
  if (LevelItem* lost = ShowLevels(APIManager::GetCurrentLevel() + 1)) lost->Blink();
  int from = APIManager::GetCurrentStageData()->level_from;
  // The video is a way out only early in a stage. If it starts at 4, level 5 gives 1 and may be
  // saved by a video, while level 6 gives 2 and leaves only gems.
  btnWatch->node().SetActive(APIManager::GetCurrentLevel() - from <= 1 &&
                             AllAdsManager::Instance().IsCanShowRewardedVideo());
  txtGem->SetText(std::to_string(APIManager::data->costGemNSC));
  I18nExtension::SetTextI18n(txtMessage.Get(), "TulipEvent/content_confirm",
                             {{"LEVEL", std::to_string(from)}});
}

// The event may end while the player thinks it over.
bool UIConfirmTulip::IsOnSale() {
  // On false the popup has already been closed through OnClickBtnClose and the place given up, so
  // the caller has only to return.
  if (APIManager::CanKeepLevel()) return true;
  UIUtils::ShowTipPopup({.message = "AmazingOcean/event_finish"}, 1.5f);
  OnClickBtnClose();
  return false;
}

void UIConfirmTulip::OnClickBtnGem() {
  if (!IsOnSale()) return;
  int price = APIManager::data->costGemNSC;
  if (CurrencyManager::GetGem() < price) return UIUtils::OfferGems(price);
  CurrencyManager::CostGem(price, {{"change_type", "NSCTulip"},
                                   {"location", GameAnalytics::GetTrackingLocation()},
                                   {"hotel", GamePlayManager::currentRes},
                                   {"level_format", GameAnalytics::GetLevelFormat()}});
  Replay();
}
void UIConfirmTulip::OnWatched() {
  AchievementManager::CountWatchAds();
  ChapterManager::CountWatchAds("normal");
  Replay();
}

void UIConfirmTulip::Replay() {
  // Clears the noted loss; otherwise SettleLoss would take a heart and the place on the next visit
  // to the map, though the player has paid.
  APIManager::KeepLevel();
  GameAnalytics::TrackEventGamePlayOld("RetryGameLoseTulip");
  PopupManager::Instance().CloseAllPopups();
  GamePlayManager::boostData.Reset();
  UILevelGoalTulip::OpenNext();
}

void UIConfirmTulip::OnClickBtnClose() {
  OnHideAnimation();
  // The reset must come before the lost popup opens, because that popup draws its row from the
  // saved level.
  APIManager::ResetLevel();
  Popups::Open<UIGameLoseTulip>();
}

}  // namespace EventTulip
