#pragma once

namespace GamePlay {

// How a level is played.
enum class LevelModeType { Normal, Endless, WorldTour, Tulip };

}  // namespace GamePlay
