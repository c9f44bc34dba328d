// Two devices play one account in turns and are killed at any moment.
#include <algorithm>
#include <cstdlib>
#include <optional>
#include <random>
#include <set>

#include "engine/data/Files.h"
#include "game/data/DataCommon.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataSyncUtils.h"
#include "tests/game/server/Account.h"

namespace {

// What was earned, one by one. Each gain pays ten gems and is noted in two other parts of the saved game: in
// none of them may one be missing, come twice, or belong to somebody else.
using Gains = std::vector<int>;
constexpr int kWorth = 10;

void Earn(int gain) {
  DataManager& data = DataManager::Get();
  Gains gains = FromJson<Gains>(Json::Parse(data.common.GetString("gains", "[]")));
  gains.push_back(gain);
  data.SetGem(data.GetGem() + kWorth);
  data.common.SetString("gains", ToJson(gains).Write());
  data.common.SetInt("gain_count", static_cast<int>(gains.size()));
}

Gains Check(int64_t gems, int64_t count, const std::string& text) {
  Gains gains = FromJson<Gains>(Json::Parse(text.empty() ? "[]" : text));
  EXPECT_EQ(gems, kWorth * static_cast<int64_t>(gains.size())) << text;
  EXPECT_EQ(count, gains.size()) << text;
  EXPECT_EQ(std::set<int>(gains.begin(), gains.end()).size(), gains.size()) << text;
  return gains;
}

Gains GainsOn(Phone& phone) {
  std::string file = phone.settings.data + "/gains.json";
  phone.RunEngine([&] {
    DataManager& data = DataManager::Get();
    Gains gains = Check(data.GetGem(), data.common.GetInt("gain_count"), data.common.GetString("gains"));
    Files::Write(file, ToJson(gains).Write());
  });
  return FromJson<Gains>(Json::Parse(Files::Read(file).value_or("[]")));
}

Gains GainsOn(const GameServer& server, int player) {
  Json save = server.SavedGame(player);
  auto value = [&](const char* category, const char* key) {
    const Json* found = save.Find(category);
    found = found ? found->Find(key) : nullptr;
    return found ? *found : Json();
  };
  Json gems = value("cr_i", "pg"), count = value("common_i", "gain_count"), text = value("common_s", "gains");
  return Check(gems.IsNull() ? 0 : gems.AsInt(), count.IsNull() ? 0 : count.AsInt(),
               text.IsNull() ? "" : text.AsText());
}

bool HasAll(Gains all, Gains wanted) {
  std::ranges::sort(all);
  std::ranges::sort(wanted);
  return std::ranges::includes(all, wanted);
}

// Chooses at random when the game asks, and goes on until nothing is left to say.
bool IsSettled(std::mt19937& chance) {
  for (const char* panel :
       {"UIChooseData/serverData/btnChoose", "UIChooseData/localData/btnChoose", "UIMsgBox/btnYes"})
    if (Driver::IsShown(panel) && chance() % 60 == 0) try {
        Driver::Tap(panel);
      } catch (const DriverError&) {  // still on its way in
      }
  return IsLoggedIn() && GameUtils::InSceneMap() && !Driver::IsShown("UIChooseData") &&
         !Driver::IsShown("UIMsgBox") && DataLoginUtils::SaveOwner() == DataLoginUtils::SyncUserId() &&
         !DataSyncUtils::IsNeedSync() && DataLoginUtils::SyncForceLastDeviceId() == 0;
}

}  // namespace

TEST(Devices, NothingIsLostDoubledOrMixedHoweverTheyEnd) {
  const char* wanted = std::getenv("DEVICE_TURNS");
  const int turns = wanted ? std::atoi(wanted) : 12;
  GameServer server;
  Phone phones[] = {Phone(server), Phone(server)};
  int player = 0;
  for (Phone& phone : phones) {
    phone.Run([&] {
      Arrive();
      SignIn();
      ASSERT_TRUE(WaitFor([] { return DataLoginUtils::SaveOwner() == DataLoginUtils::SyncUserId(); }));
      Driver::Wait(8);
      Files::Write(phone.settings.data + "/player", std::to_string(DataLoginUtils::SyncUserId()));
    });
    player = std::atoi(Files::Read(phone.settings.data + "/player").value_or("0").c_str());
  }

  std::mt19937 chance(wanted ? std::random_device()() : 7);
  int who = 0, next = 1, kills = 0;
  constexpr int kWhole = 100000;
  std::optional<Gains> left[2];  // on a phone that was killed and then put away
  std::vector<Gains> kept{{}};   // one of these must never be missing again
  for (int turn = 0; turn < turns && !testing::Test::HasFailure(); ++turn) {
    Phone& phone = phones[who];
    if (left[who]) kept.push_back(*left[who]);
    // Mostly killed: on the way in, while playing, or between a push and its answer.
    int life = chance() % 4 ? static_cast<int>(chance() % 1500) : kWhole;
    unsigned seed = chance();
    SCOPED_TRACE("turn " + std::to_string(turn) + " on phone " + std::to_string(who) + ", " +
                 std::to_string(life) + " frames");
    if (chance() % 3 == 0)
      server.Steer(R"({"faults":[{"path":"/player/*","cut":0},{"path":"/auth/*","cut":0}]})");
    phone.Run([&] {
      std::mt19937 luck(seed);
      int frames = 0, gain = next;
      auto isSettled = [&] {
        if (++frames > life) Play::Kill();
        return IsSettled(luck);
      };
      for (int i = 0; i < 5; ++i) {
        ASSERT_TRUE(WaitFor(isSettled, 90));
        Earn(gain++);
      }
      ASSERT_TRUE(WaitFor(isSettled, 90));
    });
    server.Steer(R"({"faults":[]})");
    next += 5;
    Gains here = GainsOn(phone), there = GainsOn(server, player);
    auto isKept = [&](const Gains& gains) {
      return std::ranges::any_of(kept, [&](const Gains& one) { return HasAll(gains, one); });
    };
    EXPECT_TRUE(isKept(here) || isKept(there))
        << testing::PrintToString(kept) << " became " << testing::PrintToString(here) << " and "
        << testing::PrintToString(there);
    if (life == kWhole) {
      EXPECT_EQ(here, there);
      EXPECT_TRUE(isKept(here)) << "lost";
      kept = {here};
      left[who].reset();
      who = 1 - who;
      continue;
    }
    // Who was killed mostly starts the same device again. Who goes to the other one instead has played on
    // both, and is asked which of the two to keep: one of them whole.
    ++kills;
    if (chance() % 4 == 0) {
      kept.push_back(here);
      kept.push_back(there);
      left[who] = here;
      who = 1 - who;
    } else if (kept.size() == 1 && HasAll(here, kept[0])) {
      kept = {here};
    } else {
      kept.push_back(here);
    }
  }
  EXPECT_GT(kills, 0);
}
