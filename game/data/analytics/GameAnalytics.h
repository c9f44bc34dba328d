#pragma once

#include <string>

#include "game/core/device/AnalyticData.h"

enum class TrackingLocation { Map, GamePlay, MiniGame };
enum class POPUP_SHOW_TYPE { AUTO_POP, CLICK_OPEN };
std::string ToText(TrackingLocation location);
std::string ToText(POPUP_SHOW_TYPE type);

// Tells what the player does to the analytics service, and to the attribution service where its table asks
// for it.
class GameAnalytics {
 public:
  static constexpr const char* track_location = "location";
  static constexpr const char* track_detail = "detail";
  static constexpr const char* track_des = "des";
  static constexpr const char* track_change_type = "change_type";
  static constexpr const char* track_show_type = "show_type";
  static constexpr const char* track_popup_name = "popup_name";

  // An empty set of parameters sends nothing.
  static void TrackEvent(const std::string& name, const AnalyticData& data);
  static void TrackEvent(const std::string& name);
  // Adds the current level and how often it was lost.
  static void TrackEventGamePlayOld(const std::string& name, AnalyticData data = {});

  static std::string GetLevelFormat();  // "01_005_0023": region, restaurant, level
  static std::string GetTrackingLocation();
  static std::string GetUserType();
  static std::string GetListPopupParams() { return "[]"; }

  static void SetLastLevelPlayed();
  static void SetLastLevelWin();
  static void SetLastLevelLose();
  static void SetCountAds();
  static void SetFireBaseProperty(const std::string& property, const std::string& value);
  static void SetAllUserProperty(const std::string& property, const std::string& value) {
    SetFireBaseProperty(property, value);
  }
};
