#pragma once

struct UpgradeData;
struct UpgradeModel;

// The newest level of an item between its purchase and its claim. Times are those of the device's clock.
class UpgradeDelivery {
 public:
  struct Price {
    int gems = 0, coins = 0;
  };

  // `level` is the row that was bought.
  UpgradeDelivery(int restId, const UpgradeData& level) : restId_(restId), level_(level) {}

  bool IsOnItsWay() const;
  int SecondsLeft() const;  // whole ones
  // What it costs to have it at once.
  Price FinishPrice() const;
  // Pays for that. False, and nothing happens, when the player cannot, or when it has arrived already.
  bool Finish(int regionId) const;
  // An advert was watched to its end.
  void WatchAdSuccess() const;
  // Begins to wait anew; for a lesson that talks while the player would lose what it is about.
  void StartOver() const;
  // Puts the level into the kitchen. False when the player has gone on to the next one.
  bool Claim() const;

  static int CalculateGemDeliveryCost(int totalSecs);
  // A clock that was set back would let the player wait for as long: no delivery takes longer than when it
  // was bought.
  static void FollowClock(int restId);

 private:
  UpgradeModel Saved() const;

  int restId_;
  const UpgradeData& level_;
};
