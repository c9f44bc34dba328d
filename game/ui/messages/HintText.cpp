/*
 * Creates hint bubbles from one of three screen files, places them and fills in their text. The
 * variants share Make, and a tap destroys the bubble, whereas the timed hiding only switches it
 * off.
 */
#include "game/ui/messages/HintText.h"

#include "engine/canvas/ScreenFile.h"
#include "engine/object/World.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/Failure.h"

COMPONENT(HintText);

HintText* HintText::Make(const char* path, Node* parent, Vec3 worldPos, const std::string& msg,
                         const I18nParams& msgParams) {
  Node* made = ScreenFile::Create(path, parent);
  HintText* hint = made ? made->GetComponent<HintText>() : nullptr;
  // Callers must expect null. NoteHandled is not reached then, so a failure that wanted to show
  // this hint still gets its own message box.
  if (!hint) return nullptr;
  UIUtils::Reset(made);
  hint->PlaceAt(worldPos);
  made->SetActive(true);
  hint->SetText(msg, msgParams);
  Failure::NoteHandled();
  return hint;
}

HintText* HintText::Create(Node* parent, Vec3 worldPos, const std::string& msg, Action<>, Action<>) {
  return Make("Prefabs/UI/Common/UIHintText", parent, worldPos, msg, {});
}
HintText* HintText::Create2(Node* parent, Vec3 worldPos, const std::string& msg, const I18nParams& msgParams,
                            Action<>, Action<>) {
  return Make("Prefabs/UI/Common/UIHintText2", parent, worldPos, msg, msgParams);
}
HintText* HintText::Create3(Node* parent, Vec3 worldPos, const std::string& msg, const I18nParams& msgParams,
                            Action<>, Action<>) {
  return Make("Prefabs/UI/Common/UIHintText3", parent, worldPos, msg, msgParams);
}

void HintText::OnStart() {
  if (btnClick) btnClick->AddListener({this, &HintText::Release});
}

void HintText::SetText(const std::string& msg, const I18nParams& msgParams) {
  txtMsg->SetText(I18nExtension::GetTextI18n(msg, msgParams));
}

void HintText::SetPos(Vec3 worldPos) {
  // This also cancels a running AutoHide: a hint that was moved stays until it is hidden, released
  // or given a new time.
  tween.Kill();
  PlaceAt(worldPos);
}

void HintText::Release() { World::Destroy(&node()); }
