#pragma once

#include <string>
#include <vector>

#include "game/data/GameRewardItem.h"
#include "game/data/tables/TableBase.h"
#include "game/data/tables/UnlockData.h"

namespace EventPhotoPuzzle {

struct RewardStage {
  int id = 0;
  int pointRequired = 0;
  std::vector<GameRewardItem> rewards;
  FIELDS(RewardStage, id, pointRequired, rewards)
};

// A photo that is uncovered piece by piece with clovers.
struct PhotoModel {
  int photoId = 0;
  int cloverRequired = 0;
  std::vector<RewardStage> rewardStages;
  UnlockData unlockData;
  std::string note;
  std::string url;
  int comingSoon = 0;
  FIELDS(PhotoModel, photoId, cloverRequired, rewardStages, unlockData, note, url, comingSoon)
};

}  // namespace EventPhotoPuzzle

// The photo puzzle and its album.
struct TablePhotoPuzzle : ConfigTable<TablePhotoPuzzle> {
  static constexpr const char* FILE_NAME = "table_photo_album.json";
  int eventTime = 0;
  int cloverAdded = 0;
  int timeBundleExtended = 0;
  int timeGemExtended = 0;
  int gemToActivate = 0;
  int timeBetween = 0;
  float price = 0;
  std::string productId;
  int defaultPieces = 20;
  UnlockData featureUnlock;
  UnlockData dropdownUnlock;
  std::vector<EventPhotoPuzzle::PhotoModel> configs;
  // Everything that is wrong with the table, a sentence each.
  std::vector<std::string> Mistakes() const;
  FIELDS(TablePhotoPuzzle, eventTime, cloverAdded, timeBundleExtended, timeGemExtended, gemToActivate,
         timeBetween, price, productId, defaultPieces, featureUnlock, dropdownUnlock, configs)
};
