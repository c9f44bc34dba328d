/*
 * Gives the sound clips and the two saved volumes fixed names, and reads and writes those volumes.
 * The getters go to the settings store on each call, so a player of sounds has to ask again to
 * notice a new volume.
 */
#pragma once

#include "game/core/OfDevice.h"

// The names of the clips, and the player's two volumes.
class AudioConstant {
 public:
  // The volumes are saved under these texts. Changing one leaves the stored value behind, and the
  // player is back at the default.
  static constexpr const char* KeySound = "KeySoundNew";
  static constexpr const char* KeyMusic = "KeyMusicNew";
  // Registers both keys as not ending at sign-out, so OfDevice::Has is true for them and
  // HasUntilSignOut is false. It names the two constants and therefore stands behind them.
  OF_DEVICE(KeySound, KeyMusic);

  // The text and not the constant's name identifies a clip, so it has to match the clip's name
  // exactly.
  static constexpr const char* Bg_Map = "Bg_Map";
  static constexpr const char* Bg_Gameplay = "Bg_Gameplay";
  static constexpr const char* Sound_Button = "Sound_Button";
  static constexpr const char* Sound_Coin = "Sound_Coin";
  static constexpr const char* Game_Win = "Game_Win";
  static constexpr const char* Game_Lose = "Game_Lose";
  static constexpr const char* Open_Popup = "Open_Popup";
  static constexpr const char* Close_Popup = "Close_Popup";
  static constexpr const char* Bubble_Food = "Bubble_Food";
  static constexpr const char* Fire_Work = "Fire_Work";
  static constexpr const char* Open_Gift = "Open_Gift";
  static constexpr const char* Room_Clean = "Room_Clean";
  static constexpr const char* Collect_Coin = "Collect_Coin";
  static constexpr const char* Second_Chance = "Second_Chance";
  static constexpr const char* No_Room = "No_Room";
  static constexpr const char* Cook_Done = "Cook_Done";
  static constexpr const char* Clean_Done = "Clean_Done";
  static constexpr const char* Car = "Car";
  static constexpr const char* Open_Small_Gift = "Open_Small_Gift";
  static constexpr const char* Click_Wrong = "Click_Wrong";
  static constexpr const char* Mini_Game_Win = "Mini_Game_Win";
  static constexpr const char* Tube_Resolved = "Tube_Resolved";
  // The text has no underscore, unlike the constant, so one cannot be derived from the other.
  static constexpr const char* Spin_Wheel = "SpinWheel";
  // Lower-case texts such as combo3 stand beside capitalised ones such as Click_Boost. Text
  // comparison heeds case, so do not even them out.
  static constexpr const char* Combo3 = "combo3";
  static constexpr const char* Combo4 = "combo4";
  static constexpr const char* Combo5 = "combo5";
  static constexpr const char* TapTopping = "topping_touch";
  static constexpr const char* Loading = "loading";
  // Not the same clip name as Fire_Work above; CollectCoinWin and Collect_Coin differ in the same
  // way.
  static constexpr const char* FireWorkWin = "fire_work_win";
  static constexpr const char* CollectCoinWin = "collect_coin_win";
  static constexpr const char* CollectDish = "collect_dish";
  static constexpr const char* CollectSmile = "collect_smile";
  static constexpr const char* Click_Boost = "Click_Boost";
  static constexpr const char* Using_Boost_Gp = "Using_Boost_Gp";
  static constexpr const char* Open_Lock = "Open_Lock";
  static constexpr const char* Count_Down = "Count_Down";
  static constexpr const char* Coin_Falling = "Coin_Falling";
  static constexpr const char* Confetti = "confetti";
  static constexpr const char* RankUp = "rank_up";
  static constexpr const char* ServeDish = "serve_dish";
  static constexpr const char* MiniGameFound = "minigame_found";
  static constexpr const char* CardTurn = "card_turn";

  static float GetSoundVolume();
  static float GetMusicVolume();
  static void SetSoundVolume(float value);  // 0..1; what plays is not changed
  static void SetMusicVolume(float value);
};
