#pragma once

#include "engine/canvas/Text.h"
#include "game/gameplay/LevelData.h"
#include "game/gameplay/LevelDataCount.h"
#include "game/level_screens/results/ChefEntrance.h"
#include "game/ui/popups/UIPopup.h"

// What the two win popups have in common: a feast first, then the panel, then the score; and the goals that
// hear of a win.
class WinPopup : public UIPopup {
 public:
  Ref<Text> txtLevel, txtGoldenTicket;
  Ref<Button> btnGreat, btnWatchAd;
  Ref<Node> header, groupBtn, goldenTicket;
  Ref<Node> panelWin, panelEffect, bgScore;
  Ref<ChefEntrance> mainChar;
  OptionalRef<ChefEntrance> host;  // cheers from the other side

  int coinEarn = 0, coinTotal = 0;
  int coinOutfit = 0;  // what the staff's clothes add, part of the total
  GamePlay::LevelDataCount dataCount;
  LevelData levelData;

  void OnEnable() override;
  void OnDestroy() override;
  void OnShow() override;
  void OnShowAnimation() override {}
  void InitEvents() override;

  virtual void InitUI() = 0;
  virtual void OnClickBtnGreat() = 0;
  virtual void OnClickBtnWatchAd() = 0;

  FIELDS(WinPopup, txtLevel, txtGoldenTicket, btnGreat, btnWatchAd, header, groupBtn, goldenTicket, panelWin,
         panelEffect, bgScore, mainChar, host)

 protected:
  // The feast has the screen to itself until the panel comes, and the score a moment later.
  static constexpr float kPanelAfter = 0.5f, kScoreAfter = 1.2f;

  virtual void ShowScore() = 0;  // its animation
  void CountResult();
  // In the order in which the goals have always heard of a win; the events' own points come between the two
  // halves.
  void ReportToGoals(int coinsEarned);
  void ReportToEvents();
  void TrackWin(bool isChallenge);
  void ShowEffectItems();
  void Leave();
  bool AskForAdvert(const char* place, Action<> onWatched);
  static Tween Pulse(Node* node);
  void Later(float seconds, std::function<void()> what);
};
