#include "game/data/analytics/GameAnalytics.h"
#include "game/goals/chapters/ChapterManager.h"
#include "game/map/MapButton.h"

// The map's button to the chapters, for players whose saved game has any.
class ChapterBtnMap : public MapButton {
 protected:
  bool CanShow() override { return ChapterManager::HasChapters(); }
  void Open() override {
    MapButton::Open();
    GameAnalytics::TrackEvent("ClickBtnChapter");
  }
};

COMPONENT(ChapterBtnMap);
