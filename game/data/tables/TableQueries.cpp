// The questions that features ask of the tables.
#include <algorithm>

#include "engine/data/Random.h"
#include "game/data/tables/TableAdRewards.h"
#include "game/data/tables/TableBooster.h"
#include "game/data/tables/TableChapter.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableLevels.h"
#include "game/data/tables/TableMiniGame.h"
#include "game/data/tables/TableUser.h"

// Answers lookups by scanning a table's rows from the front, through FindRow wherever one member
// is compared. FindRow gives a pointer to the first match, or nullptr. Value is deduced from the
// member pointer alone, so the argument only has to convert to it. The pointers lead into the
// table's own vector, so they hold only while that vector isn't changed.
template <class Row, class Value>
static const Row* FindRow(const std::vector<Row>& rows, Value Row::*field,
                          const std::type_identity_t<Value>& value) {
  auto found = std::ranges::find(rows, value, field);
  return found == rows.end() ? nullptr : &*found;
}

// Gives a copy, so a restId without a row yields a default GamePlayGeneralData where the other
// lookups yield nullptr.
GamePlayGeneralData TableGamePlayData::GetData(int restId) const {
  const auto* row = FindRow(generalDatas, &GamePlayGeneralData::rest_id, restId);
  return row ? *row : GamePlayGeneralData();
}

const BoostData* TableBooster::GetBoostData(BoostType type) const {
  return FindRow(datas, &BoostData::type, type);
}

const MiniGameBoostData* TableMiniGameBooster::GetMiniGameBoostData(BoostType type) const {
  return FindRow(datas, &MiniGameBoostData::type, type);
}

const CountryData* TableCountry::getCountry(std::string_view country) const {
  auto found = std::ranges::find_if(
      countryDatas, [&](const CountryData& row) { return row.code == country || row.name == country; });
  return found == countryDatas.end() ? nullptr : &*found;
}

const QuestItem* TableChapter::GetQuestConfigById(int questId) const {
  // Quests are nested in chapters, so an id that occurs in two of them yields the one in the
  // earlier chapter.
  for (const ChapterData& chapter : configs)
    if (const QuestItem* quest = FindRow(chapter.list_quest, &QuestItem::quest_id, questId)) return quest;
  return nullptr;
}

const HappinessTaskData* TableHappiness::getRandomTask() const {
  if (configs.tasks.empty()) return nullptr;
  // Needs Random::Range to leave out its upper bound: with 3 tasks the index must be 0, 1 or 2.
  return &configs.tasks[Random::Range(0, static_cast<int>(configs.tasks.size()))];
}

const std::vector<std::string>& TableGlobal::GetListDrinkByRest(int restId) {
  // Static, because the function returns a reference that must outlive the call.
  static const std::vector<std::string> none;
  const auto& lists = TableGlobal::Get().listDrinkByRest;
  const DrinkEventData* found = FindRow(lists, &DrinkEventData::restId, restId);
  // The row with restId -1 serves each restaurant that has no row of its own; without that row
  // too, the list is empty.
  if (!found) found = FindRow(lists, &DrinkEventData::restId, -1);
  return found ? found->drinkList : none;
}
