/*
 * Plays each event until it is won, goes offline with the clocks two days ahead, closes what pops
 * up and comes back online, for somebody to watch. Nothing is checked, and each look ends as a
 * failure on purpose.
 */
#include "engine/data/Log.h"
#include "engine/time/Time.h"
#include "game/data/DataCurrency.h"
#include "tests/game/server/Account.h"

static void Look(const char* kind) {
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
    // Both clocks jump by the same 172,800,000 ms, so the distance between them stays as it was.
    Time::SetWallClocks(Time::TrustedMillis() + kTwoDays, Time::DeviceMillis() + kTwoDays);
    WaitFor([] { return GameUtils::InSceneMap(); });
    for (int i = 0; i < 20; ++i) {
      Driver::Wait(2);
      PopupManager::Instance().CloseAllPopups();
    }
    fprintf(stderr, "=== online\n");
    Device::isOnline = true;
    Driver::Wait(30);
  });
  ADD_FAILURE() << kind;
}
#define LOOK(kind) \
  TEST(Looking, kind) { Look(#kind); }
LOOK(world_tour)
LOOK(tulip) LOOK(ocean) LOOK(golden_pass) LOOK(chef_race) LOOK(endless) LOOK(replay) LOOK(tournament)
    LOOK(team_quest)
