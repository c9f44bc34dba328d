#pragma once

// What a floor needs and only those above it know is handed down when the program starts, by whoever knows:
//
//   HAND_DOWN(Foreground::hasLesson, [] { return TutorialMapManager::Instance().IsRunning(); });
#define HAND_DOWN(place, ...) HAND_DOWN_IN(place, __LINE__, __VA_ARGS__)
#define HAND_DOWN_IN(place, line, ...) HAND_DOWN_AT(place, line, __VA_ARGS__)
#define HAND_DOWN_AT(place, line, ...) \
  [[maybe_unused]] static const bool handedDownInLine##line = (place = __VA_ARGS__, true)
