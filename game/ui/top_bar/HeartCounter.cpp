/*
 * Chooses one of three heart displays and writes its labels, where unlimited goes before full. The
 * result tells the caller whether a time is running and the display has to be refreshed.
 */
#include "game/ui/top_bar/HeartCounter.h"

#include "game/data/GameUtils.h"
#include "game/data/HeartManager.h"

bool HeartCounter::ShowHearts() {
  bool isUnlimited = HeartManager::IsUnLimit(), isFull = HeartManager::IsFull();
  heartUnlimit->SetActive(isUnlimited);
  heartFull->SetActive(!isUnlimited && isFull);
  heartCountDown->SetActive(!isUnlimited && !isFull);
  if (isUnlimited) {
    txtHeartUnlimit->SetText(GameUtils::GetTimeStringFormat(HeartManager::GetUnlimitTime()));
    return true;
  }
  // Both labels are written, whether the full or the countdown display is the one shown.
  for (const auto& label : {txtHeart, txtHeart2}) label->SetText(std::to_string(HeartManager::GetHeart()));
  if (isFull) return false;
  txtHeartCountDown->SetText(GameUtils::GetTimeString("%mm:%ss", HeartManager::GetTimeRecoverTimeLeft()));
  return true;
}
