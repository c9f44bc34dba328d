#pragma once

// The gems that the shop gives away every few hours. The time runs on the trusted clock.
class FreeGemManager {
 public:
  static int GetTimeLeft();  // seconds; -1 if none were taken yet
  static bool CanShowShopNotiIcon() { return GetTimeLeft() < 1; }
  // Hands them out and shows them.
  static void Claim();
  static void CheckPushNotification();
};
