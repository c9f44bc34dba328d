#pragma once

#include "engine/effects/Puppet.h"
#include "game/data/DataFashion.h"

struct OutfitWornEvent;

namespace Fashion {

// Dresses the puppet beside it in what the waiter or the receptionist wears.
//
//   <Puppet puppet="waiter_whites" with="WornFashion" character="waiter" animation="happy"/>
class WornFashion : public Component {
 public:
  GamePlay::CharType character{};

  void OnEnable() override;
  void OnDisable() override;
  FIELDS(WornFashion, character)

 private:
  void Dress();
  void OnOutfitWorn(const OutfitWornEvent&) { Dress(); }
};

}  // namespace Fashion
