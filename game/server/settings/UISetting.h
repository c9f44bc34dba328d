#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/canvas/Toggle.h"
#include "game/core/events/ServerEvents.h"
#include "game/server/settings/InnerPanel.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"
#include "game/ui/rewards/RewardItem.h"

// The gift for the first social login, on the button that leads there.
class UIRewardFB : public Component {
 public:
  Ref<RewardItem> rewardItem;
  void OnStart() override;
  FIELDS(UIRewardFB, rewardItem)
};

// Who made the game, what it does with the player's data, and how to have that deleted.
class UISettingAbout : public InnerPanel {
 public:
  Ref<Button> btnDelete, btnPolicy;
  Ref<Text> txtVersion;

  void OnStart() override;
  void OnClickBtnDelete();
  void OnClickBtnPolicy();

  FIELDS(UISettingAbout, btnDelete, btnPolicy, txtVersion)
};

// The settings: the player's account, sounds and music, and the ways to the language, gift codes, the fan
// page and the support.
class UISetting : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UISetting;

  Ref<Image> userAvatarItem;
  Ref<Text> txtName, txtUserId, txtVersion;
  Ref<Toggle> btnSound, btnMusic;
  Ref<Button> btnCopyUserId, btnEdit, btnConnect, btnLogOut, btnLanguage, btnGiftCode, btnFanpage, btnAbout,
      btnContact;
  Ref<Button> btnCheat;  // ten taps bring the testers' tools, for testers
  Ref<Node> popupClaim, popupAbout;

  void InitEvents() override;
  void OnShow() override;
  void UpdateUi();

  FIELDS(UISetting, userAvatarItem, txtName, txtUserId, txtVersion, btnSound, btnMusic, btnCopyUserId,
         btnEdit, btnConnect, btnLogOut, btnLanguage, btnGiftCode, btnFanpage, btnAbout, btnContact, btnCheat,
         popupClaim, popupAbout)

 private:
  void OnSound(bool isOn);
  void OnMusic(bool isOn);
  void OnClickBtnConnect();
  void OnClickBtnLogOut();
  void OnClickFanpage();
  void OnClickBtnCopy();
  void OnClickBtnCheat();
  void OnServerLoginEvent(ServerLoginEvent event);
  void OnServerChooseDataEvent(ServerChooseDataEvent) { UpdateUi(); }
  void OnProfileChange(ProfileChangeEvent) { UpdateUi(); }

  int countCheatTouch_ = 0;
  bool isClickBtnConnect_ = false;  // a moment ago
};
