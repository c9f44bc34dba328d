// What was played without a connection, while another device went on with the account.
#include "engine/data/Log.h"
#include "engine/time/Time.h"
#include "game/data/DataCurrency.h"
#include "tests/game/server/Account.h"

TEST(Unsent, Experiment) {
  for (const char* kind : {"world_tour", "tulip", "ocean", "golden_pass", "chef_race", "endless", "replay",
                           "tournament", "team_quest"}) {
    fprintf(stderr, "=== %s\n", kind);
    DuringEvent game(kind);
    game.Run([&] {
      SignIn();
      Driver::Wait(8);
    });
    game.phone.Run([&] {
      setenv("WINS", "1", 1);
      Log::listener = [&](LogLevel, const std::string& line) {
        if (line.find("[won]") != line.npos) fprintf(stderr, "%s\n", line.c_str());
      };
      constexpr int64_t kTwoDays = 2 * 86'400'000;
      Device::isOnline = false;
      Time::SetWallClocks(Time::TrustedMillis() + kTwoDays, Time::DeviceMillis() + kTwoDays);
      WaitFor([] { return GameUtils::InSceneMap(); });
      for (int i = 0; i < 20; ++i) {
        Driver::Wait(2);
        PopupManager::Instance().CloseAllPopups();
      }
    });
  }
}
