#pragma once

#include <vector>

#include "engine/canvas/ScrollRect.h"
#include "game/monetisation/shop/BoostItem.h"

class HintText;

// Boosters for gems, in two rows.
class BoostController : public Component {
 public:
  Ref<BoostItem> boostItem;
  Ref<ScrollRect> boostRoot;

  void Init();
  void HideAll(Action<> onHide);
  // Says what a booster does, beside its card; the same again takes that away.
  void CreateHintText(const BoostData& boost, Vec3 place);
  void HideHintText();

  // The lesson gives the first one away.
  void SetUpBtnBuyForTut(BoostType type);
  void BuyByTutorial(BoostType type);

  FIELDS(BoostController, boostItem, boostRoot)

 private:
  BoostItem* Find(BoostType type) const;

  std::vector<Ref<BoostItem>> listBoostItem_;
  Ref<HintText> hintText_;
  BoostType hinted_ = BoostType::None;
};
