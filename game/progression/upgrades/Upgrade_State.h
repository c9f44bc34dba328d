#pragma once

// An item on the upgrade screen.
enum class Upgrade_State { Invalid, Lock, Count_Down, NotClaim, Available, Full };
