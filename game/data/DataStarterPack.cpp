/*
 * Stores an end time, a shown flag and a bought flag for each pack and region, under keys made
 * from a table entry and the region number. For a value that IsPack rejects, setters do nothing
 * and getters return -1 or an empty string.
 */
#include "game/data/DataStarterPack.h"

#include "engine/time/DateTime.h"

// The keys of a pack's three values, by pack.
using Keys = const char* [4];
// Indexed by the value of STARTER_PACK, so the order must follow the enum; slot 0 is NONE.
static constexpr Keys kTime = {nullptr, DataStarterPack::TimeWelcomeKey, DataStarterPack::TimeSuperKey,
                               DataStarterPack::TimeMegaKey};
static constexpr Keys kShow = {nullptr, DataStarterPack::ShowWelcomeKey, DataStarterPack::ShowSuperKey,
                               DataStarterPack::ShowMegaKey};
static constexpr Keys kBuy = {nullptr, DataStarterPack::BuyWelcomeKey, DataStarterPack::BuySuperKey,
                              DataStarterPack::BuyMegaKey};

static bool IsPack(STARTER_PACK pack) { return pack >= STARTER_PACK::WELCOME && pack <= STARTER_PACK::MEGA; }
// SUPER in region 2 gives "sh_super2" from kShow. Callers check IsPack first, since NONE would add
// a null pointer to a string.
static std::string KeyOf(const Keys& keys, STARTER_PACK pack, int region) {
  return keys[static_cast<int>(pack)] + std::to_string(region);
}

void DataStarterPack::SetTimePack(STARTER_PACK pack, int region, int countdown) {
  if (IsPack(pack)) SetString(KeyOf(kTime, pack, region), DateTime::Now().AddSeconds(countdown).ToString());
}
void DataStarterPack::ResetTimePack(STARTER_PACK pack, int region) {
  // An empty text reads back just like a time that was never set.
  if (IsPack(pack)) SetString(KeyOf(kTime, pack, region), "");
}
std::string DataStarterPack::GetTimePack(STARTER_PACK pack, int region) {
  return IsPack(pack) ? GetString(KeyOf(kTime, pack, region), "") : std::string();
}

void DataStarterPack::SetShowPack(STARTER_PACK pack, int region) {
  if (IsPack(pack)) SetInt(KeyOf(kShow, pack, region), 1);
}
int DataStarterPack::GetShowPack(STARTER_PACK pack, int region) {
  return IsPack(pack) ? GetInt(KeyOf(kShow, pack, region), 0) : -1;
}
void DataStarterPack::SetBuyPack(STARTER_PACK pack, int region) {
  if (IsPack(pack)) SetInt(KeyOf(kBuy, pack, region), 1);
}
int DataStarterPack::GetBuyPack(STARTER_PACK pack, int region) {
  return IsPack(pack) ? GetInt(KeyOf(kBuy, pack, region), 0) : -1;
}
