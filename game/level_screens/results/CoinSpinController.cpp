/*
 * Swings the needle between maxAngle and its negative and passes the factor of the field under it
 * to the win popup. The tween drives Turn, which asks FieldAt for the field and does more than
 * rotate only when that changes.
 */
#include "game/level_screens/results/CoinSpinController.h"

#include <fmt/format.h>

#include "game/data/tables/TableGlobal.h"
#include "game/level_screens/results/UIGameWin.h"

COMPONENT(CoinSpinController);

static const std::vector<float>& Factors() { return TableGlobal::Get().doubleCoinAdsValue; }

void CoinSpinController::OnEnable() {
  // A living tween is left alone, and with fewer than five factors the needle stays still, since
  // FieldAt gives indexes up to 4.
  if (sequence_.IsAlive() || Factors().size() < kFields) return;
  for (size_t i = 0; i < textRewards.size(); ++i) textRewards[i]->SetText(fmt::format("x{}", Factors()[i]));
  Turn(maxAngle);
  sequence_ = Tween::Value(this, maxAngle, -maxAngle, timeMove, [this](float angle) { Turn(angle); })
                  .SetEase(Ease::Linear)
                  .SetLoops(-1, true)
                  .UseRealTime();
}

// The bounds are those of the drawing.
int CoinSpinController::FieldAt(float angle) {
  // Fields count from the positive end: 20 degrees gives 0, 10 gives 1, 0 gives 2, -20 gives 4.
  if (-23 < angle && angle < -14.4f) return 4;
  if (-14.4f < angle && angle < -4.7f) return 3;
  if (-4.7f < angle && angle < 4.7f) return 2;
  if (4.7f < angle && angle < 14.7f) return 1;
  return 0;
}

void CoinSpinController::Turn(float angle) {
  arrow->SetRotation({0, 0, angle});
  int field = FieldAt(angle);
  if (field == currentIndexReward) return;
  currentIndexReward = field;
  for (size_t i = 0; i < lineFlare.size(); ++i) lineFlare[i]->SetActive(static_cast<int>(i) == field);
  if (auto* popup = node().GetInParents<UIGameWin>())
    popup->SetTextCoinAds(Factors()[static_cast<size_t>(field)]);
}
