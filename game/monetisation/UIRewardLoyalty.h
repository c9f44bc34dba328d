#pragma once

#include "engine/object/Singleton.h"
#include "game/core/AnalyticData.h"

enum class RewardType;

// Shows and grants earned loyalty cards. Not built yet, so it is never open.
class UIRewardLoyalty : public SingletonOnce<UIRewardLoyalty> {
 public:
  void SetData(RewardType, int, const AnalyticData&) {}
};
