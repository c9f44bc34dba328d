#pragma once

#include "engine/object/Singleton.h"

// The map, as far as popups and gifts before it know it. Absent outside of the map.
class MapBehind : public SingletonOnce<MapBehind> {
 public:
  // Its panels make way, and come back.
  virtual void HideUI() = 0;
  virtual void ShowUI() = 0;
  // Asks all buttons anew whether they are shown.
  virtual void RefreshButtonOnMap() = 0;
  // Between these, taps on the map do nothing, and its buttons are not shown.
  virtual void ShowPreventTouch() = 0;
  virtual void HidePreventTouch() = 0;
  // Opens the next of what comes by itself.
  virtual void CheckInvokeAutoPopup() = 0;
};
