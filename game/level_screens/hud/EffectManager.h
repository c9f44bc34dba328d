#pragma once

#include "engine/object/Singleton.h"
#include "game/gameplay/ResourceManager.h"

// The short effects of a level: coins, smiles and dishes that fly, boosters that help, combos.
class EffectManager : public SingletonOnce<EffectManager> {
 public:
  static inline bool flyCupcake = true;  // the next cupcake flies from its button

  // Does nothing without a level.
  static void Create(EffectType type, Vec3 position) {
    if (Instance()) Instance()->CreatAnim(type, position);
  }
  void CreatAnim(EffectType, Vec3) {}
};
