#pragma once

// The tabs of the upgrade screen.
enum class UpgradeType { None = -1, Ingredient, Machine };
