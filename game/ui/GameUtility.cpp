/*
 * Compares saved times with the device clock, and puts named pictures from the common atlas on
 * images.
 */
#include "game/ui/GameUtility.h"

#include "engine/canvas/Image.h"
#include "engine/time/DateTime.h"
#include "game/ui/resources/CommonResources.h"

bool GameUtility::IsNextDay(const std::string& time) {
  std::optional<DateTime> then = DateTime::Parse(time);
  if (!then) then = DateTime::ParseDate(time);
  DateTime now = DateTime::Now();
  // Text that neither parser could read makes value() throw here.
  return then.value().Day() != now.Day() || then->Month() != now.Month();
}

int GameUtility::GetTimeRemainOffDay(TimeType typeTime) {
  DateTime now = DateTime::Now();
  int unit = typeTime == TimeType::Hour ? 3600 : typeTime == TimeType::Minute ? 60 : 1;
  // At 10:20:30, Hour gives 24 - 10 = 14 and Minute gives 1440 - 620 = 820.
  return 86400 / unit - now.SecondsSince(now.Date()) / unit;
}

void GameUtility::GetSpriteCommon(Image* image, const std::string& sprName) {
  SpritePtr sprite = CommonResources::GetSpriteCommonAtlas(sprName);
  if (image && sprite) image->SetSprite(sprite);
}
