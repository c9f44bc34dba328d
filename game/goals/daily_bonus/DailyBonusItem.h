#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "game/data/tables/TableDailyBonus.h"
#include "game/ui/rewards/GameRewardArrow.h"
#include "game/ui/widgets/Decorations.h"

// A day in the calendar of login gifts.
class DailyBonusItem : public Component {
 public:
  Ref<Text> txtDay;
  Ref<Image> imgBg;
  std::string spriteBgNormal, spriteBgToday, sprBgNextDay;
  Ref<Node> imgCheck, lightFx;
  Ref<GameRewardArrow> rewardArrow;
  Ref<SimpleScaleEndlessBasic> simpleScale;

  // The day that is due, or -1.
  void Init(const DailyBonusData& data, int day);

  FIELDS(DailyBonusItem, txtDay, imgBg, spriteBgNormal, spriteBgToday, sprBgNextDay, imgCheck, lightFx,
         rewardArrow, simpleScale)
};
