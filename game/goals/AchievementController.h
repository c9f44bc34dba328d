#pragma once

#include "engine/object/Singleton.h"

// The popup of all achievements. Not built yet, so it is never open.
class AchievementController : public SingletonOnce<AchievementController> {
 public:
  void OnClickFirstCompletedAchievement() {}
};
