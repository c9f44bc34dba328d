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
};

// A table that is read from the file FILE_NAME. Most files hold the table's own fields; where a file is a
// bare list or record, the table's Content() names the field that takes it.
template <class Table>
class ConfigTable : public TableBase {
 public:
  static std::shared_ptr<Table> LoadConfig() { return Fill(ReadRemote(Table::FILE_NAME)); }
  static std::shared_ptr<Table> LoadLocalConfig() { return Fill(ReadLocal(Table::FILE_NAME)); }

 private:
  static std::shared_ptr<Table> Fill(const Json& json) {
    auto table = std::make_shared<Table>();
    try {
      if constexpr (requires { table->Content(); })
        ::ReadInto(table->Content(), json);
      else
        ::ReadInto(*table, json);
    } catch (const std::exception& error) {
      throw TableError(std::string(Table::FILE_NAME) + ": " + error.what());
    }
    return table;
  }
};
