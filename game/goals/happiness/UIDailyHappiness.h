#pragma once

#include "engine/canvas/ListView.h"
#include "engine/object/Singleton.h"
#include "game/core/events/GoalEvents.h"
#include "game/goals/happiness/DayStreakController.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

namespace DailyHappiness {

// The popup of daily happiness: the tasks of the day below the days of the stage.
class UIDailyHappiness : public SingletonOnce<UIDailyHappiness, UIPopup> {
 public:
  static constexpr const char* Path = UIConstants::UIDailyHappiness;

  Ref<ListView> scrollView;
  Ref<Text> txtDay;
  Ref<DayStreakController> dayStreak;
  Ref<Node> preventTouch;

  void OnShow() override;
  void OnClickBtnOutSide() override { OnClickBtnClose(); }
  // Nothing can be tapped while a reward flies.
  void ShowPreventTouch() { preventTouch->SetActive(true); }
  void HidePreventTouch() { preventTouch->SetActive(false); }

  FIELDS(UIDailyHappiness, scrollView, txtDay, dayStreak, preventTouch)

 private:
  void Init();
  void OnStageClaimed(ClaimStageEvent);
};

}  // namespace DailyHappiness
