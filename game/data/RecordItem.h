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
  void CommitRecord(int id) {
    JournalObject(std::to_string(id), SyncForm(EditRecord(id)));
    SaveRecords();
  }
  void SaveRecords() {
    if (!IsLoose()) StoredSettingsManager::SetString(GetObjectKey(), ToJson(GetRecords()).Write());
  }

  // A record as the journal and the server have it.
  virtual Json SyncForm(const Record& record) const { return ToJson(record); }
  virtual std::string_view LoadComplaint() const { return "LoadData : "; }

  void LoadObjectValues(const std::string& text) override {
    records_.reset();
    if (!text.empty()) records_ = ReadGiven<Records>(text, LoadComplaint());
  }
  void ForgetObjectValues() override { records_.reset(); }

 private:
  static Record NewRecord(int id) {
    Record record;
    if constexpr (requires { record.id; }) record.id = id;
    return record;
  }

  std::optional<Records> records_;
};
