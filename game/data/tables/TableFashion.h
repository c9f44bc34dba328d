#pragma once

#include <string>
#include <vector>

#include "game/data/GameRewardItem.h"
#include "game/data/tables/TableBase.h"

namespace Fashion {

// An outfit of the staff. Each bonus counts in the restaurants of its list: none listed means all, negative
// ids mean all but those.
struct FashionData {
  int id = 0;
  int char_type = 0;  // 0 waiter, 1 receptionist
  std::string name;
  std::string description;
  std::string prefab_name;
  std::string gameplay_prefab;
  std::string img_avatar;
  int unlock_hotel_id = 0;
  int unlock_hotel_level = 0;
  int unlock_paid_user_only = 0;
  int price_gem = 0;
  int number_card = 0;
  float move_speed = 0;
  float level_coin = 0;
  float work_time = 0;
  float cus_checkin_patience = 0;
  std::vector<int> list_move_speed_hotel;
  std::vector<int> list_level_coin_hotel;
  std::vector<int> list_work_time_hotel;
  std::vector<int> list_cus_checkin_patience_hotel;
  std::string product_id;
  float product_price = 0;
  std::vector<GameRewardItem> reward;
  int product_sale = 0;
  FIELDS(FashionData, id, char_type, name, description, prefab_name, gameplay_prefab, img_avatar,
         unlock_hotel_id, unlock_hotel_level, unlock_paid_user_only, price_gem, number_card, move_speed,
         level_coin, work_time, cus_checkin_patience, list_move_speed_hotel, list_level_coin_hotel,
         list_work_time_hotel, list_cus_checkin_patience_hotel, product_id, product_price, reward,
         product_sale)

  float GetMoveSpeedByHotel(int hotelId) const;
  float GetLevelCoinByHotel(int hotelId) const;
  float GetWorkTimeByHotel(int hotelId) const;
  float GetCusPatienceByHotel(int hotelId) const;

  bool CheckIsUnlockHotel() const;
  // Worn, bought, or free and unlocked by now.
  bool CheckIsOwnThisFashion() const;
  bool CheckIsUnlockThisFashion() const;  // owned, or may be bought by now
  bool CheckCanBuyWithCards() const;      // by now, and the cards are enough

  std::string NameTerm() const { return "Fashion/fashion" + std::to_string(id); }
  std::string GetUnlockText() const;
  // What each bonus says to the player; empty for one that it does not have.
  std::string MoveSpeedText() const;
  std::string LevelCoinText() const;
  std::string WorkTimeText() const;
  std::string CusCheckinPatienceText() const;
  static std::string HotelConfigText(const std::vector<int>& hotels);
};

}  // namespace Fashion

// The outfits, in the order of the wardrobe.
struct TableFashion : ConfigTable<TableFashion> {
  using FashionData = Fashion::FashionData;
  static constexpr const char* FILE_NAME = "table_fashion.json";
  std::vector<FashionData> list_waiter;
  std::vector<FashionData> list_receptionist;
  FIELDS(TableFashion, list_waiter, list_receptionist)

  const std::vector<FashionData>& GetListWaiter() const { return list_waiter; }
  const std::vector<FashionData>& GetListReceptionist() const { return list_receptionist; }
  // An empty outfit for an unknown id.
  FashionData GetFashionDataWaiter(int id) const;
  FashionData GetFashionDataReceptionist(int id) const;
  int GetFashionOwnerCountWaiter() const;
  int GetFashionOwnerCountReceptionist() const;
  int GetTotalOwned() const;
  std::vector<int> GetListOwnedFashionWaiter() const;
  std::vector<int> GetListOwnedFashionReceptionist() const;
};
