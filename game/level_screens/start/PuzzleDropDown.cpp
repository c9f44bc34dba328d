/*
 * Shows the photo puzzle offer when the album is unlocked and the puzzle allows it, and on a tap
 * replaces the goal popup with the puzzle. Init decides the visibility each time it is called,
 * while the listener is added once at the start.
 */
#include "game/level_screens/start/PuzzleDropDown.h"

#include "game/data/CurrencyManager.h"
#include "game/data/tables/TablePhotoPuzzle.h"
#include "game/events/stages/photos/PhotoAlbumManager.h"
#include "game/events/stages/photos/PhotoPuzzleManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/ui/messages/TipText.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/UIConstants.h"

COMPONENT(PuzzleDropDown);

void PuzzleDropDown::OnStart() { btnPhotoPuzzle->AddListener({this, &PuzzleDropDown::OnClick}); }

void PuzzleDropDown::Init() {
  bool isShown = PhotoAlbum::PhotoAlbumManager::IsFeatureUnlocked() &&
                 EventPhotoPuzzle::PhotoPuzzleManager::CanShowPhotoPuzzleDropDown();
  node().SetActive(isShown);
  // The active photo is read only when the offer is shown. With 12 clovers of 20 the text is
  // 12/20.
  if (isShown)
    txtQuantity->SetText(std::to_string(CurrencyManager::GetClover()) + "/" +
                         std::to_string(EventPhotoPuzzle::PhotoPuzzleManager::ActivePhoto()->cloverRequired));
}

void PuzzleDropDown::OnClick() {
  const auto* level = GamePlay::GamePlayManager::Instance();
  // Inside a level the offer leads nowhere, so the goal popup stays.
  if (level && level->IsInGame()) return;
  // The time can run out while the popup is open, so it is checked again at the tap.
  if (PhotoAlbum::PhotoAlbumManager::GetRemainingTime() < 1)
    return TipText::Create(&btnPhotoPuzzle->node(), TipDirection::Up, "PhotoPuzzle/event_ended");
  PopupManager::Instance().ClosePopups(UIConstants::UILevelGoal);
  PopupManager::Instance().OpenPopup(UIConstants::UIPhotoPuzzle);
}
