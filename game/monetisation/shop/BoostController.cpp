#include "game/monetisation/shop/BoostController.h"

#include <algorithm>

#include "engine/object/World.h"
#include "game/ui/messages/HintText.h"
#include "game/ui/widgets/Bounce.h"

COMPONENT(BoostController);

void BoostController::Init() {
  if (listBoostItem.empty()) {
    constexpr int kInRow = 6;
    for (const BoostData& row : TableBooster::Get().datas) {
      BoostItem* card = World::Instantiate(boostItem.Get(), boostRoot->content.Get());
      card->Init(row, this);
      card->timeDelayShow = ShopCard::kBetween * static_cast<float>(listBoostItem.size() % kInRow);
      listBoostItem.push_back(card);
    }
  }
  for (const auto& card : listBoostItem) card->PlayShowAnim();
}

void BoostController::HideAll(Action<> onHide) {
  for (const auto& card : listBoostItem) {
    card->timeDelayShow = 0;
    card->PlayHideAnim();
  }
  Tween::Delay(this, 0.4f, std::move(onHide)).UseRealTime();
}

// Beside the outer cards there is not enough room for all of it.
static void KeepInside(Node& bubble, const Node& screen) {
  constexpr float kMargin = 16, kCloseButton = 150;
  Vec2 room = (screen.Size() - bubble.Size()) * 0.5f - Vec2(kMargin, kMargin);
  Vec3 place = bubble.LocalPosition();
  bubble.SetLocalPosition(
      {std::clamp(place.x, -room.x, room.x - kCloseButton), std::clamp(place.y, -room.y, room.y), place.z});
}

void BoostController::CreateHintText(const BoostData& boost, Vec3 place) {
  bool isSame = hintText && hinted_ == boost.type;
  HideHintText();
  if (isSame) return;
  const Vec3 kBeside{0.4f, 1.8f, 0};
  hintText = HintText::Create(&node(), place + kBeside, boost.des);
  if (!hintText) return;
  hinted_ = boost.type;
  KeepInside(hintText->node(), node());
  hintText->AutoHide({this, &BoostController::HideHintText}, 3);
  Bounce(&hintText->node(), {{1.1f, 0.15f}, {1, 0.15f}});
}

void BoostController::HideHintText() {
  if (hintText) World::Destroy(&hintText->node());
  hintText = nullptr;
  hinted_ = BoostType::None;
}

BoostItem* BoostController::Find(BoostType type) const {
  for (const auto& card : listBoostItem)
    if (card->boostData.type == type) return card.Get();
  return nullptr;
}

void BoostController::SetUpBtnBuyForTut(BoostType type) {
  if (BoostItem* card = Find(type)) card->SetUpBtnBuyForTut();
}

void BoostController::BuyByTutorial(BoostType type) {
  if (BoostItem* card = Find(type)) card->BuyByTutorial();
}
