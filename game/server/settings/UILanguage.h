#pragma once

#include <vector>

#include "engine/canvas/Text.h"
#include "game/data/tables/TableUser.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// One language of the list.
class LanguageItem : public Component {
 public:
  Ref<Button> btnSelect;
  Ref<Node> selectedObject;
  Ref<Text> txtLanguage;

  void Init(const LanguageData& row);

  FIELDS(LanguageItem, btnSelect, selectedObject, txtLanguage)
};

// The languages that the game speaks. A tap changes it at once.
class UILanguage : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UILanguage;

  Ref<Node> languageRoot;
  Ref<LanguageItem> languageItem;

  void OnShow() override;

  FIELDS(UILanguage, languageRoot, languageItem)

 private:
  void OnSelect(const std::string& name);

  struct Choice {
    std::string name;
    Ref<LanguageItem> item;
  };
  std::vector<Choice> choices_;
};
