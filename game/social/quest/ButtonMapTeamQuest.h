#pragma once

#include "engine/object/Singleton.h"
#include "game/core/events/TeamScoreEvents.h"
#include "game/map/MapButton.h"

namespace Social {

// The map's way to the teams' quest event, with the time that is left. Its red dot says that points can be
// claimed.
class ButtonMapTeamQuest : public SingletonOnce<ButtonMapTeamQuest, MapButton> {
 public:
  void OnCreate() override;
  void CheckShowButton() { Refresh(); }
  void CheckShowNotification() { Refresh(); }

 protected:
  bool CanShow() override;
  int SecondsLeft() override;
  bool HasNews() override;
  void Open() override;

 private:
  void OnScore(OnAddMemberScoreEvent) { Refresh(); }
};

}  // namespace Social
