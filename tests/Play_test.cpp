// All other tests rely on it that a run which went wrong is not taken for a good one.

#include "tests/Play.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <csignal>

TEST(Play, ARunFailsItsTestHoweverItEnds) {
  const struct {
    const char* what;
    void (*run)();
    bool isFailed;
  } cases[] = {
      {"good, and closed", [] {}, false},
      {"good, and killed", [] { Play::Kill(); }, false},
      {"wrong, and closed", [] { ADD_FAILURE(); }, true},
      {"wrong, and killed", [] { ADD_FAILURE(), Play::Kill(); }, true},
      {"killed from outside", [] { raise(SIGKILL); }, true},
      {"ended by another signal", [] { raise(SIGTERM); }, true},
  };
  for (const auto& one : cases) {
    auto play = [&] {
      Play().RunEngine(one.run);
      _exit(HasFailure());
    };
    EXPECT_EXIT(play(), testing::ExitedWithCode(one.isFailed), "") << one.what;
  }
}
