#pragma once

// The wheels that are turned with loyalty cards.
enum class SpinWheelType { Silver, Gold };
