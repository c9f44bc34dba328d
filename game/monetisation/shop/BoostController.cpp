/*
 * Builds one card per booster row on the first Init and reuses those cards on later ones, which
 * only replay their entrance. It also owns the single hint bubble: cards ask for it through
 * CreateHintText, and hinted_ remembers which booster it describes. The calls for the lesson are
 * passed on to the card of that type.
 */
#include "game/monetisation/shop/BoostController.h"

#include <algorithm>

#include "engine/object/World.h"
#include "game/ui/messages/HintText.h"
#include "game/ui/widgets/Bounce.h"

COMPONENT(BoostController);

void BoostController::Init() {
  if (listBoostItem_.empty()) {
    constexpr int kInRow = 6;
    for (const BoostData& row : TableBooster::Get().datas) {
      BoostItem* card = World::Instantiate(boostItem.Get(), boostRoot->content.Get());
      card->Init(row, this);
      // Both rows come in together: card 7 waits 7 % 6 = 1 step, just as card 1 does.
      card->timeDelayShow = ShopCard::kBetween * static_cast<float>(listBoostItem_.size() % kInRow);
      listBoostItem_.push_back(card);
    }
  }
  for (const auto& card : listBoostItem_) card->PlayShowAnim();
}

void BoostController::HideAll(Action<> onHide) {
  for (const auto& card : listBoostItem_) {
    card->timeDelayShow = 0;
    card->PlayHideAnim();
  }
  Tween::Delay(this, 0.4f, std::move(onHide)).UseRealTime();
}

// Beside the outer cards there is not enough room for all of it.
static void KeepInside(Node& bubble, const Node& screen) {
  constexpr float kMargin = 16, kCloseButton = 150;
  // How far the centre may move from the middle. A screen 1920 wide and a bubble of 400 leave 760
  // - 16 = 744, and 594 on the right, where the close button is.
  Vec2 room = (screen.Size() - bubble.Size()) * 0.5f - Vec2(kMargin, kMargin);
  Vec3 place = bubble.LocalPosition();
  bubble.SetLocalPosition(
      {std::clamp(place.x, -room.x, room.x - kCloseButton), std::clamp(place.y, -room.y, room.y), place.z});
}

void BoostController::CreateHintText(const BoostData& boost, Vec3 place) {
  // Must be read before HideHintText, which clears both values.
  bool isSame = hintText_ && hinted_ == boost.type;
  HideHintText();
  if (isSame) return;
  const Vec3 kBeside{0.4f, 1.8f, 0};
  hintText_ = HintText::Create(&node(), place + kBeside, boost.des);
  if (!hintText_) return;
  hinted_ = boost.type;
  KeepInside(hintText_->node(), node());
  hintText_->AutoHide({this, &BoostController::HideHintText}, 3);
  Bounce(&hintText_->node(), {{1.1f, 0.15f}, {1, 0.15f}});
}

void BoostController::HideHintText() {
  if (hintText_) World::Destroy(&hintText_->node());
  hintText_ = nullptr;
  hinted_ = BoostType::None;
}

BoostItem* BoostController::Find(BoostType type) const {
  for (const auto& card : listBoostItem_)
    if (card->boostData.type == type) return card.Get();
  // Null when no card has been made for the type; the lesson's calls then do nothing.
  return nullptr;
}

void BoostController::SetUpBtnBuyForTut(BoostType type) {
  if (BoostItem* card = Find(type)) card->SetUpBtnBuyForTut();
}

void BoostController::BuyByTutorial(BoostType type) {
  if (BoostItem* card = Find(type)) card->BuyByTutorial();
}
