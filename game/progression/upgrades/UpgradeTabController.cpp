/*
 * Builds the cells of one upgrade tab and picks the one to look at first. On the first Init the
 * rows are filtered for the tab, lines and cells are created, the recommended mark is set and the
 * list is scrolled. Later calls only select an item again. The tab keeps pointers to the config
 * rows, so these must outlive it.
 */
#include "game/progression/upgrades/UpgradeTabController.h"

#include <algorithm>
#include <cmath>

#include "engine/object/World.h"
#include "game/progression/upgrades/UpgradeController.h"
#include "game/progression/upgrades/UpgradeType.h"
#include "game/progression/upgrades/UpgradeUtils.h"

COMPONENT(UpgradeRow);
COMPONENT(UpgradeTabController);

void UpgradeTabController::Init(int restId, const std::vector<UpgradeData>& rows, UpgradeType type,
                                UpgradeController* screen) {
  bool isFirstTime = !isInited;
  if (isFirstTime) {
    isInited = true;
    mapId = restId;
    // Tab 1 holds the machines; a row with any other tab value goes to the other type.
    for (const UpgradeData& row : rows)
      if ((row.tab == 1) == (type == UpgradeType::Machine) && !row.IsHidden()) allDataByTab.push_back(&row);
    CreateCells(screen);
    UpdateRecommend();
    // The layout is rebuilt before the scroll position is set, so that the new cells already count
    // in its height.
    Layout::Rebuild(scrollRect->node());
  }
  if (listUpgradeItems.empty()) return;
  UpgradeItem* first = FirstToSee();
  if (first) first->OnSelect();
  if (!isFirstTime) return;
  if (first)
    ScrollTo(*first);
  else {
    listUpgradeItems[0]->OnSelect();
    scrollRect->SetVerticalPosition(1);
  }
}

void UpgradeTabController::CreateCells(UpgradeController* screen) {
  int rowCount = 0;
  // The highest row index decides: rows 0 and 2 make three lines, the middle one empty, so that
  // row->row can be used as an index below.
  for (const UpgradeData* row : allDataByTab) rowCount = std::max(rowCount, row->row + 1);
  for (int i = 0; i < rowCount; ++i) {
    auto* line = World::Instantiate(screen->upgradeRowPrefab.Get(), scrollRect->content.Get());
    line->row = i;
    line->node().SetActive(true);
    listUpgradeRows.emplace_back(line);
  }
  for (const UpgradeData* row : allDataByTab) {
    // There is one row per level but one cell per item. The first row of an id creates the cell
    // and gathers all its levels.
    if (FindItem(row->id)) continue;
    std::vector<const UpgradeData*> levels;
    std::ranges::copy_if(allDataByTab, std::back_inserter(levels),
                         [&](const UpgradeData* other) { return other->id == row->id; });
    auto* cell = World::Instantiate(screen->upgradeItemPrefab.Get(), &listUpgradeRows.at(row->row)->node());
    cell->node().name = row->configName;
    cell->node().SetSiblingIndex(row->col);
    cell->node().SetActive(true);
    // FindItem reads the first of these levels, so the list must not be empty; it holds at least
    // the current row.
    cell->Init(screen, std::move(levels));
    listUpgradeItems.emplace_back(cell);
  }
}

UpgradeItem* UpgradeTabController::FindItem(int id) const {
  for (const auto& item : listUpgradeItems)
    if (item->allUpgradeDatas[0]->id == id) return item.Get();
  return nullptr;
}

UpgradeItem* UpgradeTabController::FirstToSee() const {
  const UpgradeData* best = UpgradeController::recommendItemData;
  // The recommended item may be in the other tab. FindItem then gives null and the tab looks for
  // its own best item.
  if (UpgradeItem* item = best ? FindItem(best->id) : nullptr) return item;
  best = UpgradeUtils::FindHighestRecommendItem(mapId, allDataByTab);
  return best ? FindItem(best->id) : nullptr;
}

// To the upper or the lower end, whichever is nearer: a list that stands between rows looks cut off.
void UpgradeTabController::ScrollTo(const UpgradeItem& item) {
  auto count = static_cast<float>(listUpgradeRows.size());
  // Position 1 is the top and 0 the bottom. Of 5 lines, row 1 gives 0.8 and goes to the top, row 4
  // gives 0.2 and goes to the bottom.
  scrollRect->SetVerticalPosition(
      std::nearbyint((count - static_cast<float>(item.allUpgradeDatas[0]->row)) / count));
}

void UpgradeTabController::DeselectOthers(const UpgradeItem& selected) {
  for (const auto& item : listUpgradeItems)
    if (item.Get() != &selected) item->Deselect();
}

void UpgradeTabController::Refresh() {
  for (const auto& item : listUpgradeItems) item->Refresh();
}

void UpgradeTabController::UpdateRecommend() {
  for (const auto& item : listUpgradeItems) item->ShowRecommended(UpgradeController::recommendItemData);
}
