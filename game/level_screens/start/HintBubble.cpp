#include "game/level_screens/start/HintBubble.h"

#include "game/core/device/AudioManager.h"
#include "game/ui/widgets/Bounce.h"

void HintBubble::Show(Ref<HintText>& bubble, Node& parent, Vec3 place, const std::string& text,
                      Action<> onHide) {
  if (bubble) {
    bubble->node().SetWorldPosition(place);
    bubble->SetText(text);
  } else {
    bubble = HintText::Create(&parent, place, text);
  }
  if (!bubble) return;
  Node& node = bubble->node();
  node.SetActive(true);
  bubble->AutoHide(std::move(onHide), 3);
  Bounce(&node, {{1.1f, 0.15f}, {1, 0.15f}}).UseRealTime();
}

void HintBubble::Toggle(Ref<HintText>& bubble, int& shownId, int id, Component& popup, Vec3 place,
                        const std::string& text) {
  if (bubble && id == shownId) {
    bubble->node().SetActive(false);
    shownId = -1;
    return;
  }
  shownId = id;
  Show(bubble, popup.node(), place, text, {&popup, [&shownId] { shownId = -1; }});
  AudioManager::Instance().PlayButtonAudio();
}
