/*
 * Alters one photo's record through the reference EditRecord returns, then calls CommitRecord with
 * the same id to finish the change.
 */
#include "game/data/DataPhotoAlbum.h"

#include "engine/time/DateTime.h"

void DataPhotoAlbum::AddPhotoTime(int photoId, int timeAmountInSeconds) {
  EditRecord(photoId).pat = DateTime::TrustedNow().AddSeconds(timeAmountInSeconds).ToString();
  CommitRecord(photoId);
}
void DataPhotoAlbum::AddToRevealedPiecesList(int photoId, int pieceId) {
  PhotoData& photo = EditRecord(photoId);
  photo.rp = AppendNumber(photo.rp, pieceId);
  CommitRecord(photoId);
}
