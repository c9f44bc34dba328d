/*
 * Turns stored focus models into openings in a dark cover, each with a tap area, a highlight and,
 * if wanted, the hand. AddOneFocus stores a model, clears the view and draws all stored ones
 * again, at once or after their delay; DrawHole puts the callbacks in force and CutHole does the
 * geometry. Taps are answered from drawn_, which describes the current view and is emptied by
 * hiding, while currentFocusModels survives it. Single taps are dropped while the tutorial bubble
 * moves.
 */
#include "game/ui/lessons/UIFocusHelper.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/canvas/Screen.h"
#include "engine/canvas/ScreenFile.h"
#include "engine/canvas/Stage.h"
#include "engine/data/Log.h"
#include "engine/time/Time.h"
#include "game/core/TimerExtensions.h"
#include "game/ui/lessons/TutorialManager.h"

COMPONENT(UIFocusHelper);

static bool IsCircle(UIFocusType type) { return type <= UIFocusType::Circle3; }

// An oval around a long bar or a card would light up more of its surroundings than of itself.
static bool IsOval(const FocusModel& model) {
  float wide = model.size.x, high = model.size.y;
  // 200 by 160 still counts as a circle, 201 by 160 as an oval.
  return IsCircle(model.type) && std::max(wide, high) > 1.25f * std::min(wide, high);
}

const char* FocusModel::GetFocusId() const { return kFocusTypeNames[static_cast<int>(type)]; }

UIFocusHelper& UIFocusHelper::Instance() {
  if (!instance) ScreenFile::Create("Prefabs/UI/Tutorial/UIFocusHelper", &World::PersistentRoot());
  return SingletonPersistent::Instance();
}

void UIFocusHelper::OnCreate() {
  SingletonPersistent::OnCreate();
  if (instance != this || !rootNode) return;
  // Read before any fade changes it, because ShowBlur fades back to this opacity.
  defaultAlpha_ = _coverImage->color.a;
  rootNode->SetActive(false);
  ResetView();
  btnBackground->AddListener({this, &UIFocusHelper::OnClickBackground});
}

void UIFocusHelper::ResetView() {
  rootNode->SetActive(false);
  for (const auto& image : imgFocus) image->SetEnabled(false);
  for (const auto& area : focusActionHandles) {
    area->isCheckHold = area->isCheckDoubleTap = false;
    area->node().SetActive(false);
  }
  handImg->SetActive(false);
  // Pending delays are stopped first, so that none of them draws a hole into the cleared view.
  for (auto& [type, hole] : drawn_) hole.delayed.Stop();
  drawn_.clear();
  _coverImage->SetHoles({});
}

void UIFocusHelper::SetFocusOne(const FocusModel& model) {
  FocusModel kept = model;  // may be one of those that are forgotten now
  currentFocusModels.Clear();
  AddOneFocus(kept);
}

void UIFocusHelper::AddOneFocus(const FocusModel& model) {
  currentFocusModels[model.GetFocusId()] = model;
  // Must precede ResetView, which switches the root off: ShowBlur asks whether the overlay is
  // already up, and keeps the cover dark if so.
  ShowBlur();
  ResetView();
  rootNode->SetActive(true);
  for (auto& [id, held] : currentFocusModels) {
    held.changedOldPosAndSize = false;
    FocusActionHandle& area = *focusActionHandles[static_cast<int>(held.type)];
    area.isCheckHold = held.isCheckHold;
    area.isCheckDoubleTap = held.isCheckDoubleTap;
    if (held.delayCircleTime == 0) {
      DrawHole(held);
      continue;
    }
    drawn_[held.type].delayed =
        TimerExtensions::InvokeSafe(this,
                                    {this,
                                     [this, id = id] {
                                       // Found again by id when the delay ends, so no pointer into
                                       // the map has to stay valid until then; a model that is
                                       // gone is skipped.
                                       if (FocusModel* later = currentFocusModels.Find(id)) DrawHole(*later);
                                     }},
                                    held.delayCircleTime);
  }
}

void UIFocusHelper::DrawHole(FocusModel& model) {
  Drawn& drawn = drawn_[model.type];
  drawn.background = model.OnClickBackgroundCallback;
  drawn.click = model.OnClickFocusCallback;
  drawn.doubleClick = model.OnDoubleClickFocusCallback;
  drawn.hold = model.OnHoldFinishCallback;
  // A move while the drawing was pending has drawn it already.
  if (std::exchange(model.changedOldPosAndSize, false)) return;
  CutHole(model);
  // All holes share one hand, so the model drawn last decides whether it shows.
  if (model.handIndex == UIFocusHandAnim::NONE) handImg->SetActive(false);
}

void UIFocusHelper::ChangeOldFocusPositionSize(UIFocusType type, Vec3 center, Vec2 size, bool isShowImage,
                                               UIFocusHandAnim handIndex, UIFocusHandDirection handDirection,
                                               bool playCircleAnim) {
  FocusModel wanted;
  wanted.type = type;
  FocusModel* model = currentFocusModels.Find(wanted.GetFocusId());
  if (!model) return;
  model->center = center;
  model->size = size;
  model->isShowImage = isShowImage;
  model->handIndex = handIndex;
  model->handDirection = handDirection;
  model->playCircleAnim = playCircleAnim;
  // Tells a DrawHole that still waits for its delay to install only the callbacks. AddOneFocus
  // clears the mark before it draws again.
  model->changedOldPosAndSize = true;
  CutHole(*model);
}

// Limits a half extent to 500, so a hole is at most 1000 wide or high.
static float Cut(float size, const char* name) {
  if (size <= 500) return size;
  Log::Info(fmt::format("Set size {} >500 : {}", name, size));
  return 500;
}

void UIFocusHelper::CutHole(const FocusModel& model) {
  Vec2 center = ToCanvas(model.center);
  bool isRound = IsCircle(model.type) && !IsOval(model);
  Drawn& drawn = drawn_[model.type];
  drawn.isOpen = true;
  drawn.hole.center = center;
  drawn.hole.half = {Cut(model.size.x, isRound ? "dimX" : "size.x"),
                     Cut(model.size.y, isRound ? "dimY" : "size.y")};
  drawn.hole.round = isRound;
  // SetHoles takes the whole list, so the holes of the other types are passed again. Those still
  // waiting for their delay are not open yet and stay out.
  std::vector<Cover::Hole> holes;
  for (const auto& [type, other] : drawn_)
    if (other.isOpen) holes.push_back(other.hole);
  _coverImage->SetHoles(std::move(holes));

  Node& area = focusActionHandles[static_cast<int>(model.type)]->node();
  area.SetLocalPosition(center);
  // The model's size is a half extent: 100 gives a hole and a tap area 200 wide, and ShowHighlight
  // makes the ring 220 wide.
  area.SetSize(drawn.hole.half * 2);
  area.SetActive(true);
  ShowHighlight(model, center);
  if (model.handIndex != UIFocusHandAnim::NONE) PointAt(model, center);
}

void UIFocusHelper::ShowHighlight(const FocusModel& model, Vec2 center) {
  // The rings of the rectangles follow those of the circles.
  Image& image = *imgFocus[static_cast<size_t>(model.type) + (IsOval(model) ? 3 : 0)];
  image.SetEnabled(model.isShowImage);
  if (!model.isShowImage) return;
  image.node().SetLocalPosition(center);
  image.node().SetSize(model.size * 2.2f);
  image.SetFill(model.playCircleAnim ? 0 : 1);
  if (model.playCircleAnim) Tween::Fill(&image, 1, 0.35f);
}

// At the edge of the screen the hand comes from the other side, where there is room for it.
static float SideOf(bool isPositive, float center, float edge) {
  constexpr float kReach = 180;
  // With the edge at 540 and the positive side wanted, a center at 400 reaches 580, so the side
  // turns to -1; a center at 300 reaches 480 and keeps 1.
  float side = isPositive ? 1.f : -1.f;
  return side * center + kReach > edge ? -side : side;
}

// Mirrored, so that the finger always points at the hole from the side that is named.
void UIFocusHelper::PointAt(const FocusModel& model, Vec2 center) {
  bool isLeft = model.handDirection == UIFocusHandDirection::BOTTOM_LEFT ||
                model.handDirection == UIFocusHandDirection::TOP_LEFT;
  bool isTop = model.handDirection == UIFocusHandDirection::TOP_LEFT ||
               model.handDirection == UIFocusHandDirection::TOP_RIGHT;
  handImg->SetActive(true);
  handImg->SetLocalPosition(center);
  Vec2 edge = rootNode->Size() * 0.5f;
  Vec2 side{SideOf(!isLeft, center.x, edge.x), SideOf(isTop, center.y, edge.y)};
  Node& hand = skeletonHand->node();
  // BOTTOM_RIGHT with enough room gives side (1, -1), hence the scale (0.7, 0.7) and, with the
  // default deltas, the offset (70, -80).
  hand.SetScale({0.7f * side.x, -0.7f * side.y, 1});
  hand.SetLocalPosition(
      {side.x * static_cast<float>(HAND_POS_DELTA_X), side.y * static_cast<float>(HAND_POS_DELTA_Y), 0});
  skeletonHand->Play("animation");
}

// Between two steps of a lesson the screen stays dark instead of flashing.
void UIFocusHelper::ShowBlur() {
  blurTween_.Kill();
  constexpr double kSameTap = 0.05;
  // An overlay hidden no more than 0.05 seconds ago counts as still up, so the cover keeps its
  // opacity. One that was down for longer fades in from nothing.
  if (!IsActiveFocus() && Time::RealNow() - hiddenAt_ > kSameTap) _coverImage->SetAlpha(0);
  blurTween_ = Tween::Fade(_coverImage.Get(), defaultAlpha_, 0.8f);
}

// Clears only the darkness; the root, the holes and the tap areas stay as they are.
void UIFocusHelper::HideBlur() {
  blurTween_.Kill();
  _coverImage->SetAlpha(0);
}

void UIFocusHelper::HideForcus() {
  // Noted before ResetView switches the root off. Hiding twice does not renew the time.
  if (IsActiveFocus()) hiddenAt_ = Time::RealNow();
  ResetView();
}

// Wide screens show the same things a little larger.
Vec2 UIFocusHelper::ConvertSizeByScreenSize(Vec2 size) {
  // An aspect of 16:9 gives 1; 4:3 gives 0.75, raised to 0.95; 19.5:9 gives about 1.22, cut to
  // 1.1.
  return size * std::clamp(Screen::Aspect() * 1080 / 1920, 0.95f, 1.1f);
}

Vec2 UIFocusHelper::WordToCanvasPos(const Canvas& canvas, Vec3 world) {
  return Stage::ToScreen(canvas.node()).Inverse() * Vec2(world);
}

Vec2 UIFocusHelper::ToCanvas(Vec3 world) const { return rootNode->WorldMatrix().Inverse() * Vec2(world); }

void UIFocusHelper::OnClickBackground() {
  for (int type = 0; type <= static_cast<int>(UIFocusType::Rect3); ++type) {
    // Looked up anew in each round, because a callback may clear or refill drawn_ and would leave
    // an iterator dangling.
    auto found = drawn_.find(static_cast<UIFocusType>(type));
    if (found == drawn_.end() || !found->second.background) continue;
    // Nothing is skipped while the speaker's bubble moves; a callback that has started a new step ends the
    // round.
    if (TutorialManager::Instance().isTweenBubble) return;
    // A copy, since the callback may erase the entry that owns it while it runs.
    Action<> callback = found->second.background;
    callback();
  }
}

void UIFocusHelper::OnClickFocus(int type) {
  auto found = drawn_.find(static_cast<UIFocusType>(type));
  if (found == drawn_.end() || TutorialManager::Instance().isTweenBubble) return;
  // A step that lights up nothing has a hole without size: who hits it has tapped the background.
  const Drawn& drawn = found->second;
  Action<> callback = drawn.hole.half.x <= 0 && drawn.background ? drawn.background : drawn.click;
  callback();
}

// Unlike OnClickFocus, this and OnHoldFinishFocus report even while the bubble moves.
void UIFocusHelper::OnDoubleClickFocus(int type) {
  auto found = drawn_.find(static_cast<UIFocusType>(type));
  if (found == drawn_.end()) return;
  Action<> callback = found->second.doubleClick;
  callback();
}

void UIFocusHelper::OnHoldFinishFocus(int type) {
  auto found = drawn_.find(static_cast<UIFocusType>(type));
  if (found == drawn_.end()) return;
  Action<> callback = found->second.hold;
  callback();
}
