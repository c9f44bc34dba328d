/*
 * Keeps two records of what the server has yet to hear: a journal of changed and deleted keys for
 * each category, and a list of categories to be sent whole. The journal lives in memory only. The
 * list is also written to the settings at each change, and loaded on first use through
 * GetListCategoryForceSet. Putting a category on the list drops its journal entry.
 */
#include "game/server/DataSyncUtils.h"

#include <algorithm>

#include "engine/data/Fields.h"
#include "engine/data/Log.h"
#include "engine/data/SettingsStore.h"

namespace {

constexpr const char* kForceCategories = "FORCE_CATE";

// They belong to the device, the login or the consent, not to the saved game.
constexpr std::string_view kIgnoredKeys[] = {
    "dl_i",
    "dl_s",
    "dl_f",
    "remote_api_config",
    "country",
    "countryCode",
    "SyncUserId",
    "SyncUserName",
    "SyncFullName",
    "SyncLoginType",
    "SyncAllData",
    "FaceBookId",
    "FaceBookName",
    "FaceBookEmail",
    "FaceBookAvatarUrl",
    "FaceBookToken",
    "SyncLastTime",
    "AvatarId",
    "SyncForceLastDeviceId",
    "SyncToken",
    "onesignal_token",
    "onesignal_user_id",
    "FIRST_LAUNCH",
    "chat_lang",
    "IABTCF_AddtlConsent",
    "IABTCF_VendorConsents",
    "IABTCF_PurposeConsents",
    "IABTCF_VendorLegitimateInterests",
    "IABTCF_PurposeLegitimateInterests",
    "LAST_TIME_SHOW_CMP",
    "LAST_TIME_SHOW_CMP_LV_COUNT",
};

// The whole name must match, with the same case.
bool IsDeviceKey(std::string_view key) {
  return std::find(std::begin(kIgnoredKeys), std::end(kIgnoredKeys), key) != std::end(kIgnoredKeys);
}

}  // namespace

// A device name is refused both as a category and as a key. "evt_popup_s" is left out of the
// journal only: DeleteAllKeyWithIgnore asks IsDeviceKey alone and so does not spare it.
bool DataSyncUtils::IsIgnored(std::string_view category, std::string_view key) {
  return IsDeviceKey(category) || IsDeviceKey(key) || category == "evt_popup_s";
}

// Only the last state of a key is kept, in "ch" or in "del" but not in both. Set k to 1, then to
// 2, and "ch" holds 2; delete k and it moves to "del"; set it to 3 and it is back in "ch" alone.
void DataSyncUtils::AddChangedKey(const std::string& cateId, const std::string& k, Json v) {
  if (IsIgnored(cateId, k)) return;
  Json& entry = dictDataSync[cateId];
  entry["ch"][k] = std::move(v);
  if (Json* deleted = entry.Find("del")) std::erase(deleted->Items(), Json(k));
}

void DataSyncUtils::AddDeletedKey(const std::string& cateId, const std::string& k) {
  if (IsIgnored(cateId, k)) return;
  Json& entry = dictDataSync[cateId];
  Json& deleted = entry["del"];
  // A new entry has no "del" yet, and it must be a list before its items can be searched.
  if (deleted.IsNull()) deleted = Json::MakeList();
  if (std::find(deleted.Items().begin(), deleted.Items().end(), Json(k)) == deleted.Items().end())
    deleted.Add(k);
  if (Json* changed = entry.Find("ch")) changed->Erase(k);
}

void DataSyncUtils::AddCategoryForceSet(const std::string& category) {
  // Read through the getter, so that the saved list is loaded first. Otherwise the save below
  // would overwrite it with the new category alone.
  const auto& forced = GetListCategoryForceSet();
  if (std::find(forced.begin(), forced.end(), category) != forced.end()) return;
  listCategoryForceSet.push_back(category);
  dictDataSync.Erase(category);
  SaveCategoryForceSet();
}

void DataSyncUtils::AddKeysCategoryForceSetCheckDuplicate(const std::vector<std::string>& categories) {
  for (const std::string& category : categories) AddCategoryForceSet(category);
}

const std::vector<std::string>& DataSyncUtils::GetListCategoryForceSet() {
  if (isForceSetLoaded) return listCategoryForceSet;
  // Set before parsing, so an unreadable list is tried and logged once. The list then stays empty,
  // and the next save replaces the text.
  isForceSetLoaded = true;
  std::string saved = SettingsStore::GetString(kForceCategories);
  try {
    if (!saved.empty()) listCategoryForceSet = FromJson<std::vector<std::string>>(Json::Parse(saved));
  } catch (const std::exception& error) {
    Log::Error(std::string("LoadCategoryForceSet : ") + error.what());
  }
  return listCategoryForceSet;
}

bool DataSyncUtils::IsNeedSync() { return dictDataSync.Size() > 0 || !GetListCategoryForceSet().empty(); }
void DataSyncUtils::ClearSyncDatas() { dictDataSync = Json::MakeMap(); }

void DataSyncUtils::ClearCategoryForceSet() {
  // The empty list now holds, so the saved one need not be loaded any more.
  isForceSetLoaded = true;
  listCategoryForceSet.clear();
  SaveCategoryForceSet();
}

void DataSyncUtils::SaveCategoryForceSet() {
  SettingsStore::SetString(kForceCategories, ToJson(listCategoryForceSet).Write());
}

// Names are gathered first, so that nothing is deleted from the store while it is being walked.
// The journal and the list in memory are not touched; ClearSyncDatas and ClearCategoryForceSet
// empty those.
void DataSyncUtils::DeleteAllKeyWithIgnore() {
  std::vector<std::string> gone;
  for (const auto& [key, value] : SettingsStore::All())
    if (!IsDeviceKey(key)) gone.push_back(key);
  for (const std::string& key : gone) SettingsStore::Delete(key);
}
