#pragma once

// The starter packs, one after the other.
enum class STARTER_PACK { NONE, WELCOME, SUPER, MEGA };
