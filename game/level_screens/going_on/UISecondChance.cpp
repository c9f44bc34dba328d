/*
 * Forgives what has just ended the level and lets it go on. The reason is read from
 * GamePlayManager at the start and chooses both the text and, in Grant, which events are fired and
 * whether guests come back.
 */
#include "game/level_screens/going_on/UISecondChance.h"

#include "game/core/EventManager.h"
#include "game/core/events/LevelEvents.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/tables/TableGlobal.h"
#include "game/gameplay/GamePlayDataManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/customers/CustomerManager.h"
#include "game/level_screens/hud/UiTopbarGameplay.h"

COMPONENT_AS(GamePlay::UISecondChance, UISecondChance);

namespace GamePlay {

void UISecondChance::OnStart() {
  ContinueOffer::OnStart();
  // Kept here because GoOn resets the level's own.
  preState = GamePlayManager::previousState;
  // The number of the state is part of the term, so renumbering GamePreviousState would change the
  // texts.
  I18nExtension::SetTextI18n(txtContentReward.Get(),
                             "SecondChance/txt_content_nsc_" + std::to_string(static_cast<int>(preState)));
}

ContinueOffer::Terms UISecondChance::GetTerms() const {
  return {Global().priceNSC, "BUY_NSC", {BoostType::NSC}};
}

void UISecondChance::CalmGuests() {
  if (!CustomerManager::Instance()) return;
  for (CustomerController* guest : CustomerManager::Instance()->GetListCusOrder())
    guest->bubble->OnUsingCupcake(false);
}

void UISecondChance::FreezeGuests() {
  // Unlike a pudding tapped by the player, this one comes without its animation.
  GamePlayManager::showAnimPudding = false;
  GamePlayManager::Instance()->UsingPudding();
  if (UiTopbarGameplay::Instance()) UiTopbarGameplay::Instance()->UsingPudding();
}

void UISecondChance::Grant() {
  GamePlayManager& level = *GamePlayManager::Instance();
  EventManager::Fire(BuyNSC{});
  level.UnPause();
  // The count is compared before it is raised: at 0 the guests are calmed, from the second time on
  // they are frozen.
  if (GamePlayManager::countTimeNSC++ == 0)
    CalmGuests();
  else
    FreezeGuests();
  GamePlayManager::ResetFinishCountTime();
  if (preState == GamePreviousState::Burn) EventManager::Fire(BuyNSCBurntCase{});
  if (preState == GamePreviousState::Trash) EventManager::Fire(BuyNSCTrashCase{});
  // Guests who have left come back, unless it was their leaving that is forgiven.
  if ((preState == GamePreviousState::Burn || preState == GamePreviousState::Trash) && level.cusMiss > 0) {
    GamePlayDataManager::Instance().OnBuyNSC();
    // With 2 guests missed, 2 come back.
    level.AddCusBySecondChance(level.cusMiss, true);
  }
  GoOn();
}

}  // namespace GamePlay
