#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/object/Singleton.h"
#include "game/gameplay/LevelData.h"
#include "game/level_screens/start/BoosterController.h"
#include "game/level_screens/start/DropDownController.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

struct TutorialData;

// Before a level: its goal and its rules, the boosters to choose, and Play. After a lost level it opens
// inside the level, which Play then starts anew without leaving the scene.
class LevelGoalController : public SingletonOnce<LevelGoalController, UIPopup> {
 public:
  static constexpr const char* Path = UIConstants::UILevelGoal;

  int levelId = 1;
  LevelData levelData;
  bool tutBoost = false;  // a lesson gives the booster away
  const TutorialData* currentTutData = nullptr;
  HintBubble hint;
  Vec3 offset{-0.5f, 1.14f, 1};  // of a hint from what it explains

  Ref<BoosterController> boosterCtrl;
  Ref<Button> btnPlay, btnPlayHard, btnInfo;
  OptionalRef<Button> btnInfoHard;
  Ref<Text> txtTask, txtTitle, txtTitleHard, txtSelectBoost, txtSelectBoostHard, txtGoal, txtGoalFood1,
      txtGoalFood2;
  Ref<Image> imgTitle, imgBg, imgInside, levelGoalIcon;
  std::string sprTitleHard, sprBgHard, sprInsideHard;
  Ref<Button> levelGoalType, noTrash, noBurnt, noMissOrder, rootFood1, rootFood2;
  Ref<Node> foodParent1, foodParent2, iconReplay, raceDropdown;
  Ref<DropDownController> dropDownController;

  void InitEvents() override;
  void OnClickBtnOutSide() override;
  void OnClickBtnClose() override;

  // `customLevel` is its number as a stop of the world tour; -1 for a level of the restaurant.
  void Init(const LevelData& levelData, int levelId, int customLevel);
  void CloseLevelGoal() { UIPopup::OnClickBtnClose(); }
  void HideHintText() { hint.Destroy(); }
  void CheckMinusBoost();

  FIELDS(LevelGoalController, boosterCtrl, btnPlay, btnPlayHard, btnInfo, btnInfoHard, txtTask, txtTitle,
         txtTitleHard, txtSelectBoost, txtSelectBoostHard, txtGoal, txtGoalFood1, txtGoalFood2, imgTitle,
         imgBg, imgInside, levelGoalIcon, sprTitleHard, sprBgHard, sprInsideHard, levelGoalType, noTrash,
         noBurnt, noMissOrder, rootFood1, rootFood2, foodParent1, foodParent2, iconReplay, raceDropdown,
         dropDownController)

 private:
  void ShowHardLook();
  void HideBoosters();
  void ShowGoal();
  void StartLesson();
  void Recommend();
  void OnClickBtnPlay();
  void OnClickBtnInfo();
  void Play();
  void RestartInPlace();
  void EnterFromMap();
  void TrackPlay() const;
  const char* GoalTerm() const;
  void Explain(const Button& element, const char* term);

  bool isTourStop_ = false;
};
