#pragma once

#include <string>

#include "engine/data/OrderedMap.h"
#include "game/data/DataItemBase.h"
#include "game/data/SavedText.h"

// An item that also keeps records by number: missions, photos, tasks. They are one JSON object under the
// item's plain key, in the place of the dictionary of anything, and are reported to the sync journal one by
// one.
template <class Record>
class RecordItem : public DataItemBase {
 public:
  using Records = OrderedMap<int, Record>;
  using DataItemBase::DataItemBase;
  ~RecordItem() override { SettleRecords(); }

  Json GetObjectValuesDict() override {
    Json all = Json::MakeMap();
    for (const auto& [id, record] : GetRecords()) all[std::to_string(id)] = SyncForm(record);
    return all;
  }

 protected:
  // Read on first use.
  Records& GetRecords() {
    if (!records_) records_ = IsLoose() ? Records() : ReadSaved<Records>(GetObjectKey(), LoadComplaint());
    return *records_;
  }
  const Records* LoadedRecords() const { return records_ ? &*records_ : nullptr; }
  // The record, or a new one with that id that is not saved.
  Record GetRecord(int id) {
    const Record* found = GetRecords().Find(id);
    return found ? *found : NewRecord(id);
  }
  // The record to be changed, added if there is none. CommitRecord reports and saves the change.
  Record& EditRecord(int id) {
    if (Record* found = GetRecords().Find(id)) return *found;
    return GetRecords()[id] = NewRecord(id);
  }
  // Replaces the record of the same id, or adds it.
  void PutRecord(const Record& record) {
    EditRecord(record.id) = record;
    CommitRecord(record.id);
  }
  // Changes one field of a record, which is added if there is none.
  void SetField(int id, int Record::*field, int value) {
    EditRecord(id).*field = value;
    CommitRecord(id);
  }
  void CommitRecord(int id) {
    JournalObject(std::to_string(id), SyncForm(EditRecord(id)));
    SaveRecords();
  }
  void SaveRecords() {
    GetRecords();
    if (!IsLoose()) SettingsStore::SetLater(GetObjectKey(), [this] { return ToJson(*records_).Write(); });
  }
  // Saves the records as they are now, for changes that are not to be saved.
  void SettleRecords() {
    if (!IsLoose()) SettingsStore::Settle(GetObjectKey());
  }

  // A record as the journal and the server have it.
  virtual Json SyncForm(const Record& record) const { return ToJson(record); }
  virtual std::string_view LoadComplaint() const { return "LoadData : "; }

  void LoadObjectValues(const std::string& text) override {
    ForgetObjectValues();
    if (!text.empty()) records_ = ReadGiven<Records>(text, LoadComplaint());
  }
  void ForgetObjectValues() override {
    SettleRecords();
    records_.reset();
  }

 private:
  static Record NewRecord(int id) {
    Record record;
    if constexpr (requires { record.id; }) record.id = id;
    return record;
  }

  std::optional<Records> records_;
};
