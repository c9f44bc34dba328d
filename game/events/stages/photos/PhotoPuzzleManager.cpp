/*
 * Holds the rules of the photo puzzle: which photo is active, when clovers pay for a piece, which
 * gift the count of pieces brings and where pictures come from. Photos are rows of
 * TablePhotoPuzzle and progress lies in the saved DataPhotoAlbum, so the functions here keep no
 * state. RevealPiece pays, saves the piece and its count, and then lets TakeStage judge by the new
 * count. Loading on demand and fetching ahead share one folder, so each finds what the other has
 * stored.
 */
#include "game/events/stages/photos/PhotoPuzzleManager.h"

#include <algorithm>

#include "engine/data/Files.h"
#include "game/core/Md5Utils.h"
#include "game/core/download/DownloadManager.h"
#include "game/core/download/WebPicture.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataManager.h"
#include "game/data/DataPhotoAlbum.h"
#include "game/data/GameUtils.h"
#include "game/data/SavedText.h"
#include "game/data/Whereabouts.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TablePhotoPuzzle.h"
#include "game/events/stages/photos/PhotoAlbumManager.h"

namespace EventPhotoPuzzle {

static constexpr const char* kFolder = "photo_album";

static DataPhotoAlbum& Saved() { return DataManager::Get().photo; }

const PhotoModel* PhotoPuzzleManager::GetPhotoPuzzleModelById(int photoId) {
  const auto& photos = TablePhotoPuzzle::Get().configs;
  auto found = std::ranges::find(photos, photoId, &PhotoModel::photoId);
  // Points into the table, which stays the owner; null when no row has the id.
  return found == photos.end() ? nullptr : &*found;
}

const PhotoModel* PhotoPuzzleManager::ActivePhoto() {
  return GetPhotoPuzzleModelById(Saved().ActivePhotoId());
}
int PhotoPuzzleManager::GetCloverAddAmount() {
  // A table value of 5 gives 10 while DoubleClover is 1, and 5 at any other value.
  return TablePhotoPuzzle::Get().cloverAdded * (Saved().DoubleClover() == 1 ? 2 : 1);
}
std::vector<int> PhotoPuzzleManager::GetRevealedPiecesByPhotoId(int photoId) {
  return ReadNumbers(Saved().GetPhotoDataById(photoId).rp);
}
bool PhotoPuzzleManager::HasEnoughCloverToOpenPiece(const PhotoModel& photo) {
  return CurrencyManager::GetClover() >= photo.cloverRequired;
}
bool PhotoPuzzleManager::CanReveal(int photoId) {
  const PhotoModel* photo = ActivePhoto();
  return photo && photo->photoId == photoId && HasEnoughCloverToOpenPiece(*photo) &&
         !PhotoAlbum::PhotoAlbumManager::IsPhotoRevealed(Saved().GetPhotoDataById(photoId));
}

bool PhotoPuzzleManager::CanShowPhotoPuzzleDropDown() {
  using GamePlay::Whereabouts;
  // The level has to lie in the newest region and restaurant, and the photo's time has to be
  // running. CanReveal asks for no time, so clovers can be spent longer than they are earned.
  return Whereabouts::currentRegion == GameUtils::GetNewestRegionId() &&
         Whereabouts::currentRes == GameUtils::GetNewestRestId() && ActivePhoto() &&
         PhotoAlbum::PhotoAlbumManager::GetRemainingTime() > 0;
}

void PhotoPuzzleManager::SetEventEnded() { Saved().SetEventEnded(Saved().ActivePhotoId()); }

// --- pieces and their gifts

int PhotoPuzzleManager::RevealPiece(int pieceId) {
  const PhotoModel* photo = ActivePhoto();
  // Refused before anything is paid or saved.
  if (!photo || !HasEnoughCloverToOpenPiece(*photo)) return -1;
  CurrencyManager::SubtractClover(photo->cloverRequired);
  Saved().AddToRevealedPiecesList(photo->photoId, pieceId);
  // The count is kept beside the list of pieces and has to grow before TakeStage, which goes by
  // rpc and not by the list.
  Saved().AddPhotoPieceCount(photo->photoId, 1);
  return TakeStage(*photo);
}

int PhotoPuzzleManager::TakeStage(const PhotoModel& photo) {
  // A copy, read after the new piece was saved. Its cls stays the old step, also after
  // SetClaimStep below.
  PhotoData data = Saved().GetPhotoDataById(photo.photoId);
  if (data.rpc == TablePhotoPuzzle::Get().defaultPieces) {
    // A photo that is completed after its time has run out needs no ending.
    if (PhotoAlbum::PhotoAlbumManager::GetRemainingTime() > 0) SetEventEnded();
    Saved().SetLastTimeShow(photo.photoId, 1);
    GameAnalytics::TrackEvent("PUZZLE_OPEN_FULL_PHOTO");
  }
  // cls is the index of the next stage, so it is checked against the size before it is used. With
  // cls 1, pointRequired 6 at index 1 and rpc 6, the gift at index 1 is given, 2 is saved and 1 is
  // returned; with rpc 5 the result is -1. One call gives one stage at most.
  bool isReached = data.cls < static_cast<int>(photo.rewardStages.size()) &&
                   data.rpc >= photo.rewardStages[data.cls].pointRequired;
  if (!isReached) return -1;
  Saved().SetClaimStep(photo.photoId, data.cls + 1);
  GameUtils::SaveListGameRewardItem(photo.rewardStages[data.cls].rewards, false,
                                    {{"claim_step", data.cls},
                                     {"photo_id", photo.photoId},
                                     {"change_type", "PUZZLE_CLAIM_STAGE"},
                                     {"location", "Map"}},
                                    GATrackingItemType::REWARD);
  GameAnalytics::TrackEvent("PUZZLE_CLAIM_REWARD_STAGE",
                            {{"photoId", photo.photoId}, {"claimStep", data.cls}});
  return data.cls;
}

// --- pictures

void PhotoPuzzleManager::LoadPhotoPuzzleImage(const std::string& url, Action<SpritePtr> onLoaded) {
  WebPicture::Load(url, kFolder, [=](const SpritePtr& picture) {
    if (picture) onLoaded(picture);
  });
}

// Those that the player can come to now. A failure ends it; the rest is fetched when it is looked at.
static void FetchMissing(size_t from) {
  const auto& photos = TablePhotoPuzzle::Get().configs;
  for (size_t i = from; i < photos.size(); ++i) {
    if (!GameUtils::IsFeatureUnlocked(photos[i].unlockData)) continue;
    // The file is named after the hash of the address, so a photo with a changed address counts as
    // missing and is fetched.
    auto place = DownloadManager::PlaceOf(kFolder, Md5Utils::CreateMD5Hash(photos[i].url));
    if (photos[i].url.empty() || !place || Files::Exists(*place)) continue;
    // One download at a time: the loop ends here and the callback begins again at i + 1. If 0 is
    // on the device and 1 and 2 are missing, the first call passes over 0 and loads 1, and the
    // call from 2 loads the next.
    return WebPicture::Load(photos[i].url, kFolder, [i](const SpritePtr& picture) {
      if (picture) FetchMissing(i + 1);
    });
  }
}
void PhotoPuzzleManager::DownloadPhotoAlbum() { FetchMissing(0); }

}  // namespace EventPhotoPuzzle
