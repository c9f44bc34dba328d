#pragma once

#include <string>
#include <vector>

#include "game/data/tables/TableBase.h"
#include "game/data/tables/UnlockData.h"

// A piggy bank that fills with gems as levels are won and is opened for money.
struct PiggyBankData {
  int id = 0;
  int count_down = 0;
  int next_pack_id = -1;
  int add_amount = 0;
  int add_amount_hard_lvl = 0;
  int unlock_amount = 0;
  int max_amount = 0;
  std::string product_id;
  float price = 0;
  UnlockData unlock_at;
  int reactive_day = 0;
  int sale = 60;
  FIELDS(PiggyBankData, id, count_down, next_pack_id, add_amount, add_amount_hard_lvl, unlock_amount,
         max_amount, product_id, price, unlock_at, reactive_day, sale)
};

struct TablePiggyBank : ConfigTable<TablePiggyBank> {
  static constexpr const char* FILE_NAME = "table_piggy_bank.json";
  std::vector<PiggyBankData> datas;
  auto& Content() { return datas; }
};
