#pragma once

#include "game/data/RecordItem.h"

struct PhotoData {
  int id = 0;
  int ipa = 0;      // 1 while it is the puzzle being solved
  int rpc = 0;      // pieces revealed
  int cls = 0;      // claim step
  int lts = 0;      // last offer shown
  std::string pat;  // when its event ends, by the trusted clock
  std::string rp;   // the revealed pieces, as a JSON list of their numbers
  FIELDS(PhotoData, id, ipa, rpc, cls, lts, pat, rp)
};

// The photo puzzle and its album.
class DataPhotoAlbum : public RecordItem<PhotoData> {
 public:
  static constexpr const char* PUZZLE_ACTIVE_PHOTO_ID = "atp";
  static constexpr const char* PUZZLE_TIME_BUNDLE_PURCHASED = "tbp";
  static constexpr const char* PUZZLE_DOUBLE_CLOVER = "dbc";
  static constexpr const char* FIRST_TIME_OPEN_PHOTO = "ftop";
  static constexpr const char* FIRST_TIME_OPEN_ALBUM = "ftoa";

  using RecordItem::RecordItem;

  SAVED_INT(ActivePhotoId, PUZZLE_ACTIVE_PHOTO_ID, 0)
  SAVED_INT(TimeBundlePurchased, PUZZLE_TIME_BUNDLE_PURCHASED, 0)
  SAVED_INT(DoubleClover, PUZZLE_DOUBLE_CLOVER, 0)
  SAVED_INT(FirstTimeOpenPhoto, FIRST_TIME_OPEN_PHOTO, 0)
  SAVED_INT(FirstTimeOpenAlbum, FIRST_TIME_OPEN_ALBUM, 0)

  PhotoData GetPhotoDataById(int id) { return GetRecord(id); }
  const Records& GetPhotoDataDict() { return GetRecords(); }
  void SetActivePhoto(int photoId, int value) { SetField(photoId, &PhotoData::ipa, value); }
  void SetLastTimeShow(int photoId, int value) { SetField(photoId, &PhotoData::lts, value); }
  void SetEventEnded(int photoId) { AddPhotoTime(photoId, 0); }
  // The photo's event ends this many seconds from now, whatever was left of it.
  void AddPhotoTime(int photoId, int timeAmountInSeconds);
  void AddToRevealedPiecesList(int photoId, int pieceId);
  void AddPhotoPieceCount(int photoId, int score) {
    SetField(photoId, &PhotoData::rpc, Sum(GetRecord(photoId).rpc, score));
  }
  void SetClaimStep(int photoId, int claimStep) { SetField(photoId, &PhotoData::cls, claimStep); }

 protected:
  // Its time runs by itself, and the pieces are paid with clovers, which are counted.
  bool IsWon(std::string_view) const override { return false; }
};
