#pragma once

#include <vector>

namespace Quenmara::MiniGame::BallSort::Data {

struct Ball {
  int number;  // its place among all balls of the stage
  int type;    // its colour
};

struct Tube {
  static constexpr int MAX_BALL = 4;

  std::vector<Ball> balls;        // from the bottom up
  int currentBallMax = MAX_BALL;  // an added tube begins with room for one

  bool IsEmpty() const { return balls.empty(); }
  bool IsFull() const { return static_cast<int>(balls.size()) >= currentBallMax; }
  bool IsResolved() const;  // four of one colour
  int TopType() const { return balls.back().type; }
};

// A move that was made, so that it can be taken back.
struct StepMove {
  int tubeA = -1, tubeB = -1;  // from, to
  int point = 0;               // what it scored
};

// A ball on its way: it knows itself and its place, whatever else moves meanwhile.
struct Flight {
  int ball;
  int from, to;  // tubes
  int slot;      // in the tube where it lands
  int point;     // scored when it lands; taken back if it flies back
  bool isLast;   // its tube is finished when it lands
};

// The balls of a stage and what may be done with them. It is ahead of what is seen: a ball belongs to its new
// tube as soon as its move is made.
class Board {
 public:
  Board() = default;
  // Four balls for each tube, from the first tube's bottom up; the tubes after them are empty.
  Board(int tubes, std::vector<int> types);

  const std::vector<Tube>& tubes() const { return tubes_; }
  const std::vector<int>& types() const { return types_; }  // of all balls, by number
  bool HasMoved() const { return !steps_.empty(); }
  bool IsComplete() const;  // each tube is finished or empty

  bool CanLift(int tube) const { return !tubes_[tube].IsEmpty() && !tubes_[tube].IsResolved(); }
  bool CanMove(int from, int to) const;
  Flight Move(int from, int to, int pointEachTube);
  Flight Undo();
  // Every ball goes back to its first place. Added room stays. Gives the points that the stage had brought.
  int Restart();

  // One more tube, with room for one ball, then for one more each time.
  void AddTube();
  void AddTubePart(int tube) { ++tubes_[tube].currentBallMax; }

 private:
  void Fill();

  std::vector<int> types_;
  std::vector<Tube> tubes_;
  std::vector<StepMove> steps_;
};

}  // namespace Quenmara::MiniGame::BallSort::Data
