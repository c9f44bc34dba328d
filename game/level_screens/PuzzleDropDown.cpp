/*
 * Shows the way from a level's screens to the photo puzzle, with the clovers owned and needed.
 * Init decides whether it is seen and writes the amounts; a tap opens the puzzle unless a level is
 * running or the event is over.
 */
#include "game/level_screens/PuzzleDropDown.h"

#include "game/data/CurrencyManager.h"
#include "game/data/DataManager.h"
#include "game/data/DataPhotoAlbum.h"
#include "game/data/tables/TableManager.h"
#include "game/data/tables/TablePhotoPuzzle.h"
#include "game/events/stages/PhotoAlbumManager.h"
#include "game/events/stages/PhotoPuzzleManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/ui/PopupManager.h"
#include "game/ui/TipText.h"
#include "game/ui/UIConstants.h"

COMPONENT(PuzzleDropDown);

void PuzzleDropDown::OnStart() { btnPhotoPuzzle->AddListener({this, &PuzzleDropDown::OnClick}); }

// Takes the first entry for the active photo, or 0 if the table has none for it.
static int CloversNeeded() {
  int active = DataManager::Get().photo.ActivePhotoId();
  for (const auto& photo : TableManager::Instance().tablePhotoPuzzle->configs)
    if (photo.photoId == active) return photo.cloverRequired;
  return 0;
}

void PuzzleDropDown::Init() {
  bool isShown = PhotoAlbum::PhotoAlbumManager::IsFeatureUnlocked() &&
                 EventPhotoPuzzle::PhotoPuzzleManager::CanShowPhotoPuzzleDropDown();
  node().SetActive(isShown);
  // Reads like "7/20": 7 clovers owned, 20 needed.
  if (isShown)
    txtQuantity->SetText(std::to_string(CurrencyManager::GetClover()) + "/" +
                         std::to_string(CloversNeeded()));
}

void PuzzleDropDown::OnClick() {
  // There may be no level at all; then the tap counts.
  const auto* level = GamePlay::GamePlayManager::Instance();
  if (level && level->IsInGame()) return;
  if (PhotoAlbum::PhotoAlbumManager::GetRemainingTime() < 1)
    return TipText::Create(&btnPhotoPuzzle->node(), TipDirection::Up, "PhotoPuzzle/event_ended");
  // The level's goal popup makes room before the puzzle opens.
  PopupManager::Instance().ClosePopups(UIConstants::UILevelGoal);
  PopupManager::Instance().OpenPopup(UIConstants::UIPhotoPuzzle);
}
