/*
 * Shows one card and turns it over by swinging one face to its edge before opening the other. A
 * tap is passed on to GamePlayController, which later calls HideCardId on a mismatch or HideCard
 * on a match. While a turn runs, isActive blocks both taps and turning back.
 */
#include "game/minigames/card_pairs/ItemCard.h"

#include "game/minigames/card_pairs/GamePlayController.h"
#include "game/ui/resources/AudioManager.h"

COMPONENT(CardGame::ItemCard);

namespace CardGame {

static const Vec3 kEdgeOn{0, 90, 0}, kFlat{0, 0, 0};

void ItemCard::OnCreate() { btn->onPress.Add({this, &ItemCard::OnClickButton}); }

void ItemCard::SetCard(int id, float delay) {
  cardId = id;
  picture->SetSprite("minigame_cards/" + std::to_string(id));
  // Edge-on, the front cannot be seen, so the card starts with its back showing.
  imgFront->SetRotation(kEdgeOn);
  root->SetScale(0.f);
  Tween::Scale(root.Get(), 1, 0.18f).SetEase(Ease::OutBack).SetDelay(delay);
}

void ItemCard::OnClickButton() {
  GamePlayController& game = *GamePlayController::Instance();
  if (isShow || isActive || game.IsHelpShown() || game.CheckMaxCardClick()) return;
  isShow = true;
  AudioManager::Instance().PlayAudio(AudioConstant::CardTurn);
  Turn(imgBack.Get(), imgFront.Get());
  game.AddCardClick(cardId);
  game.CheckCardClick();
}

void ItemCard::HideCardId() {
  if (!isShow || isActive) return;
  isShow = false;
  Turn(imgFront.Get(), imgBack.Get());
}

// The card comes up a little and snaps down again.
void ItemCard::Turn(Node* from, Node* to) {
  // Held through both halves, 2 x 0.02 = 0.04 seconds by default, and cleared by the last step of
  // the sequence.
  isActive = true;
  Tween::Scale(root.Get(), 1.1f, mTime).SetLoops(2, true);
  Sequence(this)
      .Append(Tween::Rotate(from, kEdgeOn, mTime).SetEase(Ease::InQuad))
      .Append(Tween::Rotate(to, kFlat, mTime).SetEase(Ease::OutQuad))
      .Call({this, [this] { isActive = false; }});
}

// isShow stays true, which is how IsAnyFaceDown knows that the card is done with.
void ItemCard::HideCard() {
  btn->SetEnabled(false);
  sparks->SetActive(true);
  Tween::Scale(root.Get(), 1.15f, 0.1f);
  Tween::Fade(look.Get(), 0, 0.1f);
}

}  // namespace CardGame
