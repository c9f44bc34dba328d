#include "engine/data/SettingsStore.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <set>

#include "engine/data/Cipher.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"

namespace fs = std::filesystem;

namespace {

std::string file;
sqlite3* database = nullptr;
sqlite3_stmt* writeRow = nullptr;
sqlite3_stmt* deleteRow = nullptr;
std::map<std::string, SettingsStore::Value, std::less<>> values;
std::map<std::string, std::string, std::less<>> older;  // texts of the copy that have changed since
std::set<std::string, std::less<>> changed;
std::set<std::string, std::less<>> garbled;  // read from rows that do not agree with their sums
std::map<std::string, std::function<std::string()>, std::less<>> pending;
bool isCleared = false;
bool isFailing = false;  // the last attempt to write failed and was reported

bool Run(const char* statement) {
  return sqlite3_exec(database, statement, nullptr, nullptr, nullptr) == SQLITE_OK;
}

SettingsStore::Value ValueAt(sqlite3_stmt* row, int column) {
  switch (sqlite3_column_type(row, column)) {
    case SQLITE_INTEGER:
      return int64_t{sqlite3_column_int64(row, column)};
    case SQLITE_FLOAT:
      return static_cast<float>(sqlite3_column_double(row, column));
    default: {
      const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(row, column));
      return std::string(text ? text : "", static_cast<size_t>(sqlite3_column_bytes(row, column)));
    }
  }
}

// Of a row's key and value. The file's own check does not see a letter that has changed.
int64_t SumOf(std::string_view key, const SettingsStore::Value& value) {
  uint64_t sum = 0xcbf29ce484222325;
  auto add = [&](const void* bytes, size_t size) {
    for (size_t i = 0; i < size; ++i)
      sum = (sum ^ static_cast<const unsigned char*>(bytes)[i]) * 0x100000001b3;
  };
  add(key.data(), key.size());
  size_t kind = value.index();
  add(&kind, 1);
  std::visit(
      [&](const auto& held) {
        if constexpr (std::is_same_v<std::decay_t<decltype(held)>, std::string>)
          add(held.data(), held.size());
        else
          add(&held, sizeof(held));
      },
      value);
  return static_cast<int64_t>(sum);
}

bool IsSound() {
  sqlite3_stmt* check = nullptr;
  if (sqlite3_prepare_v2(database, "PRAGMA quick_check(1)", -1, &check, nullptr) != SQLITE_OK) return false;
  bool sound = sqlite3_step(check) == SQLITE_ROW && std::get<std::string>(ValueAt(check, 0)) == "ok";
  sqlite3_finalize(check);
  return sound;
}

// Gives each row's key and value, and whether they are what was written. Older files have no sums.
template <class Take>
bool EachRow(sqlite3* from, const Take& take) {
  sqlite3_stmt* rows = nullptr;
  if (sqlite3_prepare_v2(from, "SELECT * FROM value", -1, &rows, nullptr) != SQLITE_OK) return false;
  bool hasSums = sqlite3_column_count(rows) > 2;
  int step;
  while ((step = sqlite3_step(rows)) == SQLITE_ROW) {
    SettingsStore::Value key = ValueAt(rows, 0), value = ValueAt(rows, 1);
    auto* text = std::get_if<std::string>(&key);
    if (!text) continue;
    bool isGenuine = !hasSums || sqlite3_column_type(rows, 2) == SQLITE_NULL ||
                     sqlite3_column_int64(rows, 2) == SumOf(*text, value);
    take(*text, std::move(value), isGenuine);
  }
  sqlite3_finalize(rows);
  return step == SQLITE_DONE;
}

bool Prepare(const char* statement, sqlite3_stmt** prepared) {
  return sqlite3_prepare_v3(database, statement, -1, SQLITE_PREPARE_PERSISTENT, prepared, nullptr) ==
         SQLITE_OK;
}

bool ReadAll() {
  return EachRow(database, [](const std::string& key, SettingsStore::Value value, bool isGenuine) {
    values[key] = std::move(value);
    if (!isGenuine) garbled.insert(key);
  });
}

// In a file of an older version of the game.
bool AddSums() {
  sqlite3_stmt* rows = nullptr;
  if (sqlite3_prepare_v2(database, "SELECT * FROM value", -1, &rows, nullptr) != SQLITE_OK) return false;
  bool hasSums = sqlite3_column_count(rows) > 2;
  sqlite3_finalize(rows);
  return hasSums || Run("ALTER TABLE value ADD COLUMN sum");
}

// With the log ahead of the file, a commit survives the death of the program without waiting for the disk.
bool SetUp() {
  sqlite3_busy_timeout(database, 1000);
  return Run("PRAGMA locking_mode=EXCLUSIVE") && Run("PRAGMA journal_mode=WAL") &&
         Run("PRAGMA synchronous=NORMAL") &&
         Run("CREATE TABLE IF NOT EXISTS value (key TEXT PRIMARY KEY, value, sum) WITHOUT ROWID") &&
         IsSound() && AddSums() && ReadAll() &&
         Prepare("INSERT OR REPLACE INTO value VALUES (?, ?, ?)", &writeRow) &&
         Prepare("DELETE FROM value WHERE key = ?", &deleteRow);
}

// Only what is wrong with the file itself is damage. Rights, a full disk or another game that holds it say
// nothing of what is in it.
bool IsDamage(int code) {
  switch (code) {
    case SQLITE_OK:  // every call went well, but the check found a mistake
    case SQLITE_ROW:
    case SQLITE_DONE:
    case SQLITE_ERROR:
    case SQLITE_CORRUPT:
    case SQLITE_NOTADB:
      return true;
    default:
      return false;
  }
}

// The saved values hold the player's login: nobody else on this machine may read them. What the library makes
// beside a file has the file's rights.
void KeepPrivate(const std::string& path) {
  int made = open(path.c_str(), O_WRONLY | O_CREAT | O_EXCL, 0600);
  if (made >= 0) close(made);
  std::error_code error;
  fs::permissions(path, fs::perms::group_all | fs::perms::others_all, fs::perm_options::remove, error);
}

// Whether the file is sound. Throws, and leaves everything as it is, when it cannot be used at all.
bool OpenFile() {
  KeepPrivate(file);
  bool isOpen = sqlite3_open(file.c_str(), &database) == SQLITE_OK, isLocked = false;
  if (isOpen && (isLocked = sqlite3_db_readonly(database, "main") == 1)) isOpen = false;
  if (isOpen && SetUp()) return true;
  int code = sqlite3_errcode(database) & 0xff;
  if (!isLocked && IsDamage(code)) {
    Log::Error(std::string("saved values cannot be read: ") + sqlite3_errmsg(database));
    return false;
  }
  std::string why = isLocked ? "it may not be written" : sqlite3_errmsg(database);
  SettingsStore::Close();
  if (code == SQLITE_BUSY) throw SaveError("The game is already running with the saved game " + file, true);
  throw SaveError("The saved game " + file + " cannot be used, and was left as it is: " + why);
}

// A copy of the file as it is at the start of a run, to fall back on. Made through the library: opening the
// file beside it would give up the lock.
void KeepCopy() {
  std::string part = file + ".copy.part";
  std::error_code error;
  fs::remove(part, error);
  KeepPrivate(part);
  sqlite3* copy = nullptr;
  bool done = false;
  if (sqlite3_open(part.c_str(), &copy) == SQLITE_OK) {
    sqlite3_exec(copy, "PRAGMA synchronous=OFF", nullptr, nullptr, nullptr);
    sqlite3_backup* backup = sqlite3_backup_init(copy, "main", database, "main");
    done = backup && sqlite3_backup_step(backup, -1) == SQLITE_DONE;
    sqlite3_backup_finish(backup);
  }
  done = sqlite3_close(copy) == SQLITE_OK && done;
  if (done) fs::rename(part, file + ".copy", error);
  if (done && !error) return;
  fs::remove(part, error);
  Log::Warning("the copy of the saved values could not be renewed");
}

// Opens a copy's bytes; the file itself is never touched.
sqlite3* OpenCopy(std::string& bytes) {
  constexpr size_t kJournalKind = 18;  // two bytes; 1: without a log beside the file, which bytes do not have
  if (bytes.size() > kJournalKind + 1) bytes[kJournalKind] = bytes[kJournalKind + 1] = 1;
  sqlite3* copy = nullptr;
  auto size = static_cast<sqlite3_int64>(bytes.size());
  if (sqlite3_open(":memory:", &copy) == SQLITE_OK)
    sqlite3_deserialize(copy, "main", reinterpret_cast<unsigned char*>(bytes.data()), size, size,
                        SQLITE_DESERIALIZE_READONLY);
  return copy;
}

bool IsRecord(const std::string& text) {
  if (!text.starts_with('{') && !text.starts_with('[')) return false;
  try {
    return Json::Parse(text), true;
  } catch (const std::exception&) {
    return false;
  }
}

// In a sound file a value may still be garbled: it does not agree with its sum, or was a record at the start
// of the last run and is none now. It is taken from there, before the copy is renewed. So is one whose key
// was garbled, and which nobody would find any more.
void MendFromCopy() {
  std::string bytes = Files::Read(file + ".copy").value_or("");
  sqlite3* copy = OpenCopy(bytes);
  auto isOfOtherKey = [](const std::string& key) {
    return std::ranges::any_of(garbled, [&](const std::string& one) { return one.size() == key.size(); });
  };
  EachRow(copy, [&](const std::string& key, const SettingsStore::Value& value, bool isGenuine) {
    auto* before = std::get_if<std::string>(&value);
    auto now = values.find(key);
    if (isGenuine && (now == values.end() ? isOfOtherKey(key) : garbled.contains(key))) {
      Log::Error("a saved value is garbled, and was taken from the copy: " + key);
      if (now != values.end())
        if (auto* text = std::get_if<std::string>(&now->second)) SettingsStore::KeepUnreadable(key, *text);
      values[key] = value;
      changed.insert(key);
      return;
    }
    if (!before || before->empty() || now == values.end() || now->second == value) return;
    older[key] = *before;
    auto* text = std::get_if<std::string>(&now->second);
    if ((text && text->empty()) || !IsRecord(*before) || (text && IsRecord(*text))) return;
    Log::Error("a saved value is garbled, and was taken from the copy: " + key);
    if (text) SettingsStore::KeepUnreadable(key, *text);
    SettingsStore::SetString(key, *before);
  });
  sqlite3_close(copy);
  garbled.clear();
}

void SetAside(const std::string& path) {
  std::string mark = ".damaged-" + std::to_string(Time::DeviceMillis());
  std::error_code error;
  for (const char* end : {"", "-wal", "-shm"}) fs::rename(path + end, path + mark + end, error);
}

void Remove() {
  std::error_code error;
  for (const char* end : {"", "-wal", "-shm"}) fs::remove(file + end, error);
}

// Puts the copy in the file's place; it stays where it is, too.
void TakeCopy() {
  std::string part = file + ".part";
  std::error_code error;
  fs::copy_file(file + ".copy", part, fs::copy_options::overwrite_existing, error);
  if (!error) fs::rename(part, file, error);
  if (!error) return;
  std::string why = error.message();
  fs::remove(part, error);
  throw SaveError("The saved game " + file + " cannot be restored from its copy: " + why);
}

bool Write(const std::string& key) {
  auto found = values.find(key);
  sqlite3_stmt* statement = found == values.end() ? deleteRow : writeRow;
  sqlite3_bind_text(statement, 1, key.data(), static_cast<int>(key.size()), SQLITE_STATIC);
  if (found != values.end()) {
    if (auto* whole = std::get_if<int64_t>(&found->second)) sqlite3_bind_int64(statement, 2, *whole);
    if (auto* real = std::get_if<float>(&found->second)) sqlite3_bind_double(statement, 2, *real);
    if (auto* text = std::get_if<std::string>(&found->second))
      sqlite3_bind_text(statement, 2, text->data(), static_cast<int>(text->size()), SQLITE_STATIC);
    sqlite3_bind_int64(statement, 3, SumOf(key, found->second));
  }
  bool done = sqlite3_step(statement) == SQLITE_DONE;
  sqlite3_reset(statement);
  return done;
}

bool WriteChanges() {
  if (isCleared && !Run("DELETE FROM value")) return false;
  for (const std::string& key : changed)
    if (!Write(key)) return false;
  return true;
}

void SettleAll() {
  while (!pending.empty()) SettingsStore::Settle(std::string(pending.begin()->first));
}

template <class T>
const T* Find(std::string_view key) {
  if (!pending.empty()) SettingsStore::Settle(key);
  auto found = values.find(key);
  return found == values.end() ? nullptr : std::get_if<T>(&found->second);
}

}  // namespace

void SettingsStore::Open(const std::string& folder) {
  Close();
  std::error_code error;
  fs::create_directories(folder, error);
  file = folder + "/save.db";
  bool isSound = OpenFile();
  // Nobody's game is empty: a file without values was lost, or cut down to nothing.
  if (isSound && !values.empty()) {
    MendFromCopy();
    EndFrame();
    return KeepCopy();
  }
  bool hasCopy = fs::exists(file + ".copy", error);
  if (isSound && !hasCopy) return;
  Close();
  isSound ? Remove() : SetAside(file);
  if (hasCopy) {
    TakeCopy();
    if (OpenFile() && !values.empty())
      return Log::Warning("the saved values are those of the start of the last run");
    Close();
    Remove();
    SetAside(file + ".copy");
  }
  if (OpenFile()) return;
  Close();
  throw SaveError("No new saved game can be made in " + folder);
}

void SettingsStore::Close() {
  if (database) EndFrame();
  sqlite3_finalize(std::exchange(writeRow, nullptr));
  sqlite3_finalize(std::exchange(deleteRow, nullptr));
  sqlite3_close(std::exchange(database, nullptr));
  values.clear();
  older.clear();
  changed.clear();
  garbled.clear();
  pending.clear();
  isCleared = isFailing = false;
}

bool SettingsStore::IsFailing() { return isFailing || isCopyFailing; }

std::string SettingsStore::Older(std::string_view key) {
  auto found = older.find(key);
  return found == older.end() ? "" : found->second;
}

void SettingsStore::KeepUnreadable(const std::string& key, const std::string& text) {
  // Named after the text too: one that is read again and again is kept once, and a later one does not take
  // its place.
  SetString("unreadable_" + key + "_" + Cipher::Md5Hex(text).substr(0, 8), text);
}

void SettingsStore::Set(std::string_view key, Value value) {
  if (!pending.empty())
    if (auto late = pending.find(key); late != pending.end()) pending.erase(late);
  // The file has no form for what is not a number.
  if (auto* real = std::get_if<float>(&value); real && std::isnan(*real)) value = 0.f;
  auto found = values.find(key);
  if (found == values.end()) {
    values.emplace(std::string(key), std::move(value));
  } else {
    if (found->second == value) return;
    found->second = std::move(value);
  }
  if (!changed.count(key)) changed.emplace(key);
}

void SettingsStore::SetLater(std::string_view key, std::function<std::string()> make) {
  auto found = pending.lower_bound(key);
  if (found != pending.end() && found->first == key)
    found->second = std::move(make);
  else
    pending.emplace_hint(found, std::string(key), std::move(make));
}

void SettingsStore::Settle(std::string_view key) {
  auto found = pending.find(key);
  if (found == pending.end()) return;
  auto make = std::move(found->second);
  pending.erase(found);
  Guarded("saved values", [&] { SetString(key, make()); });
}

int SettingsStore::GetInt(std::string_view key, int otherwise) {
  const auto* value = Find<int64_t>(key);
  return value ? ClampToInt(*value) : otherwise;
}
float SettingsStore::GetFloat(std::string_view key, float otherwise) {
  const auto* value = Find<float>(key);
  return value ? *value : otherwise;
}
std::string SettingsStore::GetString(std::string_view key, std::string_view otherwise) {
  const auto* value = Find<std::string>(key);
  return value ? *value : std::string(otherwise);
}
bool SettingsStore::Has(std::string_view key) {
  return values.find(key) != values.end() || pending.find(key) != pending.end();
}

void SettingsStore::Delete(std::string_view key) {
  if (auto late = pending.find(key); late != pending.end()) pending.erase(late);
  auto found = values.find(key);
  if (found == values.end()) return;
  changed.emplace(key);
  values.erase(found);
}
void SettingsStore::DeleteAll() {
  values.clear();
  older.clear();
  changed.clear();
  pending.clear();
  isCleared = true;
}

void SettingsStore::EndFrame() {
  SettleAll();
  if (changed.empty() && !isCleared) return;
  if (!database) {
    changed.clear();
    return;
  }
  // After a failure the changes stay listed, and the next frame tries again with its own.
  if (Run("BEGIN IMMEDIATE") && WriteChanges() && Run("COMMIT")) {
    ++writes;
    changed.clear();
    // All values were deleted on purpose: the copy must not bring them back.
    std::error_code error;
    if (isCleared && values.empty()) fs::remove(file + ".copy", error);
    isCleared = isFailing = false;
    return;
  }
  if (!std::exchange(isFailing, true))
    Log::Error("saved values could not be written, and will be tried again: " +
               std::string(sqlite3_errmsg(database)));
  Run("ROLLBACK");
}

void SettingsStore::Flush() {
  EndFrame();
  if (database) sqlite3_wal_checkpoint_v2(database, nullptr, SQLITE_CHECKPOINT_FULL, nullptr, nullptr);
}

const std::map<std::string, SettingsStore::Value, std::less<>>& SettingsStore::All() {
  SettleAll();
  return values;
}
