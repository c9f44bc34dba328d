#include "game/map/Travel.h"

#include "game/data/Whereabouts.h"
#include "game/map/MapController.h"
#include "game/map/NaviController.h"
#include "game/map/RestaurantUtils.h"
#include "game/progression/decoration/DecorateManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/MessageBoxData.h"
#include "game/ui/popups/Popups.h"

static constexpr const char* kIndicator = "travel";

static void OfferDownload(int restId) {
  MessageBoxData box;
  box.title = "notice";
  box.message = "Endless/need_download";
  box.msgI18n_params = {{"REST_NAME", RestaurantUtils::GetRestaurantNameI18n(restId)}};
  box.yesText = "OK";
  box.chooseYes = [restId] {
    Popups::Open<NaviController>([=](auto& list) { list.ScrollAndDownload(restId); });
  };
  UIUtils::ShowMsgBox(box);
}

void Travel::To(int restId, const Action<>& arrive, const Action<>& onMissing) {
  if (restId == GamePlay::Whereabouts::currentRes || !MapController::Instance()) return arrive();
  if (!Decorate::DecorateManager::IsOnDevice(restId)) return onMissing ? onMissing() : OfferDownload(restId);
  UIUtils::ShowLoadIndicator(5, {}, kIndicator);
  MapController::Instance()->OnChooseRestaurant(restId, 1, [arrive] {
    UIUtils::HideLoadIndicator(kIndicator);
    arrive();
  });
}
