#pragma once

#include <vector>

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/TapArea.h"
#include "engine/effects/Particles.h"
#include "engine/time/Tween.h"
#include "game/minigames/ball_sort/Board.h"

namespace Quenmara::MiniGame::BallSort::Data {

// Where so many tubes stand: side by side, and how large on a screen of 16:9.
class TubePlaces : public Component {
 public:
  int tubes = 0;
  float spacing = 200, zoom = 1;
  FIELDS(TubePlaces, tubes, spacing, zoom)
};

class BallObject : public Component {
 public:
  Ref<Image> ballImage;
  FIELDS(BallObject, ballImage)
};

class TubeObject : public Component {
 public:
  Ref<Image> imgTube;  // by its room: a growing tube is shorter
  Ref<Node> imgDone;   // the stopper of a finished one
  Ref<TapArea> tap;

  void SetRoom(int balls);
  void SetDone(bool isDone);

  FIELDS(TubeObject, imgTube, imgDone, tap)
};

// Shows a board and moves its balls. It only shows: what may be moved, and what has been, is the board's
// business.
class TubeLayout : public Component {
 public:
  static constexpr float movingBallTime = 0.15f;  // for each leg of a flight

  Ref<TubeObject> tubeTemplate;
  Ref<BallObject> ballTemplate;
  Ref<Particles> winingFx;
  Ref<Node> tubeRoot, itemBalls;
  Ref<Node> places;  // holds TubePlaces for each number of tubes
  Ref<CanvasGroup> group;

  Action<int> onClickTube;

  void Build(const Board& board);
  // After its room has grown: all move together for a new tube.
  void Rearrange(const Board& board);
  // Every ball falls back to where it belongs, out of whatever it was doing.
  void Settle(const Board& board);

  void Lift(int ball, int tube);
  void Lower(int ball, int tube, int slot);
  // From where it is held above its tube, or from within it; the action comes when it has landed.
  void Fly(const Flight& flight, bool isLifted, Action<> onLanded);
  void Cheer(int tube);   // it is finished
  void Unseal(int tube);  // no longer
  void FadeOut();
  void FitScreen();

  FIELDS(TubeLayout, tubeTemplate, ballTemplate, winingFx, tubeRoot, itemBalls, places, group)

 private:
  const TubePlaces& PlacesFor(size_t tubes) const;
  float Zoom() const;
  Vec3 PlaceOf(int tube) const;
  Vec3 PlaceOf(int tube, int slot) const;
  Vec3 Above(int tube) const;  // where a lifted ball waits
  Node* Take(int ball);        // out of whatever it was doing
  void Land(Node* ball);
  void AddTube(const Tube& tube);

  std::vector<Ref<TubeObject>> tubes_;
  std::vector<Ref<BallObject>> balls_;
  std::vector<int> rooms_;
  std::vector<Action<>> landings_;  // of the balls that fly
  int lifted_ = -1;
  const TubePlaces* now_ = nullptr;
};

}  // namespace Quenmara::MiniGame::BallSort::Data
