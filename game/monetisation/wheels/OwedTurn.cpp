/*
 * Keeps one drawn turn as JSON in the saved common data, so that price and prize outlive the
 * screen. PrizeWheel saves it when the wheel starts and settles it when the wheel has stopped; if
 * that never happened, SettleOnArrival settles it on the map and shows the prize.
 */
#include "game/monetisation/wheels/OwedTurn.h"

#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/SavedText.h"
#include "game/map/AutoPopup.h"
#include "game/monetisation/wheels/SpinController.h"
#include "game/monetisation/wheels/UISpinWheel.h"
#include "game/ui/rewards/Rewards.h"

static constexpr const char* kSaved = "spin_owed";

static DataCommon& Saved() { return DataManager::Get().common; }

void OwedTurn::Save() const { Saved().SetString(kSaved, ToJson(*this).Write()); }

std::vector<GameRewardItem> OwedTurn::Settle() {
  std::string text = Saved().GetString(kSaved);
  if (text.empty()) return {};
  // Cleared before anything is paid, so a second call finds no text and neither charges nor gives
  // again.
  Saved().SetString(kSaved, "");
  auto turn = ReadGiven<OwedTurn>(text, "a turn of a wheel : ");
  AnalyticData analytic{{"change_type", "SPIN_WHEEL"}};
  if (turn.wheel == PaidWheel::Coins) {
    SpinManager::Charge(turn.price, turn.restId);
    analytic["location"] = "Map";
  } else {
    auto type = turn.wheel == PaidWheel::Gold ? SpinWheelType::Gold : SpinWheelType::Silver;
    UISpinWheel::Charge(type, turn.price);
    analytic["spin_type"] = UISpinWheel::NameOf(type);
  }
  GameUtils::SaveListGameRewardItem(turn.prize, false, analytic);
  return turn.prize;
}

static Action<> SettleOnArrival() {
  // An open wheel settles its own turn in GivePrize; doing it here would pay out before it has
  // stopped.
  if (UISpinWheel::Instance() || SpinController::Instance()) return {};  // it still turns
  auto prize = OwedTurn::Settle();
  return prize.empty() ? Action<>() : Action<>([prize] { Rewards::Show(prize); });
}
MAP_ARRIVAL(AutoPopup::WheelPrize, SettleOnArrival);
