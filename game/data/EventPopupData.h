#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/data/Fields.h"

enum class EVENT_POPUP_TYPE { DOWNLOAD, TEMPLATE };
enum class EVENT_POPUP_SETTING { NONE, DONT_SHOW, DONT_SHOW_TODAY };
inline constexpr const char* kEventPopupSettingNames[] = {"none", "never_again", "not_today"};
constexpr auto& EnumNames(EVENT_POPUP_SETTING) { return kEventPopupSettingNames; }

// When a popup of the server may show itself, and how it stands on the map. Moments are by the server's
// clock: "yyyy/MM/dd HH:mm:ss".
struct EventPopupDataParams {
  std::string count_down;  // the end of the offer
  std::string button_url, button_bundle_name;
  int button_align = 0;     // 1: the map's left side
  int button_position = 0;  // 1: before the others
  int unlock_hotel_id = -1, unlock_lvl = -1;
  std::string product_id;
  int show_after_seconds = 0, show_limit_per_day = 0;
  // Levels to begin before it shows itself again. The list has a number for each time; the last one stays.
  int show_map_count = 0;
  int show_map_count_first_open = 0;  // 1: not before the first time; 2: never
  std::vector<int> show_map_count_list;
  float purchase_spent_min = -1, purchase_spent_max = -1;
  std::vector<std::string> target_contries_code, target_contries;
  std::string time_show_to;
  std::string set_key_action_success, show_if_has_key;  // one popup may follow from another
  int show_if_event_id_expried = -1;
  std::string ab_test;
  std::vector<int> iap_pack_sale_ids;  // packs of the shop of which the third is free
  FIELDS(EventPopupDataParams, count_down, button_url, button_bundle_name, button_align, button_position,
         unlock_hotel_id, unlock_lvl, product_id, show_after_seconds, show_limit_per_day, show_map_count,
         show_map_count_first_open, show_map_count_list, purchase_spent_min, purchase_spent_max,
         target_contries_code, target_contries, time_show_to, set_key_action_success, show_if_has_key,
         show_if_event_id_expried, ab_test, iap_pack_sale_ids)
};

// A popup that the server sends: where its files are, under which name it opens, and when.
struct EventPopupData {
  int id = 0;
  EVENT_POPUP_TYPE type{};
  int force_view = 0;  // 1: once a run, whatever the rules
  int check_type = 0;  // 2: the player says "not today"; else "never again"
  std::string asset_url, bundle_name;
  std::string show_condition;  // the parameters, as JSON
  FIELDS(EventPopupData, id, type, force_view, check_type, asset_url, bundle_name, show_condition)

  // None when the server gave none, or none that can be read.
  const EventPopupDataParams* GetParams() const;
  // Seconds left, or -1 without such an end.
  double GetTimeShowToRemaining() const;
  double GetTimeCountDownRemaining() const;

 private:
  mutable std::optional<EventPopupDataParams> evtPopupParams_;
};
