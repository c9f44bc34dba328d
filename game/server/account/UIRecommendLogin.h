#pragma once

#include "game/core/events/ServerEvents.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"
#include "game/ui/rewards/RewardItem.h"

// The gift for the first login with a social account, whichever screen asked for that. The server calls each
// login the first one until it finds the gift in the account's saved game.
class FirstLoginReward {
 public:
  static void OnLogin(const ServerLoginEvent& event);
  static void OnServerSaveChosen();  // the gift was in the one that is gone
  static bool WasPaidHere();         // on this device, whoever plays now: nobody is promised it again
};

// Suggests to log in with a social account, and shows what that brings.
class UIRecommendLogin : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIRecommendLogin;

  Ref<Button> btnLogin, btnLater;
  Ref<RewardItem> rewardItem;
  Ref<Text> txtContent;
  Ref<Node> imgLock;  // in place of the gift, for who has had it

  void InitEvents() override;

  FIELDS(UIRecommendLogin, btnLogin, btnLater, rewardItem, txtContent, imgLock)

 private:
  void OnClickLogin();
  void OnServerLogin(ServerLoginEvent event);
};
