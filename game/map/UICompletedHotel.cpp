/*
 * Tells the player that the next restaurant is open and leads him to the list of restaurants. Init
 * fills in the name and may start a lesson; the button then either goes back from the decoration
 * screen or queues the list on the map and closes the popup.
 */
#include "game/map/UICompletedHotel.h"

#include "game/core/text/I18nExtension.h"
#include "game/map/MapController.h"
#include "game/map/RestaurantUtils.h"
#include "game/map/TutorialMapManager.h"
#include "game/map/UIComingSoon.h"
#include "game/progression/decoration/DecorateManager.h"
#include "game/progression/decoration/UIDecorateController.h"
#include "game/ui/popups/PopupManager.h"

COMPONENT(UICompletedHotel);
COMPONENT(UIComingSoon);

void UICompletedHotel::InitEvents() { btnLetGo->AddListener({this, &UICompletedHotel::OnClickBtnLetGo}); }

void UICompletedHotel::Init(int nextHotelId) {
  I18nExtension::SetTextI18n(txtContent.Get(), "completed_rest_content",
                             {{"REST_NAME", RestaurantUtils::GetRestaurantNameI18n(nextHotelId)}});
  // Starts after the text is set, and not at all once that lesson is done.
  TutorialMapManager::Instance().CheckCustomTut("mcomplete_hotel2");
}

// The list of restaurants comes next, before whatever else waits on the map.
void UICompletedHotel::OnClickBtnLetGo() {
  // Set before the paths part, so it holds for both.
  Decorate::DecorateManager::cacheOpenNavi = true;
  if (UIDecorateController* decoration = UIDecorateController::Instance()) {
    PopupManager::Instance().CloseAllPopups();
    // All popups, this one included, are closed already, so the close at the end is skipped.
    return decoration->OnClickBtnBack();
  }
  if (MapController* map = MapController::Instance()) {
    // An entry that is already waiting is taken out first, so that the list is not queued twice.
    map->RemovePopupDataWithId(AutoPopup::Navigation);
    map->AddAutoPopup(Decorate::DecorateManager::CanAutoPopupNavigation(), AutoPopup::Navigation);
    map->SortPopupData();
  }
  OnClickBtnClose();
}
