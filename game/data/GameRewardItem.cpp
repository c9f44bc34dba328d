/*
 * Finds the sprite name of a reward and the region whose coins it means. Outfits are looked up by
 * their id in the outfit table; other kinds index a fixed list of names, and coins add their
 * region to it.
 */
#include "game/data/GameRewardItem.h"

#include <iterator>

#include "game/data/GameUtils.h"
#include "game/data/tables/TableFashion.h"

// By the number of the kind. Coins and outfits have names of their own making.
static constexpr const char* kIcons[] = {
    "coin",
    "gem",
    "boost_noburnt",
    "boost_pudding",
    "boost_cupcake",
    "boost_instant_cook",
    "boost_doubleprofit",
    "ininity-heart",
    "boost_nmc",
    "boost_nmt",
    "boost_nsc",
    "heart",
    "card_fashion",
    "card_deco",
    "",
    "world_tour_infinity",
    "card_instant_cook",
    "card_double_income",
    "card_noburnt",
    "card_pudding",
    "card_cupcake",
    "tulip_infinity",
    "boost_noburnt_unlimit",
    "boost_instant_cook_unlimit",
    "boost_doubleprofit_unlimit",
    "ruby",
    "ticket_mini_game",
    "minigame_reset_icon",
    "minigame_undo_icon",
    "minigame_addtube_icon",
    "mini_game_hint",
    "mini_game_stone",
    "boost_freeze_combo",
    "boost_instant_serve",
    "boost_groceries",
    "card_instant_serve",
    "card_freeze_combo",
    "card_groceries",
    "boost_freeze_combo_unlimit",
    "boost_instant_serve_unlimit",
    "",
    "card_nmc",
    "card_nmt",
    "card_nsc",
    "fish_card",
    "seashell",
    "pearl",
    "gold_loyalty",
    "silver_loyalty",
};

// Receptionists are searched before waiters and the first match wins. An unknown id gets a stock
// waiter's picture, so that the caller has a sprite to show.
static std::string OutfitAvatar(int fashion_id) {
  const TableFashion& table = TableFashion::Get();
  for (const auto* outfits : {&table.list_receptionist, &table.list_waiter})
    for (const auto& outfit : *outfits)
      if (outfit.id == fashion_id) return outfit.img_avatar;
  return "waiter_1_blue";
}

// The -1 is resolved at the moment of the call, so the same reward can mean another region once
// the player has moved on.
static int RegionOf(int id) { return id == -1 ? GameUtils::GetNewestRegionId() : id; }
int GameRewardItem::CoinRegion() const { return RegionOf(region_id); }

std::string GameRewardItem::GetIconName() const {
  return type == RewardType::FASHION ? OutfitAvatar(fashion_id) : GetIconName2(type, region_id);
}

std::string GameRewardItem::GetIconName2(RewardType type, int region_id) {
  int number = static_cast<int>(type);
  // A kind read from data may lie outside the list; it gets no icon instead of a read past the
  // end.
  if (number < 0 || number >= static_cast<int>(std::size(kIcons))) return "";
  std::string icon = kIcons[number];
  // Coins of region 2 become "coin2".
  if (type == RewardType::Coin) icon += std::to_string(RegionOf(region_id));
  return icon;
}
