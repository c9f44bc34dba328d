#pragma once

#include "engine/canvas/Text.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"
#include "game/ui/rewards/GameRewardArrow.h"

struct MapData;

// Lists the gifts that come with a restaurant, and hands them over. It notes nothing: whoever opens it sees
// to it that this happens once.
class UIRewardHotel : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIRewardHotel;

  Ref<Text> txtContent;
  Ref<GameRewardArrow> rewardUi;
  Ref<Button> btnClaim;

  void InitEvents() override;
  void Init(const MapData& restaurant);

  FIELDS(UIRewardHotel, txtContent, rewardUi, btnClaim)

 private:
  void OnClickBtnClaim();

  std::vector<GameRewardItem> rewards_;
};
