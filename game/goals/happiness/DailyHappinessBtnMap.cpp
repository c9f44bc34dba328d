#include "game/data/analytics/GameAnalytics.h"
#include "game/goals/happiness/DailyHappinessManager.h"
#include "game/map/MapButton.h"

namespace DailyHappiness {

// The button to daily happiness, in the map's menu.
class DailyHappinessBtnMap : public MapButton {
 protected:
  bool CanShow() override { return DailyHappinessManager::CanShowDailyHappinessIconOnMap(); }
  bool HasNews() override { return DailyHappinessManager::CanShowNoti(); }
  void Open() override {
    MapButton::Open();
    GameAnalytics::TrackEvent("ClickBtnDailyHappiness");
  }
};

COMPONENT(DailyHappinessBtnMap);

}  // namespace DailyHappiness
