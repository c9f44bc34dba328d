#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"

class NaviController;
struct MapData;

// A restaurant in the list: its picture, name and state, and the way there.
class NaviItem : public Component {
 public:
  Ref<Node> objRoot, bgComingSoon, imgHightLight, iconLock, lockRoot;
  Ref<Image> imgBgRest;
  Ref<Button> btnChoose, btnUnlock;
  Ref<Text> txtName, txtRegionName, txtLevel;  // the region stands only on the cells that begin one
  const MapData* mapData = nullptr;

  void OnStart() override;
  void SetData(const MapData& row, NaviController* list);
  void UpdateUi();

  FIELDS(NaviItem, objRoot, bgComingSoon, imgHightLight, iconLock, lockRoot, imgBgRest, btnChoose, btnUnlock,
         txtName, txtRegionName, txtLevel)

 private:
  void OnClickBtnChoose();
  void OnClickBtnUnlock();

  Ref<NaviController> controller;
};
