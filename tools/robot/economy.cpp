// Lets the robot play from the first launch on and take every reward that shows a red dot, and prints where
// its coins and gems came from and went to, level by level:
//   economy [LEVELS] [SERVER]
// It plays ten levels a day. What is earned or spent on the map counts to the level before it. Fails when the
// robot gets stuck.

#include <fmt/format.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <map>
#include <string>

#include "engine/app/Driver.h"
#include "engine/device/Device.h"
#include "engine/device/DeviceLog.h"
#include "engine/time/Time.h"
#include "game/Game.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/RestDataManager.h"
#include "tools/robot/hands/Player.h"

namespace {

constexpr int kPatience = 30;  // losses in a row
constexpr int kLevelsADay = 10;

void Sleep() {
  constexpr int64_t kNight = 20 * 3'600'000;
  Time::SetWallClocks(Time::TrustedMillis() + kNight, Time::DeviceMillis() + kNight);
}

// Every change of a balance is told to the analytics, with its source.
class Ledger {
 public:
  explicit Ledger(const char* event) : event_(event) {}

  void Read(const DeviceLog::Entry& entry) {
    // Levels are named "01_002_0015": region, restaurant, level.
    if (entry.name == "StartGamePlay") level_ = entry.values.Find("level_format")->AsText().substr(3);
    if (entry.name != event_) return;
    auto text = [&](const char* key) {
      const Json* value = entry.values.Find(key);
      return value ? value->AsText() : "";
    };
    int after = std::atoi(text("value_after").c_str()),
        change = after - std::atoi(text("value_before").c_str());
    if (change == 0) return;
    std::string source = text("change_type");
    if (source.empty()) source = "other";
    Row& row = rows_[level_];
    row.changes[source] += change;
    row.balance = after;
    total_[source] += change;
  }

  void Print(const char* title) const {
    fmt::print("\n{}\nlevel   ", title);
    for (const auto& [source, sum] : total_) fmt::print("  {:>{}}", source, Width(source));
    fmt::print("  {:>8}\n", "balance");
    for (const auto& [level, row] : rows_) {
      fmt::print("{}", level);
      PrintChanges(row.changes);
      fmt::print("  {:>8}\n", row.balance);
    }
    fmt::print("{:<8}", "in all");
    PrintChanges(total_);
    fmt::print("\n");
  }

 private:
  using Changes = std::map<std::string, int>;  // by source
  struct Row {
    Changes changes;
    int balance = 0;
  };

  static size_t Width(const std::string& source) { return std::max<size_t>(source.size(), 7); }
  void PrintChanges(const Changes& changes) const {
    for (const auto& [source, sum] : total_) {
      auto found = changes.find(source);
      fmt::print("  {:>{}}", found == changes.end() ? "" : fmt::format("{:+}", found->second), Width(source));
    }
  }

  std::string event_, level_;
  std::map<std::string, Row> rows_;  // by restaurant and level
  Changes total_;
};

}  // namespace

int main(int count, char** arguments) {
  int levels = count > 1 ? std::atoi(arguments[1]) : 60;
  AppSettings settings;
  const char* content = std::getenv("CONTENT_FOLDER");
  settings.content = content ? content : "build/content";
  settings.data = std::filesystem::temp_directory_path().string() + "/economy-" + std::to_string(getpid());
  settings.window = false;
  settings.seed = 1;
  settings.startTime = 1'790'000'000'000;
  if (count > 2) settings.server = arguments[2];

  Ledger coins("CoinChange"), gems("GemChange");
  auto read = [&] {
    for (const DeviceLog::Entry& entry : DeviceLog::Entries()) {
      coins.Read(entry);
      gems.Read(entry);
    }
    DeviceLog::Clear();
  };
  int lost = 0, played = 0;
  auto afterLevel = [&](const PlayedLevel& result) {
    read();
    lost = result.won ? 0 : lost + 1;
    if (++played % kLevelsADay == 0) Sleep();
    if (lost > kPatience) throw DriverError(GameAnalytics::GetLevelFormat() + " cannot be won");
  };
  bool arrived = true;
  Game::Open(settings);
  Device::Steer("advert", "none");
  try {
    for (int left = levels, restaurant = 1; left > 0; ++restaurant) {
      int here = std::min(left, RestDataManager::GetTotalLevel(restaurant));
      Player().PlayTo(restaurant, here, afterLevel);
      left -= here;
    }
  } catch (const std::exception& error) {
    fmt::print("{}\n", error.what());
    arrived = false;
  }
  read();
  coins.Print("Coins");
  gems.Print("Gems");
  std::error_code error;
  std::filesystem::remove_all(settings.data, error);
  return arrived ? 0 : 1;
}
