/*
 * Writes a balance change into the caller's analytics data and sends it with the current level.
 */
#include "game/data/BalanceReport.h"

#include "game/data/analytics/GameAnalytics.h"

void BalanceReport::Send(const char* event, AnalyticData data,
                         std::initializer_list<std::pair<const char*, Json>> details) const {
  data["level"] = GameAnalytics::GetLevelFormat();
  // Each figure goes out twice, as text under the "_s" names and as a number.
  data["value_change_s"] = std::to_string(change);
  data["value_after_s"] = std::to_string(after);
  data["value_before_s"] = std::to_string(before);
  data["value_change"] = change;
  data["value_after"] = after;
  data["value_before"] = before;
  // Added last, so a detail replaces an entry of the same key.
  for (const auto& [key, value] : details) data[key] = value;
  GameAnalytics::TrackEvent(event, data);
}

std::pair<const char*, Json> BalanceReport::Step() { return {"step", GameAnalytics::GetListPopupParams()}; }
