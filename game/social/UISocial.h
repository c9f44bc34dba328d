#pragma once

#include "engine/canvas/Text.h"
#include "engine/object/Singleton.h"
#include "game/social/team/MenuBarController.h"
#include "game/ui/UIConstants.h"
#include "game/ui/UIPiggyBankInfor.h"
#include "game/ui/UIPopup.h"

namespace Social {

// The team hub: everything about teams behind one row of tabs.
class UISocial : public SingletonOnce<UISocial, UIPopup> {
 public:
  static constexpr const char* Path = UIConstants::UISocial;

  Ref<MenuBarController> menuBar;
  Ref<Button> btnInfo;
  Ref<UIPiggyBankInfor> uiInfo;

  void InitEvents() override;
  void ClickTabChat() { menuBar->OnClickBtnChat(); }
  void OnClickBtnInfo();
  void ClosePopup() { OnClickBtnClose(); }

  FIELDS(UISocial, menuBar, btnInfo, uiInfo)
};

// For a player who has not won enough levels: what teams are, and the best of them.
class UISocialIntro : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UISocialIntro;

  Ref<Button> btnInfo;
  Ref<UIPiggyBankInfor> uiInfo;

  void InitEvents() override;
  void OnClickBtnInfo();

  FIELDS(UISocialIntro, btnInfo, uiInfo)
};

class IntroductionModule : public Component {
 public:
  Ref<Text> txtAvailableLevel, txtLevelUnlock;
  void OnStart() override;
  FIELDS(IntroductionModule, txtAvailableLevel, txtLevelUnlock)
};

}  // namespace Social
