#pragma once

#include "game/ui/top_bar/TopBarManager.h"

// Says what the top bar shows while a popup, or a panel, is there: one of the manager's presets. When it
// goes, in whatever order, the bar is that of the topmost one left.
//
//   ShowsTopBar::On(node(), &TopBarManager::ShowTopBarGem, false);
class ShowsTopBar : public Component {
 public:
  template <class Preset, class... Arguments>
  static void On(Node& popup, Preset preset, Arguments... arguments) {
    auto& bar = *popup.GetOrAddComponent<ShowsTopBar>();
    bar.End();
    (TopBarManager::Instance().*preset)(arguments...);
    bar.Begin();
  }
  static void Off(const Node& popup);  // before that

  void OnDisable() override { End(); }

 private:
  void Begin();
  void End();

  int order_ = 0;
  bool isShown_ = false;
};
