#pragma once

// The sale of packs of gems in which a third one is free: once for each pack while a popup of the server says
// so.
class IAPSale {
 public:
  static bool IsOn(int packId);
  static int Count(int packId);  // bought toward the free one
  // Whether a free one was given and not shown yet.
  static bool TakeFreePack(int packId);
};
