/*
 * Lets the player choose one of several texts from a list that opens on a click. Open copies the
 * `option` node once for each text, and Close destroys the copies, so the list is built afresh
 * each time. While enabled, it hears of presses through Input::onAnyPress and shuts when one lands
 * outside its node.
 */
#include "engine/canvas/Dropdown.h"

#include <algorithm>

#include "engine/canvas/Button.h"
#include "engine/canvas/Canvas.h"
#include "engine/object/World.h"

COMPONENT(Dropdown);

std::string Dropdown::Chosen() const {
  return value >= 0 && value < static_cast<int>(options.size()) ? options[static_cast<size_t>(value)] : "";
}

void Dropdown::SetOptions(std::vector<std::string> texts) {
  Close();
  options = std::move(texts);
  // Goes back to the first option without calling onChange.
  value = 0;
  if (caption) caption->SetText(Chosen());
}

void Dropdown::SetValue(int index) {
  // With no options the inner max keeps the upper bound at 0; clamp is undefined when it lies
  // below the lower one.
  index = std::clamp(index, 0, std::max(0, static_cast<int>(options.size()) - 1));
  if (index == value) return;
  value = index;
  if (caption) caption->SetText(Chosen());
  onChange(index);
}

void Dropdown::OnEnable() {
  if (panel) panel->SetActive(false);
  if (option) option->SetActive(false);
  if (caption) caption->SetText(Chosen());
  Input::onAnyPress.Add({this, &Dropdown::CloseUnlessInside});
}

void Dropdown::OnDisable() {
  Close();
  Input::onAnyPress.Remove({this, &Dropdown::CloseUnlessInside});
}

void Dropdown::OnPointerClick(const PointerEvent&) {
  if (!interactable) return;
  Button::onAnyTap();
  IsOpen() ? Close() : Open();
}

void Dropdown::Open() {
  if (!panel || !option || IsOpen()) return;
  for (int i = 0; i < static_cast<int>(options.size()); ++i) {
    Node* made = World::Instantiate(*option, option->parent());
    made->name = option->name + "(" + std::to_string(i) + ")";
    if (auto labels = made->GetInChildren<Text>(); !labels.empty())
      labels.front()->SetText(options[static_cast<size_t>(i)]);
    made->GetOrAddComponent<Button>()->AddListener({this, [this, i] {
                                                      // Closed first, so that onChange finds the list
                                                      // shut.
                                                      Close();
                                                      SetValue(i);
                                                    }});
    made->SetActive(true);
  }
  // Above whatever follows on the screen, in whichever layer that lies.
  panel->GetOrAddComponent<Canvas>()->SetSorting(SortingLayer::Tutorial, 30000);
  panel->SetActive(true);
}

void Dropdown::Close() {
  if (!IsOpen()) return;
  panel->SetActive(false);
  // Loops over a copy of the list of children, as destroying them may change the original. The
  // `option` node itself stays for the next time.
  for (Node* child : std::vector(option->parent()->children()))
    if (child != option.Get() && child->PathEndsWith(option->name)) World::Destroy(child);
}

void Dropdown::CloseUnlessInside() {
  // A press that hits nothing has no target and closes the list as well.
  for (const Node* pressed = Input::PressedTarget(); pressed; pressed = pressed->parent())
    if (pressed == &node()) return;
  Close();
}
