#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/draw/Sprite.h"
#include "engine/object/Action.h"

namespace EventPhotoPuzzle {

struct PhotoModel;
struct RewardStage;

// Photos that are uncovered piece by piece, with clovers from won levels of the newest restaurant. What is
// not spent on a photo stays for the next.
class PhotoPuzzleManager {
 public:
  static const PhotoModel* GetPhotoPuzzleModelById(int photoId);
  static const PhotoModel* ActivePhoto();  // none before the first one has begun
  static int GetCloverAddAmount();         // by a level; twice as many while they are doubled
  static std::vector<int> GetRevealedPiecesByPhotoId(int photoId);
  static bool HasEnoughCloverToOpenPiece(const PhotoModel& photo);
  // It is the active photo, and there are clovers for another piece: they can be spent after its end, too.
  static bool CanReveal(int photoId);
  static bool CanShowPhotoPuzzleDropDown();  // the level that was played gives clovers
  static void SetEventEnded();

  // Pays for a piece of the active photo. With it the player gets the gift that it leads to; of a photo that
  // is complete now the time is over. Gives that gift's number, or -1.
  static int RevealPiece(int pieceId);

  // The picture at an address: at once from the device, or when it has come. The action is not called when it
  // can't be fetched.
  static void LoadPhotoPuzzleImage(const std::string& url, Action<SpritePtr> onLoaded);
  // Fetches the pictures that are not on the device yet, one after another.
  static void DownloadPhotoAlbum();

 private:
  static int TakeStage(const PhotoModel& photo);
};

}  // namespace EventPhotoPuzzle
