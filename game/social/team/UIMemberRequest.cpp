/*
 * Lists the players who ask to join and sends the answers to the team service. Opening fetches the
 * list, and the event that follows draws the rows from APITeamManager::listMemberRequest. An
 * answer goes from a row to the popup and on to the service; its callback then either strikes the
 * player from that shared list or asks for the list anew. Hiding the popup reports whether the
 * members may have changed.
 */
#include "game/social/team/UIMemberRequest.h"

#include "game/core/EventManager.h"
#include "game/core/text/I18nExtension.h"
#include "game/social/APITeamManager.h"
#include "game/social/SocialManager.h"
#include "game/social/UserResourceManager.h"
#include "game/social/team/MyTeamModule.h"

namespace Social {

COMPONENT(MemberRequestItem);
COMPONENT(UIMemberRequest);

void MemberRequestItem::OnCreate() {
  PersonRow::OnCreate();
  // Both lambdas read teamMemberData_ when tapped, not when added. So the listeners are set once
  // here, and still answer for whomever Init has put into the row last.
  btnAccept->AddListener(
      {this, [this] { controller_->AcceptMember(teamMemberData_.team_id, teamMemberData_.player_id); }});
  btnReject->AddListener(
      {this, [this] { controller_->RejectMember(teamMemberData_.team_id, teamMemberData_.player_id); }});
}

void MemberRequestItem::Init(const TeamMemberData& data, UIMemberRequest* parent, bool canHandleMember) {
  teamMemberData_ = data;
  controller_ = parent;
  ShowPlayer(data.player_id);
  // Who may not answer still sees the requests, but without the buttons.
  btnAccept->node().SetActive(canHandleMember);
  btnReject->node().SetActive(canHandleMember);
  I18nExtension::SetTextI18n(txtLevel.Get(), "Social/txt_level", {{"VALUE", std::to_string(data.level)}});
}

// --- the list is the team service's own, so that the red dots elsewhere know what was answered here

void UIMemberRequest::InitEvents() {
  // Until the list has come, nobody knows whether it is empty.
  emptyPanel->SetActive(false);
  EventManager::Subscribe(this, &UIMemberRequest::OnGetListMemberRequest);
  Fetch();
}

void UIMemberRequest::Fetch() {
  const auto& mine = APITeamManager::myTeamData;
  if (!mine) return emptyPanel->SetActive(true);  // removed from the team meanwhile
  // The panel gets Fetch itself to try again, so the team is looked up afresh and a player removed
  // in the meantime ends at the empty panel.
  Action<> onFailed{this, [this] { fetchPanel->Show({this, &UIMemberRequest::Fetch}); }};
  APITeamManager::GetListMemberRequest(mine->team_info.team_id, {}, onFailed, true);
}

void UIMemberRequest::OnGetListMemberRequest(OnGetListMemberRequestEvent) {
  fetchPanel->Hide();
  std::vector<int> ids;
  for (const TeamMemberData& request : APITeamManager::listMemberRequest) ids.push_back(request.player_id);
  // The ids go out in one call, and the rows are drawn without waiting for its reply.
  UserResourceManager::FetchListMemberIds(ids);
  ShowList();
}

void UIMemberRequest::ShowList() {
  auto count = static_cast<int>(APITeamManager::listMemberRequest.size());
  // One of the two shows: the panel at 0 requests, the list from 1 on.
  emptyPanel->SetActive(count == 0);
  scrollView->node().SetActive(count > 0);
  scrollView->Init(count, this, &UIMemberRequest::OnGetItemByIndex);
}

Node* UIMemberRequest::OnGetItemByIndex(int index) {
  const auto& requests = APITeamManager::listMemberRequest;
  // The shared list may have shrunk since the view was told its count: with 2 requests left, index
  // 2 gets no row instead of reading past the end.
  if (index >= static_cast<int>(requests.size())) return nullptr;
  auto* row = scrollView->NewRow<MemberRequestItem>("member_request");
  row->Init(requests[static_cast<size_t>(index)], this, canHandleMember);
  return &row->node();
}

void UIMemberRequest::AcceptMember(int teamId, int memberId) {
  // The insert fails for a player who is already being answered, so a second tap, or a reject
  // right after an accept, sends nothing. OnHandled or OnFailed takes the id out again.
  if (!handling_.insert(memberId).second) return;
  APITeamManager::AcceptMemberRequest(teamId, memberId,
                                      {this,
                                       [=, this] {
                                         // A reject leaves the team as it was, so it doesn't set
                                         // this.
                                         isMemberChange_ = true;
                                         OnHandled(memberId);
                                       }},
                                      {this, [=, this] { OnFailed(memberId); }});
}

void UIMemberRequest::RejectMember(int teamId, int memberId) {
  if (!handling_.insert(memberId).second) return;
  APITeamManager::RejectMemberRequest(teamId, memberId, {this, [=, this] { OnHandled(memberId); }},
                                      {this, [=, this] { OnFailed(memberId); }});
}

void UIMemberRequest::OnHandled(int memberId) {
  handling_.erase(memberId);
  // An id that the list no longer has removes nothing, so this also holds if the list was fetched
  // anew while the answer was on its way.
  std::erase_if(APITeamManager::listMemberRequest,
                [=](const TeamMemberData& request) { return request.player_id == memberId; });
  ShowList();
}

// Only the answer may have been lost, or another leader was quicker: the list tells who still waits.
void UIMemberRequest::OnFailed(int memberId) {
  handling_.erase(memberId);
  SocialManager::ShowRefusal("Social/member_request_error");
  // The accept may have worked although its reply was lost, so the change is reported here too.
  isMemberChange_ = true;
  if (const auto& mine = APITeamManager::myTeamData)
    APITeamManager::GetListMemberRequest(mine->team_info.team_id);
}

void UIMemberRequest::SetHideCallBack() {
  if (myTeamModule) myTeamModule->CheckMemberRequestNoti();
  // Told once on hiding, however many players were accepted.
  if (isMemberChange_) SocialManager::FireEventOnTeamMemberChanged(true);
  UIPopup::SetHideCallBack();
}

}  // namespace Social
