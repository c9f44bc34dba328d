#pragma once

#include "game/data/DataItemBase.h"

enum class STARTER_PACK { NONE, WELCOME, SUPER, MEGA };

// The starter packs offered once in each region, in three sizes.
class DataStarterPack : public ObjectDictItem {
 public:
  static constexpr const char* TimeWelcomeKey = "time_welcome";
  static constexpr const char* TimeSuperKey = "time_super";
  static constexpr const char* TimeMegaKey = "time_mega";
  static constexpr const char* ShowWelcomeKey = "sh_welcome";
  static constexpr const char* ShowSuperKey = "sh_super";
  static constexpr const char* ShowMegaKey = "sh_mega";
  static constexpr const char* BuyWelcomeKey = "b_welcome";
  static constexpr const char* BuySuperKey = "b_super";
  static constexpr const char* BuyMegaKey = "b_mega";

  using ObjectDictItem::ObjectDictItem;

  // The offer ends this many seconds from now.
  void SetTimePack(STARTER_PACK pack, int region, int countdown);
  void ResetTimePack(STARTER_PACK pack, int region);
  std::string GetTimePack(STARTER_PACK pack, int region);
  void SetShowPack(STARTER_PACK pack, int region);
  int GetShowPack(STARTER_PACK pack, int region);  // 1 or 0; -1 for no pack
  void SetBuyPack(STARTER_PACK pack, int region);
  int GetBuyPack(STARTER_PACK pack, int region);  // 1 or 0; -1 for no pack

 protected:
  bool IsWon(std::string_view) const override { return false; }
};
