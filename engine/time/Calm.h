#pragma once

#include "engine/time/Time.h"

// What merely lives in the background moves in every third frame where no GPU draws, all of it in the same
// one: the frames between need no drawing while nothing else happens.
inline int calmFrames = 3;
inline bool IsCalmFrame() { return Time::FrameCount() % calmFrames == 0; }
