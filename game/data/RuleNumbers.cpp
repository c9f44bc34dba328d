// Numbers of the rules that texts tell, by the names that stand in the texts: "{[MORE_SECONDS]} more
// seconds". They are filled in wherever the text is shown, from where the rule reads them.
#include "engine/data/Names.h"
#include "game/core/AtStart.h"
#include "game/core/text/I18nManager.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableBackPack.h"
#include "game/data/tables/TableChefRace.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TablePhotoPuzzle.h"
#include "game/data/tables/TablePiggyBank.h"
#include "game/data/tables/TableSocial.h"

namespace {

const TableGlobal& Global() { return TableGlobal::Get(); }
// The short form without zero units: 5400 gives "1h30m", and 0 gives an empty text.
std::string Duration(int seconds) { return GameUtils::GetTimeString(seconds); }

// The place is the whole token with its brackets, since all of it is replaced.
struct RuleNumber {
  const char* place;
  std::string (*value)();
};
// Functions instead of values: the table can be constant, while the numbers are read from the
// game's tables only when a text needs them.
constexpr RuleNumber kNumbers[] = {
    {"{[MORE_SECONDS]}", [] { return std::to_string(Global().timeAddNMT); }},
    {"{[MORE_GUESTS]}", [] { return std::to_string(Global().cusAddNMC); }},
    {"{[STILL_SECONDS]}", [] { return std::to_string(Global().pauseTimePudding); }},
    {"{[CARDS_EACH]}",
     [] {
       // Only the first entry's cost is told. The check is needed because front() on an empty list
       // is undefined.
       const auto& kinds = TableBackPack::Get().convertConfigs;
       return std::to_string(kinds.empty() ? 0 : kinds.front().cost);
     }},
    {"{[PIGGY_STAYS]}",
     [] {
       // Without packs the duration is 0, so the place is filled with nothing.
       const auto& packs = TablePiggyBank::Get().datas;
       return Duration(packs.empty() ? 0 : packs.front().count_down);
     }},
    {"{[PIGGY_FIRST_CALL]}", [] { return Duration(Global().piggyBankPush1); }},
    {"{[PIGGY_LAST_CALL]}", [] { return Duration(Global().piggyBankPush3); }},
    {"{[RACE_GIFTS]}", [] { return std::to_string(TableChefRace::Get().rewards.size()); }},
    {"{[PHOTO_DAYS]}", [] { return std::to_string(TablePhotoPuzzle::Get().timeGemExtended / 86400); }},
    {"{[NAME_MOST]}", [] { return std::to_string(Global().maxTextName); }},
    {"{[TEAM_NAME_LEAST]}", [] { return std::to_string(TableSocial::Get().teamNameMinLength); }},
    {"{[TEAM_NAME_MOST]}", [] { return std::to_string(TableSocial::Get().teamNameMaxLength); }},
};

void FillInto(std::string& text) {
  // A text without places costs one search and reads no table. Below, a value is worked out only
  // when its place occurs, and an unknown name stays in the text as it is.
  if (text.find("{[") == text.npos) return;
  for (const RuleNumber& number : kNumbers)
    if (text.find(number.place) != text.npos) ReplaceAll(text, number.place, number.value());
}

}  // namespace

// I18nManager calls through this pointer, so FillInto can stay local here.
AT_START(I18nManager::fillRuleNumbers = &FillInto);
