/*
 * Searches teams by name and shows one of three panels: the hint at first, then the results or the
 * word that there are none. The field's checks switch the search button, a click or the enter key
 * sends the text, and the found event fills the list from APITeamManager::listSearchTeamData.
 * Joining or leaving a team closes the popup.
 */
#include "game/social/team/UITeamSearch.h"

#include "game/core/EventManager.h"
#include "game/social/APITeamManager.h"
#include "game/social/team/TeamItem.h"

namespace Social::TeamSearch {

COMPONENT(UITeamSearch);

void UITeamSearch::InitEvents() {
  btnSearch->AddListener({this, &UITeamSearch::OnClickBtnSearch});
  btnSearchDis->AddListener({this, &UITeamSearch::OnClickBtnSearchDis});
  inputField->onChecked.Add({this, &UITeamSearch::OnChecked});
  // Submitting from the keyboard does what the visible button would do, so a name that isn't valid
  // gets the hint instead of a search.
  inputField->field().onSubmit.Add({this, [this](const std::string&) {
                                      inputField->IsValidName() ? OnClickBtnSearch() : OnClickBtnSearchDis();
                                    }});
  EventManager::Subscribe(this, &UITeamSearch::OnFound);
  EventManager::Subscribe(this, &UITeamSearch::OnLeft);
  EventManager::Subscribe(this, &UITeamSearch::OnJoined);
  Show(searchDesc);
  // The check runs once by hand, as the field hasn't reported anything yet and both buttons must
  // start out right.
  OnChecked();
}

void UITeamSearch::Show(const Ref<Node>& panel) {
  // The list's node is wrapped, so that the three can be compared with the panel as the same type.
  for (const Ref<Node>& each : {Ref<Node>(&scrollSearchResults->node()), searchDesc, searchNoResults})
    each->SetActive(each == panel);
}

void UITeamSearch::OnChecked() {
  bool isValid = inputField->IsValidName();
  btnSearch->node().SetActive(isValid);
  btnSearchDis->node().SetActive(!isValid);
}

// Doesn't check the name itself: it relies on the button being hidden, or on the test at submit.
void UITeamSearch::OnClickBtnSearch() { APITeamManager::SearchTeam(inputField->text()); }

void UITeamSearch::OnClickBtnSearchDis() {
  inputField->TellWhatIsMissing("Social/create_team_no_input_team_name_search",
                                "Social/create_team_min_length_team_name_search");
}

void UITeamSearch::OnFound(OnSearchTeamEvent event) {
  // A failed search leaves the panel as it was, with any earlier results.
  if (!event.isSuccess) return;
  const auto& teams = APITeamManager::listSearchTeamData;
  if (teams.empty()) return Show(searchNoResults);
  Show(&scrollSearchResults->node());
  scrollSearchResults->Fill("team_item", teams, &TeamItem::Init);
  // The list may still be scrolled down from the search before.
  scrollSearchResults->MoveToIndex(0);
}

void UITeamSearch::OnLeft(OnLeaveTeamEvent event) {
  if (event.isSuccess) OnClickBtnClose();
}

void UITeamSearch::OnJoined(OnJoinTeamEvent event) {
  if (event.isSuccess) OnClickBtnClose();
}

}  // namespace Social::TeamSearch
