#include "game/ui/messages/TipText.h"

#include "engine/canvas/ScreenFile.h"
#include "engine/object/World.h"
#include "engine/time/Tween.h"
#include "game/core/UIUtils.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/rewards/EffectUtil.h"

COMPONENT(TipText);

TipText* TipText::Make(Node* parent) {
  Node* made = ScreenFile::Create("Prefabs/UI/Common/UITips",
                                  parent ? parent : &PopupManager::Instance().uiCanvas->node());
  if (!made) return nullptr;
  UIUtils::Reset(made);
  return made->GetComponent<TipText>();
}

void TipText::Create(Node* worldPoint, TipDirection direction, const std::string& msg, Action<>,
                     Action<> onEnd, const I18nParams& textParams, float textWidth, float textHeight,
                     float marginPosX, float marginPosY, bool) {
  TipText* tip = Make(EffectUtil::OutsideOfLists(worldPoint));
  if (!tip) return;
  tip->node().SetWorldPosition(worldPoint->WorldPosition());
  tip->node().SetLocalPosition(tip->node().LocalPosition() + Vec3{marginPosX, marginPosY, 0});
  tip->Drift(direction, msg, std::move(onEnd), textParams, {textWidth, textHeight});
}

void TipText::Create2(Node* parent, Vec3 createPos, TipDirection direction, const std::string& msg, Action<>,
                      Action<> onEnd, const I18nParams& textParams, float textWidth, float textHeight,
                      float marginPosX, float marginPosY, bool) {
  TipText* tip = Make(parent);
  if (!tip) return;
  tip->node().SetWorldPosition({createPos.x + marginPosX, createPos.y + marginPosY, createPos.z});
  tip->Drift(direction, msg, std::move(onEnd), textParams, {textWidth, textHeight});
}

void TipText::Drift(TipDirection direction, const std::string& msg, Action<> onEnd,
                    const I18nParams& textParams, Vec2 textSize) {
  I18nExtension::SetTextI18n(txtMsg.Get(), msg, textParams);
  Node& label = txtMsg->node();
  Vec2 size = label.Size();
  label.SetSize({textSize.x == -1 ? size.x : textSize.x, textSize.y == -1 ? size.y : textSize.y});
  static constexpr Vec2 kWays[] = {{0, 1}, {0, -1}, {-1, 0}, {1, 0}};
  Vec2 to = Vec2(label.AnchoredPosition()) + kWays[static_cast<int>(direction)] * deltaPos;
  Tween::AnchoredMove(&label, to, timeTween).OnComplete({this, [this, onEnd] {
                                                           onEnd();
                                                           World::Destroy(&node());
                                                         }});
}
