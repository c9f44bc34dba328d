#include "game/progression/outfits/WornFashion.h"

#include "game/core/EventManager.h"
#include "game/core/events/FashionEvents.h"
#include "game/data/DataManager.h"

namespace Fashion {

COMPONENT(WornFashion);

void WornFashion::OnEnable() {
  EventManager::Subscribe(this, &WornFashion::OnOutfitWorn);
  Dress();
}
void WornFashion::OnDisable() { EventManager::Unsubscribe(this, &WornFashion::OnOutfitWorn); }

void WornFashion::Dress() {
  // An outfit that has left the table keeps the one of the screen file.
  std::string outfit = DataManager::Get().fashion.GetFashionGamePlayTemplateName(character);
  if (!outfit.empty()) Present(GetComponent<Puppet>()).SetPuppet(outfit);
}

}  // namespace Fashion
