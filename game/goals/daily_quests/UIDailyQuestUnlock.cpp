/*
 * Announces one finished task when the player arrives on the map, if the popup list gives it a
 * turn. Showing it marks the task as announced. What follows depends on how it closes: left alone,
 * it hands on to the map's next popup, while a click ends it without doing so.
 */
#include "engine/canvas/Text.h"
#include "engine/time/Tween.h"
#include "game/data/DataDailyQuest.h"
#include "game/data/DataManager.h"
#include "game/data/tables/TableDailyQuest.h"
#include "game/goals/daily_quests/DailyQuestController.h"
#include "game/goals/daily_quests/DailyQuestManager.h"
#include "game/map/MapController.h"
#include "game/ui/popups/Popups.h"

// Says on the map that a quest of the day is done, and goes away by itself.
class UIDailyQuestUnlock : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIDailyQuestUnlock;

  Ref<Button> btnAlert;
  Ref<Text> txtContent;

  void OnShow() override {
    UIPopup::OnShow();
    node().Stretch();
    tweener = Tween::Delay(this, 3.5f, {this, &UIDailyQuestUnlock::GoAway}).UseRealTime();
    const TaskItem* task = DailyQuestManager::GetAvailableTaskToShowPopup();
    if (!task) return;
    DataManager::Get().dailyQuest.SetShowTaskKey(task->id, 1);
    DailyQuestManager::ShowContent(txtContent.Get(), *task);
  }
  void InitEvents() override { btnAlert->AddListener({this, &UIDailyQuestUnlock::OnClickButtonAlert}); }
  void OnClickBtnClose() override {
    // Without the kill, GoAway could still run after the player has closed it. Clearing the
    // callback keeps the map from going on with its list, for instance over the quests that the
    // alert button has just opened.
    tweener.Kill();
    SetOnHideCallBack({});
    OnHideAnimation();
  }
  FIELDS(UIDailyQuestUnlock, btnAlert, txtContent)

 private:
  void OnClickButtonAlert() {
    Popups::Open<DailyQuestController>();
    OnClickBtnClose();
  }
  void GoAway() {
    SetOnHideCallBack([] {
      if (auto* map = MapController::Instance()) map->CanAutoPopupList();
    });
    OnHideAnimation();
  }

  Tween tweener;
};

COMPONENT(UIDailyQuestUnlock);

MAP_ARRIVAL(AutoPopup::DailyQuestUnlock, []() -> Action<> {
  // An empty action tells the map that there is nothing to announce on this arrival.
  if (!DailyQuestManager::HasCompleteTaskToShowPopUp()) return {};
  return [] {
    // The player may have taken the reward before this had its turn.
    if (!DailyQuestManager::HasCompleteTaskToShowPopUp())
      return PopupManager::Instance().CheckShowMapAutoPopup();
    Popups::Open<UIDailyQuestUnlock>();
  };
});
