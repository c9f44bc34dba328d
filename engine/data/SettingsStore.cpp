#include "engine/data/SettingsStore.h"

#include <sqlite3.h>

#include <climits>
#include <filesystem>
#include <set>

#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/time/Time.h"

namespace {

sqlite3* database = nullptr;
sqlite3_stmt* writeRow = nullptr;
sqlite3_stmt* deleteRow = nullptr;
std::map<std::string, SettingsStore::Value, std::less<>> values;
std::set<std::string, std::less<>> changed;
bool isCleared = false;

bool Run(const char* statement) {
  char* error = nullptr;
  if (sqlite3_exec(database, statement, nullptr, nullptr, &error) == SQLITE_OK) return true;
  Log::Error(std::string("saved values: ") + (error ? error : "unknown error"));
  sqlite3_free(error);
  return false;
}

bool OpenFile(const std::string& path) {
  if (sqlite3_open(path.c_str(), &database) != SQLITE_OK) return false;
  sqlite3_busy_timeout(database, 2000);
  // With the log ahead of the file, a commit survives the death of the program without waiting for the disk.
  if (!Run("PRAGMA journal_mode=WAL") || !Run("PRAGMA synchronous=NORMAL")) return false;
  if (!Run("CREATE TABLE IF NOT EXISTS value (key TEXT PRIMARY KEY, value) WITHOUT ROWID")) return false;
  sqlite3_stmt* rows = nullptr;
  if (sqlite3_prepare_v2(database, "SELECT key, value FROM value", -1, &rows, nullptr) != SQLITE_OK) return false;
  int step;
  while ((step = sqlite3_step(rows)) == SQLITE_ROW) {
    std::string key(reinterpret_cast<const char*>(sqlite3_column_text(rows, 0)), static_cast<size_t>(sqlite3_column_bytes(rows, 0)));
    switch (sqlite3_column_type(rows, 1)) {
      case SQLITE_INTEGER: values[key] = int64_t{sqlite3_column_int64(rows, 1)}; break;
      case SQLITE_FLOAT: values[key] = sqlite3_column_double(rows, 1); break;
      default: {
        const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(rows, 1));
        values[key] = std::string(text ? text : "", static_cast<size_t>(sqlite3_column_bytes(rows, 1)));
      }
    }
  }
  sqlite3_finalize(rows);
  return step == SQLITE_DONE &&
         sqlite3_prepare_v2(database, "INSERT OR REPLACE INTO value VALUES (?, ?)", -1, &writeRow, nullptr) == SQLITE_OK &&
         sqlite3_prepare_v2(database, "DELETE FROM value WHERE key = ?", -1, &deleteRow, nullptr) == SQLITE_OK;
}

bool Execute(sqlite3_stmt* statement) {
  bool done = sqlite3_step(statement) == SQLITE_DONE;
  sqlite3_reset(statement);
  return done;
}

bool WriteChanges() {
  if (isCleared && !Run("DELETE FROM value")) return false;
  for (const std::string& key : changed) {
    auto found = values.find(key);
    sqlite3_stmt* statement = found == values.end() ? deleteRow : writeRow;
    sqlite3_bind_text(statement, 1, key.data(), static_cast<int>(key.size()), SQLITE_STATIC);
    if (found != values.end()) {
      if (auto* whole = std::get_if<int64_t>(&found->second)) sqlite3_bind_int64(statement, 2, *whole);
      else if (auto* real = std::get_if<double>(&found->second)) sqlite3_bind_double(statement, 2, *real);
      else if (auto* text = std::get_if<std::string>(&found->second)) sqlite3_bind_text(statement, 2, text->data(), static_cast<int>(text->size()), SQLITE_STATIC);
    }
    if (!Execute(statement)) return false;
  }
  return true;
}

}  // namespace

void SettingsStore::Open(const std::string& folder) {
  Close();
  std::error_code error;
  std::filesystem::create_directories(folder, error);
  std::string path = folder + "/save.db";
  if (OpenFile(path)) return;
  Log::Error("saved values cannot be read; the file is kept as save.db.damaged-*: " + std::string(sqlite3_errmsg(database)));
  Close();
  for (const char* end : {"", "-wal", "-shm"})
    std::filesystem::rename(path + end, path + ".damaged-" + std::to_string(Time::DeviceMillis()) + end, error);
  if (!OpenFile(path)) Log::Error("saved values cannot be written; this run will be forgotten");
}

void SettingsStore::Close() {
  if (database) EndFrame();
  sqlite3_finalize(std::exchange(writeRow, nullptr));
  sqlite3_finalize(std::exchange(deleteRow, nullptr));
  sqlite3_close(std::exchange(database, nullptr));
  values.clear();
  changed.clear();
  isCleared = false;
}

void SettingsStore::Set(std::string_view key, Value value) {
  auto found = values.find(key);
  if (found == values.end()) {
    values.emplace(std::string(key), std::move(value));
  } else {
    if (found->second == value) return;
    found->second = std::move(value);
  }
  if (!changed.count(key)) changed.emplace(key);
}

int SettingsStore::GetInt(std::string_view key, int otherwise) {
  auto found = values.find(key);
  auto* value = found == values.end() ? nullptr : std::get_if<int64_t>(&found->second);
  return value ? ClampToInt(*value) : otherwise;
}
float SettingsStore::GetFloat(std::string_view key, float otherwise) {
  auto found = values.find(key);
  auto* value = found == values.end() ? nullptr : std::get_if<double>(&found->second);
  return value ? static_cast<float>(*value) : otherwise;
}
std::string SettingsStore::GetString(std::string_view key, std::string_view otherwise) {
  auto found = values.find(key);
  auto* value = found == values.end() ? nullptr : std::get_if<std::string>(&found->second);
  return value ? *value : std::string(otherwise);
}
bool SettingsStore::Has(std::string_view key) { return values.find(key) != values.end(); }

void SettingsStore::Delete(std::string_view key) {
  auto found = values.find(key);
  if (found == values.end()) return;
  values.erase(found);
  changed.emplace(key);
}
void SettingsStore::DeleteAll() {
  values.clear();
  changed.clear();
  isCleared = true;
}

void SettingsStore::EndFrame() {
  if (changed.empty() && !isCleared) return;
  if (!database) {
    changed.clear();
    return;
  }
  // After a failure the changes stay listed, and the next frame tries again with its own.
  if (!Run("BEGIN IMMEDIATE")) return;
  if (!WriteChanges() || !Run("COMMIT")) {
    Log::Error("saved values were not written: " + std::string(sqlite3_errmsg(database)));
    Run("ROLLBACK");
    return;
  }
  changed.clear();
  isCleared = false;
}

void SettingsStore::Flush() {
  EndFrame();
  if (database) sqlite3_wal_checkpoint_v2(database, nullptr, SQLITE_CHECKPOINT_FULL, nullptr, nullptr);
}

const std::map<std::string, SettingsStore::Value, std::less<>>& SettingsStore::All() { return values; }
