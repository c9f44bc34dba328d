/*
 * Puts two buttons on the map, one for the puzzle of the active photo and one for the album. The
 * overrides answer from the managers and the saved data and keep no state of their own. So a
 * Refresh is enough to bring a button up to date, and the subscribed events ask for one when time,
 * clovers or the album's news may have changed.
 */
#include "game/events/stages/photos/PhotoButtons.h"

#include "game/core/EventManager.h"
#include "game/data/DataManager.h"
#include "game/data/DataPhotoAlbum.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/events/stages/photos/PhotoAlbumController.h"
#include "game/events/stages/photos/PhotoAlbumManager.h"
#include "game/events/stages/photos/PhotoPuzzleManager.h"
#include "game/events/stages/photos/UIPhotoPuzzle.h"
#include "game/ui/popups/Popups.h"

namespace EventPhotoPuzzle {

COMPONENT(PhotoPuzzleButton);

using PhotoAlbum::PhotoAlbumManager;

void PhotoPuzzleButton::OnCreate() {
  SingletonOnce::OnCreate();
  EventManager::Subscribe(this, &PhotoPuzzleButton::OnTimeExtended);
  EventManager::Subscribe(this, &PhotoPuzzleButton::OnCloverChanged);
}

bool PhotoPuzzleButton::CanShow() {
  return PhotoAlbumManager::IsFeatureUnlocked() && PhotoPuzzleManager::ActivePhoto();
}

int PhotoPuzzleButton::SecondsLeft() { return PhotoAlbumManager::GetRemainingTime(); }

bool PhotoPuzzleButton::HasNews() {
  // Dereferences the active photo, so one has to exist: the same condition that CanShow sets.
  return PhotoPuzzleManager::HasEnoughCloverToOpenPiece(*PhotoPuzzleManager::ActivePhoto());
}

void PhotoPuzzleButton::Open() {
  Popups::Open<UIPhotoPuzzle>();
  GameAnalytics::TrackEvent("PUZZLE_CLICK_BTN_MAP");
}

}  // namespace EventPhotoPuzzle

namespace PhotoAlbum {

COMPONENT(PhotoAlbumButton);

void PhotoAlbumButton::OnCreate() {
  MapButton::OnCreate();
  // Closing the album ends its news, so the red dot has to be worked out again then.
  EventManager::Subscribe(this, &PhotoAlbumButton::OnAlbumClosed);
}
bool PhotoAlbumButton::CanShow() { return PhotoAlbumManager::IsFeatureUnlocked(); }
bool PhotoAlbumButton::HasNews() { return PhotoAlbumManager::CanShowNotiIcon(); }

void PhotoAlbumButton::Open() {
  // Whoever has passed over the lesson begins here.
  if (DataManager::Get().photo.ActivePhotoId() == 0)
    PhotoAlbumManager::OnClickTutorial();
  else
    Popups::Open<PhotoAlbumController>();
  GameAnalytics::TrackEvent("ALBUM_CLICK_BTN_MAP");
}

}  // namespace PhotoAlbum
