/*
 * Shows one module at a time below a row of tab buttons. Open marks the button, hides the other
 * modules and creates or shows the tab's own, which stays in modules_ until DestroyModule takes it
 * out. ShowTab touches only the button, so removing a tab altogether takes both calls.
 */
#include "game/social/team/ModuleTabs.h"

#include "engine/canvas/ScreenFile.h"
#include "engine/object/World.h"
#include "game/ui/popups/UIConstants.h"

namespace Social {

COMPONENT(MenuTabItem);

void MenuTabItem::Show(bool isSelected) {
  activeRoot->SetActive(isSelected);
  disRoot->SetActive(!isSelected);
}

static const char* PathOf(MenuTab tab) {
  switch (tab) {
    case MenuTab::CREATE_TEAM:
      return UIConstants::CreateTeamModule;
    case MenuTab::JOIN_TEAM:
      return UIConstants::JoinTeamModule;
    case MenuTab::CHAT:
      return UIConstants::ChatModule;
    case MenuTab::MY_TEAM:
      return UIConstants::MyTeamModule;
    case MenuTab::RATINGS:
      return UIConstants::RatingsModule;
    case MenuTab::TEAM_QUEST:
      return UIConstants::TeamQuestModule;
    case MenuTab::INTRODUCTION:
      return UIConstants::IntroductionModule;
    case MenuTab::TOP_TEAM:
      return UIConstants::TopTeamModule;
    case MenuTab::TOP_PLAYER:
      return UIConstants::TopPlayerModule;
    default:
      return "";
  }
}

void ModuleTabs::OnCreate() {
  // The tab is copied when the listener is made, so a later change to the item's tab doesn't reach
  // it.
  for (MenuTabItem* item : node().GetInChildren<MenuTabItem>())
    item->button->AddListener({this, [this, tab = item->tab] { Open(tab); }});
}

void ModuleTabs::SelectTab(MenuTab tab) {
  for (MenuTabItem* item : node().GetInChildren<MenuTabItem>()) item->Show(item->tab == tab);
}

void ModuleTabs::ShowTab(MenuTab tab, bool isShown) {
  for (MenuTabItem* item : node().GetInChildren<MenuTabItem>())
    if (item->tab == tab) item->node().SetActive(isShown);
}

void ModuleTabs::Open(MenuTab tab) {
  opened_ = tab;
  SelectTab(tab);
  for (const auto& [other, module] : modules_)
    if (other != tab && module) module->SetActive(false);
  // A reference into the map, so what is created is stored there. If nothing could be created the
  // entry stays null, which the loop above passes over, and the next Open tries again.
  Ref<Node>& module = modules_[tab];
  if (!module) module = ScreenFile::Create(PathOf(tab), modulesParent.Get());
  if (module) module->SetActive(true);
}

// For a tab that was not opened the lookup adds a null entry, which is erased again right away.
// After this, Open builds the module from its file.
void ModuleTabs::DestroyModule(MenuTab tab) {
  World::Destroy(modules_[tab]);
  modules_.erase(tab);
}

}  // namespace Social
