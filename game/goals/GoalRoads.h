#pragma once

#include <charconv>
#include <string>
#include <vector>

#include "engine/object/Action.h"
#include "game/core/text/I18nExtension.h"

struct UnlockData;

// The ways from a goal's Go button to where the goal is reached. All begin on the map.
class GoalRoads {
 public:
  // Travels to a restaurant, -1 being the current one, and does something there. One that is not on the
  // device is shown in the list of restaurants instead, and fetched.
  static void To(int restId, const Action<>& arrive);
  static void Play(int restId = -1);
  static void Upgrade(int restId, int itemId = -1);  // with the item selected
  static void PlayThere(int restId);                 // and leaves the list behind, if that is elsewhere
  static void Decorate(int restId);                  // the restaurant after this one

  // Opens a popup in the place of the list of goals.
  static void OpenInstead(const char* popup);
  static void OpenMiniGameShop();
  static void OpenDailyBonus();  // tomorrow, if today's was taken

  static void Tell(const std::string& message, const I18nParams& params = {});
  static void TellRestaurant(int restId);                                  // which is not open yet
  static void TellCondition(const char* message, const UnlockData& when);  // LEVEL and REST_NAME

  // The value of the first entry with that key.
  template <class Entry>
  static int Number(const std::vector<Entry>& data, std::string_view key, int otherwise) {
    for (const Entry& entry : data) {
      if (entry.key != key) continue;
      int value = 0;
      const char* end = entry.value.data() + entry.value.size();
      auto read = std::from_chars(entry.value.data(), end, value);
      return read.ec == std::errc() && read.ptr == end ? value : otherwise;
    }
    return otherwise;
  }

 private:
  static void CloseLists();
};
