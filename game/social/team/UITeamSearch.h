/*
 * Declares the search popup, whose panels and button pairs are each switched so that one of them
 * shows at a time.
 */
#pragma once

#include "engine/canvas/ListView.h"
#include "game/core/events/TeamEvents.h"
#include "game/social/team/TeamTextField.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

namespace Social::TeamSearch {

// Finds teams by their names.
class UITeamSearch : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UITeamSearch;

  // Together with the results list these take turns: the first before any search, the second after
  // one that found nothing.
  Ref<Node> searchDesc, searchNoResults;
  Ref<ListView> scrollSearchResults;
  // The second stands in while the name isn't valid, and tells why when tapped.
  Ref<Button> btnSearch, btnSearchDis;
  Ref<TeamTextField> inputField;

  void InitEvents() override;

  FIELDS(UITeamSearch, searchDesc, searchNoResults, scrollSearchResults, btnSearch, btnSearchDis, inputField)

 private:
  // Takes one of the three panels and hides the other two.
  void Show(const Ref<Node>& panel);
  void OnChecked();
  void OnClickBtnSearch();
  void OnClickBtnSearchDis();
  void OnFound(OnSearchTeamEvent event);
  void OnLeft(OnLeaveTeamEvent event);
  void OnJoined(OnJoinTeamEvent event);
};

}  // namespace Social::TeamSearch
