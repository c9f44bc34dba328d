#pragma once

#include "engine/object/Singleton.h"

// The map's button to the daily quests. Not built yet, so it is never open.
class DailyQuestButton : public SingletonOnce<DailyQuestButton> {
 public:
  void UpdateUi() {}
  void OnClickBtnDailyQuest() {}
};
