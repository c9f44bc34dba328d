/*
 * Names the sources of a balance change as text constants, each spelled like its identifier. Being
 * text already, they need no conversion such as ToText does for TRACK_EVENT_NAME.
 */
#pragma once

// Where a change of a balance came from, as analytics names it.
struct GATrackingItemType {
  static constexpr const char* IAP = "IAP";
  static constexpr const char* ADS = "ADS";
  static constexpr const char* REWARD = "REWARD";
  static constexpr const char* Other = "Other";
  static constexpr const char* CHAT = "CHAT";
  static constexpr const char* GAME_PLAY = "GAME_PLAY";
  // A constant apart from TRACK_EVENT_NAME::BUY_BOOST: renaming one leaves the other as it is.
  static constexpr const char* BUY_BOOST = "BUY_BOOST";
  static constexpr const char* MiniGame = "MiniGame";
  static constexpr const char* Upgrade = "Upgrade";
  static constexpr const char* Event = "Event";
  static constexpr const char* Fashion = "Fashion";
  static constexpr const char* MiniShop = "MiniShop";
  static constexpr const char* Convert = "Convert";
};
