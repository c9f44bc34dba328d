#pragma once

#include "engine/object/Singleton.h"
#include "game/map/MapButton.h"

// The map's button to the daily quests, with the time left in their cycle. While it is shown it ends the
// cycle, and puts new quests in the place of those whose time is over.
class DailyQuestButton : public SingletonOnce<DailyQuestButton, MapButton> {
 public:
  Ref<Node> newTaskAnim;  // looks out from behind the button when there is a new quest

  void OnStart() override;
  void OnClickBtnDailyQuest();

  FIELDS(DailyQuestButton, newTaskAnim)

 protected:
  void CatchUp() override;
  int SecondsLeft() override;
  bool HasNews() override;
  void Open() override { OnClickBtnDailyQuest(); }

 private:
  void MoveTaskAnim();
};
