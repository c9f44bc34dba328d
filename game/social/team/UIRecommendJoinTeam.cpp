/*
 * Two invitations to join a team, which both lead to the social button's screen and then close.
 * The first reacts to its button alone; the second also decides whether it may open by itself on
 * arrival at the map, and remembers in ChatManager::isShowSuggestTeam that it did.
 */
#include "game/social/team/UIRecommendJoinTeam.h"

#include "game/data/GameUtils.h"
#include "game/data/tables/TableGlobal.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/map/AutoPopup.h"
#include "game/social/ChatManager.h"
#include "game/social/SocialButton.h"
#include "game/social/SocialManager.h"
#include "game/ui/popups/Popups.h"

COMPONENT(UIRecommendJoinTeam);
COMPONENT(UIRecommendJoinTeamUnlock);

static void OpenTeams() {
  // Where there is no such button nothing opens, and the callers still close their popup.
  if (auto* button = Social::SocialButton::Instance()) button->OnClickBtnSocial();
}

void UIRecommendJoinTeam::InitEvents() {
  btnJoinTeam->AddListener({this, &UIRecommendJoinTeam::OnClickBtnJoinTeam});
}

void UIRecommendJoinTeam::OnClickBtnJoinTeam() {
  // Away from the map, the button just closes the invitation.
  if (GameUtils::InSceneMap()) {
    // It takes its own top bar along.
    if (UIPopup* hearts = PopupManager::Instance().GetActivePopup(UIConstants::UIBuyHeart)) hearts->Release();
    OpenTeams();
  }
  OnClickBtnClose();
}

void UIRecommendJoinTeamUnlock::InitEvents() {
  btnJoin->AddListener({this, &UIRecommendJoinTeamUnlock::OnClickBtnJoin});
}

void UIRecommendJoinTeamUnlock::OnClickBtnJoin() {
  OpenTeams();
  OnClickBtnClose();
}

// Once in a run, when the player comes from a level.
Action<> UIRecommendJoinTeamUnlock::CanAutoPopup() {
  const UnlockData& condition = TableGlobal::Get().recommendJoinTeamUnlock;
  // One of these is enough to stay away, and the empty action says so. A previous state of None
  // means that the player doesn't come from a level.
  if (!GameUtils::IsFeatureUnlocked(condition) || !Social::SocialManager::IsEnoughTotalLevels() ||
      ChatManager::isShowSuggestTeam || !GameUtils::HasInternet() ||  // who is offline may well have a team
      Social::SocialManager::IsJoinTeam() ||
      GamePlay::GamePlayManager::previousState == GamePlay::GamePreviousState::None)
    return {};
  return [] {
    // Marked when the action runs, not when it is handed out: if another popup goes first and this
    // action is dropped, the invitation keeps its chance.
    ChatManager::isShowSuggestTeam = true;
    Popups::Open<UIRecommendJoinTeamUnlock>();
  };
}
MAP_ARRIVAL(AutoPopup::RecommendJoinTeam, UIRecommendJoinTeamUnlock::CanAutoPopup);
