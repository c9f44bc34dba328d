/*
 * Reports a single changed or deleted value to DataSyncUtils, under the category key the item has
 * for that kind of value. Setters pass the new value along, deleters just the key. The item is
 * only asked for its category key and is not changed here.
 */
#include "game/data/DataUtils.h"

#include "game/data/DataItemBase.h"
#include "game/data/DataSyncUtils.h"

void DataUtils::SetIntSync(const DataItemBase& item, std::string_view key, int value) {
  DataSyncUtils::AddChangedKey(item.GetIntKey(), std::string(key), value);
}
void DataUtils::SetFloatSync(const DataItemBase& item, std::string_view key, float value) {
  DataSyncUtils::AddChangedKey(item.GetFloatKey(), std::string(key), value);
}
void DataUtils::SetStringSync(const DataItemBase& item, std::string_view key, const std::string& value) {
  DataSyncUtils::AddChangedKey(item.GetStringKey(), std::string(key), value);
}
void DataUtils::SetObjectSync(const DataItemBase& item, std::string_view key, const Json& value) {
  DataSyncUtils::AddChangedKey(item.GetObjectKey(), std::string(key), value);
}

void DataUtils::DeleteIntSync(const DataItemBase& item, std::string_view key) {
  AddDeletedKey(item.GetIntKey(), key);
}
void DataUtils::DeleteFloatSync(const DataItemBase& item, std::string_view key) {
  AddDeletedKey(item.GetFloatKey(), key);
}
void DataUtils::DeleteStringSync(const DataItemBase& item, std::string_view key) {
  AddDeletedKey(item.GetStringKey(), key);
}
// Shared by the deleters; it copies the view into a string of its own, the form in which the
// journal takes keys.
void DataUtils::AddDeletedKey(const std::string& category, std::string_view key) {
  DataSyncUtils::AddDeletedKey(category, std::string(key));
}
