/*
 * Shows the text of the recommended achievement step in a popup with a 3.5 second timer. The popup
 * closes either when the timer runs out or by a tap, and both paths end in the hide animation.
 * They differ in what they leave behind: the timer sorts the achievement list and lets the map try
 * its automatic popups, while a tap renews the recommendation for the list.
 */
#include "engine/canvas/Text.h"
#include "engine/time/Tween.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/tables/TableAchievement.h"
#include "game/goals/achievements/AchievementBtnMap.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/map/MapController.h"
#include "game/ui/popups/UIPopup.h"

// Says on the map that a step of an achievement is done, and goes away by itself.
class UIAchievementUnlock : public UIPopup {
 public:
  Ref<Button> btnAlert;
  Ref<Text> txtContent;

  void OnShow() override {
    UIPopup::OnShow();
    node().Stretch();
    constexpr float kShown = 3.5f;
    // Real time keeps the delay running at the same pace when game time is slowed or stopped.
    tweener = Tween::Delay(this, kShown, {this, &UIAchievementUnlock::GoAway}).UseRealTime();
    ShowStep();
  }
  void InitEvents() override { btnAlert->AddListener({this, &UIAchievementUnlock::OnClickBtnAlert}); }
  void OnClickBtnClose() override {
    // Drops the hide callback first, so that nothing set earlier runs after a close by button.
    SetOnHideCallBack({});
    OnClickBtnOutSide();
  }
  void OnClickBtnOutSide() override {
    // Without this the timer could still fire during the hide animation and start GoAway on a
    // popup that is already leaving.
    tweener.Kill();
    AchievementManager::SetRecommendForList();
    OnHideAnimation();
  }
  FIELDS(UIAchievementUnlock, btnAlert, txtContent)

 private:
  void ShowStep() {
    int id = AchievementManager::idRecommend;
    for (const AchievementData& row : AchievementManager::database) {
      // An id that matches no row leaves the text as it was.
      if (row.id != id) continue;
      AchievementManager::SetRecommendAchievement(id);
      I18nExtension::SetTextI18n(
          txtContent.Get(), "Achievement/title_achi" + std::to_string(id),
          {{"REST_NAME",
            row.restId == -1 ? "" : I18nExtension::GetTextI18n("rest" + std::to_string(row.restId))}});
    }
  }
  void OnClickBtnAlert() {
    // The map button may not exist in the scene; the popup closes all the same.
    if (auto* button = World::FindComponent<AchievementBtnMap>()) button->OnClick();
    OnClickBtnClose();
  }
  void GoAway() {
    AchievementManager::SortListAchievement();
    // The map is looked up only when the callback runs, since it may be gone by then.
    SetOnHideCallBack([] {
      if (auto* map = MapController::Instance()) map->CanAutoPopupList();
    });
    OnHideAnimation();
  }

  Tween tweener;
};

COMPONENT(UIAchievementUnlock);
