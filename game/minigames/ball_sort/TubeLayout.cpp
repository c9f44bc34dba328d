/*
 * Draws a Board with tube and ball objects and animates the changes made to it. Build has to come
 * first, as every position depends on the tubes and spacing it sets. Balls are found by their
 * number and tubes by their index, the same as on the board. Lift, Lower, Fly and Settle begin
 * with Take, which ends whatever the ball was doing. A flight also stores its landing action, so a
 * ball caught in the air is still reported as landed.
 */
#include "game/minigames/ball_sort/TubeLayout.h"

#include <fmt/format.h>

#include "engine/object/World.h"
#include "game/ui/widgets/Bounce.h"

namespace Quenmara::MiniGame::BallSort::Data {

COMPONENT_AS(TubePlaces, BallSort.TubePlaces);
COMPONENT_AS(BallObject, BallSort.BallObject);
COMPONENT_AS(TubeObject, BallSort.TubeObject);
COMPONENT_AS(TubeLayout, BallSort.TubeLayout);

// In a tube's own measure, up from its foot: the middle of its lowest ball, of each next one, and of a lifted
// one.
static constexpr float kFirst = 64, kStep = 98, kAboveLast = 158;
static constexpr float kArch = 60;  // by which a ball rises on its way to another tube

// --- a tube

void TubeObject::SetRoom(int balls) {
  imgTube->SetSprite(fmt::format("minigame_ball_sort/tube_{}", balls));
  // They are drawn larger than they stand in a row of many.
  constexpr float kDrawn = 1.4f;
  if (SpritePtr sprite = imgTube->GetSprite()) imgTube->node().SetSize(sprite->size * (1 / kDrawn));
}

void TubeObject::SetDone(bool isDone) {
  // Settle calls this for each tube, and one that is already done must not bounce again.
  if (isDone == imgDone->activeSelf()) return;
  imgDone->SetActive(isDone);
  if (isDone) Bounce(imgDone.Get(), {{1.5f, 0.01f}, {0.9f, 0.12f}, {1.08f, 0.1f}, {1, 0.08f}});
}

// --- the whole

const TubePlaces& TubeLayout::PlacesFor(size_t tubes) const {
  auto all = places->GetInChildren<TubePlaces>();
  for (const TubePlaces* one : all)
    if (one->tubes == static_cast<int>(tubes)) return *one;
  // Without an exact match the last entry serves, so there must be at least one.
  return Present(all.back());
}

// Wider screens have room for larger tubes, up to what their height allows.
float TubeLayout::Zoom() const {
  constexpr float kUsualWidth = 1480, kUsualHeight = 790, kLargest = 1.24f;
  Vec2 room = node().parent()->Size();
  // With zoom 1, a room of 1480 by 790 gives min(1.24, 1) = 1; at 2220 by 790 the height holds it
  // to 1.24.
  return std::min(kLargest * room.y / kUsualHeight, now_->zoom * room.x / kUsualWidth);
}

Vec3 TubeLayout::PlaceOf(int tube) const {
  // The row is centred on 0: five tubes 200 apart stand at -400, -200, 0, 200 and 400. The count
  // comes from tubes_, so all tubes must be added before any is placed.
  return {(static_cast<float>(tube) - static_cast<float>(tubes_.size() - 1) / 2) * now_->spacing, 0, 0};
}
Vec3 TubeLayout::PlaceOf(int tube, int slot) const {
  return PlaceOf(tube) + Vec3{0, kFirst + kStep * static_cast<float>(slot), 0};
}
// Measured from the tube's room, not from its balls: 64 + 3 * 98 + 158 = 516 with room for four,
// 64 + 158 = 222 with room for one.
Vec3 TubeLayout::Above(int tube) const { return PlaceOf(tube, rooms_[tube] - 1) + Vec3{0, kAboveLast, 0}; }

void TubeLayout::AddTube(const Tube& tube) {
  int id = static_cast<int>(tubes_.size());
  TubeObject* made = World::Instantiate(tubeTemplate.Get(), tubeRoot.Get());
  made->node().name = "tube" + std::to_string(id);
  made->node().SetActive(true);
  // The index stays right because tubes are only added at the end, until Build clears them all.
  made->tap->onPress.Add({this, [this, id] { onClickTube(id); }});
  made->SetRoom(tube.currentBallMax);
  tubes_.emplace_back(made);
  rooms_.push_back(tube.currentBallMax);
}

void TubeLayout::Build(const Board& board) {
  for (const auto& tube : tubes_) World::Destroy(&tube->node());
  for (const auto& ball : balls_) {
    Tween::KillAllOf(&ball->node());  // nothing lands any more
    World::Destroy(&ball->node());
  }
  tubes_.clear();
  balls_.clear();
  rooms_.clear();
  // Landings of the old stage are dropped without being run.
  landings_.assign(board.types().size(), {});
  // FadeOut may have left the group invisible.
  Tween::KillAllOf(group.Get());
  group->SetAlpha(1);
  now_ = &PlacesFor(board.tubes().size());
  FitScreen();
  for (const Tube& tube : board.tubes()) AddTube(tube);
  for (size_t tube = 0; tube < tubes_.size(); ++tube)
    tubes_[tube]->node().SetLocalPosition(PlaceOf(static_cast<int>(tube)));
  // Made in order of their numbers, so that a ball's number is its index in balls_.
  for (int type : board.types()) {
    BallObject* ball = World::Instantiate(ballTemplate.Get(), itemBalls.Get());
    ball->node().SetActive(true);
    ball->ballImage->SetSprite(fmt::format("minigame_ball_sort/{}", type));
    balls_.emplace_back(ball);
  }
  for (size_t tube = 0; tube < tubes_.size(); ++tube)
    for (const Ball& ball : board.tubes()[tube].balls)
      balls_[ball.number]->node().SetLocalPosition(Above(static_cast<int>(tube)));
  Settle(board);
}

void TubeLayout::Settle(const Board& board) {
  constexpr float kFall = 0.22f, kNext = 0.03f;
  for (size_t tube = 0; tube < tubes_.size(); ++tube) {
    int id = static_cast<int>(tube), slot = 0;
    tubes_[tube]->SetDone(board.tubes()[tube].IsResolved());
    for (const Ball& ball : board.tubes()[tube].balls) {
      Node* moved = Take(ball.number);
      // The lowest ball falls first; the fourth starts 3 * 0.03 = 0.09 seconds after it.
      float delay = kNext * static_cast<float>(slot);
      Tween::LocalMove(moved, PlaceOf(id, slot++), kFall).SetEase(Ease::InQuad).SetDelay(delay);
    }
  }
}

void TubeLayout::Rearrange(const Board& board) {
  constexpr float kTime = 0.25f;
  for (size_t tube = 0; tube < tubes_.size(); ++tube)
    if (int room = board.tubes()[tube].currentBallMax; room != rooms_[tube]) {
      rooms_[tube] = room;
      tubes_[tube]->SetRoom(room);
      Bounce(&tubes_[tube]->node());
    }
  size_t before = tubes_.size();
  if (board.tubes().size() == before) return;
  // Added before any place is worked out, since both the spacing and the centre of the row follow
  // the count.
  AddTube(board.tubes().back());
  now_ = &PlacesFor(tubes_.size());
  Tween::Scale(&node(), Zoom(), kTime);
  for (size_t tube = 0; tube < before; ++tube) {
    int id = static_cast<int>(tube), slot = 0;
    Tween::LocalMove(&tubes_[tube]->node(), PlaceOf(id), kTime);
    // A lifted ball is kept in the air, above the new place of its tube.
    for (const Ball& ball : board.tubes()[tube].balls)
      if (ball.number == lifted_)
        Lift(ball.number, id);
      else
        Tween::LocalMove(Take(ball.number), PlaceOf(id, slot++), kTime);
  }
  Node* added = &tubes_.back()->node();
  added->SetLocalPosition(PlaceOf(static_cast<int>(before)));
  Bounce(added);
}

// --- balls

Node* TubeLayout::Take(int ball) {
  Node* taken = &balls_[ball]->node();
  // A killed flight does not run its landing action, so Lift runs it before coming here.
  Tween::KillAllOf(taken);
  taken->SetScale(1);
  taken->SetRotation({});
  if (ball == lifted_) lifted_ = -1;
  return taken;
}

void TubeLayout::Lift(int ball, int tube) {
  // One that is caught in the air has arrived.
  std::exchange(landings_[ball], {})();
  Node* lifted = Take(ball);
  lifted_ = ball;
  lifted->MoveToLast();
  Tween::LocalMove(lifted, Above(tube), movingBallTime).SetEase(Ease::OutBack);
  // There it swings, as if held by a thread.
  constexpr float kSwing = 9, kHalf = 0.45f;
  lifted->SetRotation({0, 0, kSwing});
  // The swing has no end of its own; Take stops it.
  Tween::Rotate(lifted, {0, 0, -kSwing}, kHalf).SetEase(Ease::InOutSine).SetLoops(-1, true);
}

void TubeLayout::Land(Node* ball) {
  ball->SetRotation({});
  Sequence(ball)
      .Append(Tween::Scale(ball, {1.14f, 0.84f, 1}, 0.05f))
      .Append(Tween::Scale(ball, {0.95f, 1.06f, 1}, 0.08f))
      .Append(Tween::Scale(ball, 1, 0.08f));
}

void TubeLayout::Lower(int ball, int tube, int slot) {
  Node* lowered = Take(ball);
  Tween::LocalMove(lowered, PlaceOf(tube, slot), movingBallTime)
      .SetEase(Ease::InQuad)
      .OnComplete({this, [this, lowered] { Land(lowered); }});
}

void TubeLayout::Fly(const Flight& flight, bool isLifted, Action<> onLanded) {
  Node* ball = Take(flight.ball);
  ball->MoveToLast();
  Vec3 above = Above(flight.to), place = PlaceOf(flight.to, flight.slot);
  Sequence whole(ball);
  if (!isLifted) whole.Append(Tween::LocalMove(ball, Above(flight.from), movingBallTime));
  // It is over its tube after one leg, and then has already begun to fall.
  constexpr float kRise = movingBallTime / 2;
  // A lifted ball needs 0.3 seconds: 0.075 to rise and 0.225 to fall, with the way across done at
  // 0.15. One from within a tube first rises for 0.15, so it needs 0.45.
  float start = isLifted ? 0 : movingBallTime;
  float turn = flight.to > flight.from ? -360.f : 360.f;
  whole.Insert(start, Tween::LocalMoveX(ball, above.x, movingBallTime).SetEase(Ease::OutSine));
  whole.Insert(start, Tween::LocalMoveY(ball, above.y + kArch, kRise));
  whole.Insert(start + kRise,
               Tween::LocalMoveY(ball, place.y, 2 * movingBallTime - kRise).SetEase(Ease::InQuad));
  whole.Insert(start, Tween::Rotate(ball, {0, 0, turn}, 2 * movingBallTime).SetEase(Ease::OutSine));
  // Whichever comes first, Lift or the end of the flight, takes the action out as it runs it, so
  // that it runs only once.
  landings_[flight.ball] = std::move(onLanded);
  // The number is copied, as the flight itself may be gone by the time the ball lands.
  whole.AsTween().OnComplete({this, [this, ball, number = flight.ball] {
                                Land(ball);
                                std::exchange(landings_[number], {})();
                              }});
}

void TubeLayout::Cheer(int tube) {
  tubes_[tube]->SetDone(true);
  Particles* sparks = World::Instantiate(winingFx.Get(), &tubes_[tube]->imgTube->node());
  sparks->node().SetActive(true);
}
void TubeLayout::Unseal(int tube) { tubes_[tube]->SetDone(false); }

void TubeLayout::FitScreen() {
  // Before the first Build there are no places to take a zoom from, and the scale stays as it is.
  if (now_) node().SetScale(Zoom());
}

void TubeLayout::FadeOut() { Tween::Fade(group.Get(), 0, 0.2f); }

}  // namespace Quenmara::MiniGame::BallSort::Data
