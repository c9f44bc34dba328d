#pragma once

#include <algorithm>

#include "engine/time/Time.h"

// What merely lives in the background moves in every third frame where no GPU draws, all of it in the same
// one: the frames between need no drawing while nothing else happens.
inline int calmFrames = 3;
inline bool IsCalmFrame() { return Time::FrameCount() % calmFrames == 0; }

// On a slow machine, the seconds of a frame that may go to texts and pictures that were not there before:
// what is left of them comes with the next frames.
inline double newPerFrame = 1e9;
// Where frames are few for another reason, each brings more.
inline double NewInThisFrame() { return newPerFrame * std::max(1.f, Time::RealDelta() * 60); }
// And those after which the frame draws nothing any more.
inline double longStep = 1e9;
