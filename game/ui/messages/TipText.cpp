/*
 * Shows a short text that drifts in one direction and then destroys itself. Both Create functions
 * make and place the node, then Drift sets the text, sizes the plate and starts the move. FindRoom
 * shifts the start, and may turn the direction round, before anything moves.
 */
#include "game/ui/messages/TipText.h"

#include <algorithm>
#include <cmath>

#include "engine/canvas/ScreenFile.h"
#include "engine/object/World.h"
#include "engine/time/Tween.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/Failure.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/rewards/EffectUtil.h"
#include "game/ui/widgets/Covered.h"

COMPONENT(TipText);

TipText* TipText::Make(Node* parent) {
  Node* made = ScreenFile::Create("Prefabs/UI/Common/UITips",
                                  parent ? parent : &PopupManager::Instance().uiCanvas->node());
  if (!made) return nullptr;
  UIUtils::Reset(made);
  Failure::NoteHandled();
  return made->GetComponent<TipText>();
}

void TipText::Create(Node* worldPoint, TipDirection direction, const std::string& msg, Action<>,
                     Action<> onEnd, const I18nParams& textParams, float textWidth, float textHeight,
                     float marginPosX, float marginPosY, bool) {
  TipText* tip = Make(EffectUtil::OutsideOfLists(worldPoint));
  if (!tip) return;
  tip->node().SetWorldPosition(worldPoint->WorldPosition());
  tip->node().SetLocalPosition(tip->node().LocalPosition() + Vec3{marginPosX, marginPosY, 0});
  tip->Drift(direction, msg, std::move(onEnd), textParams, {textWidth, textHeight}, worldPoint);
}

void TipText::Create2(Node* parent, Vec3 createPos, TipDirection direction, const std::string& msg, Action<>,
                      Action<> onEnd, const I18nParams& textParams, float textWidth, float textHeight,
                      float marginPosX, float marginPosY, bool) {
  TipText* tip = Make(parent);
  if (!tip) return;
  tip->node().SetWorldPosition({createPos.x + marginPosX, createPos.y + marginPosY, createPos.z});
  tip->Drift(direction, msg, std::move(onEnd), textParams, {textWidth, textHeight});
}

// Indexed by TipDirection, so the order must match that enum.
static constexpr Vec2 kWays[] = {{0, 1}, {0, -1}, {-1, 0}, {1, 0}};

// Where it leaves the words of the control free, and is on the screen for its whole way.
Vec2 TipText::FindRoom(Vec2 way, const Node* about) {
  constexpr float kGap = 8, kEdge = 8;
  const Node& screen = PopupManager::Instance().uiCanvas->node();
  Rect text = Covered(*plate, screen), room = screen.LocalRect();
  room = {room.x + kEdge, room.y + kEdge, room.w - 2 * kEdge, room.h - 2 * kEdge};
  float rise = 0;
  if (about) {
    Rect box = Covered(*about, screen);
    // Both are shifts from where the text is now. With a box at y 100, 40 high, and a text at y
    // 90, 30 high, above is 58 (the text starts at 148) and below is -28 (it ends at 92).
    float above = box.y + box.h + kGap - text.y, below = box.y - kGap - text.h - text.y;
    bool isControl = box.h < room.h / 3;  // not a whole screen
    if (isControl && way.y > 0 && text.y + above + way.y + text.h > room.y + room.h) way.y = -way.y;
    if (isControl && way.y != 0) rise = way.y > 0 ? above : below;
  }
  // The area swept from start to end: a text 30 high that moves 50 up or down needs 80, beginning
  // 50 lower if it goes down.
  Rect path{text.x + std::min(way.x, 0.f), text.y + rise + std::min(way.y, 0.f), text.w + std::abs(way.x),
            text.h + std::abs(way.y)};
  Shift(node(), screen, Vec2(0, rise) + WayInto(room, path));
  return way;
}

void TipText::Drift(TipDirection direction, const std::string& msg, Action<> onEnd,
                    const I18nParams& textParams, Vec2 textSize, const Node* about) {
  I18nExtension::SetTextI18n(txtMsg.Get(), msg, textParams);
  Node& label = txtMsg->node();
  Vec2 size = label.Size();
  // A value of -1 keeps the label's own measure. The size is set first because the preferred size
  // read next can depend on the width at which the text wraps.
  label.SetSize({textSize.x == -1 ? size.x : textSize.x, textSize.y == -1 ? size.y : textSize.y});
  label.SetSize(txtMsg->PreferredSize());
  plate->SetSize(label.Size() + Vec2(64, 36));
  // Needs the final plate size, since FindRoom measures the plate.
  Vec2 way = FindRoom(kWays[static_cast<int>(direction)] * deltaPos, about);
  Tween::AnchoredMove(plate.Get(), Vec2(plate->AnchoredPosition()) + way, timeTween)
      .OnComplete({this, [this, onEnd] {
                     // Runs before the node is destroyed, as the callback is held by a tween of
                     // this component.
                     onEnd();
                     World::Destroy(&node());
                   }});
}
