/*
 * Buys outfits and puts them on, with char_type 0 meaning the waiter and any other value the
 * receptionist. The three buying methods check ownership and funds first and return false with
 * nothing changed. Otherwise they call Own, take the payment, send an event and call Count.
 * Receive does only Own and Count, as the store has taken the money.
 */
#include "game/progression/outfits/FashionPurchase.h"

#include <algorithm>
#include <cmath>

#include "game/core/device/GATrackingItemType.h"
#include "game/core/device/TrackEventName.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataFashion.h"
#include "game/data/DataManager.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableGlobal.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/goals/chapters/ChapterManager.h"

namespace Fashion {

static DataFashion& Saved() { return DataManager::Get().fashion; }

// Describes a payment for the analytics. isConverted is true only where gems make up for missing
// cards.
static AnalyticData Spent(const FashionData& outfit, TRACK_EVENT_NAME reason, bool isConverted) {
  return {{"change_type", ToText(reason)},
          {"location", GameAnalytics::GetTrackingLocation()},
          {"detail", outfit.id},
          {"is_convert", isConverted ? "1" : "0"},
          {"char_type", outfit.char_type == 0 ? "MainChar" : "Reception"}};
}

bool FashionPurchase::IsOwned() const {
  return IsWaiter() ? Saved().CheckIsOwnWaiter(outfit_.id) : Saved().CheckIsOwnReceptionist(outfit_.id);
}

void FashionPurchase::Own() const {
  IsWaiter() ? Saved().SetOwnWaiter(outfit_.id) : Saved().SetOwnReceptionist(outfit_.id);
}

// Ownership is not checked here, so the caller has to make sure of it.
void FashionPurchase::Wear() const {
  IsWaiter() ? Saved().SetCurrentWaiter(outfit_.id) : Saved().SetCurrentReceptionist(outfit_.id);
  GameAnalytics::TrackEvent(IsWaiter() ? "FashionUseWaiter" : "FashionUseReceptionist",
                            {{"item_id", outfit_.id}});
}

bool FashionPurchase::BuyWithGems() const {
  if (IsOwned() || CurrencyManager::GetGem() < outfit_.price_gem) return false;
  Own();
  CurrencyManager::CostGem(outfit_.price_gem, Spent(outfit_, TRACK_EVENT_NAME::SPENT_FASHSION, false),
                           GATrackingItemType::Fashion);
  Track("BuyGemSuccess");
  Count();
  return true;
}

bool FashionPurchase::BuyWithCards() const {
  if (IsOwned() || MissingCards() > 0) return false;
  Own();
  CurrencyManager::MinusFashionCard(outfit_.number_card,
                                    Spent(outfit_, TRACK_EVENT_NAME::SPENT_FASHSION, false));
  Track("BuyCardSuccess", false);
  Count();
  return true;
}

void FashionPurchase::Receive() const {
  Own();
  Count();
}

int FashionPurchase::MissingCards() const {
  // With more cards than needed the result is 0, not negative: a price of 30 with 50 cards in hand
  // is short of none.
  return std::max(outfit_.number_card - CurrencyManager::GetFashionCard(), 0);
}

int FashionPurchase::GemsForMissing() const {
  float cardsPerGem = TableGlobal::Get().exchange_gem_to_fashioncard;
  // A started gem counts as a whole one: 25 missing cards at 10 for a gem make 2.5, so 3 gems. The
  // lower bound of 0.01 keeps a rate of zero from dividing by zero.
  return static_cast<int>(std::ceil(static_cast<float>(MissingCards()) / std::max(cardsPerGem, 0.01f)));
}

bool FashionPurchase::BuyWithCardsAndGems() const {
  // Both amounts are fixed before anything is paid, because MissingCards reads the current balance
  // and would grow once cards are taken. For a price of 40 with 15 cards in hand, 25 are missing
  // and 15 are paid; at 10 cards for a gem, 3 gems cover the rest. With enough cards gems is 0 and
  // the full price is paid in cards.
  int gems = GemsForMissing(), cards = outfit_.number_card - MissingCards();
  if (IsOwned() || CurrencyManager::GetGem() < gems) return false;
  Own();
  AnalyticData data = Spent(outfit_, TRACK_EVENT_NAME::SPENT_FASHSION_CONVERT, true);
  CurrencyManager::MinusFashionCard(cards, data);
  CurrencyManager::CostGem(gems, data, GATrackingItemType::Fashion);
  Track("BuyCardSuccess", true);
  Count();
  return true;
}

void FashionPurchase::Count() const {
  // The total is asked for anew and set as the score, not added to it. Count therefore has to
  // follow Own, or the new outfit would not be in it.
  AchievementManager::SetScoreFashion(TableFashion::Get().GetTotalOwned());
  IsWaiter() ? ChapterManager::CountFashionOwnStyleMale(outfit_.id)
             : ChapterManager::CountFashionOwnStyleFemale(outfit_.id);
}

static std::string EventName(bool isWaiter, const std::string& what) {
  return (isWaiter ? "FashionWaiter" : "FashionReceptionist") + what;
}
void FashionPurchase::Track(const std::string& what) const {
  GameAnalytics::TrackEvent(EventName(IsWaiter(), what), {{"item_id", outfit_.id}});
}
// BuyWithCards and BuyWithCardsAndGems both send "BuyCardSuccess"; is_convert is what tells them
// apart.
void FashionPurchase::Track(const std::string& what, bool isConverted) const {
  GameAnalytics::TrackEvent(EventName(IsWaiter(), what),
                            {{"item_id", outfit_.id}, {"is_convert", isConverted ? "1" : "0"}});
}

}  // namespace Fashion
