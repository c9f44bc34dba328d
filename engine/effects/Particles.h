#pragma once

#include <string>
#include <vector>

#include "engine/canvas/Graphic.h"

// Many small sprites thrown out from its node's rectangle: confetti, steam, sparkles, coins. Ranges are
// "least most". It starts when its node is switched on.
class Particles : public Graphic {
 public:
  std::vector<std::string> sprites;  // one is picked for each
  std::vector<Color> colors;         // likewise
  int burst = 0;                     // thrown at once at the start
  float rate = 0;                    // then so many each second
  float duration = 0;                // for so long; 0: until it is switched off
  Vec2 life{1, 1};
  Vec2 speed{100, 100};
  Vec2 angle{0, 360};  // degrees from the right, counter-clockwise
  Vec2 zoom{1, 1};     // of the sprite; "scale" is that of the node
  Vec2 spin;           // degrees a second
  Vec2 gravity;
  float grow = 1;                    // its size at the end, as part of that at the start
  float drag = 0;                    // part of the speed lost each second
  float fadeIn = 0, fadeOut = 0.3f;  // parts of its life
  bool additive = false;
  bool world = false;  // on a node measured in world units
  bool realTime = false;
  bool calm = false;          // in the background: see Calm.h
  bool destroyAtEnd = false;  // the node goes when the last one has vanished
  int order = 0;

  Particles() { raycast = false; }
  void Restart();
  bool IsAlive() const { return emitting_ || !flying_.empty(); }

  void OnEnable() override { Restart(); }
  void OnUpdate() override;
  void Draw(Painter& painter) override;
  int SortingOffset() const override { return order; }

  FIELDS(Particles, sprites, colors, burst, rate, duration, life, speed, angle, zoom, spin, gravity, grow,
         drag, fadeIn, fadeOut, additive, world, realTime, calm, destroyAtEnd, order)

 private:
  struct Particle {
    Vec2 at, speed;
    float age = 0, life, turn, spin, scale;
    SpritePtr sprite;
    Color color;
  };
  void Throw();

  std::vector<Particle> flying_;
  float age_ = 0, owed_ = 0, passed_ = 0;
  bool emitting_ = false;
};
