#pragma once

struct UpgradeData;

// Buys upgrades of a restaurant with the coins of its region. Coins that are missing may be paid for with
// gems.
class UpgradePurchase {
 public:
  UpgradePurchase(int restId, int regionId, int exchangeRate)
      : restId_(restId), regionId_(regionId), exchangeRate_(exchangeRate) {}

  // Gems that a level costs now, missing coins included; below 0 when these cannot be had for gems.
  int GemPrice(const UpgradeData& next) const;
  // Pays for the item's next level and brings it on its way. False, and nothing happens, when the player
  // cannot pay or has that level already.
  bool Buy(const UpgradeData& next) const;

 private:
  int restId_, regionId_, exchangeRate_;
};
