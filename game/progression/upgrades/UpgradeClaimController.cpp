/*
 * Hands out delivered upgrades one by one, each with its own box. `datas` is a stack: InitData
 * takes a row from its end, claims it, has TellAll report it and starts the animation, which runs
 * through ShowAnimCollect and OpenBox to Continue. Continue comes back to InitData while rows are
 * left, and shows the claim button after the last one. Pressing that button calls InitData once
 * more, which closes the popup if nothing new has arrived. `isShowClaim` remembers that the car
 * has already driven up.
 */
#include "game/progression/upgrades/UpgradeClaimController.h"

#include <algorithm>

#include "engine/draw/Atlas.h"
#include "game/core/EventManager.h"
#include "game/core/events/UpgradeEvents.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/DataManager.h"
#include "game/data/DataTutorial.h"
#include "game/data/Whereabouts.h"
#include "game/map/TutorialMapManager.h"
#include "game/progression/upgrades/UpgradeController.h"
#include "game/progression/upgrades/UpgradeDelivery.h"
#include "game/progression/upgrades/UpgradeManager.h"
#include "game/progression/upgrades/UpgradeType.h"
#include "game/progression/upgrades/UpgradeUtils.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/resources/AudioManager.h"

COMPONENT(UpgradeClaimController);

static std::vector<const UpgradeData*> FindArrived(std::string& prefix) {
  int restId = GamePlay::Whereabouts::currentRes;
  // Runs before the list is read, so that the list reflects the state it leaves behind.
  UpgradeDelivery::FollowClock(restId);
  auto arrived = UpgradeUtils::GetListItemsNeedClaim(restId, prefix);
  // Without an atlas there would be no pictures for the boxes, so the answer is then empty, as if
  // nothing had arrived.
  return arrived && UpgradeController::GetAtlas() ? *arrived : std::vector<const UpgradeData*>();
}

// More than a plain question: it follows the clock too, just as HandOver does.
bool UpgradeClaimController::IsDue() {
  std::string unused;
  return !FindArrived(unused).empty();
}

bool UpgradeClaimController::HandOver(Action<> then) {
  std::string prefix;
  auto arrived = FindArrived(prefix);
  // `then` is not called in this case; a caller that gets false has to go on by itself.
  if (arrived.empty()) return false;
  Popups::Open<UpgradeClaimController>(
      [&](auto& claim) {
        claim.Init(arrived, {}, GamePlay::Whereabouts::currentRes, UpgradeController::GetAtlas(), prefix);
      },
      std::move(then));
  return true;
}

void UpgradeClaimController::Init(std::vector<const UpgradeData*> rows, Action<> finish, int restId,
                                  std::shared_ptr<const Atlas> atlas, const std::string& prefix) {
  datas = std::move(rows);
  onFinish = std::move(finish);
  mapId = restId;
  upgradeAtlas = std::move(atlas);
  prefixMulti = prefix;
  InitData();
}

void UpgradeClaimController::InitData() {
  // Rows that arrived while the popup was open are picked up here, so the claim button may lead to
  // further boxes instead of closing. If there is no answer, `datas` stays empty.
  if (datas.empty()) datas = UpgradeUtils::GetListItemsNeedClaim(mapId, prefixMulti).value_or(datas);
  if (datas.empty()) {
    onFinish();
    return OnClickBtnClose();
  }
  currentData = datas.back();
  datas.pop_back();
  // Only the first row gets its picture this early, while the panel is still hidden. For later
  // ones the old picture stays until OpenBox swaps it.
  if (!isShowClaim) SetImgItem();
  // Now, not when the button is pressed: whoever leaves in between has it all the same.
  if (UpgradeDelivery(mapId, *currentData).Claim()) TellAll();
  ShowAnimCollect();
}

// Each box on its own, since goals count them.
void UpgradeClaimController::TellAll() const {
  const UpgradeData& row = *currentData;
  auto type = static_cast<UpgradeType>(row.tab);
  // The row itself is reported first, then each item in its `targetIds` under that item's own name
  // but with this row's tab. Ids the config doesn't know are skipped, and UpgradeItemEvent follows
  // once per box.
  EventManager::Fire(UpgradeUpdateUiEvent{row.id, row.configName, type});
  if (const UpgradeConfig* config = UpgradeManager::GetUpgradeDatas(mapId))
    for (int id : row.targetIds)
      if (auto target = std::ranges::find(config->data, id, &UpgradeData::id); target != config->data.end())
        EventManager::Fire(UpgradeUpdateUiEvent{id, target->configName, type});
  EventManager::Fire(UpgradeItemEvent{row.id, row.configName, mapId, row.level});
}

void UpgradeClaimController::SetImgItem() {
  const UpgradeData& row = *currentData;
  // With an empty prefix, restaurant 2 and item 5 the key is "Upgrade/upgr_2_5".
  txtName->SetText(I18nExtension::GetTextI18n("Upgrade/" + prefixMulti + "upgr_" + std::to_string(mapId) +
                                              "_" + std::to_string(row.id)));
  Node& picture = imgItem->node();
  imgItem->SetSprite(upgradeAtlas ? upgradeAtlas->Find(row.img) : nullptr);
  picture.SetSize({row.iconWidth, row.iconHeight});
  // Only x comes from the row; the height set in the screen file is kept.
  picture.SetAnchoredPosition({row.iconPosX, picture.AnchoredPosition().y, 0});
  picture.SetRotation({0, 0, row.rotation});
}

void UpgradeClaimController::ShowAnimCollect() {
  btnClaim->node().SetActive(false);
  // From the second box on the car stands there already, so only the box is played, with a smaller
  // bounce.
  if (isShowClaim) return OpenBox(0.84f, {0.8f, 0.65f, 0.7f});
  isShowClaim = true;
  panelObject->SetActive(false);
  boxObject->node().SetActive(false);
  Node& car = imgCar->node();
  imgCar->SetAlpha(0.2f);
  car.SetAnchoredPosition(carStartPos);
  car.SetScale(0.7f);
  Tween::Fade(imgCar.Get(), 1, 0.5f).UseRealTime();
  Tween::Scale(&car, 1, 0.3f).UseRealTime();
  Tween::AnchoredMove(&car, carEndPos, 0.5f)
      .SetEase(Ease::OutBack)
      .UseRealTime()
      .OnComplete({this, [this] {
                     boxObject->node().SetActive(true);
                     OpenBox(0.83f, {1, 0.8f, 0.9f});
                   }});
  AudioManager::Instance().PlayAudio(AudioConstant::Car);
}

// `until` is the time from the start of the opening to the moment the new picture appears, and
// `sizes` are the scales it then bounces through, 0.15 seconds each. The delayed call copies
// `sizes`, since the caller's list is gone by then.
void UpgradeClaimController::OpenBox(float until, const std::vector<float>& sizes) {
  boxObject->Play("unbox2", false);
  Tween::Delay(this, until, [this, sizes] {
    // The current row has left `datas` already, so empty means that this is the last box.
    if (datas.empty()) boxObject->Play("idle");
    SetImgItem();
    panelObject->SetActive(true);
    Sequence bounce(this);
    for (float size : sizes) bounce.Append(Tween::Scale(&imgItem->node(), size, 0.15f));
    bounce.AsTween().UseRealTime().OnComplete({this, &UpgradeClaimController::Continue});
    flare->node().SetActive(false);
    flare->node().SetActive(true);
    AudioManager::Instance().PlayAudio(AudioConstant::Open_Small_Gift);
  }).UseRealTime();
}

void UpgradeClaimController::Continue() {
  if (!datas.empty()) {
    // From one later box to the next it takes 0.84 + 3 * 0.15 + 0.5 = 1.79 seconds.
    Tween::Delay(this, 0.5f, {this, &UpgradeClaimController::InitData}).UseRealTime();
    return;
  }
  btnClaim->node().SetActive(true);
  // The second delivery lesson waits until the first one has left a mark in the saved data.
  if (DataManager::Get().tutorial.GetInt(UpgradeController::KEY_TUT_DELIVERY1) != 0)
    TutorialMapManager::Instance().CheckCustomTut(UpgradeController::KEY_TUT_DELIVERY2);
}

void UpgradeClaimController::OnClickBtnClaim() {
  InitData();
  AudioManager::Instance().StopSingleAudio(AudioConstant::Car);
}

void UpgradeClaimController::OnClickBtnClose() {
  UIPopup::OnClickBtnClose();
  // The popup is gone by then, so the call belongs to nobody.
  Tween::Delay(nullptr, 0.3f, [] { EventManager::Fire(UpdateUpgradeProgress{}); }).UseRealTime();
}
