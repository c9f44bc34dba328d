/*
 * Shows the points for winning a level and opens the pass when tapped. Init sets both visibility
 * and points, and has to be called again when the level changes.
 */
#include "game/events/stages/ticket/GoldenTicketDropdown.h"

#include "game/events/stages/ticket/GoldenTicketManager.h"
#include "game/events/stages/ticket/UIGoldenTicket.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/ui/messages/TipText.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/popups/UIConstants.h"

namespace GoldenTicket {

COMPONENT(GoldenTicketDropdown);

void GoldenTicketDropdown::OnCreate() {
  Present(GetComponent<Button>()).AddListener({this, &GoldenTicketDropdown::OnClick});
}

void GoldenTicketDropdown::Init(bool isHardLevel) {
  node().SetActive(GoldenTicketManager::CanShowDropDownOnLevelGoal());
  txtPoints->SetText("+" + std::to_string(GoldenTicketManager::GetScorePerLoss(isHardLevel)));
}

void GoldenTicketDropdown::OnClick() {
  const auto* level = GamePlay::GamePlayManager::Instance();
  if (level && level->IsInGame()) return;
  // The event may have ended since Init made this visible, so the time is asked again at the tap.
  if (!GoldenTicketManager::HasTimeEvent())
    return TipText::Create(&node(), TipDirection::Up, "GoldenTicket/event_ended");
  // The level goal is closed first, so that the pass does not open on top of it.
  PopupManager::Instance().ClosePopups(UIConstants::UILevelGoal);
  Popups::Open<UIGoldenTicket>();
}

}  // namespace GoldenTicket
