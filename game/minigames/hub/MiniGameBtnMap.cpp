#include "game/data/analytics/GameAnalytics.h"
#include "game/map/MapButton.h"
#include "game/minigames/hub/MiniGameController.h"

// The mini-games' button on the map. Its dot invites once a day.
class MiniGameBtnMap : public MapButton {
 protected:
  bool HasNews() override { return MiniGameController::CheckHasNoti(); }
  void Open() override {
    if (HasNews()) MiniGameController::SaveDayClickNoti();
    MapButton::Open();
    GameAnalytics::TrackEvent("ClickBtnMiniGame");
  }
};
COMPONENT(MiniGameBtnMap);
