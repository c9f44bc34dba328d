/*
 * Draws one day of the calendar as past, today or coming, from its own id and the day that is due.
 */
#include "game/goals/daily_bonus/DailyBonusItem.h"

#include "game/core/text/I18nExtension.h"
#include "game/goals/daily_bonus/DailyBonusManager.h"

COMPONENT(DailyBonusItem);

void DailyBonusItem::Init(const DailyBonusData& data, int day) {
  bool isDue = day != -1;
  // With nothing due, the last day takes the place of today: if that is 3, days 1 to 3 are ticked
  // and none is lit.
  int current = isDue ? day : DailyBonusManager::GetLastDay();
  bool isToday = data.id == current, isLast = data.id == DailyBonusManager::TOTAL_DAY_REWARD;
  txtDay->SetText(isToday ? I18nExtension::GetTextI18n("DailyBonus/today")
                          : I18nExtension::GetTextI18n("DailyBonus/day") + std::to_string(data.id));
  // The last day keeps the normal background even while it is still ahead.
  imgBg->SetSprite(isToday ? spriteBgToday : data.id > current && !isLast ? sprBgNextDay : spriteBgNormal);
  imgCheck->SetActive(data.id < current || (isToday && !isDue));
  lightFx->SetActive(isToday && isDue);
  simpleScale->SetEnabled(isToday && isDue);
  // Undoes whatever size the scaling left when it was switched off.
  if (!isToday || !isDue) node().SetScale(1);
  rewardArrow->SetUIData(data.rewards, false);
}
