#pragma once

#include "engine/time/Time.h"

// What merely lives in the background moves in every second frame, all of it in the same one: the frames
// between need no drawing while nothing else happens.
inline bool IsCalmFrame() { return Time::FrameCount() % 2 == 0; }
