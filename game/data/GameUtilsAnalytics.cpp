/*
 * Names the coin and the cause for balance reports. Regions 0 and 1 share a name; regions outside
 * 0 to 3 get the last.
 */
#include "game/data/GameUtils.h"

std::string GameUtils::getGATrackingResourceCoinName(int regionId) {
  if (regionId == 0 || regionId == 1) return "FirstCoin";
  return regionId == 2 ? "SecondCoin" : regionId == 3 ? "ThirdCoin" : "FinalCoin";
}

std::string GameUtils::getGATrackingItemIdByAnalyticData(const AnalyticData& analyticDatas) {
  const Json* cause = analyticDatas.Find("change_type");
  return cause ? cause->AsText() : GATrackingItemType::Other;
}
