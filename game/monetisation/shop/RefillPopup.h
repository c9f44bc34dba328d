#pragma once

#include "engine/canvas/Text.h"
#include "game/core/device/AnalyticData.h"
#include "game/data/GrowsBack.h"
#include "game/ui/popups/UIPopup.h"

// More of something that grows back, for gems or for a video. None is for sale while there is no room for it,
// or while playing costs none.
struct Refill {
  const GrowsBack& grows;
  Action<int> give;  // whatever has ended while a video was watched
  int price;
  int perPurchase, perVideo;  // 0: not for sale
  const char* video;          // the advert's place
  AnalyticData about;
  const char* videoClick = nullptr;  // the analytics' name for a tap that asks for it, if it has one
  // What the popup says; the first two may name the {[TIME]} until the next one, and until they cost again.
  const char* soon = "buy_heart_content";
  const char* unlimited = "buy_heart_unlimited";
  const char* full = "buy_heart_full";

  bool IsWanted() const { return !grows.IsFull() && grows.UnlimitedSeconds() < 1; }
  int ForGems() const { return IsWanted() ? std::min(perPurchase, grows.Room()) : 0; }
  int ForVideo() const { return IsWanted() ? perVideo : 0; }
  // Pays with gems; false, and nothing happens, when they are too few or there is nothing to buy.
  bool Buy() const;
};

// Sells lives or tickets; each button says how many it brings.
class RefillPopup : public UIPopup {
 public:
  Ref<Button> btnBuy, btnWatch;
  Ref<Text> txtMessage, txtCost, txtNumBuy, txtNumWatch;

  void InitEvents() override;
  void OnShow() override;

  FIELDS(RefillPopup, btnBuy, btnWatch, txtMessage, txtCost, txtNumBuy, txtNumWatch)

 protected:
  virtual Refill GetRefill() const = 0;
  virtual void ShowState();  // asked each second

 private:
  void OnClickBtnBuy();
  void OnClickBtnWatch();
};
