#pragma once

// The player's team: who is in it, and what the server answered to a request about teams.
namespace Social {

enum class TeamType;

struct OnChangRoleEvent {
  bool isSuccess = false;
};
struct OnCreateTeamEvent {
  bool isSuccess = false;
};
struct OnEditTeamEvent {
  bool isSuccess = false;
};
struct OnGetListMemberRequestEvent {};
struct OnGetMyTeamEvent {
  bool isSuccess = false;
  bool isChangeMember = false;
};
struct OnGetSuggestTeamEvent {
  bool isSuccess = false;
};
struct OnGetTeamInfoEvent {
  bool isSuccess = false;
};
struct OnJoinTeamEvent {
  bool isSuccess = false;
  TeamType teamType;  // Private: the request to join was sent
};
struct OnLeaveTeamEvent {
  bool isSuccess = false;
};
struct OnRemoveMeEvent {};
struct OnSearchTeamEvent {
  bool isSuccess = false;
};
struct OnTeamDataLoadedEvent {};
struct OnTeamMemberChangeEvent {};
struct OnTeamMemberOnlineChangeEvent {};

}  // namespace Social
