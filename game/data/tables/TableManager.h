#pragma once

#include <memory>

#include "engine/object/Singleton.h"
#include "game/data/tables/TableBase.h"

class TableAds;
#define TABLE(Type, name) struct Type;
#define EXTRA_TABLE TABLE
#include "game/data/tables/TableFields.inc"
#undef TABLE

// Loads the config tables, and has a field for each that is listed in TableFields.inc; Tables.cpp has them
// all. Before Init they stand at their defaults; none is ever absent. Include the header of the table that
// you read.
class TableManager : public SingletonPersistent<TableManager> {
 public:
  bool IS_INIT = false;

  std::shared_ptr<TableAds> tableAds;

#define TABLE(Type, name) std::shared_ptr<Type>& name = ConfigTable<Type>::InForce();
#include "game/data/tables/TableFields.inc"
#undef TABLE
#undef EXTRA_TABLE

  TableManager();

  // Loads all tables: the downloaded copies if they are newer than the built-in ones and whole. False when
  // the built-in ones cannot be read either; the game cannot go on then, and the log names the file.
  bool Init();

  void LoadConfig();
  void LoadLocalConfig();

  // To the managers that keep a table of their own.
  static inline void (*handOver)(TableManager& tables) = [](TableManager&) {};

 private:
  void OnLoaded();
};
