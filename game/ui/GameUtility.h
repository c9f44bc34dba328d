#pragma once

#include <string>

class Image;

enum class TimeType { Hour, Minute, Second };

// Small helpers for screens that go by the device's own day, or name a picture themselves.
class GameUtility {
 public:
  // Whether a saved moment or date lies on another day than today, in whatever year.
  static bool IsNextDay(const std::string& time);
  // What is left of today; an hour or a minute that has begun counts whole.
  static int GetTimeRemainOffDay(TimeType typeTime);

  static std::string GetAvatarHero(int idHero) { return "head" + std::to_string(idHero); }
  // A name that the common atlas does not have leaves the image as it is.
  static void GetSpriteCommon(Image* image, const std::string& sprName);
};
