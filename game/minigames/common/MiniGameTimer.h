#pragma once

#include "engine/canvas/Image.h"
#include "engine/object/Action.h"
#include "engine/time/Tween.h"

// The clock of a level: a bar that drains, green at first, orange from the half on and red near its end.
class MiniGameTimer : public Component {
 public:
  Ref<Image> imgFill;
  std::string sprGreen = "bar_leaf", sprOrange = "bar_sun", sprRed = "bar_berry";
  // A bar that begins below a mark keeps its look until it passes one; with this it takes it at once.
  bool looksByFill = false;

  Action<> onOver;

  // From this part of the bar (0..1) down to nothing.
  void Run(float from, float seconds);
  void ShowFull();  // before it starts
  void Stop();      // for good: this level is decided
  void Pause() { draining_.Pause(); }
  void UnPause() { draining_.Play(); }
  bool IsRunning() const { return draining_.IsAlive(); }
  float Left() const { return imgFill->fill; }

  FIELDS(MiniGameTimer, imgFill, sprGreen, sprOrange, sprRed, looksByFill)

 private:
  void Show(float fill);
  void OnEnd();

  Tween draining_;
};
