#pragma once

#include "engine/device/Device.h"
#include "game/map/MapController.h"
#include "game/map/UIMap.h"
#include "game/ui/popups/PopupManager.h"
#include "tests/Play.h"
#include "tools/robot/hands/Lessons.h"

// Comes to the map, and takes away all that it shows by itself.
inline void WaitForQuietMap() {
  Device::Steer("advert", "none");
  Driver::Until("UIMap/btnPlay2", 30);
  MapController::Instance()->ClearAllAutoPopup();
  Lessons::Skip();
  Driver::Wait(2.5);
  PopupManager::Instance().CloseAllPopups();
  UIMap::Instance()->ForceShowUIMap();
  Driver::Wait(0.5);
}
