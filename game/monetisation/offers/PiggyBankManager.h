#pragma once

#include "engine/object/Action.h"
#include "game/data/OfPlayer.h"

struct PiggyBankData;

// The piggy bank: won levels put gems in, and money opens it. Once full it waits for some days; then it goes,
// and comes back empty with the next restaurant or after a while.
class PiggyBankManager {
 public:
  static inline int addedValue = 0;   // by the last won level
  static inline int cachedScore = 0;  // not yet shown on the map
  OF_PLAYER(addedValue, cachedScore);

  static const PiggyBankData* GetCurrentPackData();  // or none
  static bool IsUnLock();
  static bool IsFull();
  static int GetCurrentAmount();
  static int GetNumber();  // of this one, which tells it from those before
  // By how much the gems in it are cheaper now, in percent: the full one by what its table says.
  static int GetSale();
  static int GetTimeRemaining();  // seconds until the full one goes; -1 before it is full
  // Whether it is there. One whose time is over goes here, with its gems.
  static bool CanShowPiggyBankButton();

  static void AddAmount(bool hardLevel);
  // It was opened: the next one may hold more.
  static void OnBuy();

  static void CheckPushNotification();
  static Action<> CanAutoPiggyBankPopup();
};
