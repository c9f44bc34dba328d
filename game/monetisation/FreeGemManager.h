#pragma once

// The free gems of the shop. There are none yet.
class FreeGemManager {
 public:
  static void CheckPushNotification() {}
  static bool CanShowShopNotiIcon() { return false; }
};
