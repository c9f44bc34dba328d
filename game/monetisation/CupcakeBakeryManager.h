#pragma once

// The bakery that makes cupcakes. It is not there yet.
class CupcakeBakeryManager {
 public:
  static void CheckPushNotification() {}
};
