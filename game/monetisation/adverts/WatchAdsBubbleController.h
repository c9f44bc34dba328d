#pragma once

#include "engine/canvas/Button.h"
#include "engine/object/Singleton.h"
#include "engine/time/Tween.h"

// The advert bubble that drifts over the map until its gift has been taken, some times a day.
class WatchAdsBubbleController : public SingletonOnce<WatchAdsBubbleController> {
 public:
  Ref<Node> startPos, endPos;  // it drifts from the one to the other, and begins again
  Ref<Node> bubble, txtAds;    // what floats, and its badge
  Ref<Button> btnBubble;
  float timeMove = 50, timeUpDown = 3;
  bool isWatchAds = false;  // a video was watched since the last tap on the bubble

  void OnStart() override;
  void ShowBubble() { node().SetScale(1); }
  void HideBubble() { node().SetScale(0.f); }
  // For whoever wants the bubble only while there is a video; the day's limit is not asked.
  void RefreshShowOnMap();

  static bool CheckLimitBubbleAdsDaily();
  static void WatchAdsCountBubble();

  FIELDS(WatchAdsBubbleController, startPos, endPos, bubble, txtAds, btnBubble, timeMove, timeUpDown)

 private:
  void SetDrifting(bool isDrifting);
  void MoveToEnd();
  void MoveUpDown();
  void OnClickBubble();

  bool isMoveUp_ = false;
  Tween turning_;  // the rest between up and down
};
