#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/data/Fields.h"

// Thrown for a table that is missing or cannot be read; names the file.
struct TableError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// A table, whatever its record: what loads or checks all of them knows no more.
struct TableKind {
  const char* file;
  bool isInEachDownload;  // otherwise the built-in copy does where a download has none
  void (*reset)();        // to the defaults
  void (*load)(const Json& json);
  // What the file fills, of the table in force, and what is wrong with it, a sentence each.
  const FieldType* type;
  void* (*content)();
  std::vector<std::string> (*mistakes)();
};

// Finds the config files and deciphers them: the copy built into the game and the newer one that was
// downloaded.
class TableBase {
 public:
  static std::string GetConfigRemoteFilePath(const std::string& fileName);
  static std::string GetConfigLocalFilePath(const std::string& fileName);
  // Empty when there is no such file.
  static std::string GetConfigRemoteText(const std::string& fileName);
  static std::string GetConfigLocalText(const std::string& fileName);
  // The JSON of a file that must be there.
  static Json ReadRemote(const std::string& fileName);
  static Json ReadLocal(const std::string& fileName);
  static bool HasRemoteFile(const std::string& fileName);

  // Every table of the game, in the order in which they are loaded.
  static const std::vector<TableKind>& All() { return all; }

 protected:
  static void FillPlace(const char* fileName, const FieldType* type, void* place, const Json& from);
  static inline std::vector<TableKind> all;
};

// A table that is read from the file FILE_NAME. Most files hold the table's own fields; where a file is a
// bare list or record, the table's Content() names the field that takes it. What makes and reads the tables
// is in ConfigTable.inc; Tables.cpp lists them.
template <class Table>
class ConfigTable : public TableBase {
 public:
  // The one in force: `TableSpinWheel::Get().price`. It stands at its defaults until all are loaded.
  static const Table& Get() { return *InForce(); }
  static std::shared_ptr<Table>& InForce();

  static std::shared_ptr<Table> LoadConfig();  // the downloaded copy
  static std::shared_ptr<Table> LoadLocalConfig();

  static bool List(bool isInEachDownload);

 private:
  static std::shared_ptr<Table> Fill(const Json& json);
};
