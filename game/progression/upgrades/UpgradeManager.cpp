#include "game/progression/upgrades/UpgradeManager.h"

#include <algorithm>
#include <map>

#include "engine/data/DamagedFile.h"
#include "engine/time/DateTime.h"
#include "game/data/DataManager.h"
#include "game/data/DataUpgrade.h"
#include "game/data/EncryptUtils.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableGlobal.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/map/BundleGamePlayManager.h"
#include "game/progression/upgrades/UpgradeUtils.h"

using GamePlay::GamePlayManager;
using GamePlay::GamePreviousState;

static const UpgradeData* FindByName(const std::vector<UpgradeData>& rows, const std::string& configName,
                                     int level) {
  for (const UpgradeData& row : rows)
    if (row.configName == configName && row.level == level) return &row;
  return nullptr;
}

// The best row that the level being played already allows.
static const UpgradeData* FindAutomatic(const std::vector<UpgradeData>& rows, const std::string& configName,
                                        int levelId) {
  // One pass keeps two candidates. With recommend values 1, 5 and 9 for levels 1, 2 and 3, playing
  // level 6 gives level 2. The result is null only when no row has the name.
  const UpgradeData *allowed = nullptr, *top = nullptr;
  for (const UpgradeData& row : rows) {
    if (row.configName != configName) continue;
    if (!top || row.level > top->level) top = &row;
    if (row.recommend <= levelId && (!allowed || row.level > allowed->level)) allowed = &row;
  }
  return allowed ? allowed : top;
}

// A hidden item is as good as the one that stands in for it, which may have a stand-in further down.
static const UpgradeData* FindStandIn(const std::vector<UpgradeData>& rows, const UpgradeData* item) {
  // The item moves on during the scan, so one pass follows a chain: if row 7 lists hidden item 5
  // and a later row lists 7, that later row is returned.
  for (const UpgradeData& row : rows)
    if (!row.IsHidden() && std::ranges::find(row.targetIds, item->id) != row.targetIds.end()) item = &row;
  return item;
}

const UpgradeConfig* UpgradeManager::GetUpgradeDatas(int id) {
  static std::map<int, UpgradeConfig> configs;
  // Entries of a std::map do not move when others are added, so earlier pointers outlive later
  // loads.
  if (auto found = configs.find(id); found != configs.end()) return &found->second;
  std::optional<UpgradeConfig> config = ParseConfig(id);
  return config ? &configs.emplace(id, std::move(*config)).first->second : nullptr;
}

std::optional<UpgradeConfig> UpgradeManager::ParseConfig(int id) {
  std::string text = BundleGamePlayManager::ReadFile(id, UPGRADE_FILE_NAME);
  if (text.empty()) return {};
  try {
    // Decrypting, parsing and converting share one handler, so a failure in any of them is told
    // once and ends as an empty result. A file with no text returned above without being told.
    return FromJson<UpgradeConfig>(Json::Parse(EncryptUtils::DecryptStringDefault(text)));
  } catch (const std::exception& error) {
    DamagedFile::Tell(std::string("ParseConfig : ") + error.what());
    return {};
  }
}

const std::vector<UpgradeData>* UpgradeManager::GetAllUpgradeData(int hotelId) {
  const UpgradeConfig* config = GetUpgradeDatas(hotelId);
  return config ? &config->data : nullptr;
}

int UpgradeManager::GetLevelUnlock(const std::string& configName, int hotelId) {
  const UpgradeConfig* config = GetUpgradeDatas(hotelId == -1 ? GamePlayManager::currentRes : hotelId);
  if (!config) return -1;
  // The first row with the name decides, whatever its level.
  auto found = std::ranges::find(config->data, configName, &UpgradeData::configName);
  return found == config->data.end() ? -1 : found->unlockAt;
}

const UpgradeData* UpgradeManager::GetUpgradeData(const std::string& configName, int restId, int levelId) {
  if (restId == -1) restId = GamePlayManager::currentRes;
  if (levelId == -1) levelId = GamePlayManager::currentLevel;
  const UpgradeConfig* config = GetUpgradeDatas(restId);
  if (!config) return nullptr;
  const std::vector<UpgradeData>& rows = config->data;
  // Here the saved purchases are not looked at, and this is the only use of levelId.
  if (config->auto_upgrade == 1) return FindAutomatic(rows, configName, levelId);

  auto first = std::ranges::find(rows, configName, &UpgradeData::configName);
  if (first == rows.end()) return nullptr;
  const UpgradeData* item = first->IsHidden() ? FindStandIn(rows, &*first) : &*first;
  UpgradeModel saved = DataManager::Get().GetDataUpgrade(restId).GetModel(item->id);
  // This is null when the saved level has no row, and it is then returned as such.
  const UpgradeData* row = FindByName(rows, item->configName, saved.level);
  // However long ago it arrived, a delivery must be claimed before the kitchen has it.
  bool isPending = row && row->timeDelivery >= 1 && saved.level >= 2 && saved.claim_dv == 0 &&
                   DateTime::Parse(saved.time_dv);
  // With level 3 bought but unclaimed, the level 2 row still holds. Asking for a saved level of at
  // least 2 keeps this from looking for level 0.
  return isPending ? FindByName(rows, item->configName, saved.level - 1) : row;
}

bool UpgradeManager::CanAutoShowUpgrade() {
  int restId = GamePlayManager::currentRes;
  const TableGlobal& settings = TableGlobal::Get();
  if (DataManager::Get().GetLevel(restId) < 1 || !GameUtils::IsFeatureUnlocked(settings.upgradeUnlock) ||
      UpgradeUtils::IsFullUpgrade(restId, true))
    return false;
  GamePreviousState last = GamePlayManager::previousState;
  if (last == GamePreviousState::Win || last == GamePreviousState::None) return false;
  // Being able to pay is enough by itself; the loss counter matters only below.
  if (UpgradeUtils::CanMakeUpgrade(restId, true)) return true;
  // The player cannot pay for anything yet: show what there is to save for, but not after each loss.
  if (countLoseTime == 1 && showLoseFirstTime) {
    showLoseFirstTime = false;
    return true;
  }
  // With countShowUpgrade at 3, losses 4, 7 and 10 show the screen. The test for a value above 0
  // also prevents a division by zero.
  return countLoseTime > 1 && settings.countShowUpgrade > 0 && countLoseTime % settings.countShowUpgrade == 1;
}
