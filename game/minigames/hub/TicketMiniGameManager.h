#pragma once

#include "game/data/GrowsBack.h"

// The tickets of the mini-games. Each game costs one; they come back one by one, by the device's clock, up to
// a maximum beyond which they can only be bought.
class TicketMiniGameManager {
 public:
  static const GrowsBack kTickets;

  static void Init() { isInit = true; }
  static void Update();  // gives back the tickets that are due; called by the game's tick

  static int GetHeart();
  static bool IsFull();
  static bool CanPlay();
  static void Minus();
  static void AddTicket(int num);  // all of them, above the maximum, too
  static void SetFullTicket();

  static DateTime GetTimeRecover();  // when the ticket now on its way set out
  static int GetTimeRecoverTimeLeft();
  static void SetRecoverTime();
  static void AddTimeRecover(int seconds);
  static void ResetRecoverTime();

  static int GetUnlimitTime();  // seconds for which games cost none
  static bool IsUnLimit() { return GetUnlimitTime() > 0; }

 private:
  static inline bool isInit = false;
};
