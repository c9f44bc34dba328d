/*
 * Shows a help item after a delay, with a short bounce of its root, and hides it without one.
 */
#include "game/level_screens/GameHelpItem.h"

COMPONENT(GameHelpItem);

void GameHelpItem::ShowAnim(float delay) {
  t = Tween::Delay(this, delay,
                   {this,
                    [this] {
                      node().SetActive(true);
                      root->SetScale(0.5f);
                      Sequence(this)
                          .Append(Tween::Scale(root.Get(), 1.03f, 0.15f))
                          .Append(Tween::Scale(root.Get(), 0.98f, 0.15f))
                          .Append(Tween::Scale(root.Get(), 1, 0.15f))
                          .AsTween()
                          .UseRealTime();
                    }})
          .UseRealTime();
}

void GameHelpItem::Hide() {
  // A delay still running would bring the item back after it has been hidden.
  t.Kill();
  node().SetActive(false);
  // The next showing may then start from full size.
  root->SetScale(1.f);
}
