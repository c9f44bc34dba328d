#pragma once

#include <functional>
#include <vector>

#include "engine/canvas/Button.h"
#include "engine/canvas/Text.h"
#include "game/monetisation/store/Purchase.h"
#include "game/monetisation/wheels/LoyaltyTagIAP.h"
#include "game/ui/popups/UIPopup.h"
#include "game/ui/rewards/RewardItem.h"
#include "game/ui/widgets/Countdown.h"

struct IAPData;

enum class NeedsStore { No, Yes };

// What an offer shows by itself when the player arrives on the map. Only the first of a visit does: the next
// ones keep to their buttons, or come another time.
Action<> OneOfAVisit(Action<> open, NeedsStore needsStore = NeedsStore::Yes);

// A pack that is sold for a while: what is in it, how long still, what it costs and cost before.
class OfferPopup : public UIPopup {
 public:
  Ref<Button> btnBuy;
  Ref<Text> txtSale, txtPrice, txtPriceOld;
  Ref<Countdown> timeLeft;
  Ref<Node> rewardRoot;
  Ref<RewardItem> rewardItem;  // the template of a cell
  Ref<LoyaltyTagIAP> loyaltyTag;

  void InitEvents() override;
  FIELDS(OfferPopup, btnBuy, txtSale, txtPrice, txtPriceOld, timeLeft, rewardRoot, rewardItem, loyaltyTag)

 protected:
  virtual void OnClickBtnBuy() = 0;
  virtual std::string OldPrice(const IAPData& product, int sale) const;
  void ShowProduct(const std::string& productId, int sale);
  void ShowRewards(const std::vector<GameRewardItem>& rewards);
  // The time goes when it is over; the popup stays.
  void ShowTime(std::function<int()> secondsLeft);
  // Sells it, and closes once the player has seen the rewards.
  void Sell(PurchaseData product);

 private:
  void UpdatePrice();

  std::string productId_;
  int sale_ = 0;
};
