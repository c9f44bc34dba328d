#pragma once

#include <memory>
#include <stdexcept>
#include <string>

#include "engine/data/Fields.h"

// Thrown for a table that is missing or cannot be read; names the file.
struct TableError : std::runtime_error {
  using std::runtime_error::runtime_error;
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

 protected:
  // The JSON of a file that must be there.
  static Json ReadRemote(const std::string& fileName);
  static Json ReadLocal(const std::string& fileName);
  static bool HasRemoteFile(const std::string& fileName);
  static void FillPlace(const char* fileName, const FieldType* type, void* place, const Json& from);
};

// A table that is read from the file FILE_NAME. Most files hold the table's own fields; where a file is a
// bare list or record, the table's Content() names the field that takes it. What makes and reads the tables
// is compiled in Tables.cpp alone.
template <class Table>
class ConfigTable : public TableBase {
 public:
  static std::shared_ptr<Table> Make();
  static std::shared_ptr<Table> LoadConfig();
  static std::shared_ptr<Table> LoadLocalConfig();
  static bool HasRemoteFile();

 private:
  static std::shared_ptr<Table> Fill(const Json& json);
};
