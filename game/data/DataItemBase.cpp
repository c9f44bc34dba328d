/*
 * Implements the four dictionaries behind an item: typed maps for whole numbers, reals and texts,
 * and one Json for anything else. AllValues() and Objects() load a dictionary on first use. A set
 * compares the old value with the new to decide on a win, changes the dictionary, asks
 * SettingsStore to write it later and reports the change through DataUtils. Pending writes point
 * back into the item, so Reset() and the destructor settle them before the dictionaries go. Loose
 * items skip the store, the journal and the wins.
 */
#include "game/data/DataItemBase.h"

#include "engine/time/DateTime.h"
#include "game/data/DataSyncUtils.h"
#include "game/data/DataUtils.h"
#include "game/data/SavedText.h"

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
  // An empty text is no failure. It gives the same result as an unreadable one, an empty map or a
  // null Json, but leaves the flag alone.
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
  // Only the item's own saved text is repaired. A given text that cannot be read yields an empty
  // dictionary and leaves the store untouched.
  const bool isSaved = given.empty() && !isLoose;
  std::string text = isSaved ? StoredSettingsManager::GetString(savedKey) : given;
  bool failed = false;
  auto values = Taken(text, savedKey, read, failed);
  if (!failed || !isSaved) return values;
  SettingsStore::KeepUnreadable(savedKey, text);
  text = SettingsStore::Older(savedKey);
  values = Taken(text, savedKey, read, failed = false);
  // The older text replaces the bad one once it has proved readable. If it fails too, the item
  // starts empty and the saved text stays until the next write.
  if (!failed) StoredSettingsManager::SetString(savedKey, text);
  return values;
}

// A list or a number can parse well but holds no values by name; throwing makes Load() treat it
// like a broken text.
static Json ReadObjects(const Json& map) {
  if (!map.IsMap() && !map.IsNull()) throw JsonError("not an object");
  return map;
}

// --- plain values

template <class T>
std::string DataItemBase::KeyOfValues() const {
  if constexpr (std::is_same_v<T, int>) return GetIntKey();
  if constexpr (std::is_same_v<T, float>) return GetFloatKey();
  if constexpr (std::is_same_v<T, std::string>) return GetStringKey();
}

template <class T>
void DataItemBase::TakeValues(const std::string& text) {
  std::get<std::optional<Values<T>>>(values_) = Load(text, KeyOfValues<T>(), IsLoose(), FromMap<T>);
}
template <class T>
Values<T>& DataItemBase::AllValues() {
  auto& values = std::get<std::optional<Values<T>>>(values_);
  if (!values) TakeValues<T>("");
  return *values;
}

// A missing key gives 0 or an empty text and is not added, unlike in the getters that take a
// default.
template <class T>
T DataItemBase::GetValue(std::string_view key) {
  auto found = AllValues<T>().find(key);
  return found == AllValues<T>().end() ? T() : found->second;
}
template <class T>
void DataItemBase::PutValue(std::string_view key, const T& value) {
  if (auto found = AllValues<T>().find(key); found != AllValues<T>().end())
    found->second = value;
  else
    AllValues<T>().emplace(key, value);
  // The text is made when the frame ends, once for all changes of the frame.
  if (!IsLoose()) SettingsStore::SetLater(KeyOfValues<T>(), [this] { return ToMap(AllValues<T>()).Write(); });
}

// Nobody wins a time: it says when something ends or comes back.
static bool IsNews(const Json& before, const Json& now) {
  // When a text is emptied, the old one tells what it was: going from a time to "" is no news,
  // while going from "abc" to "" is.
  const Json& text = now == Json("") ? before : now;
  return before != now && !(text.IsText() && DateTime::Parse(text.Text()));
}
template <class T>
void DataItemBase::ChangeValue(std::string_view key, const T& value) {
  // Must come before PutValue(), which overwrites the value compared here. A missing whole number
  // counts as 0, so setting it to 0 is no news.
  bool isNews = IsNews(GetValue<T>(key), value);
  PutValue(key, value);
  if (isNews) NoteWin(key);
}
void DataItemBase::NoteWin(std::string_view key) {
  bool isRun = key == "event_id";  // an event has begun
  if (!IsLoose() && !isRun && IsWon(key)) DataSyncUtils::NoteWin();
}

int DataItemBase::GetInt(std::string_view key) { return GetValue<int>(key); }
float DataItemBase::GetFloat(std::string_view key) { return GetValue<float>(key); }
std::string DataItemBase::GetString(std::string_view key) { return GetValue<std::string>(key); }

int DataItemBase::GetInt(std::string_view key, int otherwise) {
  // The server has the same default: it need not hear of it.
  if (!AllValues<int>().contains(key)) PutValue(key, otherwise);
  return GetValue<int>(key);
}
// A default put in here is journaled, unlike a whole number's, but it bypasses ChangeValue() and
// so does not count as a win.
float DataItemBase::GetFloat(std::string_view key, float otherwise) {
  if (!AllValues<float>().contains(key)) {
    PutValue(key, otherwise);
    if (!IsLoose()) DataUtils::SetFloatSync(*this, key, otherwise);
  }
  return GetValue<float>(key);
}
std::string DataItemBase::GetString(std::string_view key, const std::string& otherwise) {
  if (!AllValues<std::string>().contains(key)) {
    PutValue(key, otherwise);
    if (!IsLoose()) DataUtils::SetStringSync(*this, key, otherwise);
  }
  return GetValue<std::string>(key);
}

void DataItemBase::SetInt(std::string_view key, int value) {
  ChangeValue(key, value);
  if (!IsLoose()) DataUtils::SetIntSync(*this, key, value);
}
void DataItemBase::SetFloat(std::string_view key, float value) {
  ChangeValue(key, value);
  if (!IsLoose()) DataUtils::SetFloatSync(*this, key, value);
}
void DataItemBase::SetString(std::string_view key, const std::string& value) {
  ChangeValue(key, value);
  if (!IsLoose()) DataUtils::SetStringSync(*this, key, value);
}

// Uses the virtual getter and setter, so it also works for items that keep everything in the
// object dictionary. Adding 10 to 2147483640 gives 2147483647.
void DataItemBase::AddInt(std::string_view key, int amount) { SetInt(key, Sum(GetInt(key), amount)); }

// --- values of any kind

Json& DataItemBase::Objects() {
  if (!objectValues_) objectValues_ = Load("", GetObjectKey(), IsLoose(), ReadObjects);
  return *objectValues_;
}
void DataItemBase::SaveObjectValues() {
  // The callback reads objectValues_ when it runs, so the optional must still be set then.
  if (!IsLoose()) SettingsStore::SetLater(GetObjectKey(), [this] { return objectValues_->Write(); });
}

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

// An existing value stays even if it is of the wrong kind: with "abc" saved, TryGetInt(key, 5)
// gives 0, not 5. The default is saved but not journaled.
void DataItemBase::PutDefaultObject(std::string_view key, Json otherwise) {
  if (Objects().Find(key)) return;
  Objects()[key] = std::move(otherwise);
  SaveObjectValues();
}
int DataItemBase::TryGetInt(std::string_view key, int otherwise) {
  PutDefaultObject(key, otherwise);
  return TryGetInt(key);
}
float DataItemBase::TryGetFloat(std::string_view key, float otherwise) {
  PutDefaultObject(key, otherwise);
  return TryGetFloat(key);
}
std::string DataItemBase::TryGetString(std::string_view key, const std::string& otherwise) {
  PutDefaultObject(key, otherwise);
  return TryGetString(key);
}

// The old value is looked at before it is replaced, and the journal gets the new one before it is
// moved away. A missing value compares as null.
void DataItemBase::SetObject(std::string_view key, Json value) {
  const Json* before = Objects().Find(key);
  if (IsNews(before ? *before : Json(), value)) NoteWin(key);
  if (!IsLoose()) DataUtils::SetObjectSync(*this, key, value);
  Objects()[key] = std::move(value);
  SaveObjectValues();
}
// For items that keep this dictionary in a form of their own, such as DataFashion. No old value is
// compared, so a call counts as a win wherever IsWon() allows it.
void DataItemBase::JournalObject(std::string_view key, const Json& value) {
  if (!IsLoose()) DataUtils::SetObjectSync(*this, key, value);
  NoteWin(key);
}

// --- whole dictionaries

const Values<int>& DataItemBase::GetIntValuesDict() { return AllValues<int>(); }
const Values<float>& DataItemBase::GetFloatValuesDict() { return AllValues<float>(); }
const Values<std::string>& DataItemBase::GetStringValuesDict() { return AllValues<std::string>(); }
// An empty dictionary may be null inside; callers get an empty map instead.
Json DataItemBase::GetObjectValuesDict() { return Objects().IsNull() ? Json::MakeMap() : Objects(); }
std::string DataItemBase::IntValuesToJson() { return ToMap(AllValues<int>()).Write(); }
std::string DataItemBase::FloatValuesToJson() { return ToMap(AllValues<float>()).Write(); }
std::string DataItemBase::StringValuesToJson() { return ToMap(AllValues<std::string>()).Write(); }

// What was written in this frame must have reached the store before the dictionaries go.
static void Settle(const DataItemBase& item) {
  if (item.storageKey().empty()) return;
  for (const std::string& key : {item.GetIntKey(), item.GetFloatKey(), item.GetStringKey()})
    SettingsStore::Settle(key);
}

DataItemBase::~DataItemBase() {
  Settle(*this);
  // In a destructor a virtual call no longer reaches the derived class, so this settles directly.
  // A dictionary that was not loaded has no write pending.
  if (objectValues_ && !IsLoose()) SettingsStore::Settle(GetObjectKey());
}

void DataItemBase::Reset() {
  // If the maps went first, a pending write would call AllValues(), load the old saved text and
  // write that back, losing the frame's changes.
  Settle(*this);
  values_ = {};
  ForgetObjectValues();
}
void DataItemBase::ForgetObjectValues() {
  if (!IsLoose()) SettingsStore::Settle(GetObjectKey());
  objectValues_.reset();
}

void DataItemBase::LoadAll(const std::string& intValue, const std::string& floatValue,
                           const std::string& stringValue, const std::string& objectValue) {
  // Drops the object dictionary too, so that an empty objectValue leads to a fresh read of the
  // saved one on first use.
  Reset();
  TakeValues<int>(intValue);
  TakeValues<float>(floatValue);
  TakeValues<std::string>(stringValue);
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
template <class T>
void DataItemBase::ClearValues(const char* empty) {
  // The next use reads the saved text again, and both empty forms, "{}" and "", read back as no
  // values.
  std::get<std::optional<Values<T>>>(values_).reset();
  if (!IsLoose()) ClearSaved(KeyOfValues<T>(), empty);
}
void DataItemBase::ClearIntValues() { ClearValues<int>("{}"); }
void DataItemBase::ClearFloatValues() { ClearValues<float>(""); }
void DataItemBase::ClearStringValues() { ClearValues<std::string>("{}"); }
void DataItemBase::ClearObjectValues() {
  // Being virtual, this also drops the model of an item that has its own. It settles pending
  // writes before the empty text is saved, so they cannot overwrite it.
  ForgetObjectValues();
  if (!IsLoose()) ClearSaved(GetObjectKey(), "");
}
