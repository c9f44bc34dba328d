#pragma once

#include <vector>

#include "engine/canvas/ScrollRect.h"
#include "game/progression/upgrades/UpgradeItem.h"

enum class UpgradeType;

// A line of cells.
class UpgradeRow : public Component {
 public:
  int row = 0;
  FIELDS(UpgradeRow, row)
};

// One tab of the upgrade screen: its items in rows. Filled when it is first shown.
class UpgradeTabController : public Component {
 public:
  Ref<ScrollRect> scrollRect;
  bool isInited = false;
  std::vector<Ref<UpgradeItem>> listUpgradeItems;
  std::vector<Ref<UpgradeRow>> listUpgradeRows;
  std::vector<const UpgradeData*> allDataByTab;
  int mapId = 1;

  // Selects the item that the player should look at first.
  void Init(int restId, const std::vector<UpgradeData>& rows, UpgradeType type, UpgradeController* screen);
  UpgradeItem* FindItem(int id) const;
  void DeselectOthers(const UpgradeItem& selected);
  void UpdateRecommend();
  void Refresh();

  FIELDS(UpgradeTabController, scrollRect)

 private:
  void CreateCells(UpgradeController* screen);
  UpgradeItem* FirstToSee() const;
  void ScrollTo(const UpgradeItem& item);
};
