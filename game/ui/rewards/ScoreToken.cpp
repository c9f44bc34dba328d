/*
 * Plays a token's life as a chain of tweens: Fly pops it up, waits and starts the jump, whose end
 * calls Land. Land bounces the target, shows the flare, gives the node up and then calls onFinish.
 */
#include "game/ui/rewards/ScoreToken.h"

#include "engine/object/World.h"
#include "engine/time/Tween.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/widgets/Bounce.h"

COMPONENT(ScoreToken);

void ScoreToken::Fly(const std::string& sprite, int number, float delay, Node* into, Action<> onFinish) {
  icon->SetSprite(sprite);
  txtNum->SetText("+" + std::to_string(number));
  node().SetScale(0.f);
  // With a delay of 0.5 the jump starts after 0.2 + 0.15 + 0.85 = 1.2 seconds.
  Sequence(this)
      .Append(Tween::Scale(&node(), 1.5f, 0.2f))
      .Append(Tween::Scale(&node(), 1, 0.15f))
      .Wait(delay + 0.35f)
      .Call([=, this, into = Ref<Node>(into)] {
        AudioManager::Instance().PlayButtonAudio();
        Tween::LocalMoveY(&txtNum->node(), txtNum->node().LocalPosition().y + 100, 0.5f);
        Tween::Fade(txtNum.Get(), 0, 0.5f);
        // Without a target the token jumps on the spot, so it still lands and onFinish is still
        // reached.
        Vec3 to = into ? into->WorldPosition() : node().WorldPosition();
        Tween::Jump(&node(), to, 1, 1, 0.6f).OnComplete([=, this] { Land(into, onFinish); });
      });
}

void ScoreToken::Land(const Ref<Node>& into, const Action<>& onFinish) {
  AudioManager::Instance().PlayAudio(AudioConstant::Clean_Done);
  icon->node().SetActive(false);
  flare->SetActive(true);
  if (into) Bounce(into.Get());
  Tween::Delay(this, 0.4f, [=, this] {
    World::Destroy(&node());
    onFinish();
  });
}
