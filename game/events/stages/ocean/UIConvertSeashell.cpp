#include "game/events/stages/ocean/UIConvertSeashell.h"

#include <cmath>
#include <utility>

#include "game/core/GameUtils.h"
#include "game/core/device/GameAnalytics.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataManager.h"
#include "game/data/DataOcean.h"
#include "game/data/tables/TableOcean.h"
#include "game/events/stages/ocean/OceanController.h"
#include "game/events/stages/ocean/OceanManager.h"
#include "game/ui/rewards/Rewards.h"

namespace EventOcean {

COMPONENT(UIConvertSeashell);

// Shows a balance and what it makes, or nothing of both.
static int ShowShare(bool isConverted, int balance, int ratio, Node& block, Text& from, Text& to) {
  block.SetActive(isConverted);
  if (!isConverted) return 0;
  int gems = static_cast<int>(std::lround(static_cast<double>(balance) / ratio));
  from.SetText(std::to_string(balance));
  to.SetText(std::to_string(gems));
  return gems;
}

void UIConvertSeashell::OnShow() {
  UIPopup::OnShow();
  DataOcean& left = DataManager::Get().ocean;
  const TableOcean& table = *OceanManager::TableConfigs;
  totalGemSeashell = ShowShare(std::exchange(OceanManager::canShowSeashellConvert, false), left.Seashell(),
                               table.convertSeashellRatio, *seashellRoot, *txtSeashell, *txtGemSeashell);
  totalGemFishCard = ShowShare(std::exchange(OceanManager::canShowFishCardConvert, false), left.FishCard(),
                               table.convertFishCardRatio, *fishCardRoot, *txtFishCard, *txtGemFishCard);
  if (int gems = totalGemSeashell + totalGemFishCard) listCurrentReward = {{RewardType::Gem, gems}};
  GameUtils::SaveListGameRewardItem(
      listCurrentReward, false,
      {{"change_type", "OCEAN_CONVERT_GEM"}, {"location", "Map"}, {"des", "save_reward_convert_ocean"}});
  OceanManager::FinishRun();
  GameAnalytics::TrackEvent("OCEAN_SHOW_CONVERT_POPUP");
}

void UIConvertSeashell::OnClickBtnConvert() {
  if (!btnConvert->interactable) return;
  btnConvert->SetInteractable(false);
  if (auto* popup = OceanController::Instance()) popup->ClosePopup();
  Rewards::Show(listCurrentReward, {.onClaim = {this, [this] { OnHideAnimation(); }}});
}

}  // namespace EventOcean
