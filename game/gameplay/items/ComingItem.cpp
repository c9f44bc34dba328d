/*
 * Decides, whenever the component is enabled, whether a locked item shows a sign with its unlock
 * level or a prop; an unlocked one shows neither.
 */
#include "game/gameplay/items/ComingItem.h"

#include "game/core/text/I18nExtension.h"
#include "game/gameplay/items/Kitchen.h"

COMPONENT(ComingItem);

void ComingItem::OnEnable() {
  bool isThere = Kitchen::IsUnlocked(what), isNext = !isThere && IsNext();
  sign->SetActive(isNext);
  prop->SetActive(!isThere && !isNext);
  if (isNext)
    txtLevel->SetText(I18nExtension::GetTextI18n("level") + " " + std::to_string(Kitchen::UnlockLevel(what)));
}

// Among several that come at once it is the first.
bool ComingItem::IsNext() const {
  // Only a strictly lower level replaces the one found, so with locked siblings at 5, 3 and 3 the
  // second is kept.
  const ComingItem* next = nullptr;
  for (Node* place : node().parent()->children()) {
    auto* other = place->GetComponent<ComingItem>();
    if (other && !Kitchen::IsUnlocked(other->what) &&
        (!next || Kitchen::UnlockLevel(other->what) < Kitchen::UnlockLevel(next->what)))
      next = other;
  }
  return next == this;
}
