/*
 * Keeps the hub's tabs in step with whether the player is in a team. If that is known at the start
 * the tabs open at once, otherwise they stay hidden until the server answers. Each answer arrives
 * in OnMyTeam, which weighs it against the three flags. Creating or joining a team goes through
 * EnterTeam, which loads it in up to three tries, and leaving or being removed goes through
 * LoseTeam.
 */
#include "game/social/team/MenuBarController.h"

#include "engine/time/Time.h"
#include "engine/time/Tween.h"
#include "game/core/EventManager.h"
#include "game/social/APITeamManager.h"
#include "game/social/APITeamQuestManager.h"
#include "game/social/SocialManager.h"
#include "game/social/TeamQuestManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/Failure.h"

namespace Social {

COMPONENT(MenuBarController);
COMPONENT(IntroductionMenuBar);

void MenuBarController::OnStart() {
  // Subscribed before anything is asked for, so that no answer is missed.
  EventManager::Subscribe(this, &MenuBarController::OnCreateTeam);
  EventManager::Subscribe(this, &MenuBarController::OnJoinTeam);
  EventManager::Subscribe(this, &MenuBarController::OnLeaveTeam);
  EventManager::Subscribe(this, &MenuBarController::OnRemoveMe);
  EventManager::Subscribe(this, &MenuBarController::OnMyTeam);
  EventManager::Subscribe(this, &MenuBarController::OnRequests);
  bool isInTeam = SocialManager::IsJoinTeam();
  // No team counts as an answer only when the server has given it; until then it may merely not
  // have arrived.
  if (!isInTeam && !APITeamManager::isMyTeamKnown) return FetchTeam();
  ShowTabs(isInTeam);
  Open(isInTeam ? MenuTab::CHAT : MenuTab::JOIN_TEAM);
  APITeamManager::GetMyTeam();  // it may have changed
}

// Whose team didn't arrive is no stranger: there are no tabs until the server has said who is here.
void MenuBarController::FetchTeam() {
  hasTabs_ = isInTeam_ = false;
  for (MenuTab tab : {MenuTab::CREATE_TEAM, MenuTab::JOIN_TEAM, MenuTab::CHAT, MenuTab::MY_TEAM,
                      MenuTab::TEAM_QUEST, MenuTab::RATINGS}) {
    ShowTab(tab, false);
    DestroyModule(tab);
  }
  // The tabs may have come by another answer in the meantime, and then the failure is not shown.
  Action<> onFailed{this, [this] {
                      if (!hasTabs_) fetchPanel->Show({this, &MenuBarController::FetchTeam});
                    }};
  APITeamManager::GetMyTeam({}, onFailed, false, true);
}

void MenuBarController::ShowTabs(bool isInTeam) {
  isInTeam_ = isInTeam;
  hasTabs_ = true;
  fetchPanel->Hide();
  for (MenuTab tab : {MenuTab::TEAM_QUEST, MenuTab::RATINGS}) ShowTab(tab, true);
  for (MenuTab tab : {MenuTab::CREATE_TEAM, MenuTab::JOIN_TEAM, MenuTab::CHAT, MenuTab::MY_TEAM}) {
    // True when both sides agree: for CHAT the right side is true, so it is shown in a team; for
    // JOIN_TEAM it is false, so it is shown without one.
    bool isShown = isInTeam == (tab == MenuTab::CHAT || tab == MenuTab::MY_TEAM);
    ShowTab(tab, isShown);
    // A hidden tab's module goes too, so that it is built anew for the next team.
    if (!isShown) DestroyModule(tab);
  }
}

// The tabs change at once, but no module is opened yet: OnMyTeam opens the chat when the team
// arrives, and knows by isLoading_ that it is awaited.
void MenuBarController::EnterTeam() {
  ShowTabs(true);
  isLoading_ = true;
  LoadTeam(3);
}

static constexpr const char* kIndicator = "my_team";

void MenuBarController::LoadTeam(int triesLeft) {
  // A try that was waiting out its pause ends here if the team has arrived or been lost since.
  if (!isLoading_) return;
  UIUtils::ShowLoadIndicator(5, {}, kIndicator);  // also between the tries
  Action<> onFailed{
      this, [=, this, since = Time::RealNow()] {
        constexpr float kPause = 2;
        constexpr double kQuick = 5;  // who has waited longer is not made to wait again
        // Three tries that each fail after 1 second make two pauses of 2 seconds, and the third
        // failure ends the loading. A try that fails after 5 seconds or more ends it at once, even
        // if tries are left.
        if (triesLeft > 1 && Time::RealNow() - since < kQuick) {
          Failure::NoteHandled();
          Tween::Delay(this, kPause, {this, [=, this] { LoadTeam(triesLeft - 1); }}).UseRealTime();
        } else if (isLoading_) {
          UIUtils::HideLoadIndicator(kIndicator);
          isLoading_ = false;
          // If the server's word is known, the player is shown as without a team; if not, nothing
          // can be said and the tabs are hidden until it is.
          APITeamManager::isMyTeamKnown ? LoseTeam() : FetchTeam();
        }
      }};
  APITeamManager::GetMyTeam({}, onFailed, false, true);
}

// Whatever the server says of it goes: the answer to a join may have been lost, and so may the news that the
// player was removed.
void MenuBarController::OnMyTeam(OnGetMyTeamEvent) {
  ShowRequests();
  bool isInTeam = SocialManager::IsJoinTeam();
  if (!isInTeam) {
    // The tabs are those of a team that the answer no longer has. During loading such an answer
    // changes nothing.
    if (isInTeam_ && !isLoading_) return LoseTeam();
    // Only the first known answer opens the tabs; later ones must not move a player without a team
    // to another tab.
    if (hasTabs_ || !APITeamManager::isMyTeamKnown) return;
    ShowTabs(false);
    return OnClickBtnJoin();
  }
  // An ordinary refresh ends here, or each would throw the player back to the chat.
  if (isInTeam_ && !isLoading_) return;
  if (isLoading_) UIUtils::HideLoadIndicator(kIndicator);
  isLoading_ = false;
  ShowTabs(true);
  OnClickBtnChat();
}

void MenuBarController::LoseTeam() {
  // Cleared first, which also stops a try that is still waiting.
  isLoading_ = false;
  ShowTabs(false);
  APITeamManager::ResetMyTeamData();
  OnClickBtnJoin();
}

void MenuBarController::ShowRequests() {
  const auto& team = APITeamManager::myTeamData;
  notiRequests->SetActive(team && SocialManager::CanLetIn(*team) &&
                          !APITeamManager::listMemberRequest.empty());
}

void MenuBarController::OnCreateTeam(OnCreateTeamEvent event) {
  if (!event.isSuccess) return SocialManager::ShowRefusal("Social/create_team_error");
  EnterTeam();
  TeamQuestManager::AddDummyScore();
}

void MenuBarController::OnJoinTeam(OnJoinTeamEvent event) {
  if (!event.isSuccess) return;
  // A private team has only received a request, so the player is not in it yet and the tabs stay.
  if (event.teamType == TeamType::Private)
    return SocialManager::ShowErrorNotice("Social/request_join_team_success");
  EnterTeam();
  APITeamQuestManager::RefreshTeamQuestEventData();
  TeamQuestManager::AddDummyScore();
}

void MenuBarController::OnLeaveTeam(OnLeaveTeamEvent event) {
  event.isSuccess ? LoseTeam() : SocialManager::ShowRefusal("Social/leave_team_error");
}

}  // namespace Social
