#include "game/data/DataItemBase.h"

#include "game/data/DataUtils.h"
#include "game/data/SavedText.h"
#include "game/server/account/DataSyncUtils.h"

template <class T>
using Values = DataItemBase::Values<T>;

// --- dictionaries as texts

template <class T>
static Json ToMap(const Values<T>& values) {
  Json::Map members;
  members.reserve(values.size());
  for (const auto& [key, value] : values) members.emplace_back(key, value);
  return Json(std::move(members));
}

template <class T>
static Values<T> FromMap(const Json& map) {
  Values<T> values;
  if (!map.IsNull())
    for (const auto& [key, value] : map.Members()) ReadInto(values[key], value);
  return values;
}

// What a text holds; what cannot be read is logged and counts as nothing.
template <class Read>
static auto Taken(const std::string& text, const std::string& key, Read read, bool& failed) {
  if (!text.empty()) try {
      return read(Json::Parse(text));
    } catch (const std::exception& error) {
      Log::Error("Parse Exception Key :  " + key + "  Exception : " + error.what() + "  Data : " + text +
                 " ");
      failed = true;
    }
  return decltype(read(Json()))();
}

// Takes a dictionary from a given text, or from the saved one if that is empty. A saved one that cannot be
// read is kept aside, and what was there at the start of the last run takes its place.
template <class Read>
static auto Load(const std::string& given, const std::string& savedKey, bool isLoose, Read read) {
  const bool isSaved = given.empty() && !isLoose;
  std::string text = isSaved ? StoredSettingsManager::GetString(savedKey) : given;
  bool failed = false;
  auto values = Taken(text, savedKey, read, failed);
  if (!failed || !isSaved) return values;
  SettingsStore::KeepUnreadable(savedKey, text);
  text = SettingsStore::Older(savedKey);
  values = Taken(text, savedKey, read, failed = false);
  if (!failed) StoredSettingsManager::SetString(savedKey, text);
  return values;
}

static Json ReadObjects(const Json& map) {
  if (!map.IsMap() && !map.IsNull()) throw JsonError("not an object");
  return map;
}

Values<int>& DataItemBase::Ints() {
  if (!intValues_) intValues_ = Load("", GetIntKey(), IsLoose(), FromMap<int>);
  return *intValues_;
}
Values<float>& DataItemBase::Floats() {
  if (!floatValues_) floatValues_ = Load("", GetFloatKey(), IsLoose(), FromMap<float>);
  return *floatValues_;
}
Values<std::string>& DataItemBase::Strings() {
  if (!stringValues_) stringValues_ = Load("", GetStringKey(), IsLoose(), FromMap<std::string>);
  return *stringValues_;
}
Json& DataItemBase::Objects() {
  if (!objectValues_) objectValues_ = Load("", GetObjectKey(), IsLoose(), ReadObjects);
  return *objectValues_;
}

// The texts are made when the frame ends, once for all changes of the frame.
void DataItemBase::SaveIntValues() {
  if (!IsLoose()) SettingsStore::SetLater(GetIntKey(), [this] { return ToMap(*intValues_).Write(); });
}
void DataItemBase::SaveFloatValues() {
  if (!IsLoose()) SettingsStore::SetLater(GetFloatKey(), [this] { return ToMap(*floatValues_).Write(); });
}
void DataItemBase::SaveStringValues() {
  if (!IsLoose()) SettingsStore::SetLater(GetStringKey(), [this] { return ToMap(*stringValues_).Write(); });
}
void DataItemBase::SaveObjectValues() {
  if (!IsLoose()) SettingsStore::SetLater(GetObjectKey(), [this] { return objectValues_->Write(); });
}

// --- single values

int DataItemBase::GetInt(std::string_view key) {
  auto found = Ints().find(key);
  return found == Ints().end() ? 0 : found->second;
}
float DataItemBase::GetFloat(std::string_view key) {
  auto found = Floats().find(key);
  return found == Floats().end() ? 0 : found->second;
}
std::string DataItemBase::GetString(std::string_view key) {
  auto found = Strings().find(key);
  return found == Strings().end() ? std::string() : found->second;
}

int DataItemBase::GetInt(std::string_view key, int otherwise) {
  auto found = Ints().find(key);
  if (found != Ints().end()) return found->second;
  // The server has the same default: it need not hear of it.
  Ints().emplace(key, otherwise);
  SaveIntValues();
  return otherwise;
}
float DataItemBase::GetFloat(std::string_view key, float otherwise) {
  auto found = Floats().find(key);
  if (found != Floats().end()) return found->second;
  SetFloat(key, otherwise);
  return otherwise;
}
std::string DataItemBase::GetString(std::string_view key, const std::string& otherwise) {
  auto found = Strings().find(key);
  if (found != Strings().end()) return found->second;
  SetString(key, otherwise);
  return otherwise;
}

template <class T>
static void Put(Values<T>& values, std::string_view key, const T& value) {
  auto found = values.find(key);
  if (found == values.end())
    values.emplace(key, value);
  else
    found->second = value;
}

void DataItemBase::SetInt(std::string_view key, int value) {
  Put(Ints(), key, value);
  if (!IsLoose()) DataUtils::SetIntSync(*this, key, value);
  SaveIntValues();
}
void DataItemBase::SetFloat(std::string_view key, float value) {
  Put(Floats(), key, value);
  if (!IsLoose()) DataUtils::SetFloatSync(*this, key, value);
  SaveFloatValues();
}
void DataItemBase::SetString(std::string_view key, const std::string& value) {
  Put(Strings(), key, value);
  if (!IsLoose()) DataUtils::SetStringSync(*this, key, value);
  SaveStringValues();
}

void DataItemBase::AddInt(std::string_view key, int amount) { SetInt(key, Sum(GetInt(key), amount)); }

// --- values of any kind

template <class Convert>
static auto TryConvert(const char* operation, Convert convert) {
  try {
    return convert();
  } catch (const std::exception& error) {
    Log::Error(std::string(operation) + error.what());
    return decltype(convert())();
  }
}

int DataItemBase::TryGetInt(std::string_view key) {
  const Json* found = Objects().Find(key);
  return found ? TryConvert("TryGetInt ", [&] { return FromJson<int>(*found); }) : 0;
}
float DataItemBase::TryGetFloat(std::string_view key) {
  const Json* found = Objects().Find(key);
  return found ? TryConvert("TryGetFloat ", [&] { return FromJson<float>(*found); }) : 0;
}
std::string DataItemBase::TryGetString(std::string_view key) {
  const Json* found = Objects().Find(key);
  return found ? found->AsText() : std::string();
}

// Puts a default in; true if there was no value.
static bool PutDefault(Json& values, std::string_view key, Json otherwise) {
  if (values.Find(key)) return false;
  values[key] = std::move(otherwise);
  return true;
}

int DataItemBase::TryGetInt(std::string_view key, int otherwise) {
  if (PutDefault(Objects(), key, otherwise)) SaveObjectValues();
  return TryGetInt(key);
}
float DataItemBase::TryGetFloat(std::string_view key, float otherwise) {
  if (PutDefault(Objects(), key, otherwise)) SaveObjectValues();
  return TryGetFloat(key);
}
std::string DataItemBase::TryGetString(std::string_view key, const std::string& otherwise) {
  if (PutDefault(Objects(), key, otherwise)) SaveObjectValues();
  return TryGetString(key);
}

void DataItemBase::SetObject(std::string_view key, Json value) {
  JournalObject(key, value);
  Objects()[key] = std::move(value);
  SaveObjectValues();
}
void DataItemBase::JournalObject(std::string_view key, const Json& value) {
  if (!IsLoose()) DataUtils::SetObjectSync(*this, key, value);
}

// --- whole dictionaries

const Values<int>& DataItemBase::GetIntValuesDict() { return Ints(); }
const Values<float>& DataItemBase::GetFloatValuesDict() { return Floats(); }
const Values<std::string>& DataItemBase::GetStringValuesDict() { return Strings(); }
Json DataItemBase::GetObjectValuesDict() { return Objects().IsNull() ? Json::MakeMap() : Objects(); }
std::string DataItemBase::IntValuesToJson() { return ToMap(Ints()).Write(); }
std::string DataItemBase::FloatValuesToJson() { return ToMap(Floats()).Write(); }
std::string DataItemBase::StringValuesToJson() { return ToMap(Strings()).Write(); }

// What was written in this frame must have reached the store before the dictionaries go.
static void Settle(const DataItemBase& item) {
  if (item.storageKey().empty()) return;
  for (const std::string& key : {item.GetIntKey(), item.GetFloatKey(), item.GetStringKey()})
    SettingsStore::Settle(key);
}

DataItemBase::~DataItemBase() {
  Settle(*this);
  if (objectValues_ && !IsLoose()) SettingsStore::Settle(GetObjectKey());
}

void DataItemBase::Reset() {
  Settle(*this);
  intValues_.reset();
  floatValues_.reset();
  stringValues_.reset();
  ForgetObjectValues();
}
void DataItemBase::ForgetObjectValues() {
  if (!IsLoose()) SettingsStore::Settle(GetObjectKey());
  objectValues_.reset();
}

void DataItemBase::LoadAll(const std::string& intValue, const std::string& floatValue,
                           const std::string& stringValue, const std::string& objectValue) {
  Reset();
  intValues_ = Load(intValue, GetIntKey(), IsLoose(), FromMap<int>);
  floatValues_ = Load(floatValue, GetFloatKey(), IsLoose(), FromMap<float>);
  stringValues_ = Load(stringValue, GetStringKey(), IsLoose(), FromMap<std::string>);
  LoadObjectValues(objectValue);
}
void DataItemBase::LoadObjectValues(const std::string& text) {
  if (!text.empty()) objectValues_ = Load(text, GetObjectKey(), IsLoose(), ReadObjects);
}

// The frame's end saves the empty dictionary, together with what the caller puts in the place of the old
// values.
static void ClearSaved(const std::string& key, const char* empty) {
  SettingsStore::SetString(key, empty);
  DataSyncUtils::AddCategoryForceSet(key);
}
void DataItemBase::ClearIntValues() {
  intValues_.reset();
  if (!IsLoose()) ClearSaved(GetIntKey(), "{}");
}
void DataItemBase::ClearFloatValues() {
  floatValues_.reset();
  if (!IsLoose()) ClearSaved(GetFloatKey(), "");
}
void DataItemBase::ClearStringValues() {
  stringValues_.reset();
  if (!IsLoose()) ClearSaved(GetStringKey(), "{}");
}
void DataItemBase::ClearObjectValues() {
  ForgetObjectValues();
  if (!IsLoose()) ClearSaved(GetObjectKey(), "");
}
