#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/ListView.h"
#include "engine/canvas/Text.h"
#include "game/core/events/OceanEvents.h"
#include "game/data/tables/TableOcean.h"
#include "game/ui/rewards/GameRewardArrow.h"

namespace EventOcean::MissionTab {

// Where a mission's Go button leads; none for a kind that is not known.
struct MissionButtonGo {
  static Action<> GetActionByType(MissionGoActionType type,
                                  const std::vector<MissionGoActionData>& data = {});
};

// A mission with its current step.
class MissionItem : public Component {
 public:
  Ref<Text> txtScore, txtContent;
  Ref<Button> btnGo, btnGoDis, btnClaim;
  Ref<Image> imgProgressFill;
  Ref<Node> imgDoneMark;
  Ref<GameRewardArrow> rewardRow;

  void OnCreate() override;
  void Init(const MissionItemConfig& mission);

  FIELDS(MissionItem, txtScore, txtContent, btnGo, btnGoDis, btnClaim, imgProgressFill, imgDoneMark,
         rewardRow)

 private:
  void Refresh();
  void OnClickBtnClaim();
  void OnClickBtnGo();
  void OnChange(MissionDataChangeEvent event);
  void OnEnd(EventEnded) { Refresh(); }

  MissionItemConfig itemConfig_;
  std::vector<GameRewardItem> cachedRewards_;
};

// The missions, those that can be claimed first. They keep their places while they are looked at.
class MissionController : public Component {
 public:
  Ref<ListView> scrollView;

  void OnStart() override;

  FIELDS(MissionController, scrollView)
};

}  // namespace EventOcean::MissionTab
