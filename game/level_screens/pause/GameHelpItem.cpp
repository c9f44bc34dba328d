/*
 * Pops a help card in from half size after a real-time delay; hiding it cancels a pop still
 * waiting and restores full size.
 */
#include "game/level_screens/pause/GameHelpItem.h"

#include "game/ui/widgets/Bounce.h"

COMPONENT(GameHelpItem);

void GameHelpItem::ShowAnim(float delay) {
  t = Tween::Delay(this, delay, [this] {
        node().SetActive(true);
        root->SetScale(0.5f);
        Bounce(root.Get(), {{1.03f, 0.15f}, {0.98f, 0.15f}, {1, 0.15f}}).UseRealTime();
      }).UseRealTime();
}

void GameHelpItem::Hide() {
  t.Kill();
  node().SetActive(false);
  root->SetScale(1.f);
}
