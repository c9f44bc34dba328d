#pragma once

#include <map>

#include "game/social/team/MenuTab.h"

namespace Social {

// Tabs above one area. What stands behind a tab is loaded when it is first opened, and kept.
class ModuleTabs : public Component {
 public:
  Ref<Node> modulesParent;

  void OnCreate() override;
  void Open(MenuTab tab);
  void SelectTab(MenuTab tab);
  MenuTab opened() const { return opened_; }

  FIELDS(ModuleTabs, modulesParent)

 protected:
  void ShowTab(MenuTab tab, bool isShown);
  void DestroyModule(MenuTab tab);

 private:
  MenuTab opened_{};
  std::map<MenuTab, Ref<Node>> modules_;
};

}  // namespace Social
