#pragma once

#include "engine/object/Action.h"
#include "game/data/OfPlayer.h"

struct PhotoData;

namespace PhotoAlbum {

// The album of photos, and when each of them is uncovered: one after another, for a while each.
class PhotoAlbumManager {
 public:
  static inline bool canShowNotiIcon = true;  // until the album was closed in this run of the game
  OF_PLAYER(canShowNotiIcon);
  static constexpr const char* PHOTO_ALBUM_TUTORIAL_KEY = "photo_album";

  static bool IsFeatureUnlocked();
  static bool IsDropdownUnlocked();
  static bool CanShowNotiIcon() { return canShowNotiIcon; }

  // Seconds; below 1 it is over.
  static int GetRemainingTime(const PhotoData& data);
  static int GetRemainingTime();  // of the active photo
  static bool CanShowNextEvent(const PhotoData& data);
  static bool IsPhotoRevealed(const PhotoData& data);
  static int GetGemNeededToActivatePhoto();
  static int GetActivePhotoPage();

  static void OnClickTutorial();
  static void SetFirstPhotoData(int photoId);
  static Action<> CanAutoShowNextPhotoEvent();
  static Action<> CanAutoShowTimeBundle();
  static Action<> CanAutoShowPhotoAlbumTutorial(Action<> nextAction);

  // The time bundle that was paid for. If it comes late and the photo is complete, the next one gets it.
  static void AddPaidTime();

  // Another while for a photo whose time is over, for gems. False: the player has not enough of them, and is
  // offered some.
  static bool Reactivate(int photoId);
  // Says that another photo has to end first. False: it has.
  static bool TellIfRunning();
  static void ShowNoInternetPopup();

  static void OnPopupClosed();
  static void SetKeyFirstTimeOpenPopup();
};

}  // namespace PhotoAlbum
