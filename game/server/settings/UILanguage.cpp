/*
 * Fills the language popup with one item for each row that isn't hidden, and marks the current
 * language. Showing the popup and tapping an item both go through OnSelect, which moves the mark
 * and changes the language.
 */
#include "game/server/settings/UILanguage.h"

#include <algorithm>

#include "engine/object/World.h"
#include "game/core/text/I18nManager.h"

COMPONENT(LanguageItem);
COMPONENT(UILanguage);

void LanguageItem::Init(const LanguageData& row) {
  txtLanguage->SetTerm(row.display);
  node().SetActive(true);
}

void UILanguage::OnShow() {
  UIPopup::OnShow();
  for (const LanguageData& row : TableLanguage::Get().configs) {
    if (row.hide == 1) continue;
    LanguageItem* item = World::Instantiate(languageItem.Get(), languageRoot.Get());
    item->Init(row);
    // The name is copied into the listener, which runs long after the loop's row is gone.
    item->btnSelect->AddListener({this, [this, name = row.name] { OnSelect(name); }});
    choices_.push_back({row.name, item});
  }
  if (choices_.empty()) return;
  std::string current = I18nManager::Instance().GetCurrentLanguage();
  // If the current language has no item, because its row is hidden for instance, the first one
  // listed is selected, and the game changes to it.
  OnSelect(std::ranges::count(choices_, current, &Choice::name) ? current : choices_.front().name);
}

void UILanguage::OnSelect(const std::string& name) {
  for (const Choice& choice : choices_) choice.item->selectedObject->SetActive(choice.name == name);
  I18nManager::Instance().ChangeLanguage(name);
}
