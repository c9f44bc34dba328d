/*
 * Sends the requests about teams and keeps their answers in shared lists and in myTeamData. Into
 * joins the caller's two callbacks, often with an event, into one ending; a keeper stores the
 * answer and tells whether it held the data. Founding, joining and leaving go further: when an
 * answer is lost, GetMyTeam may be asked what really happened. isMyTeamKnown and myTeamData
 * together tell a player with a team from one without, and both from a player of whom this is not
 * known.
 */
#include "game/social/APITeamManager.h"

#include "game/core/EventManager.h"
#include "game/core/events/TeamEvents.h"
#include "game/core/events/TeamScoreEvents.h"
#include "game/data/DataLoginUtils.h"
#include "game/data/OfPlayer.h"
#include "game/social/APITeamQuestManager.h"
#include "game/social/SocialManager.h"
#include "game/social/TeamAsk.h"
#include "game/social/TeamRequests.h"
#include "game/social/TeamResourceManager.h"
#include "game/social/team/TeamFounding.h"

namespace Social {

// What is done with the end of a request: true for a yes.
using Ending = Action<bool>;

// The callbacks are captured by copy, since the answer comes after the caller has returned.
static Ending Into(const Action<>& onSuccess, const Action<>& onFailed) {
  return [=](bool isSuccess) { isSuccess ? onSuccess() : onFailed(); };
}

template <class Event>
static Ending Into(const Action<>& onSuccess, const Action<>& onFailed, Event event) {
  // Mutable, because the result is written into the captured copy of the event. The event is fired
  // before the callback, so listeners are told by the time the caller goes on.
  return [=](bool isSuccess) mutable {
    event.isSuccess = isSuccess;
    EventManager::Fire(event);
    isSuccess ? onSuccess() : onFailed();
  };
}

// For what the player waits for; see SendOptions.
static constexpr bool kShowIndicator = true;

// For requests whose answer has nothing to store. The keepers below return false instead when the
// answer lacks its data.
static constexpr auto kNothing = [](const auto&) { return true; };

// Into a list of ours, and the teams' names and emblems where others look for them.
static auto KeepTeams(std::vector<TeamData>* list) {
  return [=](const APITeamListResult& reply) {
    // An answer without a list leaves the former list as it was.
    if (!reply.payload || !reply.payload->list_team) return false;
    *list = *reply.payload->list_team;
    TeamResourceManager::AddToDictTeamData(*list);
    return true;
  };
}

static auto KeepPlayers(std::vector<TopMemberData>* list) {
  return [=](const RecordReply<TopPlayerData>& reply) {
    if (!reply.payload || !reply.payload->list_player) return false;
    *list = *reply.payload->list_player;
    return true;
  };
}

// None if the answer has no team.
static auto KeepTeam(std::shared_ptr<TeamInfoData>* place) {
  return [=](const APITeamInfoResult& reply) {
    *place = reply.payload;
    // The place is overwritten by now, so an answer without a team has emptied it. That is how
    // myTeamData becomes null for a player who has none.
    if (!reply.payload) return false;
    const TeamData& team = reply.payload->team_info;
    TeamResourceManager::ForceUpdateTeamData(team.team_id, team);
    return true;
  };
}

void APITeamManager::SearchTeam(const std::string& name, Action<> onSuccess, Action<> onFailed) {
  Ask(APISearchTeam(name), "SearchTeam", Into(onSuccess, onFailed, OnSearchTeamEvent{}),
      KeepTeams(&listSearchTeamData), kShowIndicator);
}

// Whatever the server did when its answer was lost: the team that the player is in now tells.
template <class IsDone>
static void LookInstead(const Ending& ending, const IsDone& isDone) {
  // The cause is taken now, since GetMyTeam may fail with another one before this runs. If the
  // deed was not done, the failure is ended with the first cause.
  Action<> look([=, cause = Failure::lastCause] {
    if (!isDone()) return Failure::End(cause, [=] { ending(false); });
    Failure::NoteHandled();
    ending(true);
  });
  // The same check serves both callbacks: having no team is a failure for GetMyTeam, yet it is
  // just what LeaveTeam looks for.
  APITeamManager::GetMyTeam(look, look, false, kShowIndicator);
}

// While it is not known whether the player has a team, this asks first. A team found that way ends
// it as a success, and no new one is founded. The answer that there is none sets isMyTeamKnown, so
// the second call of Found gets past the test. If the answer is lost, it ends as a failure.
static void Found(const CreateTeamData& team, const Ending& ending) {
  // Who has a team already would pay for it once more.
  if (!APITeamManager::isMyTeamKnown)
    return APITeamManager::GetMyTeam(
        [=] { ending(true); }, [=] { APITeamManager::isMyTeamKnown ? Found(team, ending) : ending(false); },
        false, kShowIndicator);
  auto onReply = [=](const APIResultBase& reply) {
    bool isFounded = reply.IsSucessRequest();
    TeamFounding::End(isFounded);
    ending(isFounded);
    if (!isFounded) APITeamManager::GetMyTeam();  // an earlier one may be there
  };
  auto onLost = [=] {
    TeamFounding::End(false);
    LookInstead(ending, &TeamFounding::IsMyTeam);
  };
  // Begun before the request is sent, since both the answer and its loss call End.
  TeamFounding::Begin();
  APIHandler::Instance().Send(APICreateTeam(team), onReply,
                              {.onFailed = Failed("Create Team", onLost), .showIndicator = kShowIndicator});
}

static bool isFounding = false;  // a second tap waits for the end of the first
OF_PLAYER(isFounding);

void APITeamManager::CreateTeam(const CreateTeamData& team, Action<> onSuccess, Action<> onFailed) {
  // Tests and sets the flag in one step; the ignored tap gets neither callback. The flag is
  // cleared before the caller is told, so that a callback may start again.
  if (std::exchange(isFounding, true)) return;
  Found(team, [tell = Into(onSuccess, onFailed, OnCreateTeamEvent{})](bool isFounded) {
    isFounding = false;
    tell(isFounded);
  });
}

void APITeamManager::JoinTeam(int teamId, TeamType type, Action<> onSuccess, Action<> onFailed) {
  auto isIn = [=] { return myTeamData && myTeamData->team_info.team_id == teamId; };
  // The team that is left by joining another: 7 when a member of team 7 joins team 9, but 0 when
  // the player has no team or asks for 7 again. Taken now, because myTeamData may have changed
  // when the answer comes.
  int left = myTeamData && !isIn() ? myTeamData->team_info.team_id : 0;
  Ending ending = [=, tell = Into(onSuccess, onFailed, OnJoinTeamEvent{false, type})](bool isSuccess) {
    // The old team is left through the join request, without a call of LeaveTeam, so its event is
    // fired here, ahead of the one for joining.
    if (isSuccess && left) EventManager::Fire(OnLeaveTeamEvent{true});
    tell(isSuccess);
  };
  auto onLost = [=] {
    // For a private team the player's own team is not taken as proof, and a lost answer counts as
    // a failure.
    if (type == TeamType::Private) return ending(false);
    LookInstead(ending, isIn);
  };
  auto onReply = [=](const APIResultBase& reply) {
    if (reply.IsSucessRequest()) return ending(true);
    // These two refusals are clear and bring a notice each, after the ending. Any other refusal
    // from a private team ends as a failure too and then loads the player's team again.
    bool needsLevels = reply.error_code == RESPONSE_ERROR_CODE::TEAM_JOIN_LEVEL_REQUIRE,
         isFull = reply.error_code == RESPONSE_ERROR_CODE::TEAM_JOIN_EXCEED_LIMIT;
    // Most likely the player is in one already: in this one, if an earlier answer was lost.
    if (!needsLevels && !isFull && type != TeamType::Private) return LookInstead(ending, isIn);
    ending(false);
    if (needsLevels)
      SocialManager::ShowErrorNotice("Social/create_team_press_next_error");
    else if (isFull)
      SocialManager::ShowErrorNotice("Social/join_team_error_team_full");
    else
      GetMyTeam();
  };
  APIHandler::Instance().Send(APIJoinTeam(teamId, left), onReply,
                              {.onFailed = Failed("Join Team", onLost), .showIndicator = kShowIndicator});
}

void APITeamManager::GetTeamInfo(int teamId, Action<> onSuccess, Action<> onFailed) {
  // There is one place for the team looked at, so the next answer replaces it.
  Ask(APIGetTeamInfo(teamId), "Get Team Info", Into(onSuccess, onFailed, OnGetTeamInfoEvent{}),
      KeepTeam(&teamInfoData), kShowIndicator);
}

// Ends as a failure in two different cases. An answer without a team sets isMyTeamKnown and
// empties myTeamData; a refused or lost one clears isMyTeamKnown and leaves myTeamData as it was.
// A caller that must tell them apart reads isMyTeamKnown in onFailed, as Found does.
void APITeamManager::GetMyTeam(Action<> onSuccess, Action<> onFailed, bool isChangeMember,
                               bool showIndicator) {
  Ending ending = Into(onSuccess, onFailed, OnGetMyTeamEvent{false, isChangeMember});
  auto onReply = [=](const APITeamInfoResult& reply) {
    isMyTeamKnown = reply.IsSucessRequest();
    // KeepTeam must not see a refused answer, as it would empty myTeamData if the payload is
    // missing.
    bool isSuccess = isMyTeamKnown && KeepTeam(&myTeamData)(reply);
    if (isMyTeamKnown) TeamFounding::Settle();
    ending(isSuccess);
    getMyTeamDataSuccess = isSuccess;
  };
  auto onLost = [=] {
    isMyTeamKnown = getMyTeamDataSuccess = false;
    Into({}, onFailed, OnGetMyTeamEvent{})(false);
  };
  APIHandler::Instance().Send(APIGetMyTeam(), onReply,
                              {.onFailed = Failed("GetMyTeam", onLost), .showIndicator = showIndicator});
}

void APITeamManager::LeaveTeam(int teamId, Action<> onSuccess, Action<> onFailed) {
  Ending ending = Into(onSuccess, onFailed, OnLeaveTeamEvent{});
  // The player is remembered because ResetMyTeamData empties myTeamData too: no team after a
  // change of player does not prove that this one has left.
  int player = DataLoginUtils::SyncUserId();
  auto isOut = [=] { return !myTeamData && player == DataLoginUtils::SyncUserId(); };
  // A failure leads to a look at the player's team, so that a leave whose answer was lost can
  // still end as done.
  Ask(
      APILeaveTeam(teamId), "Leave Team",
      [=](bool isSuccess) { isSuccess ? ending(true) : LookInstead(ending, isOut); }, kNothing,
      kShowIndicator);
}

void APITeamManager::EditTeam(const CreateTeamData& team, Action<> onSuccess, Action<> onFailed) {
  Ending ending = Into(onSuccess, onFailed, OnEditTeamEvent{});
  // The player may have been removed from the team while its form was open.
  if (!myTeamData) return ending(false);
  Ask(APIEditTeam(myTeamData->team_info.team_id, team), "Edit Team", ending, kNothing, kShowIndicator);
}

void APITeamManager::ChangeRole(int teamId, int memberId, TeamMemberRole role, Action<> onSuccess,
                                Action<> onFailed) {
  Ending ending = Into(onSuccess, onFailed, OnChangRoleEvent{});
  APIHandler::Instance().Send(
      APIChangeRole(teamId, memberId, role),
      [=](const APIResultBase& reply) {
        // The caller is told first, and the notice follows. It is shown for a promotion to EDITOR
        // that met the limit; other refusals get no notice here.
        ending(reply.IsSucessRequest());
        if (reply.error_code == RESPONSE_ERROR_CODE::TEAM_EDITOR_LIMIT && !reply.IsSucessRequest() &&
            role == TeamMemberRole::EDITOR)
          SocialManager::ShowErrorNotice("Social/error_exceed_limit_deputy", 2);
      },
      {.onFailed = Failed("Change Role", [=] { ending(false); }), .showIndicator = kShowIndicator});
}

void APITeamManager::GetListMemberRequest(int teamId, Action<> onSuccess, Action<> onFailed,
                                          bool showIndicator) {
  // Unlike the endings made by Into with an event, this one fires its event on success alone.
  Ending ending = [=](bool isSuccess) {
    if (isSuccess) EventManager::Fire(OnGetListMemberRequestEvent{});
    isSuccess ? onSuccess() : onFailed();
  };
  Ask(
      APIGetListMemberRequest(teamId), "GetListMemberRequest", ending,
      [](const RecordReply<MemberRequestInfo>& reply) {
        if (!reply.payload || !reply.payload->request_info) return false;
        listMemberRequest = *reply.payload->request_info;
        return true;
      },
      showIndicator);
}

// Accepting, rejecting and kicking store nothing here: listMemberRequest and myTeamData stay as
// they were until they are asked for again.
void APITeamManager::AcceptMemberRequest(int teamId, int memberId, Action<> onSuccess, Action<> onFailed) {
  Ask(APIAcceptMemberRequest(teamId, memberId), "Accept", Into(onSuccess, onFailed), kNothing,
      kShowIndicator);
}

void APITeamManager::RejectMemberRequest(int teamId, int memberId, Action<> onSuccess, Action<> onFailed) {
  Ask(APIRejectMemberRequest(teamId, memberId), "Reject", Into(onSuccess, onFailed), kNothing,
      kShowIndicator);
}

void APITeamManager::KickMember(int teamId, int memberId, Action<> onSuccess, Action<> onFailed) {
  Ask(APIKickMember(teamId, memberId), "KickMember", Into(onSuccess, onFailed), kNothing, kShowIndicator);
}

void APITeamManager::GetSuggestTeam(int level, const std::string& countryCode, Action<> onSuccess,
                                    Action<> onFailed) {
  Ending ending = Into(onSuccess, onFailed, OnGetSuggestTeamEvent{});
  // A list that is already there answers at once, event included, and level and countryCode are
  // then not looked at. For fresh teams ResetListSuggestTeam must empty it first. An empty answer
  // is not remembered, so the next call asks the server again.
  if (!listSuggestTeam.empty()) return ending(true);
  Ask(APIGetSuggestTeam(level, countryCode), "GetSuggestTeam", ending, KeepTeams(&listSuggestTeam),
      kShowIndicator);
}

void APITeamManager::GetTopTeamGlobal(const std::string& country, Action<> onSuccess, Action<> onFailed) {
  Ending ending = Into(onSuccess, onFailed, OnGetTopTeamGlobalEvent{});
  // Served from the list until a reset, like the suggested teams.
  if (!listTopTeamGlobal.empty()) return ending(true);
  Ask(APIGetTopTeam(country, TopType::global), "GetTopTeam GLOBAL", ending, KeepTeams(&listTopTeamGlobal),
      kShowIndicator);
}

void APITeamManager::GetTopTeamLocal(const std::string& country, Action<> onSuccess, Action<> onFailed) {
  Ending ending = Into(onSuccess, onFailed, OnGetTopTeamLocalEvent{});
  if (!listTopTeamLocal.empty()) return ending(true);
  Ask(APIGetTopTeam(country, TopType::country), "GetTopTeam LOCAL", ending, KeepTeams(&listTopTeamLocal),
      kShowIndicator);
}

// Players are asked for anew at each call, unlike the top teams. An answer without a list leaves
// the former one in place.
void APITeamManager::GetTopPlayerGlobal(const std::string& country, Action<> onSuccess, Action<> onFailed) {
  Ask(APIGetTopPlayer(country, TopType::global), "GetTopPlayer GLOBAL",
      Into(onSuccess, onFailed, OnGetTopPlayerGlobalEvent{}), KeepPlayers(&listTopPlayerGlobal),
      kShowIndicator);
}

void APITeamManager::GetTopPlayerLocal(const std::string& country, Action<> onSuccess, Action<> onFailed) {
  Ask(APIGetTopPlayer(country, TopType::country), "GetTopPlayer LOCAL",
      Into(onSuccess, onFailed, OnGetTopPlayerLocalEvent{}), KeepPlayers(&listTopPlayerLocal),
      kShowIndicator);
}

void APITeamManager::GetListRequestMe(Action<> onSuccess, Action<> onFailed) {
  Ask(APIGetListRequestMe(), "GetListRequestMe", Into(onSuccess, onFailed),
      [](const RecordReply<ListRequestMeData>& reply) {
        if (!reply.payload || !reply.payload->list_request) return false;
        listRequestMe = *reply.payload->list_request;
        TeamResourceManager::AddToDictTeamData(listRequestMe);
        return true;
      });
}

void APITeamManager::GetCancelRequestMe(int teamId, Action<> onSuccess, Action<> onFailed) {
  Ask(APICancelRequestMe(teamId), "GetCancelRequestMe", Into(onSuccess, onFailed), kNothing, kShowIndicator);
}

void APITeamManager::GetTeamInfoList(const std::vector<int>& teamIds, Action<> onSuccess, Action<> onFailed) {
  Ask(APIGetTeamInfoList(teamIds), "GetTeamInfoList", Into(onSuccess, onFailed), kNothing);
}

// Empties the top lists as well, which makes GetTopTeamGlobal and GetTopTeamLocal ask the server
// again.
void APITeamManager::ResetListSuggestTeam() {
  for (auto* list :
       {&listSuggestTeam, &listTopTeamGlobal, &listTopTeamLocal, &listSearchTeamData, &listRequestMe})
    list->clear();
}

void APITeamManager::ResetMyTeamData() {
  myTeamData = nullptr;
  // Not known, rather than known to have none: CreateTeam will then look for a team before it
  // founds one.
  isMyTeamKnown = getMyTeamDataSuccess = false;
  listMemberRequest.clear();
  // The quest data goes together with the team, or it would outlast the team it was loaded for.
  APITeamQuestManager::ResetDictOurTeamData();
  APITeamQuestManager::ResetDictLeagueLeaderboard();
  APITeamQuestManager::ResetListEventReward();
}
OF_PLAYER(APITeamManager::ResetMyTeamData, APITeamManager::ResetListSuggestTeam);

}  // namespace Social
