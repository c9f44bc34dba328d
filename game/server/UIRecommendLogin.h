#pragma once

#include "game/core/events/ServerEvents.h"
#include "game/ui/RewardItem.h"
#include "game/ui/UIConstants.h"
#include "game/ui/UIPopup.h"

// The gift for the first login with a social account.
class FirstLoginReward {
 public:
  // Pays it if the login was that one; once, however many screens ask. False if there is nothing to pay.
  static bool Claim(const ServerLoginEvent& event, Action<> onClaim = {});
};

// Suggests to log in with a social account, and shows what that brings.
class UIRecommendLogin : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIRecommendLogin;

  Ref<Button> btnLogin, btnLater;
  Ref<RewardItem> rewardItem;

  void InitEvents() override;
  void OnDestroy() override;

  FIELDS(UIRecommendLogin, btnLogin, btnLater, rewardItem)

 private:
  void OnClickLogin();
  void OnServerLogin(ServerLoginEvent event);
};
