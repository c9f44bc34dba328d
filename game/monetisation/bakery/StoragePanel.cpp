/*
 * Shows how many cupcakes can be stored and sells the next step for gems. OnStart draws the
 * dividers once, and InitUi fills in the rest from the current and the next step. A purchase runs
 * InitUi again and then tells the owner through onUpgraded.
 */
#include "game/monetisation/bakery/StoragePanel.h"

#include <algorithm>

#include "engine/canvas/DoubleTap.h"
#include "engine/object/World.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/tables/TableCupcakeBakery.h"
#include "game/monetisation/bakery/CupcakeBakeryManager.h"
#include "game/ui/UIUtils.h"

COMPONENT(StoragePanel);

using Bakery = CupcakeBakeryManager;

static const std::vector<CapacityLevel>& Steps() { return TableCupcakeBakery::Get().configs.capacityLevel; }

void StoragePanel::OnStart() {
  btnUpgrade->AddListener({this, &StoragePanel::OnClickBtnUpgrade});
  // A bar of n steps needs n - 1 lines: four steps put them at 0.25, 0.5 and 0.75. An empty table
  // draws none.
  for (size_t step = 1; step < Steps().size(); ++step) {
    float share = static_cast<float>(step) / static_cast<float>(Steps().size());
    Node* line = World::Instantiate(*imgDivider, imgDivider->parent());
    line->SetAnchors({share, 0.5f}, {share, 0.5f});
    line->SetActive(true);
  }
}

void StoragePanel::InitUi() {
  const CapacityLevel &now = Bakery::GetStep(), &next = Bakery::GetStep(1);
  const auto& steps = Steps();
  // The bar shows the level as a share of the last one, so level 2 of 8 fills 0.25; the max keeps
  // the divisor above zero.
  if (!steps.empty())
    imgFill->SetFill(static_cast<float>(now.levelTo) / static_cast<float>(std::max(1, steps.back().levelTo)));
  I18nExtension::SetTextI18n(txtStorageLevel.Get(), "CupcakeBakery/bubble_storage_level",
                             {{"LEVEL", std::to_string(now.levelTo)}});
  txtCurrentLimit->SetText(std::to_string(now.maxCapacity));
  txtNextLimit->SetText(std::to_string(next.maxCapacity));
  txtGemToUpgrade->SetText(std::to_string(next.gemToUpgrade));
  groupNext->SetActive(!Bakery::IsLastStep());
  groupFull->SetActive(Bakery::IsLastStep());
  btnUpgrade->node().SetActive(!Bakery::IsNextStepTooSmall());
  txtTooSmall->SetActive(Bakery::IsNextStepTooSmall());
}

void StoragePanel::OnClickBtnUpgrade() {
  if (Bakery::IsNextStepTooSmall()) return InitUi();  // some have arrived meanwhile
  // A refused upgrade is answered with an offer of gems, and the panel stays as it is.
  if (!Bakery::UpgradeCapacity()) return UIUtils::OfferGems(Bakery::GetStep(1).gemToUpgrade);
  DoubleTap::ShowPrice();  // of the next shelf
  InitUi();
  onUpgraded();
}
