/*
 * Turns a number of points into a place among steps whose goals are running totals, by finding the
 * first goal that is still above the points.
 */
#include "game/events/Ladder.h"

#include <algorithm>
#include <numeric>

// Steps of {5, 5, 10} become goals of {5, 10, 20}.
Ladder Ladder::FromSteps(std::vector<int> points) {
  std::partial_sum(points.begin(), points.end(), points.begin());
  return Ladder(std::move(points));
}

int Ladder::Reached(int points) const {
  auto next = std::ranges::find_if(goals_, [=](int goal) { return points < goal; });
  return static_cast<int>(next - goals_.begin());
}

Ladder::Place Ladder::At(int points) const {
  if (goals_.empty()) return {};
  int reached = Reached(points);
  // Past the top the last step is measured again: with goals {5, 10, 20}, 25 points give {3, 10,
  // 10}.
  int next = std::min(reached, Size() - 1);
  int from = next > 0 ? goals_[next - 1] : 0, goal = goals_[next] - from;
  return {reached, std::min(points - from, goal), goal};
}

bool Ladder::HasGift(int points, const std::vector<int>& claimed) const {
  for (int step = 0; step < Reached(points); ++step)
    if (std::ranges::find(claimed, step) == claimed.end()) return true;
  return false;
}
