/*
 * Shapes game events and player properties and hands them to FirebaseController; the TrackEvent
 * overloads also pass the bare event name to AdjustController. The string from GetLevelFormat ties
 * much of this together: it is an event parameter, the value of the last-level properties and the
 * key under which a level's losses are looked up.
 */
#include "game/data/analytics/GameAnalytics.h"

#include <cmath>

#include "game/core/OfDevice.h"
#include "game/data/DataCommon.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataManager.h"
#include "game/data/DataUtils.h"
#include "game/data/GameUtils.h"
#include "game/data/Whereabouts.h"
#include "game/data/analytics/AdjustController.h"
#include "game/data/analytics/FirebaseController.h"

using GamePlay::Whereabouts;

std::string ToText(TrackingLocation location) {
  // Indexed by the enum's value, so the names must keep the order of TrackingLocation.
  constexpr const char* kNames[] = {"Map", "GamePlay", "MiniGame"};
  return kNames[static_cast<int>(location)];
}

std::string ToText(POPUP_SHOW_TYPE type) {
  return type == POPUP_SHOW_TYPE::AUTO_POP ? "AUTO_POP" : "CLICK_OPEN";
}

void GameAnalytics::TrackEvent(const std::string& name, const AnalyticData& data) {
  // Returns before both services; an event without parameters has to use the other overload.
  if (data.IsEmpty()) return;
  FirebaseController::Instance().TrackEvent(name, data);
  AdjustController::Instance().TrackingAutoEvent(name);
}

void GameAnalytics::TrackEvent(const std::string& name) {
  FirebaseController::Instance().TrackEvent(name);
  AdjustController::Instance().TrackingAutoEvent(name);
}

void GameAnalytics::TrackEventGamePlayOld(const std::string& name, AnalyticData data) {
  data["level_format"] = GetLevelFormat();
  // The level string itself is the storage key, so a change to its format would lose touch with
  // the counts already saved.
  data["lose_times"] = std::to_string(DataUtils::GetInt(GetLevelFormat()));
  TrackEvent(name, data);
}

// Fills up with zeros on the left and cuts nothing: 23 in four digits gives "0023", 12345 stays
// "12345".
static std::string Padded(int number, size_t digits) {
  std::string text = std::to_string(number);
  return text.size() < digits ? std::string(digits - text.size(), '0') + text : text;
}

std::string GameAnalytics::GetLevelFormat() {
  return Padded(Whereabouts::currentRegion, 2) + "_" + Padded(Whereabouts::currentRes, 3) + "_" +
         Padded(Whereabouts::currentLevel, 4);
}

std::string GameAnalytics::GetTrackingLocation() {
  return ToText(GameUtils::InSceneGamePlay() ? TrackingLocation::GamePlay : TrackingLocation::Map);
}

std::string GameAnalytics::GetUserType() {
  float spent = DataManager::Get().currency.TotalMoneySpent();
  // The sum is rounded to a whole number, so 4.99 gives "Pur5"; 0.3 gives "Pur0", which still
  // tells a payer from "Free".
  return spent > 0 ? "Pur" + std::to_string(std::lrint(spent)) : "Free";
}

void GameAnalytics::SetLastLevelPlayed() {
  SetFireBaseProperty("LAST_LEVEL_PLAYED", GetLevelFormat());
  DataManager::Get().common.SetLastLevelPlay(GetLevelFormat());
}

void GameAnalytics::SetLastLevelWin() {
  SetFireBaseProperty("LAST_LEVEL_WIN", GetLevelFormat());
  DataManager::Get().common.SetLastLevelWin(GetLevelFormat());
}

void GameAnalytics::SetLastLevelLose() {
  SetFireBaseProperty("LAST_LEVEL_LOSE", GetLevelFormat());
  DataManager::Get().common.SetLastLevelLose(GetLevelFormat());
}

static constexpr const char* kAdverts = "ADS_COUNT";
OF_DEVICE_UNTIL_SIGN_OUT(kAdverts);

void GameAnalytics::SetCountAds() {
  int count = DataUtils::GetInt(kAdverts) + 1;
  // Saved before it is sent, so the total goes on growing even while the service is not ready and
  // drops the property.
  DataUtils::SetInt(kAdverts, count);
  SetFireBaseProperty("TOTAL_ADS", std::to_string(count));
}

void GameAnalytics::SetFireBaseProperty(const std::string& property, const std::string& value) {
  FirebaseController::Instance().SetUserProperty(property, value);
}
