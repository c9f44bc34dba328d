/*
 * Draws one kitchen item's card from the saved progress and the upgrade table. UpdateUi finds the
 * rows of the current and next level, gets the state from the controller, and shows or hides the
 * card's parts by it; values and price are then filled in from the same two rows. Init must come
 * first, since everything here reads the controller and the item id.
 */
#include "game/progression/UpgradeItem.h"

#include <fmt/format.h>

#include "engine/draw/Atlas.h"
#include "engine/time/DateTime.h"
#include "engine/time/Tween.h"
#include "game/core/CommonResources.h"
#include "game/core/I18nExtension.h"
#include "game/data/DataManager.h"
#include "game/data/DataUpgrade.h"
#include "game/progression/UpgradeController.h"
#include "game/progression/UpgradeUtils.h"

COMPONENT(UpgradeItem);

void UpgradeItem::Init(UpgradeController* screen, int id) {
  controller = screen;
  itemId = id;
  btnUpgrade->AddListener({this, &UpgradeItem::OnClick});
}

void UpgradeItem::OnClick() {
  if (controller) controller->OnClickBtnUpgrade(*this);
}

void UpgradeItem::UpdateUi() {
  const UpgradeConfig& config = *controller->upgradeArgs.data;
  int restId = controller->upgradeArgs.mapId;
  UpgradeModel saved = DataManager::Get().GetDataUpgrade(restId).GetModel(itemId);
  currentData = config.FindLevel(itemId, saved.level);
  // A saved level without a row falls back to the top one. If the top is 3 and 5 was saved, row 3
  // is used; there is no row 4, so nextData becomes row 3 too, which marks the item as full.
  if (!currentData) currentData = config.FindLevel(itemId, config.TopLevel(itemId));
  nextData = config.FindLevel(itemId, currentData->level + 1);
  if (!nextData) nextData = currentData;
  state = controller->GetUpgradeStateEnum(*currentData, *nextData);

  txtName->SetText(UpgradeUtils::GetItemNameI18N(restId, itemId));
  // Each level has a picture of its own.
  std::string atlas = "upgrade" + std::to_string(restId) + "/";
  // Looks for the picture with the level number, such as "-2" at its end, and falls back to the
  // item's common picture.
  SpritePtr picture = Sprites::Find(atlas + currentData->img + "-" + std::to_string(currentData->level));
  imgItem->SetSprite(picture ? picture : Sprites::Find(atlas + currentData->img));
  bool isLocked = state == Upgrade_State::Lock;
  imgItem->SetColor(isLocked ? Color{0.35f, 0.3f, 0.4f, 0.7f} : Color{});
  for (int i = 0; i < ugpradePointRoot->ChildCount(); ++i) {
    Node* point = ugpradePointRoot->Child(i);
    // Points beyond the item's top level are hidden. With a top of 3 at level 2, three are shown
    // and two are lit; a locked item has none lit.
    point->SetActive(i < config.TopLevel(itemId));
    point->GetComponent<Image>()->SetSprite(i < currentData->level && !isLocked ? "star" : "star_off");
  }

  unlockRoot->SetActive(!isLocked);
  lockRoot->SetActive(isLocked);
  fullRoot->SetActive(state == Upgrade_State::Full);
  deliveryRoot->SetActive(state == Upgrade_State::Count_Down);
  btnUpgrade->node().SetActive(state == Upgrade_State::Available);
  const UpgradeData* best = UpgradeController::recommendItemData;
  recommendRoot->SetActive(state == Upgrade_State::Available && best && best->id == itemId);
  I18nExtension::SetTextI18n(txtUnlock.Get(), "Upgrade/txt_unlock",
                             {{"LEVEL", std::to_string(currentData->unlockAt)}});
  // A time that cannot be parsed leaves the text unchanged.
  if (auto end = DateTime::Parse(saved.time_dv); end && state == Upgrade_State::Count_Down)
    txtDelivery->SetText(UpgradeUtils::GetDeliveryTimeFormat(end->SecondsSince(DateTime::Now())));
  ShowValues();
  ShowPrice();
}

// At the top level its values stand alone; before it only what gets better is shown.
void UpgradeItem::ShowValues() {
  auto show = [&](const Ref<Node>& row, const Ref<Text>& label, float now, float next, const char* form) {
    // Comparing pointers is enough, because UpdateUi stores the very same row twice at the top
    // level.
    bool isTop = currentData == nextData;
    // At the top a value of zero is hidden; before it, an unchanged one. A time going from 5 to 4
    // reads "5s » 4s", and at the top just "4s".
    row->SetActive(isTop ? now > 0 : now != next);
    std::string text = fmt::format(fmt::runtime(form), now);
    label->SetText(isTop ? text : text + " » " + fmt::format(fmt::runtime(form), next));
  };
  show(timeRow, txtTime, currentData->productionTime, nextData->productionTime, "{:g}s");
  show(priceRow, txtPrice, static_cast<float>(currentData->foodPrice),
       static_cast<float>(nextData->foodPrice), "{:g}");
  show(quantityRow, txtQuantity, static_cast<float>(currentData->quantity),
       static_cast<float>(nextData->quantity), "x{:g}");
}

void UpgradeItem::ShowPrice() {
  coinRoot->SetActive(nextData->costCoin > 0);
  gemRoot->SetActive(nextData->costGem > 0);
  // Free only when neither price is at least 1; a level that costs both shows both.
  freeRoot->SetActive(nextData->costCoin < 1 && nextData->costGem < 1);
  txtCoin->SetText(std::to_string(nextData->costCoin));
  txtGem->SetText(std::to_string(nextData->costGem));
  imgCoin->SetSprite(CommonResources::LoadIconCoin(controller->upgradeArgs.regionId));
}

void UpgradeItem::PlayBought() {
  // Shrunk first so that the tween has something to grow from; OutBack overshoots full size
  // slightly before settling.
  imgItem->node().SetScale(0.6f);
  Tween::Scale(&imgItem->node(), 1, 0.4f).SetEase(Ease::OutBack).UseRealTime();
}
