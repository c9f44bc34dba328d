/*
 * Builds a screen from its file and reaches its nodes by name. A node or component that is not
 * found is passed over silently, and without a root the calls do nothing, so callers need no
 * checks when a screen is missing or closed. Banner and After run on real time.
 */
#include "engine/device/standins/Card.h"

#include "engine/canvas/Button.h"
#include "engine/canvas/ScreenFile.h"
#include "engine/canvas/Text.h"
#include "engine/object/World.h"
#include "engine/time/Tween.h"

Card::Card(const std::string& screen, const std::vector<std::pair<std::string, std::string>>& texts)
    : root_(ScreenFile::Create("Device/" + screen, &World::PersistentRoot())) {
  if (root_) root_->name = screen;
  for (const auto& [name, text] : texts) SetText(name, text);
}

void Card::SetText(const std::string& name, const std::string& text) const {
  if (!root_) return;
  if (Node* node = root_->Find(name))
    if (auto* label = node->GetComponent<Text>()) label->SetText(text);
}

void Card::SetTerm(const std::string& name, const std::string& term) const {
  if (!root_) return;
  if (Node* node = root_->Find(name))
    if (auto* label = node->GetComponent<Text>()) label->SetTerm(term);
}

void Card::Show(const std::string& name, bool shown) const {
  if (!root_) return;
  if (Node* node = root_->Find(name)) node->SetActive(shown);
}

void Card::OnTap(const std::string& name, std::function<void()> action) const {
  if (!root_) return;
  if (Node* node = root_->Find(name))
    if (auto* button = node->GetComponent<Button>()) button->AddListener(Action<>(std::move(action)));
}

void Card::Close() {
  if (!root_) return;
  // Hidden first, so it is out of sight whenever the destruction takes effect. Clearing root_
  // makes IsOpen false at once and a second Close harmless.
  root_->SetActive(false);
  World::Destroy(root_);
  root_ = nullptr;
}

void Card::Banner(const std::string& title, const std::string& text) {
  static Card shown;
  // There is one banner at a time: a new one replaces the one still showing.
  shown.Close();
  shown = Card("Banner", {{"txtText", text}});
  shown.SetTerm("txtTitle", title);
  if (Node* root = shown.root()) Tween::Delay(root, 4, [root] { World::Destroy(root); }).UseRealTime();
}

void After(double seconds, std::function<void()> action) {
  Tween::Delay(nullptr, static_cast<float>(seconds), Action<>(std::move(action))).UseRealTime();
}
