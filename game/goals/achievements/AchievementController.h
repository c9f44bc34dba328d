#pragma once

#include <vector>

#include "engine/canvas/ListView.h"
#include "engine/object/Singleton.h"
#include "game/data/tables/TableAchievement.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// The popup of all achievements. Rows keep their places while it is open.
class AchievementController : public SingletonOnce<AchievementController, UIPopup> {
 public:
  static constexpr const char* Path = UIConstants::UIAchievement;

  Ref<ListView> scrollView;
  std::vector<AchievementData> listAchievementData;  // as shown

  void OnShow() override;
  void OnDestroy() override;
  void OnClickBtnOutSide() override { OnClickBtnClose(); }
  void ClosePopup() { OnClickBtnClose(); }

  void OnClickFirstCompletedAchievement();  // for the lesson

  FIELDS(AchievementController, scrollView)

 private:
  Node* OnGetItemByIndex(int index);
  void CheckLesson();
};
