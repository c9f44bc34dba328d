/*
 * Animates a card in and out after its own delay, in real time, so a paused or slowed game does
 * not hold it up. turn_ is the wait and pop_ the bounce after it; each start ends both, so that
 * showing and hiding can interrupt each other.
 */
#include "game/monetisation/shop/ShopCard.h"

#include "engine/object/Node.h"
#include "game/ui/widgets/Bounce.h"

void ShopCard::PlayShowAnim() {
  node().SetActive(true);
  turn_.Kill();
  pop_.Kill();
  // Hidden during the wait, or the card would stand there before its turn.
  root->SetActive(false);
  turn_ = Tween::Delay(this, timeDelayShow, [this] {
            root->SetActive(true);
            // Starts at the size at which PlayHideAnim ends.
            root->SetScale(0.6f);
            pop_ = Bounce(root.Get(), {{1.05f, 0.2f}, {0.98f, 0.2f}, {1, 0.2f}});
          }).UseRealTime();
}

void ShopCard::PlayHideAnim() {
  turn_.Kill();
  pop_.Kill();
  turn_ = Tween::Delay(this, timeDelayShow, [this] {
            // The root is switched off only after it has shrunk, so the bounce can be seen.
            pop_ = Bounce(root.Get(), {{1.1f, 0.2f}, {0.6f, 0.2f}}).OnComplete({this, [this] {
                                                                                  root->SetActive(false);
                                                                                }});
          }).UseRealTime();
}
