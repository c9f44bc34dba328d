#pragma once

#include <vector>

#include "game/core/device/AnalyticData.h"
#include "game/data/RecordItem.h"

struct MissionModel {
  int id = 0;
  int sc = 0;   // points toward the current goal
  int cls = 0;  // goals claimed
  FIELDS(MissionModel, id, sc, cls)
};

// The ocean event: its missions, the board of tiles in stages, fish cards and seashells. Stages are counted
// from 0 here and from 1 in the saved keys.
class DataOcean : public RecordItem<MissionModel> {
 public:
  static constexpr const char* FISH_CARD = "fish";
  static constexpr const char* SEASHELL = "shell";
  static constexpr const char* PEARL_IN_STAGE = "pis";
  static constexpr const char* LAST_UNLOCKED_STAGE_INDEX = "lus";
  static constexpr const char* RANDOM_TILE_LIST = "ril";
  static constexpr const char* CLAIM_STAGE_STATUS = "css";
  static constexpr const char* SHOWN_TILE = "st";
  static constexpr const char* EXCHANGE_ITEM = "ex";
  static constexpr const char* IAP_ITEM = "iap";
  static constexpr const char* FIRST_TIME_SHOW = "fts";
  static constexpr const char* LAST_TIME_SHOW = "lts";

  using RecordItem::RecordItem;

  SAVED_INT(FishCard, FISH_CARD, 0)
  SAVED_INT(Seashell, SEASHELL, 0)
  SAVED_INT(LastUnlockedStageIndex, LAST_UNLOCKED_STAGE_INDEX, 0)
  SAVED_INT(FirstTimeShow, FIRST_TIME_SHOW, 0)
  SAVED_INT(LastTimeShow, LAST_TIME_SHOW, 0)

  // Both set the points instead when `force` is given, and fire MissionDataChangeEvent.
  void AddScore(int missionId, int score, bool force = false);
  void SubtractScore(int missionId, int score, bool force = false);
  void SetClaimStep(int missionId, int claimStep) { SetField(missionId, &MissionModel::cls, claimStep); }
  MissionModel GetMissionDataById(int missionId) { return GetRecord(missionId); }
  const Records& GetMissionDataDict() { return GetRecords(); }

  static int GetNumFishCard();
  static int GetNumSeashell();
  void AddFishCard(int numFishCard, bool raiseEvent, AnalyticData data);
  void AddSeashell(int numSeashell, bool raiseEvent, AnalyticData data);
  void SubtractFishCard(int numFishCard);
  void SubtractSeashell(int numSeashell);

  int GetPearlNum(int stageIndex);
  void SetPearlNum(int stageIndex, int numPearl);  // adds pearls
  int GetClaimStageStatusByIndex(int stageIndex);
  void SetClaimStageStatusByIndex(int stageIndex);
  // Tiles as JSON lists of their numbers: the stage's drawn order, and those turned so far.
  std::string GetRandomTileListByIndex(int stageIndex);
  void SetRandomTileListByIndex(int stageIndex, const std::vector<int>& randList);
  std::string GetShownTileList(int stageIndex);
  void SetShownTileList(int stageIndex, int tileId);  // adds a tile

  int GetBuyChance(int iapItemId);
  void SetBuyChance(int iapItemId);  // counts a purchase
  int GetExchangeChance(int exchangeItemId);
  void SetExchangeChance(int exchangeItemId);  // counts an exchange

  // Forgets the missions; everything else stays.
  void ClearKeys();
  // For testers: both stages done, and no exchange left.
  void SetFullOcean();
  void SetFullExchange();

 protected:
  // A new board is drawn by itself.
  bool IsWon(std::string_view key) const override { return !key.starts_with(RANDOM_TILE_LIST); }
};
