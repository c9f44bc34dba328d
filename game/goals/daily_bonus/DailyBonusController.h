#pragma once

#include <vector>

#include "game/goals/daily_bonus/DailyBonusItem.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// The calendar of login gifts.
class DailyBonusController : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIDailyBonus;

  std::vector<Ref<DailyBonusItem>> listDailyBonusItem;  // from the first day on
  Ref<Button> btnClaim, btnClaimAds, btnOk;

  void OnShow() override;
  void InitEvents() override;

  FIELDS(DailyBonusController, listDailyBonusItem, btnClaim, btnClaimAds, btnOk)

 private:
  void Init();
  void Claim(bool isDoubled);
  void OnClickBtnClaim();
  void OnClickBtnClaimAds();

  DailyBonusData today_;  // the gift that is due; without an id when there is none
};
