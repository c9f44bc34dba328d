#pragma once

#include <vector>

#include "engine/canvas/Button.h"
#include "engine/canvas/Text.h"
#include "game/data/GameRewardItem.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

namespace EventOcean {

// Turns what is left of a run into gems. They are the player's as soon as it is shown.
class UIConvertSeashell : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIConvertSeashell;

  Ref<Button> btnConvert;
  Ref<Text> txtSeashell, txtGemSeashell, txtFishCard, txtGemFishCard;
  Ref<Node> seashellRoot, fishCardRoot;
  std::vector<GameRewardItem> listCurrentReward;
  int totalGemSeashell = 0, totalGemFishCard = 0;

  void InitEvents() override { btnConvert->AddListener({this, &UIConvertSeashell::OnClickBtnConvert}); }
  void OnShow() override;
  void OnClickBtnOutSide() override { OnClickBtnConvert(); }
  void OnClickBtnClose() override { OnClickBtnConvert(); }

  FIELDS(UIConvertSeashell, btnConvert, txtSeashell, txtGemSeashell, txtFishCard, txtGemFishCard,
         seashellRoot, fishCardRoot)

 private:
  void OnClickBtnConvert();
};

}  // namespace EventOcean
