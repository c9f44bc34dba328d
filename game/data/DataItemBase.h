#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <tuple>

#include "engine/data/Json.h"

// One part of the player's progress: values by name, in four dictionaries for whole numbers, reals, texts and
// anything else. Each dictionary is one JSON object in the saved settings, under a key made from the item's
// own. It is read on first use, and saved whole with the frame in which it changed; changes are also reported
// to the sync journal.
//
// An item without a key is a loose copy, made to look at somebody else's values (LoadAll): it never touches
// what is saved.
class DataItemBase {
 public:
  template <class T>
  using Values = std::map<std::string, T, std::less<>>;

  DataItemBase() = default;
  explicit DataItemBase(std::string storageKey) : storageKey_(std::move(storageKey)) {}
  virtual ~DataItemBase();
  DataItemBase(const DataItemBase&) = delete;
  DataItemBase& operator=(const DataItemBase&) = delete;

  const std::string& storageKey() const { return storageKey_; }
  void SetStorageKey(std::string key) { storageKey_ = std::move(key); }
  // The keys of the four dictionaries, which are also the categories of the sync journal.
  std::string GetIntKey() const { return storageKey_ + "_i"; }
  std::string GetFloatKey() const { return storageKey_ + "_f"; }
  std::string GetStringKey() const { return storageKey_ + "_s"; }
  const std::string& GetObjectKey() const { return storageKey_; }

  // Reading with a default saves the default if there is no value: later reads with another default get the
  // first one.
  virtual int GetInt(std::string_view key);
  virtual int GetInt(std::string_view key, int otherwise);
  virtual void SetInt(std::string_view key, int value);
  virtual float GetFloat(std::string_view key);
  virtual float GetFloat(std::string_view key, float otherwise);
  virtual void SetFloat(std::string_view key, float value);
  virtual std::string GetString(std::string_view key);
  virtual std::string GetString(std::string_view key, const std::string& otherwise);
  virtual void SetString(std::string_view key, const std::string& value);

  // The same for the dictionary of anything. Numbers are also read from numeric texts; what cannot be read is
  // 0.
  int TryGetInt(std::string_view key);
  int TryGetInt(std::string_view key, int otherwise);
  float TryGetFloat(std::string_view key);
  float TryGetFloat(std::string_view key, float otherwise);
  std::string TryGetString(std::string_view key);
  std::string TryGetString(std::string_view key, const std::string& otherwise);
  void SetObject(std::string_view key, Json value);

  // Changes a whole number by an amount and stays within its range.
  void AddInt(std::string_view key, int amount);

  // Whole dictionaries, for the sync.
  const Values<int>& GetIntValuesDict();
  const Values<float>& GetFloatValuesDict();
  const Values<std::string>& GetStringValuesDict();
  virtual Json GetObjectValuesDict();
  std::string IntValuesToJson();
  std::string FloatValuesToJson();
  std::string StringValuesToJson();
  std::string ObjectValueToJson() { return GetObjectValuesDict().Write(); }
  virtual bool IsUseObjectDictOnly() const { return false; }

  // Takes the dictionaries from these texts, and from the saved settings where a text is empty. Nothing is
  // written.
  void LoadAll(const std::string& intValue = "", const std::string& floatValue = "",
               const std::string& stringValue = "", const std::string& objectValue = "");
  // Forgets what was read; the next use reads the saved settings again.
  void Reset();

  // Empties a dictionary and has the sync send it whole.
  void ClearIntValues();
  void ClearFloatValues();
  void ClearStringValues();
  void ClearObjectValues();

 protected:
  bool IsLoose() const { return storageKey_.empty(); }
  // Whether a changed value means that the player has won, bought or spent something, which the server's copy
  // may not replace without a question. Each item names what changes by itself or by a look at the map:
  // times, offers, what was shown.
  virtual bool IsWon(std::string_view) const { return true; }
  // Reports a changed value of the dictionary of anything.
  void JournalObject(std::string_view key, const Json& value);
  // An empty text means the saved one.
  virtual void LoadObjectValues(const std::string& text);
  virtual void ForgetObjectValues();

 private:
  // The three dictionaries of plain values, by the type of their values.
  template <class T>
  std::string KeyOfValues() const;
  template <class T>
  Values<T>& AllValues();
  template <class T>
  T GetValue(std::string_view key);
  template <class T>
  void PutValue(std::string_view key, const T& value);
  template <class T>
  void ChangeValue(std::string_view key, const T& value);
  void NoteWin(std::string_view key);
  template <class T>
  void TakeValues(const std::string& text);
  template <class T>
  void ClearValues(const char* empty);

  Json& Objects();
  void PutDefaultObject(std::string_view key, Json otherwise);
  void SaveObjectValues();

  std::string storageKey_;
  std::tuple<std::optional<Values<int>>, std::optional<Values<float>>, std::optional<Values<std::string>>>
      values_;
  std::optional<Json> objectValues_;
};

// An item that keeps all its values in the dictionary of anything.
class ObjectDictItem : public DataItemBase {
 public:
  using DataItemBase::DataItemBase;
  int GetInt(std::string_view key) override { return TryGetInt(key); }
  int GetInt(std::string_view key, int otherwise) override { return TryGetInt(key, otherwise); }
  void SetInt(std::string_view key, int value) override { SetObject(key, value); }
  float GetFloat(std::string_view key) override { return TryGetFloat(key); }
  float GetFloat(std::string_view key, float otherwise) override { return TryGetFloat(key, otherwise); }
  void SetFloat(std::string_view key, float value) override { SetObject(key, value); }
  std::string GetString(std::string_view key) override { return TryGetString(key); }
  std::string GetString(std::string_view key, const std::string& otherwise) override {
    return TryGetString(key, otherwise);
  }
  void SetString(std::string_view key, const std::string& value) override { SetObject(key, value); }
  bool IsUseObjectDictOnly() const override { return true; }
};

// Balances and scores stop at the ends of their range.
inline int Sum(int a, int b) { return ClampToInt(int64_t{a} + b); }
inline int Difference(int a, int b) { return ClampToInt(int64_t{a} - b); }

// A value of an item with a name of its own: SAVED_INT(Clover, "clover", 0) makes Clover() and
// SetClover(value).
#define SAVED_INT(Name, key, otherwise)         \
  int Name() { return GetInt(key, otherwise); } \
  void Set##Name(int value) { SetInt(key, value); }
#define SAVED_FLOAT(Name, key, otherwise)           \
  float Name() { return GetFloat(key, otherwise); } \
  void Set##Name(float value) { SetFloat(key, value); }
#define SAVED_TEXT(Name, key, otherwise)                   \
  std::string Name() { return GetString(key, otherwise); } \
  void Set##Name(const std::string& value) { SetString(key, value); }
