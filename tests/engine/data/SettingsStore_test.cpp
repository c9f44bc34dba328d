#include "engine/data/SettingsStore.h"

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <fstream>
#include <random>
#include <thread>

#include "engine/data/Files.h"

namespace fs = std::filesystem;

namespace {

class SettingsStoreTest : public testing::Test {
 protected:
  std::string folder = fs::temp_directory_path().string() + "/store-" + std::to_string(getpid());
  std::string file = folder + "/save.db";
  void TearDown() override {
    SettingsStore::Close();
    fs::remove_all(folder);
  }
};

// Saves frame after frame until it is killed. All of a frame's values follow from its number.
[[noreturn]] void SaveForEver(const std::string& folder, int tellFirst = -1) {
  SettingsStore::Open(folder);
  for (int frame = SettingsStore::GetInt("frame") + 1;; ++frame) {
    SettingsStore::SetInt("frame", frame);
    SettingsStore::SetFloat("half", static_cast<float>(frame) / 2);
    SettingsStore::SetLater("late", [frame] { return std::to_string(frame * 3); });
    // Long enough to reach over several pages of the file.
    SettingsStore::SetString(
        "text", std::string(static_cast<size_t>(frame % 7) * 1500, static_cast<char>('a' + frame % 26)));
    SettingsStore::Delete("key" + std::to_string(frame - 1));
    SettingsStore::SetInt("key" + std::to_string(frame), frame);
    if (frame % 50 == 0) SettingsStore::Flush();
    SettingsStore::EndFrame();
    if (tellFirst >= 0) close(std::exchange(tellFirst, -1));
  }
}

}  // namespace

TEST_F(SettingsStoreTest, KilledAtAnyMomentItHoldsAWholeFrame) {
  std::mt19937 random(std::random_device{}());
  int last = 0, advanced = 0;
  for (int round = 0; round < 250; ++round) {
    int ends[2];
    ASSERT_EQ(pipe(ends), 0);
    pid_t child = fork();
    if (child == 0) SaveForEver(folder, ends[1]);
    close(ends[1]);
    // Some rounds end while the store is being opened, most after the first frame was saved.
    char none;
    if (round % 5 != 0) EXPECT_EQ(read(ends[0], &none, 1), 0);
    close(ends[0]);
    std::this_thread::sleep_for(std::chrono::microseconds(std::uniform_int_distribution(0, 8'000)(random)));
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);

    SettingsStore::Open(folder);
    int frame = SettingsStore::GetInt("frame");
    ASSERT_GE(frame, last) << "round " << round;
    if (frame > 0) {
      size_t expected = static_cast<size_t>(frame % 7) * 1500;
      ASSERT_EQ(SettingsStore::GetFloat("half"), static_cast<float>(frame) / 2);
      ASSERT_EQ(SettingsStore::GetString("late"), std::to_string(frame * 3));
      ASSERT_EQ(SettingsStore::GetString("text"), std::string(expected, static_cast<char>('a' + frame % 26)));
      ASSERT_EQ(SettingsStore::GetInt("key" + std::to_string(frame)), frame);
      ASSERT_EQ(SettingsStore::All().size(), 5u);
    }
    SettingsStore::Close();
    advanced += frame > last;
    last = frame;
  }
  EXPECT_GT(advanced, 100) << "most rounds were killed before they saved anything";
  for (const auto& entry : fs::directory_iterator(folder))
    EXPECT_EQ(entry.path().string().find("damaged"), std::string::npos);
}

TEST_F(SettingsStoreTest, ADamagedFileFallsBackToTheStartOfTheLastRun) {
  for (int run = 1; run <= 2; ++run) {
    SettingsStore::Open(folder);
    SettingsStore::SetInt("run", run);
    SettingsStore::SetString("long", std::string(100'000, 'x'));
    SettingsStore::Close();
  }
  std::string whole = *Files::Read(file);
  struct Damage {
    const char* what;
    std::string bytes;
  };
  std::string torn = whole;
  torn.replace(4096, 2000, std::string(2000, '\x5a'));
  for (const Damage& damage :
       {Damage{"no database", "this is no database, but long enough to be read as one"},
        Damage{"a torn page", torn}, Damage{"cut short", whole.substr(0, 20'000)}}) {
    SCOPED_TRACE(damage.what);
    Files::Write(file, damage.bytes);
    SettingsStore::Open(folder);
    EXPECT_EQ(SettingsStore::GetInt("run"), 1);
    SettingsStore::SetInt("again", 5);
    SettingsStore::Close();
    SettingsStore::Open(folder);
    EXPECT_EQ(SettingsStore::GetInt("again"), 5);
    SettingsStore::Delete("again");
    SettingsStore::Close();
  }
  // What could not be read is still there for somebody to look at.
  int kept = 0;
  for (const auto& entry : fs::directory_iterator(folder))
    kept += entry.path().string().find(".damaged-") != std::string::npos;
  EXPECT_GE(kept, 1);
  // With no copy either, a new store begins.
  Files::Write(file, "nothing");
  Files::Write(file + ".copy", "nothing either");
  SettingsStore::Open(folder);
  EXPECT_TRUE(SettingsStore::All().empty());
  SettingsStore::SetInt("run", 9);
  SettingsStore::Close();
  SettingsStore::Open(folder);
  EXPECT_EQ(SettingsStore::GetInt("run"), 9);
}

TEST_F(SettingsStoreTest, OneRunningGameAFolder) {
  pid_t other = fork();
  if (other == 0) SaveForEver(folder);
  while (!Files::Exists(file + "-wal")) std::this_thread::sleep_for(std::chrono::milliseconds(1));
  std::this_thread::sleep_for(std::chrono::milliseconds(20));
  EXPECT_THROW(SettingsStore::Open(folder), std::runtime_error);
  kill(other, SIGKILL);
  waitpid(other, nullptr, 0);
  SettingsStore::Open(folder);
  EXPECT_GT(SettingsStore::GetInt("frame"), 0);
}

TEST_F(SettingsStoreTest, ALateTextIsLikeAnyOther) {
  SettingsStore::Open(folder);
  int made = 0;
  auto make = [&made](const char* text) { return [&made, text] { return ++made, std::string(text); }; };
  SettingsStore::SetLater("a", make("1"));
  SettingsStore::SetLater("a", make("2"));
  EXPECT_TRUE(SettingsStore::Has("a"));
  EXPECT_EQ(SettingsStore::GetString("a"), "2");
  SettingsStore::SetLater("a", make("3"));
  SettingsStore::SetString("a", "4");
  SettingsStore::SetLater("b", make("5"));
  SettingsStore::Delete("b");
  SettingsStore::SetLater("c", make("6"));
  SettingsStore::Close();
  EXPECT_EQ(made, 2);
  SettingsStore::Open(folder);
  EXPECT_EQ(SettingsStore::GetString("a"), "4");
  EXPECT_FALSE(SettingsStore::Has("b"));
  EXPECT_EQ(SettingsStore::GetString("c"), "6");
}
