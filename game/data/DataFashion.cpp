/*
 * Keeps which outfits the staff own and wear, and looks up what the worn ones do. The owned lists
 * and worn ids form one model, read on first use through Model() and saved whole by Commit(),
 * which also journals the changed part. The bonus getters take the worn id from the model, fetch
 * its data from TableFashion and ask that for the restaurant's value. The outfits seen in the shop
 * are kept apart, as a list in the string dictionary with a parsed copy in seen_.
 */
#include "game/data/DataFashion.h"

#include <algorithm>

#include "game/core/EventManager.h"
#include "game/core/events/FashionEvents.h"
#include "game/data/SavedText.h"
#include "game/data/tables/TableFashion.h"

using GamePlay::CharType;

// Filled from the member defaults: waiter outfit 1 and receptionist outfit 2. Changing those
// defaults changes both what a new player wears and what counts as owned without buying.
static constexpr FashionUsingModel kDefaultOutfits;

// The saved names of the two lists are too short, and one of them is no name in this language.
template <>
struct FieldOps<DataFashionModel> {
  // A missing member leaves its field alone, so a text without "us" keeps outfits 1 and 2 on a
  // fresh model.
  static void Read(DataFashionModel& place, const Json& from) {
    if (const Json* list = from.Find("ow")) ReadInto(place.waiterOutfits, *list);
    if (const Json* list = from.Find("or")) ReadInto(place.receptionistOutfits, *list);
    if (const Json* worn = from.Find("us")) ReadInto(place.us, *worn);
  }
  static Json Write(const DataFashionModel& place) {
    return Json::Map{{"ow", ToJson(place.waiterOutfits)},
                     {"or", ToJson(place.receptionistOutfits)},
                     {"us", ToJson(place.us)}};
  }
  static void Parse(DataFashionModel& place, std::string_view text) { Read(place, Json::Parse(text)); }
};

static constexpr const char* kComplaint = "LoadData DataFashionModel : ";

DataFashionModel& DataFashion::Model() {
  if (!model_)
    model_ = IsLoose() ? DataFashionModel() : ReadSaved<DataFashionModel>(GetObjectKey(), kComplaint);
  return *model_;
}
const DataFashionModel& DataFashion::GetDataFashionModel() { return Model(); }
Json DataFashion::GetObjectValuesDict() { return ToJson(Model()); }

void DataFashion::LoadObjectValues(const std::string& text) {
  // LoadAll() has reset the model before this, so an empty text leaves it to Model() to read the
  // saved one on next use.
  if (!text.empty()) model_ = ReadGiven<DataFashionModel>(text, kComplaint);
}
void DataFashion::ForgetObjectValues() {
  if (!IsLoose()) SettingsStore::Settle(GetObjectKey());
  model_.reset();
  // This list mirrors a value of the string dictionary, which Reset() has just dropped, so the
  // copy must go too.
  seen_.reset();
}

// The key must be one that FieldOps writes: "ow", "or" or "us". The journal gets that member
// alone, while the settings get the whole model.
void DataFashion::Commit(const char* key) {
  Json saved = ToJson(Model());
  JournalObject(key, *saved.Find(key));
  if (!IsLoose()) StoredSettingsManager::SetString(GetObjectKey(), saved.Write());
}

// --- owned and worn

static bool Contains(const std::vector<int>& list, int id) {
  return std::find(list.begin(), list.end(), id) != list.end();
}

bool DataFashion::CheckIsOwnWaiter(int id) {
  return id == kDefaultOutfits.wid || Contains(Model().waiterOutfits, id);
}
bool DataFashion::CheckIsOwnReceptionist(int id) {
  return id == kDefaultOutfits.rid || Contains(Model().receptionistOutfits, id);
}
// Outfit 1, or one already in the list, returns at once, so nothing is added or journaled twice.
void DataFashion::SetOwnWaiter(int id) {
  if (CheckIsOwnWaiter(id)) return;
  Model().waiterOutfits.push_back(id);
  Commit("ow");
}
void DataFashion::SetOwnReceptionist(int id) {
  if (CheckIsOwnReceptionist(id)) return;
  Model().receptionistOutfits.push_back(id);
  Commit("or");
}
// Puts on the outfit as given, without looking at the owned list. The event comes after Commit(),
// so its listeners already find the new outfit in the model.
void DataFashion::SetCurrentWaiter(int id) {
  Model().us.wid = id;
  Commit("us");
  EventManager::Fire(OutfitWornEvent{});
}
void DataFashion::SetCurrentReceptionist(int id) {
  Model().us.rid = id;
  Commit("us");
  EventManager::Fire(OutfitWornEvent{});
}
bool DataFashion::CheckUsingFashionDefault(CharType type) {
  return type == CharType::Reception ? Model().us.rid == kDefaultOutfits.rid
                                     : Model().us.wid == kDefaultOutfits.wid;
}

// --- what the worn outfit does

Fashion::FashionData DataFashion::GetCurrentWaiterFashionData() {
  return TableFashion::Get().GetFashionDataWaiter(Model().us.wid);
}
Fashion::FashionData DataFashion::GetCurrentReceptionistFashionData() {
  return TableFashion::Get().GetFashionDataReceptionist(Model().us.rid);
}
Fashion::FashionData DataFashion::WornBy(CharType type) {
  return type == CharType::Reception ? GetCurrentReceptionistFashionData() : GetCurrentWaiterFashionData();
}
float DataFashion::GetFashionMoveSpeed(CharType type, int hotel_id) {
  return WornBy(type).GetMoveSpeedByHotel(hotel_id);
}
float DataFashion::GetFashionLevelCoin(CharType type, int hotel_id) {
  return WornBy(type).GetLevelCoinByHotel(hotel_id);
}
float DataFashion::GetFashionWorkTime(CharType type, int hotel_id) {
  return WornBy(type).GetWorkTimeByHotel(hotel_id);
}
float DataFashion::GetFashionPatience(CharType type, int hotel_id) {
  return type == CharType::Reception ? WornBy(type).GetCusPatienceByHotel(hotel_id) : 0;
}
std::string DataFashion::GetFashionGamePlayTemplateName(CharType type) {
  return WornBy(type).gameplay_prefab;
}

// --- seen in the shop

const std::vector<int>& DataFashion::GetListFashionShowed() {
  if (!seen_) seen_ = ReadGiven<std::vector<int>>(GetString("fs_show", "[]"), "GetListFashionShowed : ");
  return *seen_;
}
// The check calls GetListFashionShowed(), which fills seen_ before it is used below.
void DataFashion::AddListFashionShowed(int fashion_id) {
  if (Contains(GetListFashionShowed(), fashion_id)) return;
  seen_->push_back(fashion_id);
  SetString("fs_show", ToJson(*seen_).Write());
}
