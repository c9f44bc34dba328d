/*
 * Shows a character with a bubble of the things a player stands to lose, and explains an entry
 * when it is tapped. CheckShowBubble is the way in: it lets ShowEntries switch entries on and
 * count them, and starts the animation only if one is left. The animations run in real time, apart
 * from the game's own clock.
 */
#include "game/level_screens/pause/UIEventMissOut.h"

#include "game/data/HeartManager.h"
#include "game/data/tables/RestDataManager.h"
#include "game/events/leaderboard/chef_race/ChefRaceManager.h"
#include "game/events/leaderboard/replay/EventReplayAPIManager.h"
#include "game/events/leaderboard/tournament/EventHTAPIManager.h"
#include "game/events/stages/ticket/GoldenTicketManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/ResourceManager.h"
#include "game/map/StarGiftManager.h"

COMPONENT(UIEventMissOut);

using GamePlay::GamePlayManager;

void UIEventMissOut::OnEnable() {
  uiEventMissOut->SetActive(false);
  auto explain = [this](const Ref<Button>& entry, const char* term) {
    // OnEnable can run more than once. With two listeners, one tap would call Explain twice, and
    // the second call would close what the first had opened.
    entry->RemoveAllListeners();
    entry->AddListener({this, [this, &entry, term] { Explain(*entry, term); }});
  };
  explain(btnEventHt, "infor_missout_eventHt");
  explain(btnHeart, "infor_missout_heart");
  explain(btnStar, "infor_missout_star");
  explain(btnReplayEvent, "ReplayEvent/txt_event_miss_out");
  explain(btnGoldenTicket, "GoldenTicket/normal_lose_chef_star");
  explain(btnChefRace, "ChefRace/txt_score_lost_warning");
  explain(btnDailyQuest, "infor_missout_dailyquest");
}

bool UIEventMissOut::CheckShowBubble() {
  if (isShowBefore || GamePlayManager::currentMode != GamePlay::LevelModeType::Normal) return false;
  // Set before the entries are counted, so an attempt that finds none is not repeated either.
  // Modes other than Normal return earlier and leave it unset.
  isShowBefore = true;
  ShowEntries();
  if (count <= 0) return false;
  ShowAnimation();
  // Up to four entries are centered; from five on, the panel keeps the pivot it had.
  if (count <= 4) insidePanel->SetPivot({0.5f, 0.5f});
  return true;
}

void UIEventMissOut::ShowEntry(const Ref<Button>& entry, bool isLost) {
  entry->node().SetActive(isLost);
  // A bool adds 1 or 0. The count is not reset here; isShowBefore keeps CheckShowBubble from
  // adding to it a second time.
  count += isLost;
}

void UIEventMissOut::ShowEntries() {
  int restaurant = GamePlayManager::currentRes;
  bool isHard = GamePlayManager::Instance()->currentLevelData.show_ui_hard == 1;

  using Tournament = EventHT::APIManager;
  // eventData is tested first, so the calls after it are skipped when there is no event. The same
  // result guards the icon below, which reads through that pointer.
  bool hasScore =
      Tournament::eventData && Tournament::GetTimeRemainEvent() > 0 && Tournament::GetCurrentScore() >= 1;
  ShowEntry(btnEventHt, hasScore);
  if (hasScore) {
    iconEventHT->SetSprite(GamePlay::ResourceManager::Instance().GetSpriteCommon(
        Tournament::GetIconEvent(Tournament::eventData.get())));
    txtScoreEventHT->SetText(std::to_string(Tournament::GetCurrentScore()));
  }
  ShowEntry(btnHeart, !HeartManager::IsUnLimit());
  ShowEntry(btnStar, StarGiftManager::IsUnLock() && !StarGiftManager::IsCompleteAllStage(restaurant));
  ShowEntry(btnReplayEvent, RestDataManager::IsLevelChallenge(GamePlayManager::currentLevel, restaurant) &&
                                EventReplay::APIManager::eventData &&
                                EventReplay::APIManager::GetTimeRemainEvent() > 0);
  ShowEntry(btnGoldenTicket, GoldenTicket::GoldenTicketManager::CanShowGoldenTicketOnGameWin());
  txtGoldenTicket->SetText(std::to_string(GoldenTicket::GoldenTicketManager::GetScorePerLoss(isHard)));
  ShowEntry(btnChefRace, EventChefRace::ChefRaceManager::CanShowLosingScoreAlert());
}

void UIEventMissOut::ShowAnimation() {
  uiEventMissOut->SetActive(true);
  rootBubble->SetActive(false);
  bubbleInfor->SetActive(false);
  canvasGroup->SetAlpha(0);
  // Read before the character is moved, as it is also where the slide ends. From a place at x 100
  // it starts at -500 and returns in 0.4 seconds.
  Vec3 place = mainChar->LocalPosition();
  mainChar->SetLocalPosition({place.x - 600, place.y, 0});
  Tween::LocalMoveX(mainChar.Get(), place.x, 0.4f)
      .SetEase(Ease::OutBack)
      .UseRealTime()
      .OnComplete({this, [this] {
                     // The bubble waits for the character to arrive, then fades in from the alpha
                     // of 0 set above.
                     rootBubble->SetActive(true);
                     Tween::Fade(canvasGroup.Get(), 1, 0.5f).UseRealTime();
                   }});
}

void UIEventMissOut::Explain(Button& entry, const char* term) {
  // An old timer would close the new text early: with taps at 0 and 2 seconds it would vanish at 3
  // instead of 5.
  tAutoHide.Kill();
  Vec3 target = entry.node().WorldPosition() + Vec3{0, 0.8f, 0};
  Vec3 away = target - lastPos;
  // A bubble already open at this spot means the same entry was tapped again, which closes it. The
  // limit is a squared distance, so 1e-10 stands for 0.00001 units, and z is ignored.
  if (bubbleInfor->activeSelf() && away.x * away.x + away.y * away.y < 1e-10f) {
    bubbleInfor->SetActive(false);
    lastPos = {};
    return;
  }
  bubbleInfor->SetActive(true);
  bubbleInfor->SetWorldPosition(target);
  lastPos = target;
  txtInfor->SetTerm(term);
  tAutoHide = Tween::Delay(this, 3, [this] { bubbleInfor->SetActive(false); }).UseRealTime();
}
