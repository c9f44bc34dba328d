// Runs each test in a process of its own, several at a time: a test starts with a game that has never run,
// and one that crashes or hangs is a failed test.

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <map>
#include <sstream>
#include <string>
#include <thread>
#include <vector>

#include "engine/data/Files.h"
#include "tools/Progress.h"

namespace {

// One child process, kept under its process id until it has been waited for; since tells when its
// time is up.
struct Running {
  std::string name, output;
  std::chrono::steady_clock::time_point since;
};

// The filter is parts of names with ":" between them; its stars mean nothing.
bool IsChosen(const std::string& name, std::string filter) {
  // Without its stars "Road.*:Pack*" is the parts "Road." and "Pack"; a lone star leaves an empty
  // filter, which chooses all.
  std::erase(filter, '*');
  std::istringstream parts(filter);
  if (filter.empty()) return true;
  for (std::string part; std::getline(parts, part, ':');)
    if (name.find(part) != name.npos) return true;
  return false;
}

std::vector<std::string> ChosenTests() {
  std::vector<std::string> names;
  auto* all = testing::UnitTest::GetInstance();
  for (int i = 0; i < all->total_test_suite_count(); ++i) {
    auto* suite = all->GetTestSuite(i);
    for (int j = 0; j < suite->total_test_count(); ++j) {
      std::string name = std::string(suite->name()) + "." + suite->GetTestInfo(j)->name();
      // By default gtest skips a disabled test, so its child would count as passed without having
      // run anything.
      if (name.find("DISABLED_") != name.npos) continue;
      if (IsChosen(name, testing::GTEST_FLAG(filter))) names.push_back(name);
    }
  }
  return names;
}

}  // namespace

int main(int count, char** arguments) {
  bool isAlone = std::getenv("ONE_PROCESS") != nullptr;  // for the debugger
  testing::InitGoogleTest(&count, arguments);
  if (isAlone || testing::GTEST_FLAG(list_tests)) return RUN_ALL_TESTS();

  constexpr auto kLimit = std::chrono::seconds(300);
  std::vector<std::string> names = ChosenTests();
  std::string folder = std::filesystem::temp_directory_path().string() + "/tests-" + std::to_string(getpid());
  std::filesystem::create_directories(folder);
  std::map<pid_t, Running> running;
  // hardware_concurrency may give 0 when the number is unknown, so two jobs are the least.
  size_t next = 0, passed = 0, jobs = std::max(2u, std::thread::hardware_concurrency());
  std::vector<std::string> failed;
  std::vector<std::pair<double, std::string>> times;  // in seconds
  while (next < names.size() || !running.empty()) {
    while (next < names.size() && running.size() < jobs) {
      std::string name = names[next], output = folder + "/" + std::to_string(next) + ".log";
      ++next;
      // Text still in a buffer would be copied by the fork and come out twice.
      std::fflush(nullptr);
      pid_t child = fork();
      if (child == 0) {
        // The test leads a process group of its own, so one kill of the negative id also reaches
        // what it has started, such as a game server.
        setpgid(0, 0);
        if (!std::freopen(output.c_str(), "w", stdout) || dup2(fileno(stdout), 2) < 0) _exit(3);
        // The full name leaves one test for RUN_ALL_TESTS to run.
        testing::GTEST_FLAG(filter) = name;
        int result = RUN_ALL_TESTS();
        std::fflush(nullptr);
        // _exit leaves out the exit handlers and destructors inherited from the parent; it flushes
        // nothing either, hence the line before.
        _exit(result);
      }
      running[child] = {name, output, std::chrono::steady_clock::now()};
    }
    int status = 0;
    pid_t ended = waitpid(-1, &status, WNOHANG);
    // Nothing has ended yet. A test past its limit is killed here but stays in running until a
    // later waitpid reports it, as a failure by signal.
    if (ended <= 0) {
      for (auto& [child, test] : running)
        if (std::chrono::steady_clock::now() - test.since > kLimit) kill(-child, SIGKILL);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      continue;
    }
    auto found = running.find(ended);
    if (found == running.end()) continue;
    kill(-ended, SIGKILL);  // whatever the test left running
    std::chrono::duration<double> lasted = std::chrono::steady_clock::now() - found->second.since;
    times.emplace_back(lasted.count(), found->second.name);
    if (WIFEXITED(status) && WEXITSTATUS(status) == 0) {
      ++passed;
    } else {
      failed.push_back(found->second.name);
      std::printf(
          "---- %s%s\n%s\n", found->second.name.c_str(),
          WIFSIGNALED(status) ? (std::string(" ended by signal ") + strsignal(WTERMSIG(status))).c_str() : "",
          Files::Read(found->second.output).value_or("").c_str());
      std::fflush(stdout);
    }
    running.erase(found);
    TellProgress("Running the tests", passed + failed.size(), names.size());
  }
  std::filesystem::remove_all(folder);
  // Pairs compare by their first member, so the longest tests come first, and at most five are
  // kept.
  std::ranges::sort(times, std::greater());
  if (times.size() > 5) times.resize(5);
  for (const auto& [seconds, name] : times) std::printf("%5.1f s  %s\n", seconds, name.c_str());
  for (const std::string& name : failed) std::printf("failed: %s\n", name.c_str());
  std::printf("%zu passed, %zu failed\n", passed, failed.size());
  // A filter that fits no test is a failure too, for nothing has passed.
  return failed.empty() && passed > 0 ? 0 : 1;
}
