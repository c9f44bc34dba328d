/*
 * Shows the missions and lets the player claim a step or go where it can be played.
 * MissionController sorts the shared list once and fills the rows; each MissionItem keeps a copy
 * of its mission and redraws itself from the saved progress in Refresh. That happens after a
 * claim, when its mission's data changes and when the event ends. MissionManager decides what can
 * be claimed and does the saving, so the row holds no progress of its own.
 */
#include "game/events/stages/ocean/MissionController.h"

#include <algorithm>

#include "game/core/EventManager.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/DataManager.h"
#include "game/data/DataOcean.h"
#include "game/events/stages/ocean/MissionManager.h"
#include "game/events/stages/ocean/OceanAPIManager.h"
#include "game/events/stages/ocean/OceanController.h"
#include "game/map/UIMap.h"
#include "game/monetisation/shop/SHOP_TAB.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/rewards/EffectUtil.h"

namespace EventOcean::MissionTab {

COMPONENT_AS(MissionItem, OceanMission);
COMPONENT_AS(MissionController, OceanMissions);

// Whole seconds are compared, so the run counts as over when less than one is left.
static bool IsPlayed() { return API::APIManager::GetEventTimeLeft() >= 1; }

Action<> MissionButtonGo::GetActionByType(MissionGoActionType type, const std::vector<MissionGoActionData>&) {
  switch (type) {
    case MissionGoActionType::PLAY:
      return [] { Present(UIMap::Instance()).OnClickBtnPlay(); };
    case MissionGoActionType::OPEN_SHOP:
      return [] { UIUtils::OpenShop({}, false, SHOP_TAB::BOOST); };
    case MissionGoActionType::WATCH_ADS:
      return [] { PopupManager::Instance().OpenPopup(UIConstants::UIWatchAds); };
    case MissionGoActionType::OPEN_DAILY_QUEST:
      return [] {
        // The event's popup is closed before the daily quests open; the other kinds leave it to
        // what they call.
        if (auto* popup = OceanController::Instance()) popup->ClosePopup();
        PopupManager::Instance().OpenPopup(UIConstants::UIDailyQuest);
      };
  }
  return {};
}

void MissionItem::OnCreate() {
  btnGo->AddListener({this, &MissionItem::OnClickBtnGo});
  btnClaim->AddListener({this, &MissionItem::OnClickBtnClaim});
  EventManager::Subscribe(this, &MissionItem::OnChange);
  EventManager::Subscribe(this, &MissionItem::OnEnd);
}

void MissionItem::Init(const MissionItemConfig& mission) {
  itemConfig_ = mission;
  Refresh();
}

void MissionItem::Refresh() {
  MissionModel saved = DataManager::Get().ocean.GetMissionDataById(itemConfig_.id);
  int last = static_cast<int>(itemConfig_.goals.size()) - 1;
  bool isDone = saved.cls > last, canClaim = MissionManager::CanClaim(itemConfig_);
  // The number of claimed steps is also the index of the current one. Once all are claimed it is
  // past the end and is held at the last, so a finished mission shows its last goal as full. With
  // goals 5 and 10, 1 claimed step and a score of 2 show 2/10, and 2 claimed steps show 10/10. A
  // mission needs at least one goal, and rewards for each step, or at() throws.
  auto step = static_cast<size_t>(std::min(saved.cls, last));
  int goal = itemConfig_.goals.at(step), score = isDone ? goal : saved.sc;

  imgProgressFill->SetFill(static_cast<float>(score) / static_cast<float>(goal));
  txtScore->SetText(std::to_string(score) + "/" + std::to_string(goal));
  I18nExtension::SetTextI18n(txtContent.Get(), "AmazingOcean/mission_id_" + std::to_string(itemConfig_.id),
                             {{"GOAL", std::to_string(goal)}});
  cachedRewards_ = itemConfig_.rewards.at(step);
  rewardRow->SetUIData(cachedRewards_, false);

  // Just one of these four is seen. Claiming does not depend on the time left, so a step that was
  // reached can still be claimed after the end, while Go gives way to its disabled twin.
  btnClaim->node().SetActive(canClaim);
  btnGo->node().SetActive(!isDone && !canClaim && IsPlayed());
  btnGoDis->node().SetActive(!isDone && !canClaim && !IsPlayed());
  imgDoneMark->SetActive(isDone);
}

void MissionItem::OnChange(MissionDataChangeEvent event) {
  if (event.missionId == itemConfig_.id) Refresh();
}

void MissionItem::OnClickBtnClaim() {
  // Copied before the claim, because a Refresh after it puts the next step's rewards into
  // cachedRewards_ and the effects would show the wrong ones.
  std::vector<GameRewardItem> won = cachedRewards_;
  if (!MissionManager::Claim(itemConfig_)) return;
  AudioManager::Instance().PlayAudio(AudioConstant::Open_Gift);
  if (auto* popup = OceanController::Instance())
    for (const GameRewardItem& reward : won)
      EffectUtil::CreatOneItemReward(reward, popup->tipTextPos.Get(), &rewardRow->node());
  // The rewards are already saved; the counters are told later so that the effects can be seen
  // first.
  Tween::Delay(this, 0.75f, [] {
    EventManager::Fire(SeashellChangeEvent{});
    EventManager::Fire(FishCardChangeEvent{});
  }).UseRealTime();
  Refresh();
  EventManager::Fire(ClaimMissionEvent{});
}

void MissionItem::OnClickBtnGo() {
  // Checked again at the tap, since the button shows only what was true at the last Refresh.
  if (IsPlayed()) MissionButtonGo::GetActionByType(itemConfig_.goActionType)();
}

void MissionController::OnStart() {
  // Must come before Fill, which takes the missions as they are ordered now.
  MissionManager::SortMissionItemsByCompletion();
  scrollView->Fill("mission_item", MissionManager::missions, &MissionItem::Init);
}

}  // namespace EventOcean::MissionTab
