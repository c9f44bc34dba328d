#pragma once

// How the player came by something; it names the analytics event.
enum class CURRENCY_CHANGE_TYPE { EARN, PURCHASE, CONVERT_CARD };
