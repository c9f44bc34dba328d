/*
 * Slides a figure in from 700 units beyond its resting place and out again, on real time. The
 * resting place is read once and kept, because both moves change the position it was read from.
 */
#include "game/level_screens/results/ChefEntrance.h"

#include "engine/time/Tween.h"

COMPONENT(ChefEntrance);

static constexpr float kAway = 700;

float ChefEntrance::Place() {
  if (!place_) place_ = node().LocalPosition().x;
  return *place_;
}

void ChefEntrance::Enter() {
  float place = Place();
  node().SetActive(true);
  // For a place of -300 it starts at -1000, overshoots to -275 and settles at -300.
  node().SetLocalPosition({place + Side() * kAway, node().LocalPosition().y, 0});
  Sequence(this)
      .Append(Tween::LocalMoveX(&node(), place - Side() * 25, 0.3f))
      .Append(Tween::LocalMoveX(&node(), place, 0.1f))
      .AsTween()
      .UseRealTime();
}

void ChefEntrance::Leave() {
  Tween::LocalMoveX(&node(), Place() + Side() * kAway, 0.3f).UseRealTime().OnComplete({this, [this] {
                                                                                         node().SetActive(
                                                                                             false);
                                                                                       }});
}
