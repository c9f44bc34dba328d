/*
 * Shows one upgradable item in the list, with its picture, price bar and a dot for each level.
 * Init takes the item's rows and builds the dots; Refresh reads the saved level again after a
 * change. Both go through ReadLevel, which picks the previous, current and next rows and the
 * state, and then UpdateUi, which draws from these alone. The detail panel reads the same fields.
 */
#include "game/progression/upgrades/UpgradeItem.h"

#include <algorithm>

#include "engine/object/World.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/DataManager.h"
#include "game/data/DataUpgrade.h"
#include "game/progression/upgrades/UpgradeController.h"
#include "game/ui/resources/CommonResources.h"

COMPONENT(UpgradePoint);
COMPONENT(UpgradeItem);

// To be called once, since it adds a listener and appends dots; later changes go through Refresh.
// The rows must not be empty and must be in ascending order of level, as ReadLevel takes the row
// before the current one for the previous level.
void UpgradeItem::Init(UpgradeController* screen, std::vector<const UpgradeData*> rows) {
  controller_ = screen;
  allUpgradeDatas = std::move(rows);
  btnSelect->AddListener({this, &UpgradeItem::OnSelect});
  maxData = *std::ranges::max_element(allUpgradeDatas, {}, &UpgradeData::level);
  for (int level = 1; level <= maxData->level; ++level)
    upgradePoints_.emplace_back(World::Instantiate(upgradePoint.Get(), ugpradePointRoot.Get()));
  // Hidden only after the loop, so the copies are made from an active template.
  upgradePoint->node().SetActive(false);
  ReadLevel();
  UpdateUi();
}

void UpgradeItem::Refresh() {
  ReadLevel();
  UpdateUi();
}

// With rows 1 to 3 and level 2 saved, previous, current and next are 1, 2 and 3. At the top, next
// is the current row itself, and on the first row so is previous. If level 5 is saved, all three
// are row 3. None of the pointers is null, so callers need not check.
void UpgradeItem::ReadLevel() {
  UpgradeModel saved =
      DataManager::Get().GetDataUpgrade(controller_->upgradeArgs.mapId).GetModel(allUpgradeDatas[0]->id);
  // Later versions of the game may have fewer levels than were bought.
  auto row = std::ranges::find(allUpgradeDatas, saved.level, &UpgradeData::level);
  currentData = row == allUpgradeDatas.end() ? maxData : *row;
  auto next = std::ranges::find(allUpgradeDatas, currentData->level + 1, &UpgradeData::level);
  nextData = next == allUpgradeDatas.end() ? currentData : *next;
  bool isFirst = row == allUpgradeDatas.end() || row == allUpgradeDatas.begin();
  prevData = isFirst ? currentData : *(row - 1);
  // Comes last because the state is worked out from the two rows chosen above.
  state = controller_->GetUpgradeStateEnum(*currentData, *nextData);
}

void UpgradeItem::UpdateUi() {
  bool isLocked = state == Upgrade_State::Lock, isFull = state == Upgrade_State::Full;
  lockRoot->SetActive(isLocked);
  unlockRoot->SetActive(!isLocked);
  maxBarRoot->SetActive(isFull);
  priceBarRoot->SetActive(!isLocked && !isFull);
  // The mark is only taken away here; ShowRecommended is what turns it on.
  if (isFull) recommendRoot->SetActive(false);
  UpdatePriceBar();
  UpdatePoints();

  const UpgradeData& row = *currentData;
  imgItem->SetSprite(controller_->GetSprite(row.img));
  imgItem->SetColor(isLocked ? Color{0.35f, 0.3f, 0.4f, 0.55f} : Color{});
  imgItem->node().SetAnchoredPosition({row.iconPosX, row.iconPosY, 0});
  imgItem->node().SetSize({row.iconWidth, row.iconHeight});
  imgItem->node().SetRotation({0, 0, row.rotation});
}

void UpgradeItem::UpdatePriceBar() {
  int coins = nextData->costCoin, gems = nextData->costGem;
  // A free level has no price to show, so the gem slot stays visible and carries the word for
  // free. Two prices are moved apart and made smaller to fit side by side; a single one sits in
  // the middle at full size.
  bool isBoth = coins > 0 && gems > 0, isFree = coins < 1 && gems < 1;
  rectTransformCoinRoot->SetActive(coins > 0);
  rectTranformGemRoot->SetActive(gems > 0 || isFree);
  rectTransformCoinRoot->SetAnchoredPosition({isBoth ? -38.f : 0.f, 0, 0});
  rectTranformGemRoot->SetAnchoredPosition({isBoth ? 55.f : 0.f, 0, 0});
  for (const auto& price : {rectTransformCoinRoot, rectTranformGemRoot}) price->SetScale(isBoth ? 0.82f : 1);
  txtCoin->SetText(std::to_string(coins));
  txtGem->SetText(isFree ? I18nExtension::GetTextI18n("Upgrade/free") : std::to_string(gems));
  imgCoin->SetSprite(CommonResources::LoadIconCoin(controller_->upgradeArgs.regionId));
}

void UpgradeItem::UpdatePoints() {
  // The old fade may have stopped halfway, so it is killed before the dots get their full alpha
  // back.
  tweenStarAnim_.Kill();
  for (size_t i = 0; i < upgradePoints_.size(); ++i) {
    Image& dot = *upgradePoints_[i]->imgDot;
    dot.SetAlpha(1);
    dot.node().SetActive(static_cast<int>(i) < currentData->level && state != Upgrade_State::Lock);
  }
  if (state != Upgrade_State::Count_Down) return;
  // At level 2 of 4 the first two dots are lit, and the second, index 1, fades in and out while
  // its level is on its way.
  Image* arriving = upgradePoints_[currentData->level - 1]->imgDot.Get();
  tweenStarAnim_ = Tween::Fade(arriving, 0, 1).SetLoops(-1, true).UseRealTime();
}

void UpgradeItem::ShowRecommended(const UpgradeData* best) {
  // Compared by id, so the mark fits the item whichever of its levels is recommended. Null clears
  // it.
  recommendRoot->SetActive(best && best->id == currentData->id && state != Upgrade_State::Full);
}

void UpgradeItem::OnSelect() {
  controller_->OnSelectItem(*this);
  selectRoot->SetActive(true);
  selectRoot->SetScale(0.9f);
  Tween::Scale(selectRoot.Get(), 1, 0.2f).SetEase(Ease::OutBack).UseRealTime();
}

void UpgradeItem::PlayBought() {
  // Starts small and springs back to full size, leaving the scale at 1 for the next time.
  imgItem->node().SetScale(0.6f);
  Tween::Scale(&imgItem->node(), 1, 0.4f).SetEase(Ease::OutBack).UseRealTime();
}
