#pragma once

#include <vector>

#include "engine/canvas/Text.h"
#include "game/core/events/BalanceEvents.h"
#include "game/data/BoostType.h"
#include "game/ui/popups/UIPopup.h"

struct TableGlobal;

namespace GamePlay {

// The base of the offers to go on with a level that is about to be lost: for gems, for a booster, and some
// for an advert. Closing it loses the level. There is no other way out, so that the level never stays paused.
class ContinueOffer : public UIPopup {
 public:
  Ref<Text> txtPrice, txtNumBoost;
  Ref<Text> txtReward;  // what gems bring; its term takes the amounts
  OptionalRef<Text> txtAdvert;
  Ref<Button> btnBuy, btnUse;
  OptionalRef<Button> btnAds;
  int numGemNeeded = 0;

  void OnStart() override;
  void OnShow() override;
  void OnClickBtnOutSide() override {}
  void OnClickBtnClose() override;

  FIELDS(ContinueOffer, txtPrice, txtNumBoost, txtReward, txtAdvert, btnBuy, btnUse, btnAds)

 protected:
  struct Terms {
    int price;
    const char* changeType;
    std::vector<BoostType> boosters;  // what it stands for; one of them alone can also be paid with
  };
  struct Advert {
    const char* place = "";
    const char* clickEvent = "";
  };
  virtual Terms GetTerms() const = 0;
  virtual void Grant() = 0;
  virtual Advert GetAdvert() const { return {}; }
  virtual void OnAdvertWatched() {}

  static const TableGlobal& Global();
  void GrantTime(int seconds);
  void GrantCustomers(int count);
  void GrantBoth(int seconds, int customers);
  void CountUse() const;
  void ShowAmounts();
  void GoOn();

 private:
  void OnClickBtnBuy();
  void OnClickBtnUse();
  void OnClickBtnAds();
  Routine AfterAdvert();
  void ShowPayment();  // with a booster if there is one, else with gems
  void OnBoostChange(BoostChangeEvent) { ShowPayment(); }
  bool isPaid_ = false;  // a second tap before it has closed buys nothing
};

}  // namespace GamePlay
