#pragma once

#include <string>
#include <vector>

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Layout.h"
#include "game/minigames/common/MiniGameBoosters.h"
#include "game/minigames/common/MiniGameFinish.h"
#include "game/minigames/common/MiniGamePanels.h"
#include "game/minigames/common/MiniGameTimer.h"
#include "game/minigames/common/RewardController.h"

// A mini-game that is being played: levels against the clock, one after another, for one score. It brings
// what all of them have (clock, pause, help, offers to go on, boosters, milestones, the finish); a game
// derives from it, answers the questions below, and stands on a screen of the style "MiniGame".
//
// Whatever a level does later goes through Later() or LaterAnyway(). A new deal ends what the former one had
// planned, so no delay ever acts on a board that it does not belong to.
class MiniGameRun : public SingletonOnce<MiniGameRun> {
 public:
  Ref<MiniGameTimer> timer;
  Ref<RewardController> milestones;
  Ref<MiniGameOffer> secondChance;
  OptionalRef<MiniGameOffer> moreTime;
  Ref<MiniGamePause> pausePanel;
  Ref<MiniGameHelp> help;
  Ref<MiniGameFinish> finish;
  Ref<BoosterSale> boosterSale;
  Ref<CanvasGroup> stage;   // all but the ground
  Ref<CanvasGroup> header;  // gives way to the top bar
  Ref<Node> playArea;       // hidden while the game waits
  Ref<Node> blockTouch;     // lies over the board and takes its taps
  Ref<Button> btnPause, btnHelp, btnCheat;
  Ref<Text> txtLevel, txtScore;

  int currentLevelPlay = 1;
  int currentScore = 0;
  int scoreToBeat = 0;  // the record before this run

  // --- what a game says of itself
  virtual const MiniGameNames& Names() const = 0;
  virtual const MiniGameRules& Rules() const = 0;  // asked only once the data is loaded
  // Reads the game's files. False when they are missing or damaged: the game is then not started and costs
  // nothing.
  virtual bool LoadData() = 0;
  // Sets up level currentLevelPlay, or ends the run when there is none. Called by StartLevel.
  virtual void PrepareLevel() = 0;

  // --- what a game does; all have a usual answer
  virtual void OnTimeOver();    // offers more time, or a second chance if the game has no such offer
  virtual void OnMoreTime() {}  // more time was paid for
  virtual int MoreSeconds() const { return 0; }    // that it adds
  virtual void OnSecondChance() { StartLevel(); }  // so was a second chance
  virtual void OnNewRun() {}                       // before its first level
  virtual void OnFirstHelpClosed() {}              // whoever plays for the first time can begin
  virtual int LevelReached() const { return currentLevelPlay - 1; }  // as the finish tells it
  virtual int LevelReported() const { return LevelReached(); }       // as analytics hears it
  virtual bool CanPause() const { return true; }
  virtual bool AcceptsBoosters() const { return true; }  // false: they are not even sold just now
  // Applies one and answers true; or false when it would have no effect: then none is taken.
  virtual bool UseBooster(BoostType type, Button& button) = 0;
  virtual void TakeBooster(BoostType type);
  virtual BoosterAdvertNames BoosterAdvert(const MiniGameBoostData& row) const;
  virtual void SkipLevel() = 0;  // for testers
  virtual void ShowPlayArea(bool isShown);
  virtual void FitScreen() {}  // the play area has another size
  // So many cells side by side: as large as they should be, or as the play area has room for.
  void LayOut(GridLayout& grid, int columns, int cells, int size) const;

  // --- the run
  void OnCreate() override;
  void OnStart() override;
  void OnDestroy() override;
  void NewRun();      // from level 1, with nothing scored and nothing bought
  void StartLevel();  // the current one, anew
  // A level counts as soon as it is won, whatever is still to be seen of it: the run may end meanwhile.
  void CountLevel(int points);
  void FinishLevel(int points);                     // counts it and begins the next
  void AddScore(int points);                        // may be negative
  std::vector<GameRewardItem> GiftReached() const;  // what the run pays, should it end now
  void ShowFinishPopup(bool withSound = true);
  void ShowGameFinish();  // the player gives up: in the pause, or by declining the last offer
  void ShowNeedMoreTime();
  void ShowNSC();

  // --- time
  void NewDeal();                                     // ends everything that was planned
  Tween Later(float seconds, Action<> action);        // waits while the game is paused
  Tween LaterAnyway(float seconds, Action<> action);  // does not
  void StartTimer(float from, float seconds);         // see MiniGameTimer::Run
  void PauseTimer();                                  // and hides the board
  void UnPauseTimer();
  bool IsPaused() const { return isPaused_; }

  // --- what lies over the board
  bool IsHelpShown() const { return help->IsShown(); }
  bool HasPanel() const;  // any is open
  void OnPauseByDevice() { OnClickBtnPause(); }
  void OnClickBtnPause();
  void OnClickBtnHelp();

  // How often an offer was taken in this run.
  struct Taken {
    int bought = 0, watched = 0;
  };
  Taken& TakenOf(OfferKind kind) {
    return kind == OfferKind::MoreTime ? takenMoreTime_ : takenSecondChances_;
  }

  static std::string GameName();

  FIELDS(MiniGameRun, timer, milestones, secondChance, moreTime, pausePanel, help, finish, boosterSale, stage,
         header, playArea, blockTouch, btnPause, btnHelp, btnCheat, txtLevel, txtScore)

 private:
  void OnClickBtnCheat();
  void OnAway(bool) { OnPauseByDevice(); }
  std::vector<MiniGamePanel*> Panels() const;
  Routine Appear();
  Tween Plan(float seconds, Action<> action, bool waits);

  struct Planned {
    Tween tween;
    bool waits;
  };
  std::vector<Planned> planned_;
  Taken takenSecondChances_, takenMoreTime_;
  bool isPaused_ = false, isOver_ = false;
};
