#pragma once

#include "engine/canvas/Text.h"
#include "engine/object/Singleton.h"
#include "game/social/team/MenuBarController.h"
#include "game/ui/messages/UIPiggyBankInfor.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

namespace Social {

// The team hub: everything about teams behind one row of tabs.
class UISocial : public SingletonOnce<UISocial, UIPopup> {
 public:
  static constexpr const char* Path = UIConstants::UISocial;

  Ref<MenuBarController> menuBar;
  Ref<Node> infoLock, noInternet, loadingData;
  Ref<Button> btnInfo;
  Ref<UIPiggyBankInfor> uiInfo;

  void InitEvents() override;
  // For a tab that has nothing to show before the server has answered: a panel says why in the place of the
  // tabs, until the first data is there.
  void CheckShowElements();
  void SetFirstTimeFetchData();
  void ClickTabChat() { menuBar->OnClickBtnChat(); }
  void OnClickBtnInfo();
  void ClosePopup() { OnClickBtnClose(); }

  FIELDS(UISocial, menuBar, infoLock, noInternet, loadingData, btnInfo, uiInfo)

 private:
  void ShowOnly(const Node& part);
  bool checkShow_ = false;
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
