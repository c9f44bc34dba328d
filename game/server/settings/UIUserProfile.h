#pragma once

#include <vector>

#include "engine/canvas/Image.h"
#include "engine/canvas/InputField.h"
#include "game/core/events/ServerEvents.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

struct APIResultBase;

// A picture that the player can choose.
class ProfileAvatarItem : public Component {
 public:
  Ref<Image> imgAvt;
  Ref<Node> objCheck;
  Ref<Button> btnUse;
  int currentIndex = -1;  // -1: the picture of the social account

  void InitData(int avatarIndex);

  FIELDS(ProfileAvatarItem, imgAvt, objCheck, btnUse)
};

// The player's name and picture, as others see them. Opened before the player first meets others, too; there
// it cannot be left without a name.
class UIUserProfile : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIUserProfile;

  Ref<InputField> inputName;
  Ref<Text> txtTitle;
  Ref<Button> btnOke, btnOkeDis, btnLogin;
  Ref<ProfileAvatarItem> prefabAvatar;
  Ref<Node> parentAvt;

  void InitEvents() override;
  void ForceChangeName();
  // Whoever will be seen by others chooses a name first. True if that is still to be done: the popup is open
  // now.
  static bool AskForName(Action<> onHide = {});

  FIELDS(UIUserProfile, inputName, txtTitle, btnOke, btnOkeDis, btnLogin, prefabAvatar, parentAvt)

 private:
  void InitUserData();
  void AddAvatar(int index);
  void OnClickUse(int index);
  void OnValidInputField(std::string typed);
  void ShowBtnOke();
  bool IsInvalidInputField() const;
  void OnClickBtnOke();
  void UserChangeByAPI();
  void OnChanged(const std::string& name, const APIResultBase& reply);
  void Apply(const std::string& name);
  void OnClickBtnConnect();
  void OnLoginEvent(ServerLoginEvent event);
  void OnServerChooseData(ServerChooseDataEvent event);

  std::vector<Ref<ProfileAvatarItem>> listAvtItem_;
  int currentChecked_ = 0, startChecked_ = 0;
  std::string startName_;
};
