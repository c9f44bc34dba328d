/*
 * Checks whether a delivery is still running, totals the loaded levels and builds the form an
 * upgrade is sent in.
 */
#include "game/data/DataUpgrade.h"

#include "engine/time/DateTime.h"

bool UpgradeModel::IsCountDown() const {
  auto end = DateTime::Parse(time_dv);
  return end && *end > DateTime::Now();
}

void DataUpgrade::ForceLoadDictModel() {
  ForgetObjectValues();
  GetRecords();
}
int DataUpgrade::CountAllUpgrade() const {
  int64_t sum = 0;
  if (const Records* records = LoadedRecords())
    for (const auto& [id, model] : *records) sum += model.level;
  return ClampToInt(sum);
}

// The server keeps an upgrade as a bare list.
Json DataUpgrade::SyncForm(const UpgradeModel& model) const {
  // DataSyncUtils reads these parts by position, so their order must stay.
  return Json::List{model.id, model.level, model.time_dv, model.claim_dv, model.w_ad};
}
