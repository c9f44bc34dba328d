/*
 * Answers what an outfit is worth in a restaurant, whether the player owns it or may buy it, and
 * what the wardrobe says about it. The four bonuses share one rule for reading their restaurant
 * lists and one routine for their text. Ownership is worked out on each call from the saved
 * fashion data, the purchases and the level progress, so results change as the player advances.
 * The table's lookups and counts build on those per-outfit answers, and DataManager must be ready
 * before ownership is asked for.
 */
#include "game/data/tables/TableFashion.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdlib>

#include "game/core/text/I18nExtension.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataFashion.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/UnlockData.h"

namespace Fashion {

// The sign of the first entry decides how the list is read, so a list must not mix signs. With {2,
// 7} restaurant 7 gets the bonus and restaurant 3 gets 0. With {-3, -5} restaurant 3 gets 0,
// because -3 is listed, and restaurant 4 gets the bonus. An empty list is tested first, which also
// keeps hotels[0] valid.
static float InHotel(float bonus, const std::vector<int>& hotels, int hotelId) {
  auto isListed = [&](int id) { return std::ranges::find(hotels, id) != hotels.end(); };
  if (hotels.empty() || isListed(hotelId)) return bonus;
  return hotels[0] < 0 && !isListed(-hotelId) ? bonus : 0;
}

float FashionData::GetMoveSpeedByHotel(int hotelId) const {
  return InHotel(move_speed, list_move_speed_hotel, hotelId);
}
float FashionData::GetLevelCoinByHotel(int hotelId) const {
  return InHotel(level_coin, list_level_coin_hotel, hotelId);
}
float FashionData::GetWorkTimeByHotel(int hotelId) const {
  return InHotel(work_time, list_work_time_hotel, hotelId);
}
float FashionData::GetCusPatienceByHotel(int hotelId) const {
  return InHotel(cus_checkin_patience, list_cus_checkin_patience_hotel, hotelId);
}

bool FashionData::CheckIsUnlockHotel() const {
  return GameUtils::IsFeatureUnlockedCompleteLevel(UnlockData(0, unlock_hotel_id, unlock_hotel_level));
}

// Some outfits are for players who have bought something.
static bool IsOpenToPlayer(const FashionData& outfit) {
  // Only the value 1 restricts an outfit; with any other value the purchases are not even looked
  // up.
  return outfit.unlock_paid_user_only != 1 || DataManager::Get().currency.TotalBuyIAP() > 0;
}

bool FashionData::CheckIsOwnThisFashion() const {
  DataFashion& saved = DataManager::Get().fashion;
  const FashionUsingModel& worn = saved.GetDataFashionModel().us;
  // Waiters and receptionists are saved apart, so char_type picks which worn id and which owned
  // list to compare. The outfit being worn counts as owned even if it is not in the owned list.
  if (char_type == 0 ? worn.wid == id || saved.CheckIsOwnWaiter(id)
                     : worn.rid == id || saved.CheckIsOwnReceptionist(id))
    return true;
  // A gem price, a card price or a store product means the outfit has to be bought. Only an outfit
  // with none of the three becomes owned just by being unlocked, and it is never written to the
  // save here.
  if (price_gem > 0 || number_card > 0 || !product_id.empty()) return false;
  return IsOpenToPlayer(*this) && CheckIsUnlockHotel();
}

bool FashionData::CheckIsUnlockThisFashion() const {
  // Ownership comes first, so an outfit that was bought or is worn stays unlocked even where the
  // restaurant condition is not met.
  return CheckIsOwnThisFashion() || (IsOpenToPlayer(*this) && CheckIsUnlockHotel());
}

bool FashionData::CheckCanBuyWithCards() const {
  // An outfit priced at 30 cards passes with exactly 30 in hand and fails with 29. A card price of
  // 0 means cards cannot buy it, not that it is free.
  return number_card > 0 && number_card <= CurrencyManager::GetFashionCard() && !CheckIsOwnThisFashion() &&
         CheckIsUnlockThisFashion();
}

// --- what the player reads

std::string FashionData::GetUnlockText() const {
  // Restaurant 0 stands for no condition. Otherwise the term is put together from two choices: a
  // level of 0 asks for the restaurant to be open, as in "Fashion/unlock_open_hotel", and any
  // other level asks for it to be completed. The purchaser wording disappears once the player has
  // bought something.
  if (unlock_hotel_id == 0) return "";
  std::string key = IsOpenToPlayer(*this) ? "Fashion/unlock_" : "Fashion/purchaser_unlock_";
  return I18nExtension::GetTextI18n(key + (unlock_hotel_level ? "complete_level" : "open_hotel"),
                                    {{"HOTEL_LEVEL", std::to_string(unlock_hotel_level)},
                                     {"HOTEL_NAME", HotelConfigText({unlock_hotel_id})}});
}

std::string FashionData::HotelConfigText(const std::vector<int>& hotels) {
  std::string names;
  // Excluded restaurants are stored as negative ids, so the sign is dropped before the name is
  // looked up: {-3, -5} lists the names of 3 and 5.
  for (int hotel : hotels)
    names += (names.empty() ? "" : ", ") + GameUtils::GetRestaurantName(std::abs(hotel));
  return names;
}

static std::string BonusText(const char* name, float bonus, const std::vector<int>& hotels) {
  if (bonus == 0) return "";
  // Follows the same reading of the list as InHotel(): empty means everywhere, a positive first id
  // means the listed ones, otherwise all but those. For the move speed the terms are
  // ALL_HOTEL_MOVE_SPEED, MOVE_SPEED and EXCLUDE_MOVE_SPEED.
  const char* where = hotels.empty() ? "ALL_HOTEL_" : hotels[0] > 0 ? "" : "EXCLUDE_";
  // A plus is put before gains only, since a negative number already brings its own sign: 5 reads
  // "+5" and -5 reads "-5".
  return I18nExtension::GetTextI18n(fmt::format("Fashion/{}{}", where, name),
                                    {{"LIST_HOTEL", FashionData::HotelConfigText(hotels)},
                                     {"VALUE", (bonus > 0 ? "+" : "") + fmt::format("{}", bonus)}});
}
std::string FashionData::MoveSpeedText() const {
  return BonusText("MOVE_SPEED", move_speed, list_move_speed_hotel);
}
std::string FashionData::LevelCoinText() const {
  return BonusText("LEVEL_COIN", level_coin, list_level_coin_hotel);
}
std::string FashionData::WorkTimeText() const {
  return BonusText("WORK_TIME", work_time, list_work_time_hotel);
}
std::string FashionData::CusCheckinPatienceText() const {
  return BonusText("CUS_CHECKIN_PATIENCE", cus_checkin_patience, list_cus_checkin_patience_hotel);
}

}  // namespace Fashion

// Returns a copy, so callers may keep it after the table changes. For an unknown id the copy has
// id 0, no name and no bonuses.
static Fashion::FashionData FindOutfit(const std::vector<Fashion::FashionData>& list, int id) {
  auto found = std::ranges::find(list, id, &Fashion::FashionData::id);
  return found == list.end() ? Fashion::FashionData() : *found;
}
static std::vector<int> OwnedIds(const std::vector<Fashion::FashionData>& list) {
  std::vector<int> ids;
  for (const auto& outfit : list)
    if (outfit.CheckIsOwnThisFashion()) ids.push_back(outfit.id);
  return ids;
}

Fashion::FashionData TableFashion::GetFashionDataWaiter(int id) const { return FindOutfit(list_waiter, id); }
Fashion::FashionData TableFashion::GetFashionDataReceptionist(int id) const {
  return FindOutfit(list_receptionist, id);
}
std::vector<int> TableFashion::GetListOwnedFashionWaiter() const { return OwnedIds(list_waiter); }
std::vector<int> TableFashion::GetListOwnedFashionReceptionist() const { return OwnedIds(list_receptionist); }
int TableFashion::GetFashionOwnerCountWaiter() const {
  return static_cast<int>(GetListOwnedFashionWaiter().size());
}
int TableFashion::GetFashionOwnerCountReceptionist() const {
  return static_cast<int>(GetListOwnedFashionReceptionist().size());
}
int TableFashion::GetTotalOwned() const {
  return GetFashionOwnerCountWaiter() + GetFashionOwnerCountReceptionist();
}
