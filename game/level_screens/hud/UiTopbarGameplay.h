/*
 * Declares the in-level bar together with the state behind it: widgets, plain integers for clock,
 * goal, score and combo, and the tweens that animate them. The widgets come from the template
 * through FIELDS, while the integers are left out of it and change only in code. Taps on the two
 * dish buttons meet in ToggleFood, told apart by an index. Lessons reach in from outside, to open
 * or close the first dish panel and to let the combo timer run on.
 */
#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/object/Singleton.h"
#include "engine/time/Tween.h"
#include "game/core/events/LevelEvents.h"
#include "game/data/tables/TableLevels.h"
#include "game/gameplay/LevelData.h"

// The bar above a running level: clock, customers left, score against the goal, combos, and what is
// forbidden. The clock and the last customer end the level from here.
class UiTopbarGameplay : public SingletonOnce<UiTopbarGameplay> {
 public:
  Ref<Text> txtTime, txtNumCus, txtCurrentScore, txtScoreFood1, txtScoreFood2, txtNumCombo;
  Ref<Image> imgBgTime, imgProcess, iconGoal, processFood1, processFood2, imgComboTime;
  Ref<Node> bgTime, bgCus, infiniteCus, flareGoal, bgGoal, bgGoalFood1, bgGoalFood2, bgCombo;
  Ref<Node> rootFood1, rootFood2, panelFood1, panelFood2, rootPanelFood1, rootPanelFood2;
  Ref<Button> btnFood1, btnFood2, btnPause;
  Ref<Node> iconBurn, iconMissOrder, iconTrash;
  Ref<Node> iconInstantServe, iconNoBurn, iconFastCook, iconBoostCombo, iconBoostX2;
  // Both names are listed in FIELDS, so a template can replace them; these values stand when it
  // does not.
  std::string sprComboNormal = "bar_thin_sun", sprComboFreeze = "bar_thin_sky";

  int countTime = 0, goal = 0, currentScore = 0, currentCombo = 0, maxCombo = 5;

  void OnEnable() override;
  void OnDisable() override;
  void OnStart() override;

  void InitData();
  void ResetTopbar();

  void CountDownTime();
  int GetTimeRemain() const;
  void AddTime(int seconds);
  void CountDownCus();
  int GetCusRemain() const;

  void SetUpCurrentScore(int delta);
  int GetCurrentScore() const { return currentScore; }
  void ZoomIconTopbar();

  void CheckCombo(Vec3 place);
  void ResetCombo();
  // Resumes the combo tween where it stopped. FinishTutorial calls this when the lesson's last
  // holds included the combo.
  void UnPauseTimeCombo() { tCombo_.Play(); }

  void CheckUsingBoostIcon();
  void UsingPudding();
  void ShowAllIcon();
  void HideAllIcon();
  void OnClickBtnPause();
  // Index 0 is the first dish and 1 the second, and no other value fits the two entries of
  // tHideFood_.
  void OnClickBtnFood1() { ToggleFood(0); }
  void OnClickBtnFood2() { ToggleFood(1); }
  // The lesson opens the panel outright instead of toggling it, so a tap while it is already open
  // cannot close it.
  void OnClickBtnFood1Tut() { panelFood1->SetActive(true); }
  void HideBubbleFood() { panelFood1->SetActive(false); }

  Vec3 GetPosIconTrash() const { return iconTrash->WorldPosition(); }
  Vec3 GetPosIconBurn() const { return iconBurn->WorldPosition(); }
  Vec3 GetPosIconMissOrder() const { return iconMissOrder->WorldPosition(); }
  Vec3 GetPosIconGoal() const { return iconGoal->node().WorldPosition(); }
  Vec3 GetPosFood1() const { return rootFood1->WorldPosition(); }
  Vec3 GetPosFood2() const { return rootFood2->WorldPosition(); }
  // Hands out a reference to the bar's own member, so a caller that outlives the bar needs a copy.
  const GamePlayGeneralData& GetGeneralData() const { return generalData_; }

  // The picture of what the level asks for.
  static SpritePtr GoalPicture(const LevelData& level);
  static SpritePtr CoinPicture();

  FIELDS(UiTopbarGameplay, txtTime, txtNumCus, txtCurrentScore, txtScoreFood1, txtScoreFood2, txtNumCombo,
         imgBgTime, imgProcess, iconGoal, processFood1, processFood2, imgComboTime, bgTime, bgCus,
         infiniteCus, flareGoal, bgGoal, bgGoalFood1, bgGoalFood2, bgCombo, rootFood1, rootFood2, panelFood1,
         panelFood2, rootPanelFood1, rootPanelFood2, btnFood1, btnFood2, btnPause, iconBurn, iconMissOrder,
         iconTrash, iconInstantServe, iconNoBurn, iconFastCook, iconBoostCombo, iconBoostX2, sprComboNormal,
         sprComboFreeze)

 private:
  void OnStartLevel();
  void OnPause();
  void OnUnPause();
  void ShowGoalLayout();
  // Static, so it works on nothing but the button, icon and panel it is given.
  static void ShowFoods(const std::vector<std::string>& foods, Button& button, Node& icon, Node& panel);
  static void SetFood(Text& text, Image& bar, int score, int wanted);
  void PlayWarningTime();
  void CancelWarningTime();
  void AddCoinCombo();
  void ToggleFood(int which);
  void HideFoodLater(int which);
  void OnPressFoods(GamePlay::ClickFoodBubbleTopBarEvent);
  void OnReleaseFoods(GamePlay::UnclickFoodBubbleTopBarEvent event);

  LevelData currentLevel_;
  GamePlayGeneralData generalData_;
  // Kept as members so that a later call can still reach a running tween, as UnPauseTimeCombo does
  // with tCombo_.
  Tween tweenCountTime_, tCombo_, tResetCombo_, tweenFill_, tweenScore_, tweenZoom_, sequenceWarning_,
      tHideFood_[2];
};
