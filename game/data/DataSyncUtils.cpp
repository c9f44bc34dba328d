/*
 * Keeps a journal of changed and deleted keys by category, a list of categories to send whole, and
 * the names of those in a push under way. The Take methods empty the first two and move their
 * names to underWay; SettlePush then removes them, and a failed push comes back as whole sends.
 * Only category names are saved, not the journal's values. To compare copies of the game, each
 * device's last win is kept as a time in the balances. A copy that comes in goes through ReadData
 * and then SaveData, which writes the settings and reloads the game from them.
 */
#include "game/data/DataSyncUtils.h"

#include <algorithm>

#include "engine/data/Cipher.h"
#include "engine/data/Fields.h"
#include "engine/data/Log.h"
#include "engine/data/SettingsStore.h"
#include "engine/time/Time.h"
#include "game/core/OfDevice.h"
#include "game/data/DataChapter.h"
#include "game/data/DataCommon.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataDecorate.h"
#include "game/data/DataEventPopup.h"
#include "game/data/DataKeyConst.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/DataRegion.h"
#include "game/data/OfPlayer.h"
#include "game/data/tables/RestDataManager.h"

namespace {

constexpr const char* kForceCategories = "FORCE_CATE";
constexpr const char* kHasWon = "SyncHasWon";  // something whose time is not noted yet
constexpr const char* kDevice = "SyncDevice";  // under which this one notes it
constexpr std::string_view kWins = "won";      // in the balances, followed by that number

// Marked as the device's, so ForgetPlayer leaves it and wins are noted under the same number
// whoever plays here.
OF_DEVICE(kDevice);
OF_DEVICE("FIRST_LAUNCH", "chat_lang");  // of older games

// Keys are collected first and deleted afterwards, so the settings do not change while they are
// being walked. Values kept until sign-out survive when isSigningOut is false.
void ForgetPlayer(bool isSigningOut) {
  std::vector<std::string> gone;
  for (const auto& [key, value] : SettingsStore::All())
    if (!OfDevice::Has(key) && (isSigningOut || !OfDevice::HasUntilSignOut(key))) gone.push_back(key);
  for (const std::string& key : gone) SettingsStore::Delete(key);
}

}  // namespace

// Asked before EntryOf, so that an ignored value does not leave an empty entry that would make
// IsNeedSync true.
bool DataSyncUtils::IsIgnored(std::string_view category, std::string_view key) {
  return OfDevice::Has(category) || OfDevice::Has(key) || category == "evt_popup_s";
}

// Only a new category needs a save, because the saved list holds names and further keys do not
// alter it.
Json& DataSyncUtils::EntryOf(const std::string& category) {
  if (Json* entry = dictDataSync.Find(category)) return *entry;
  SaveUnsent();
  return dictDataSync[category];
}

// A key is either in "ch" or in "del", never in both: the later call wins. Setting "pc" to 5 and
// then deleting it leaves "ch" empty and "del" as ["pc"]; setting it again reverses that.
void DataSyncUtils::AddChangedKey(const std::string& cateId, const std::string& k, Json v) {
  if (IsIgnored(cateId, k)) return;
  Json& entry = EntryOf(cateId);
  entry["ch"][k] = std::move(v);
  if (Json* deleted = entry.Find("del")) std::erase(deleted->Items(), Json(k));
}

void DataSyncUtils::AddDeletedKey(const std::string& cateId, const std::string& k) {
  if (IsIgnored(cateId, k)) return;
  Json& entry = EntryOf(cateId);
  Json& deleted = entry["del"];
  if (deleted.IsNull()) deleted = Json::MakeList();
  if (std::find(deleted.Items().begin(), deleted.Items().end(), Json(k)) == deleted.Items().end())
    deleted.Add(k);
  if (Json* changed = entry.Find("ch")) changed->Erase(k);
}

void DataSyncUtils::AddCategoryForceSet(const std::string& category) {
  const auto& forced = GetListCategoryForceSet();
  if (std::find(forced.begin(), forced.end(), category) != forced.end()) return;
  listCategoryForceSet.push_back(category);
  dictDataSync.Erase(category);
  SaveUnsent();
}

void DataSyncUtils::AddKeysCategoryForceSetCheckDuplicate(const std::vector<std::string>& categories) {
  for (const std::string& category : categories) AddCategoryForceSet(category);
}

// The names are copied out first because AddCategoryForceSet erases from the journal. The clearing
// afterwards removes entries whose category was already on the list, where that method returns
// early.
void DataSyncUtils::SendChangesWhole() {
  AddKeysCategoryForceSetCheckDuplicate(GetAllKeysFromDict(dictDataSync));
  ClearSyncDatas();
}

const std::vector<std::string>& DataSyncUtils::GetListCategoryForceSet() {
  if (isForceSetLoaded) return listCategoryForceSet;
  // Set before parsing, so a text that cannot be read is logged once and the list stays empty.
  isForceSetLoaded = true;
  std::string saved = SettingsStore::GetString(kForceCategories);
  try {
    if (!saved.empty()) listCategoryForceSet = FromJson<std::vector<std::string>>(Json::Parse(saved));
  } catch (const std::exception& error) {
    Log::Error(std::string("LoadCategoryForceSet : ") + error.what());
  }
  return listCategoryForceSet;
}

bool DataSyncUtils::IsNeedSync() {
  return dictDataSync.Size() > 0 || !GetListCategoryForceSet().empty() || !underWay.empty();
}

void DataSyncUtils::ClearSyncDatas() {
  dictDataSync = Json::MakeMap();
  SaveUnsent();
}

void DataSyncUtils::ClearCategoryForceSet() {
  // Without this, SaveUnsent would load the saved list again and bring back what was just cleared.
  isForceSetLoaded = true;
  listCategoryForceSet.clear();
  SaveUnsent();
}

// All that the server does not have yet, under the name of what is sent whole: after a restart it is.
void DataSyncUtils::SaveUnsent() {
  // Loads the list of the last run before its saved text is replaced; otherwise those categories
  // would be forgotten.
  GetListCategoryForceSet();
  // The list is put together when the callback runs, not when it is handed over. EntryOf depends
  // on this, as it asks for the save before it adds its category.
  SettingsStore::SetLater(kForceCategories, [] {
    std::vector<std::string> unsent = listCategoryForceSet;
    unsent.insert(unsent.end(), underWay.begin(), underWay.end());
    for (const auto& [category, entry] : dictDataSync.Members()) unsent.push_back(category);
    std::ranges::sort(unsent);
    unsent.erase(std::ranges::unique(unsent).begin(), unsent.end());
    return ToJson(unsent).Write();
  });
}

// --- pushes

std::vector<std::string> DataSyncUtils::GetAllKeysFromDict(const Json& journal) {
  std::vector<std::string> categories;
  if (journal.IsMap())
    for (const auto& [category, entry] : journal.Members()) categories.push_back(category);
  return categories;
}

// No save is needed: the names only move from the journal to underWay, and the saved list is made
// from both.
Json DataSyncUtils::TakeSyncDatas() {
  for (const auto& [category, entry] : dictDataSync.Members()) underWay.push_back(category);
  return std::exchange(dictDataSync, Json::MakeMap());
}

std::vector<std::string> DataSyncUtils::TakeCategoryForceSet() {
  GetListCategoryForceSet();
  underWay.insert(underWay.end(), listCategoryForceSet.begin(), listCategoryForceSet.end());
  return std::exchange(listCategoryForceSet, {});
}

// Removes one occurrence per name, as two pushes may carry the same category. With "cr_i" twice in
// underWay, settling one push leaves the other still counted as unsent.
void DataSyncUtils::SettlePush(const std::vector<std::string>& categories, bool hasArrived) {
  for (const std::string& category : categories)
    if (auto found = std::ranges::find(underWay, category); found != underWay.end()) underWay.erase(found);
  if (!hasArrived) AddKeysCategoryForceSetCheckDuplicate(categories);
  SaveUnsent();
}

// Passes a copy, because SettlePush erases from underWay while it walks its argument.
void DataSyncUtils::GiveUpPushes() { SettlePush(std::vector(underWay), false); }

// --- the copy

static Json ToMap(const auto& values) {
  Json::Map members;
  for (const auto& [key, value] : values) members.emplace_back(key, value);
  return Json(std::move(members));
}

// An empty map is sent too: it takes the place of what another saved game had there.
static void Put(Json& save, DataItemBase& item) {
  save[item.GetObjectKey()] = item.GetObjectValuesDict();
  if (item.IsUseObjectDictOnly()) return;
  save[item.GetIntKey()] = ToMap(item.GetIntValuesDict());
  save[item.GetFloatKey()] = ToMap(item.GetFloatValuesDict());
  save[item.GetStringKey()] = ToMap(item.GetStringValuesDict());
}

Json DataSyncUtils::GetAllPlayerDataDict() {
  Json save = Json::MakeMap();
  DataManager& data = DataManager::Get();
  for (DataItemBase* item : data.listDataItem) Put(save, *item);
  Put(save, data.chapter);
  Put(save, data.evtPopup);
  save.Erase(data.evtPopup.GetStringKey());  // what is not wanted on this device
  const std::vector<MapData>& restaurants = RestDataManager::GetListMapData();
  for (const MapData& row : restaurants) {
    DataMap& map = data.GetDataMap(row.rest_id);
    Put(save, map);
    save[map.upgrade.GetObjectKey()] = map.upgrade.GetObjectValuesDict();
    // The first restaurant in the table and those marked coming_soon have no decorations in the
    // copy.
    if (&row != &restaurants.front() && row.coming_soon != 1) Put(save, data.GetDataDeco(row.rest_id));
  }
  for (int region : RestDataManager::GetListRegionId()) Put(save, data.GetDataRegion(region));
  return save;
}

// What the saved settings hold, for a category that no item of the above has.
static Json SavedContents(const std::string& category) {
  try {
    std::string text = SettingsStore::GetString(category);
    if (!text.empty()) return Json::Parse(text);
  } catch (const std::exception& error) {
    Log::Error("GetPlayerDataForce : " + category + " " + error.what());
  }
  return Json::MakeMap();
}

Json DataSyncUtils::GetPlayerDataForce(const std::vector<std::string>& categories) {
  Json contents = Json::MakeMap();
  if (categories.empty()) return contents;
  Json save = GetAllPlayerDataDict();
  for (const std::string& category : categories) {
    if (category.empty()) continue;
    Json* found = save.Find(category);
    contents[category] = found ? std::move(*found) : SavedContents(category);
  }
  return contents;
}

static DATA_SELECTION Further(int server, int client) {
  return server == client  ? DATA_SELECTION::NONE
         : server > client ? DATA_SELECTION::SERVER
                           : DATA_SELECTION::CLIENT;
}

static bool ReadBalances(DataCurrency& server, const Json& playerDataServer) {
  const Json* balances = playerDataServer.Find(DataKeyConst::DATA_CURRENCY_INT);
  if (balances) server.LoadAll(balances->IsText() ? balances->Text() : balances->Write());
  return balances;
}

// Goes from the last restaurant to the first and compares unlocking, then level, then upgrade
// count; the first difference decides. If the last one is equal on both sides and the one before
// is at level 5 on the server and 7 here, the answer is CLIENT, whatever earlier restaurants or
// gems say. A server copy that is no map gives CLIENT, one without balances gives NONE.
DATA_SELECTION DataSyncUtils::GetDataSelection(const Json& playerDataServer) {
  if (!playerDataServer.IsMap()) return DATA_SELECTION::CLIENT;
  DataCurrency server;
  if (!ReadBalances(server, playerDataServer)) return DATA_SELECTION::NONE;
  DataCurrency& client = DataManager::Get().currency;
  const std::vector<MapData>& restaurants = RestDataManager::GetListMapData();
  for (size_t i = restaurants.size(); i-- > 0;) {
    int id = restaurants[i].rest_id;
    for (DATA_SELECTION further : {Further(server.IsUnLock(id), client.IsUnLock(id)),
                                   Further(server.GetLevelMap(id), client.GetLevelMap(id)),
                                   Further(server.GetUpgradeCountMap(id), client.GetUpgradeCountMap(id))})
      if (further != DATA_SELECTION::NONE) return further;
  }
  return Further(server.Gems(), client.Gems());
}

int DataSyncUtils::GetPushCount(const Json& playerDataServer) {
  DataCurrency server;
  return playerDataServer.IsMap() && ReadBalances(server, playerDataServer) ? server.PushCount() : 0;
}

// --- what was won

void DataSyncUtils::NoteWin() {
  // Sets just a flag, once, so that many wins in a row cost one write; TimeWins turns it into a
  // time.
  if (!SettingsStore::Has(kHasWon)) SettingsStore::SetInt(kHasWon, 1);
}

// A number of its own: the device's id would let whoever reads it into the game.
static std::string WinsOfDevice() {
  if (!SettingsStore::Has(kDevice)) {
    uint32_t number = 0;
    for (unsigned char byte : Cipher::RandomBytes(4)) number = number << 8 | byte;
    // Dropping one bit keeps the number within a non-negative int: four bytes of 255 give
    // 4294967295, stored as 2147483647.
    SettingsStore::SetInt(kDevice, static_cast<int>(number >> 1));
  }
  return std::string(kWins) + std::to_string(SettingsStore::GetInt(kDevice));
}

// With the next push, or earlier if somebody wants to know. A device that has lost what it saved last would
// count what it wins then like what it has lost, so it is the time that is noted.
static void TimeWins() {
  constexpr int64_t kBegin = 1'700'000'000;
  if (!SettingsStore::Has(kHasWon)) return;
  SettingsStore::Delete(kHasWon);
  DataCurrency& balances = DataManager::Get().currency;
  int now = ClampToInt(Time::TrustedMillis() / 1000 - kBegin);
  // Each noted win must exceed the one before, even within one second or after the clock went
  // back: with 90 stored and now at 90, it becomes 91.
  balances.SetInt(WinsOfDevice(), std::max(now, balances.GetInt(WinsOfDevice()) + 1));
}

void DataSyncUtils::WithoutWin(const std::function<void()>& change) {
  // Notes an earlier win first, since the flag is deleted after the change and that win would be
  // lost with it.
  TimeWins();
  change();
  SettingsStore::Delete(kHasWon);
}

static std::map<std::string, int> WinsOf(DataCurrency& balances) {
  // Sorted by key, so that two standings with the same wins give the same text whatever order the
  // balances are in.
  std::map<std::string, int> wins;
  for (const auto& [key, time] : balances.GetIntValuesDict())
    if (key.starts_with(kWins)) wins[key] = time;
  return wins;
}

// Each device's time on the server must be at least the one here: 90 here needs 90 or more there.
// Wins that only the server has do not matter, and with none noted here the answer is true.
bool DataSyncUtils::HasAllWins(const Json& playerDataServer) {
  TimeWins();
  DataCurrency server;
  ReadBalances(server, playerDataServer);
  return std::ranges::all_of(WinsOf(DataManager::Get().currency),
                             [&](const auto& wins) { return server.GetInt(wins.first) >= wins.second; });
}

// Takes over just the push count and the win times, the higher of each; other balances stay as
// they are. A device at 90 here and 95 there ends at 95.
void DataSyncUtils::Replace(const Json& playerDataServer) {
  DataCurrency server, &here = DataManager::Get().currency;
  if (!playerDataServer.IsMap() || !ReadBalances(server, playerDataServer)) return;
  here.SetPushCount(std::max(here.PushCount(), server.PushCount()));
  for (const auto& [device, time] : WinsOf(server)) here.SetInt(device, std::max(here.GetInt(device), time));
}

static std::string StandingOf(DataCurrency& balances) {
  std::string standing = std::to_string(balances.TotalBuyIAP());
  for (const auto& [device, time] : WinsOf(balances)) standing += " " + device + ":" + std::to_string(time);
  return standing;
}

std::string DataSyncUtils::GetStanding() {
  TimeWins();
  return StandingOf(DataManager::Get().currency);
}
std::string DataSyncUtils::GetStanding(const Json& playerDataServer) {
  DataCurrency server;
  return playerDataServer.IsMap() && ReadBalances(server, playerDataServer) ? StandingOf(server) : "";
}

// The server has upgrades as bare lists, or already as the records that are saved.
static Json ReadUpgrades(const Json& contents) {
  OrderedMap<int, UpgradeModel> upgrades;
  for (const auto& [id, value] : contents.Members()) {
    UpgradeModel model;
    if (value.IsMap()) {
      ReadInto(model, value);
    } else {
      // The fifth part may be missing: [12, 3, null, 1] becomes id 12, level 3, no time, claimed,
      // 0 adverts. Shorter lists are skipped.
      if (!value.IsList() || value.Size() < 4) continue;
      const Json::List& parts = value.Items();
      auto number = [&](size_t i) {
        return i < parts.size() && !parts[i].IsNull() ? ClampToInt(parts[i].AsInt()) : 0;
      };
      model = {number(0), number(1), parts[2].IsNull() ? "" : parts[2].AsText(), number(3), number(4)};
    }
    // Filed under the id inside the record, not under the key it came with.
    upgrades[model.id] = model;
  }
  return ToJson(upgrades);
}

// All or nothing: one unreadable category empties the result, and as nothing is written here, the
// settings remain untouched.
DataSyncUtils::SavedTexts DataSyncUtils::ReadData(const Json& playerDataDict) {
  SavedTexts texts;
  try {
    for (const auto& [category, value] : playerDataDict.Members()) {
      if (category.empty() || OfDevice::Has(category) || (value.IsText() && value.Text().empty())) continue;
      Json contents = value.IsText() ? Json::Parse(value.Text()) : value;
      contents.Members();  // anything else is no category
      if (category.find("upgr") != category.npos) contents = ReadUpgrades(contents);
      texts.emplace_back(category, contents.Write());
    }
  } catch (const std::exception& error) {
    Log::Error(std::string("SaveData : ") + error.what());
    return {};
  }
  return texts;
}

// The order matters: forgetting after the writes would delete the new values, and reloading before
// them would read the old ones.
void DataSyncUtils::SaveData(SavedTexts texts, bool isOthers) {
  if (isOthers) ForgetPlayer(false);
  SettingsStore::Delete(kHasWon);  // it was won in the game that goes
  for (auto& [category, text] : texts) SettingsStore::SetString(category, std::move(text));
  ReloadGameData();
}

void DataSyncUtils::ReloadGameData() {
  ++numberOfSavedGame;
  DataManager::Get().ReloadAll();
  DataManager::Get().common.SetFirstTimeOpen();  // a new player's
  OfPlayer::BeginAnew();
}

void DataSyncUtils::DeleteAllKeyWithIgnore() { ForgetPlayer(true); }
