#pragma once

#include <vector>

// Steps that are reached with points, in rising order: the levels of a pass, the gifts beside a bar.
//
//   Ladder ladder({5, 10, 20});
//   ladder.At(12)            // {.reached = 2, .points = 2, .goal = 10}: "2/10" towards the third step
//   ladder.HasGift(12, {0})  // true: step 1 is reached and not claimed
class Ladder {
 public:
  struct Place {
    int reached = 0;  // steps: the next one has this index
    int points = 0;   // since the last step that was reached
    int goal = 0;     // that the next one takes from there. At the top: the last step's, all of them gained
    bool operator==(const Place&) const = default;
  };

  // The points in all at which each step is reached.
  explicit Ladder(std::vector<int> goals) : goals_(std::move(goals)) {}
  // The same from what each step takes after the one before it.
  static Ladder FromSteps(std::vector<int> points);

  int Size() const { return static_cast<int>(goals_.size()); }
  int Reached(int points) const;
  Place At(int points) const;
  // Whether a step is reached whose index is not among the claimed ones.
  bool HasGift(int points, const std::vector<int>& claimed) const;

 private:
  std::vector<int> goals_;
};
