#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>

// The saved values cannot be used now, and were left as they are.
struct SaveError : std::runtime_error {
  SaveError(const std::string& what, bool isInUse = false) : std::runtime_error(what), isInUse(isInUse) {}
  bool isInUse;  // by another running game
};

// The player's saved values by key: integers, reals and texts. Everything written in one frame reaches the
// disk whole or not at all, wherever the game is killed.
class SettingsStore {
 public:
  // Reads what is saved in a folder. A damaged file is kept beside, under another name, and the state at the
  // start of the last run takes its place, as it does for a lost one. Throws, and changes nothing, when the
  // file cannot be used: another running game has it, it may not be written, the disk is full.
  static void Open(const std::string& folder);
  static void Close();

  static int GetInt(std::string_view key, int otherwise = 0);
  static float GetFloat(std::string_view key, float otherwise = 0);
  static std::string GetString(std::string_view key, std::string_view otherwise = "");
  static void SetInt(std::string_view key, int value) { Set(key, int64_t{value}); }
  static void SetFloat(std::string_view key, float value) { Set(key, value); }
  static void SetString(std::string_view key, std::string value) { Set(key, std::move(value)); }
  // A text that is made only when it is needed: when the frame ends, or somebody reads the key. Nobody else
  // sees a difference. What makes it must live until then, or until it is settled.
  static void SetLater(std::string_view key, std::function<std::string()> make);
  static void Settle(std::string_view key);
  static bool Has(std::string_view key);
  static void Delete(std::string_view key);
  static void DeleteAll();

  // Ends a frame: what was written since the last call is saved together. Does nothing if nothing was.
  static void EndFrame();
  // Saves at once and waits for the disk.
  static void Flush();
  static inline int writes = 0;  // so often the file has changed; for those who keep copies of it

  using Value = std::variant<int64_t, float, std::string>;
  static const std::map<std::string, Value, std::less<>>& All();

  // What was written is not on the disk yet, which may be full. Each frame tries again.
  static bool IsFailing();
  static inline bool isCopyFailing = false;  // where only the copy outlasts the run, that counts the same
  // The text that a key had at the start of the last run, if it was another one; else empty. For a text that
  // cannot be read.
  static std::string Older(std::string_view key);
  // Puts a text that cannot be read aside, before the next write under its key would end it.
  static void KeepUnreadable(const std::string& key, const std::string& text);

 private:
  static void Set(std::string_view key, Value value);
};
