#pragma once

namespace Social {

// Whether a part of an emblem takes the colour that the player picks.
enum class FrameType { CAN_CHANGE_COLOR = 1, NO_CHANGE_COLOR, SPINE };
enum class IconType { CAN_CHANGE_COLOR = 1, NO_CHANGE_COLOR, SPINE };

}  // namespace Social
