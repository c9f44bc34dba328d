#pragma once

#include "engine/object/Singleton.h"

// The map screen. Absent outside of the map.
class UIMap : public SingletonOnce<UIMap> {
 public:
  void HideUI() { isHidden = true; }
  void ShowUI() { isHidden = false; }
  void RefreshButtonOnMap() {}

 private:
  bool isHidden = false;
};
