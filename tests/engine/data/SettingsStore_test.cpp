/*
 * Checks that saved settings survive kills, damage, missing rights and a full disk. A store works
 * on one folder between Open and Close, and the state is shared by the whole process, so tests
 * that need a second user or a sudden death fork a child. Many tests begin with two short runs:
 * the second Open finds what the first run saved, and from then on a copy of that older state
 * stands beside the file. A value that differs between the runs shows which of the two was read.
 */
#include "engine/data/SettingsStore.h"

#include <gtest/gtest.h>
#include <sys/resource.h>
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
  // The process number keeps test processes that run at the same time out of each other's folder.
  // A forked child still uses its parent's, since the string was made before the fork.
  std::string folder = fs::temp_directory_path().string() + "/store-" + std::to_string(getpid());
  std::string file = folder + "/save.db";
  // Also runs after tests that have closed the store themselves, and after those that failed
  // halfway with it open.
  void TearDown() override {
    SettingsStore::Close();
    fs::remove_all(folder);
  }
};

// Saves frame after frame until it is killed. All of a frame's values follow from its number.
[[noreturn]] void SaveForEver(const std::string& folder, int tellFirst = -1) {
  SettingsStore::Open(folder);
  // Goes on from the saved number, so it grows from one killed child to the next and a step back
  // would show a lost frame.
  for (int frame = SettingsStore::GetInt("frame") + 1;; ++frame) {
    SettingsStore::SetInt("frame", frame);
    SettingsStore::SetFloat("half", static_cast<float>(frame) / 2);
    SettingsStore::SetLater("late", [frame] { return std::to_string(frame * 3); });
    // Long enough to reach over several pages of the file.
    SettingsStore::SetString(
        "text", std::string(static_cast<size_t>(frame % 7) * 1500, static_cast<char>('a' + frame % 26)));
    // Taking away the last frame's key while adding a new one keeps the store at five entries:
    // frame, half, late, text and one key. A mixture of two frames would show in the count.
    SettingsStore::Delete("key" + std::to_string(frame - 1));
    SettingsStore::SetInt("key" + std::to_string(frame), frame);
    if (frame % 50 == 0) SettingsStore::Flush();
    SettingsStore::EndFrame();
    // Closing the pipe is the signal that one frame has gone through EndFrame. The exchange leaves
    // -1 behind, so the descriptor is closed once.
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
    // The parent has to give up its own writing end, or the read below would wait on even after
    // the child had closed its end.
    close(ends[1]);
    // Some rounds end while the store is being opened, most after the first frame was saved.
    char none;
    if (round % 5 != 0) {
      // Nothing is written into the pipe: read returns 0 as soon as the last writing end is
      // closed, by the child itself or by its death.
      EXPECT_EQ(read(ends[0], &none, 1), 0);
    }
    close(ends[0]);
    std::this_thread::sleep_for(std::chrono::microseconds(std::uniform_int_distribution(0, 8'000)(random)));
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);

    SettingsStore::Open(folder);
    int frame = SettingsStore::GetInt("frame");
    ASSERT_GE(frame, last) << "round " << round;
    // In the first rounds a child may die before it has saved anything, and then there is nothing
    // to compare.
    if (frame > 0) {
      size_t expected = static_cast<size_t>(frame % 7) * 1500;
      ASSERT_EQ(SettingsStore::GetFloat("half"), static_cast<float>(frame) / 2);
      ASSERT_EQ(SettingsStore::GetString("late"), std::to_string(frame * 3));
      ASSERT_EQ(SettingsStore::GetString("text"), std::string(expected, static_cast<char>('a' + frame % 26)));
      ASSERT_EQ(SettingsStore::GetInt("key" + std::to_string(frame)), frame);
      // A sixth entry would mean that a new key was saved without the removal of the old one.
      ASSERT_EQ(SettingsStore::All().size(), 5u);
    }
    // Must come before the next fork, so that the child starts with a closed store and finds the
    // folder free.
    SettingsStore::Close();
    advanced += frame > last;
    last = frame;
  }
  EXPECT_GT(advanced, 100) << "most rounds were killed before they saved anything";
  // A kill is no damage: what it leaves must open without a file being set aside.
  for (const auto& entry : fs::directory_iterator(folder))
    EXPECT_EQ(entry.path().string().find("damaged"), std::string::npos);
}

TEST_F(SettingsStoreTest, ADamagedFileFallsBackToTheStartOfTheLastRun) {
  for (int run = 1; run <= 2; ++run) {
    SettingsStore::Open(folder);
    SettingsStore::SetInt("run", run);
    // Makes the file large enough for the damage below, which overwrites 2000 bytes from 4096 on
    // or cuts it off after 20,000.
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
    // The file held 2. Reading 1 shows that the values came from the copy made when the second run
    // began.
    EXPECT_EQ(SettingsStore::GetInt("run"), 1);
    SettingsStore::SetInt("again", 5);
    SettingsStore::Close();
    SettingsStore::Open(folder);
    EXPECT_EQ(SettingsStore::GetInt("again"), 5);
    // Puts the store back as it was, so the next kind of damage meets the same contents.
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
  // Overwrites the copy too, so nothing is left to fall back to.
  Files::Write(file + ".copy", "nothing either");
  SettingsStore::Open(folder);
  EXPECT_TRUE(SettingsStore::All().empty());
  SettingsStore::SetInt("run", 9);
  SettingsStore::Close();
  SettingsStore::Open(folder);
  EXPECT_EQ(SettingsStore::GetInt("run"), 9);
}

// Whatever happens to the file or its log between two runs, nobody starts anew while there is a good copy.
TEST_F(SettingsStoreTest, LostOrDamagedAtRandomItNeverStartsAnew) {
  std::mt19937 random(std::random_device{}());
  auto any = [&](int to) { return std::uniform_int_distribution(0, to)(random); };
  // Two runs, so that a copy with a frame above zero exists before the first damage is done.
  for (int run = 1; run <= 2; ++run) {
    SettingsStore::Open(folder);
    SettingsStore::SetInt("frame", 1);
    SettingsStore::Close();
  }
  for (int round = 0; round < 150; ++round) {
    pid_t child = fork();
    if (child == 0) SaveForEver(folder);
    std::this_thread::sleep_for(std::chrono::microseconds(any(8'000)));
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    std::string what = "round " + std::to_string(round) + ": ";
    // Three times out of four the file itself is hit, otherwise its log. The log may be missing,
    // and then there are no bytes to work with.
    std::string victim = file + (any(3) ? "" : "-wal"), bytes = Files::Read(victim).value_or("");
    switch (any(3)) {
      case 0:
        what += "removed";
        fs::remove(victim);
        break;
      case 1:
        what += "emptied";
        std::ofstream(victim, std::ios::trunc);
        break;
      case 2:
        what += "cut short";
        Files::Write(victim, bytes.substr(0, static_cast<size_t>(any(static_cast<int>(bytes.size())))));
        break;
      default:
        what += "overwritten";
        for (size_t i = 0; i < std::min<size_t>(bytes.size(), 200); ++i)
          bytes[i] = static_cast<char>(any(255));
        Files::Write(victim, bytes);
    }
    SettingsStore::Open(folder);
    // How far back the store falls depends on what was hit, so the test asks for some saved frame
    // and not for the newest.
    EXPECT_GT(SettingsStore::GetInt("frame"), 0) << what << " " << victim;
    SettingsStore::Close();
  }
}

TEST_F(SettingsStoreTest, AFileThatCannotBeUsedIsLeftAlone) {
  for (int run = 1; run <= 2; ++run) {
    SettingsStore::Open(folder);
    SettingsStore::SetInt("run", run);
    SettingsStore::Close();
  }
  struct Case {
    const char* what;
    fs::perms ofFile, ofFolder;
  };
  auto rights = [](int octal) { return static_cast<fs::perms>(octal); };
  // Joins the contents of file and copy with the number of entries in the folder, so a file set
  // aside or newly made is noticed as well.
  auto files = [&] {
    std::string all;
    for (const char* name : {"", ".copy"}) all += Files::Read(file + name).value_or("gone") + "|";
    return all + std::to_string(std::distance(fs::directory_iterator(folder), {}));
  };
  std::string before = files();
  for (const Case& one : {Case{"may not be read", rights(0000), rights(0777)},
                          Case{"may not be written", rights(0444), rights(0777)},
                          Case{"in a folder that may not be written", rights(0666), rights(0555)}}) {
    SCOPED_TRACE(one.what);
    fs::permissions(file, one.ofFile);
    fs::permissions(folder, one.ofFolder);
    // The change of user and the attempt to open stay in the child. It leaves by _exit, which
    // skips the cleanup of the test program it was forked from.
    pid_t child = fork();
    if (child == 0) {
      // Rights mean nothing to root.
      if (geteuid() == 0 && seteuid(65534) != 0) _exit(2);
      try {
        SettingsStore::Open(folder);
      } catch (const std::exception&) {
        _exit(0);
      }
      _exit(1);
    }
    int status = 0;
    waitpid(child, &status, 0);
    EXPECT_EQ(WEXITSTATUS(status), 0);
    // The rights come back before the contents are compared, since the file could not be read
    // otherwise in the first case.
    fs::permissions(folder, rights(0777));
    fs::permissions(file, rights(0666));
    EXPECT_TRUE(files() == before);
  }
}

TEST_F(SettingsStoreTest, OnAFullDiskItTriesAgainUntilThereIsRoom) {
  SettingsStore::Open(folder);
  SettingsStore::SetInt("early", 1);
  SettingsStore::EndFrame();
  // No file may grow, which is what a full disk comes to.
  std::signal(SIGXFSZ, SIG_IGN);
  rlimit before{};
  getrlimit(RLIMIT_FSIZE, &before);
  // Lowers the soft limit and keeps the hard one, so that the process may raise it again. With the
  // signal ignored, a write beyond 4096 bytes fails with an error instead of ending the process.
  rlimit full{4096, before.rlim_max};
  setrlimit(RLIMIT_FSIZE, &full);
  for (int frame = 0; frame < 3; ++frame) {
    SettingsStore::SetString("late" + std::to_string(frame), std::string(20'000, 'x'));
    SettingsStore::EndFrame();
    EXPECT_TRUE(SettingsStore::IsFailing());
  }
  setrlimit(RLIMIT_FSIZE, &before);
  // No value was set since the last failure, so this call must save what the three failed frames
  // left waiting.
  SettingsStore::EndFrame();
  EXPECT_FALSE(SettingsStore::IsFailing());
  // Without the recursive option the copy takes the files directly in the folder, so copying into
  // a subfolder does not run into itself.
  fs::copy(folder, folder + "/killed");  // what a kill at this moment would leave
  SettingsStore::Close();
  SettingsStore::Open(folder + "/killed");
  EXPECT_EQ(SettingsStore::GetInt("early"), 1);
  EXPECT_EQ(SettingsStore::GetString("late2").size(), 20'000u);
}

TEST_F(SettingsStoreTest, AGarbledValueComesFromTheCopy) {
  for (int run = 1; run <= 2; ++run) {
    SettingsStore::Open(folder);
    SettingsStore::SetString("record", R"({"level":)" + std::to_string(run) + "}");
    // Two changes that look like damage and are none: a text emptied on purpose, and a name that
    // begins with a brace. Both must stay as the second run left them.
    SettingsStore::SetString("emptied", run == 1 ? "[1]" : "");
    SettingsStore::SetString("name", run == 1 ? "Mai" : "{Mai");
    SettingsStore::SetInt("run", run);
    SettingsStore::Close();
  }
  SettingsStore::Open(folder);
  // Stands for a value spoiled while it was saved. This third opening came after run 2 had ended,
  // so the copy has level 2.
  SettingsStore::SetString("record", R"({"lev#l":2)");
  SettingsStore::Close();
  // The second round shows that the repair was saved and that the garbled text is not set aside
  // again: four entries and the one kept make five in both.
  for (int run = 1; run <= 2; ++run) {
    SettingsStore::Open(folder);
    EXPECT_EQ(SettingsStore::GetString("record"), R"({"level":2})");
    EXPECT_EQ(SettingsStore::GetString("emptied"), "");
    EXPECT_EQ(SettingsStore::GetString("name"), "{Mai");
    EXPECT_EQ(SettingsStore::GetInt("run"), 2);
    EXPECT_EQ(SettingsStore::All().size(), 5u) << "the garbled text is kept aside";
    SettingsStore::Close();
  }
}

TEST_F(SettingsStoreTest, AChangedLetterIsNoticedInKeysAndValues) {
  for (int run = 1; run <= 2; ++run) {
    SettingsStore::Open(folder);
    SettingsStore::SetString("map", R"({"lv1":7})");
    SettingsStore::SetInt("gemstones", 50);
    // Differs between file and copy. Reading 2 at the end shows that the sound entries stayed and
    // the older copy did not replace the whole file.
    SettingsStore::SetInt("newest", run);
    SettingsStore::Close();
  }
  std::string bytes = *Files::Read(folder + "/save.db");
  for (const char* name : {"lv1", "gemstones"}) {
    // The names lie in the file as plain text, so one changed byte turns lv1 into Jv1 inside a
    // value and gemstones into hemstones in a key.
    size_t at = bytes.find(name);
    ASSERT_NE(at, bytes.npos);
    bytes[at] = name[0] == 'l' ? 'J' : 'h';  // in its order among the others, or the file would be unsound
  }
  Files::Write(folder + "/save.db", bytes);
  SettingsStore::Open(folder);
  EXPECT_EQ(SettingsStore::GetString("map"), R"({"lv1":7})");
  EXPECT_EQ(SettingsStore::GetInt("gemstones"), 50);
  EXPECT_EQ(SettingsStore::GetInt("newest"), 2);
}

TEST_F(SettingsStoreTest, WhoGivesUpAGameDoesNotGetItBack) {
  for (int run = 1; run <= 2; ++run) {
    SettingsStore::Open(folder);
    SettingsStore::SetInt("run", run);
    SettingsStore::Close();
  }
  SettingsStore::Open(folder);
  SettingsStore::DeleteAll();
  SettingsStore::Close();
  // The copy may still hold the old values, but a store emptied on purpose must not be taken for a
  // damaged one.
  SettingsStore::Open(folder);
  EXPECT_TRUE(SettingsStore::All().empty());
}

TEST_F(SettingsStoreTest, OneRunningGameAFolder) {
  pid_t other = fork();
  if (other == 0) SaveForEver(folder);
  while (!Files::Exists(file + "-wal")) std::this_thread::sleep_for(std::chrono::milliseconds(1));
  std::this_thread::sleep_for(std::chrono::milliseconds(20));
  EXPECT_THROW(SettingsStore::Open(folder), std::runtime_error);
  kill(other, SIGKILL);
  // Waits until the other process is really gone; before that it might still hold the folder.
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
  // The maker of "2" ran when the text was asked for and that of "6" at Close. Those of "1", "3"
  // and "5" were replaced or deleted first and did not run.
  EXPECT_EQ(made, 2);
  SettingsStore::Open(folder);
  EXPECT_EQ(SettingsStore::GetString("a"), "4");
  EXPECT_FALSE(SettingsStore::Has("b"));
  EXPECT_EQ(SettingsStore::GetString("c"), "6");
}
