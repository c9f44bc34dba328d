/*
 * Keeps each tube of a stage as a stack of balls and records every move, so that it can be taken
 * back or the stage dealt again. Move and Undo check nothing themselves: callers ask CanMove and
 * HasMoved first. Both return a Flight that tells the view which ball travels, where it lands and
 * what it scores.
 */
#include "game/minigames/ball_sort/Board.h"

#include <algorithm>
#include <utility>

namespace Quenmara::MiniGame::BallSort::Data {

bool Tube::IsResolved() const {
  return balls.size() == MAX_BALL &&
         std::all_of(balls.begin(), balls.end(), [&](const Ball& ball) { return ball.type == TopType(); });
}

Board::Board(int tubes, std::vector<int> types) : types_(std::move(types)), tubes_(tubes) { Fill(); }

void Board::Fill() {
  // Ball 9 goes to tube 9 / 4 = 2, as the second from its bottom.
  for (size_t i = 0; i < types_.size(); ++i)
    tubes_[i / Tube::MAX_BALL].balls.push_back({static_cast<int>(i), types_[i]});
}

bool Board::IsComplete() const {
  return std::all_of(tubes_.begin(), tubes_.end(),
                     [](const Tube& tube) { return tube.IsEmpty() || tube.IsResolved(); });
}

bool Board::CanMove(int from, int to) const {
  const Tube &source = tubes_[from], &target = tubes_[to];
  // An empty target is accepted before colours are compared, since TopType needs a ball.
  return from != to && !target.IsFull() && (target.IsEmpty() || target.TopType() == source.TopType());
}

Flight Board::Move(int from, int to, int pointEachTube) {
  Tube &source = tubes_[from], &target = tubes_[to];
  Ball ball = source.balls.back();
  source.balls.pop_back();
  target.balls.push_back(ball);
  bool isLast = target.IsResolved();
  steps_.push_back({from, to, isLast ? pointEachTube : 0});
  return {ball.number, from, to, static_cast<int>(target.balls.size()) - 1, steps_.back().point, isLast};
}

Flight Board::Undo() {
  StepMove step = steps_.back();
  steps_.pop_back();
  Tube &source = tubes_[step.tubeB], &target = tubes_[step.tubeA];
  Ball ball = source.balls.back();
  source.balls.pop_back();
  target.balls.push_back(ball);
  return {ball.number, step.tubeB, step.tubeA, static_cast<int>(target.balls.size()) - 1, step.point, false};
}

int Board::Restart() {
  int points = 0;
  // The list is emptied as it is summed, so Undo has nothing left to take back.
  for (const StepMove& step : std::exchange(steps_, {})) points += step.point;
  for (Tube& tube : tubes_) tube.balls.clear();
  Fill();
  return points;
}

void Board::AddTube() { tubes_.emplace_back().currentBallMax = 1; }

}  // namespace Quenmara::MiniGame::BallSort::Data
