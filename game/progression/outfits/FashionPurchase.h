#pragma once

#include <string>

#include "game/data/tables/TableFashion.h"

namespace Fashion {

// Buys and puts on an outfit for the character that it dresses. What is paid and what is owned are saved in
// one frame.
class FashionPurchase {
 public:
  explicit FashionPurchase(FashionData outfit) : outfit_(std::move(outfit)) {}

  bool IsOwned() const;
  bool BuyWithGems() const;   // false with too few of them, or for an outfit that is owned
  bool BuyWithCards() const;  // the same
  void Receive() const;       // it was paid for in the store
  void Wear() const;

  // The cards that the player is short of, and the gems that make up for them.
  int MissingCards() const;
  int GemsForMissing() const;
  // Pays with all cards there are, and gems for the rest.
  bool BuyWithCardsAndGems() const;

  // Sends "Fashion", the character, and what happened, as in "FashionWaiterBuyGemClick".
  void Track(const std::string& what, bool isConverted) const;
  void Track(const std::string& what) const;

 private:
  bool IsWaiter() const { return outfit_.char_type == 0; }
  void Own() const;
  void Count() const;

  FashionData outfit_;
};

}  // namespace Fashion
