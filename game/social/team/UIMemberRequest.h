/*
 * Declares the popup of join requests and its row. A row keeps a copy of its request and hands
 * taps to the popup, which does the talking to the service.
 */
#pragma once

#include <set>

#include "engine/canvas/ListView.h"
#include "game/core/events/TeamEvents.h"
#include "game/social/PersonRow.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"
#include "game/ui/widgets/FetchPanel.h"

namespace Social {

class MyTeamModule;
class UIMemberRequest;

// A player who asks to join.
class MemberRequestItem : public PersonRow {
 public:
  Ref<Text> txtLevel;
  Ref<Button> btnAccept, btnReject;

  void OnCreate() override;
  // Must run before the buttons are used, as it sets both the request and the popup they call.
  void Init(const TeamMemberData& data, UIMemberRequest* parent, bool canHandleMember);

  FIELDS(MemberRequestItem, txtLevel, btnAccept, btnReject)

 private:
  TeamMemberData teamMemberData_;
  Ref<UIMemberRequest> controller_;
};

// Who wants to join the player's team.
class UIMemberRequest : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIMemberRequest;

  Ref<ListView> scrollView;
  Ref<Node> emptyPanel;
  Ref<FetchPanel> fetchPanel;
  // May be empty; it is checked before use when the popup hides.
  Ref<MyTeamModule> myTeamModule;
  // Read each time a row is made, so it has to be set before the list is drawn. Left at false, the
  // rows have no buttons.
  bool canHandleMember = false;

  void InitEvents() override;
  void SetHideCallBack() override;
  void AcceptMember(int teamId, int memberId);
  void RejectMember(int teamId, int memberId);

  FIELDS(UIMemberRequest, scrollView, emptyPanel, fetchPanel)

 private:
  void Fetch();
  void OnGetListMemberRequest(OnGetListMemberRequestEvent);
  void ShowList();
  Node* OnGetItemByIndex(int index);
  void OnHandled(int memberId);
  void OnFailed(int memberId);

  // Set by an accepted player or a failed answer, and read when the popup hides.
  bool isMemberChange_ = false;
  std::set<int> handling_;  // who is being answered
};

}  // namespace Social
