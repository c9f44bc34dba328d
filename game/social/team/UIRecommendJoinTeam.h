#pragma once

#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// Invites a player without a team to join one, when lives are short.
class UIRecommendJoinTeam : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIRecommendJoinTeam;

  Ref<Button> btnJoinTeam;

  void InitEvents() override;

  FIELDS(UIRecommendJoinTeam, btnJoinTeam)

 private:
  void OnClickBtnJoinTeam();
};

// The same on the map, soon after teams have opened.
class UIRecommendJoinTeamUnlock : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIRecommendJoinTeamUnlock;

  Ref<Button> btnJoin;

  void InitEvents() override;
  static Action<> CanAutoPopup();

  FIELDS(UIRecommendJoinTeamUnlock, btnJoin)

 private:
  void OnClickBtnJoin();
};
