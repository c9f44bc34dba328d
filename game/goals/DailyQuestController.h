#pragma once

#include "engine/object/Singleton.h"

// The popup of the daily quests. Not built yet, so it is never open.
class DailyQuestController : public SingletonOnce<DailyQuestController> {
 public:
  void OnClickBtnGo() {}
};
