/*
 * Tells how the player is logged in. The mail request sends the number, so DEVICE must stay 0 and
 * FACEBOOK 1.
 */
#pragma once

enum class LOGIN_TYPE { DEVICE, FACEBOOK };
