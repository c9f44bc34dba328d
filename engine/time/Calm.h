#pragma once

#include <algorithm>
#include <chrono>

#include "engine/time/Time.h"

// What merely lives in the background moves in every third frame where no GPU draws, all of it in the same
// one: the frames between need no drawing while nothing else happens.
inline int calmFrames = 3;
inline bool IsCalmFrame() { return Time::FrameCount() % calmFrames == 0; }

// On a slow machine, the seconds of a frame that may go to texts and pictures that were not there before:
// what is left of them comes with the next frames. Whoever draws the frames sets it.
inline double newPerFrame = 1e9;
// So many times that while a loading screen is shown, where nothing moves that could stumble.
inline double hurry = 1;
// Where frames are few for another reason, each brings more; a single late one tells nothing.
inline double NewInThisFrame() {
  return newPerFrame * hurry * std::max(1.f, std::min(Time::RealDelta(), Time::RealDeltaBefore()) * 60);
}
// And those after which the frame neither starts nor draws anything any more.
inline double longStep = 1e9;
inline std::chrono::steady_clock::time_point frameBegan;
inline bool IsFrameLong(double times = 1) {
  return std::chrono::duration<double>(std::chrono::steady_clock::now() - frameBegan).count() >
         longStep * times;
}
