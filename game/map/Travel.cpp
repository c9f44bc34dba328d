/*
 * Takes the player to another restaurant through the map, or offers a download if it is not on the
 * device. A visit also keeps in home the place he set out from and hands ComeBack to Foreground.
 * ComeBack takes that value with EndVisit, which resets it to 0, and travels there.
 */
#include "game/map/Travel.h"

#include <utility>

#include "game/data/OfPlayer.h"
#include "game/data/Whereabouts.h"
#include "game/map/MapController.h"
#include "game/map/NaviController.h"
#include "game/map/RestaurantUtils.h"
#include "game/progression/decoration/DecorateManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/MessageBoxData.h"
#include "game/ui/popups/Foreground.h"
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
  // Without a map controller there is no journey to make, so arrive runs at once.
  if (restId == GamePlay::Whereabouts::currentRes || !MapController::Instance()) return arrive();
  if (!Decorate::DecorateManager::IsOnDevice(restId)) return onMissing ? onMissing() : OfferDownload(restId);
  UIUtils::ShowLoadIndicator(5, {}, kIndicator);
  MapController::Instance()->OnChooseRestaurant(restId, 1, [arrive] {
    UIUtils::HideLoadIndicator(kIndicator);
    arrive();
  });
}

// The next run of the game opens the newest restaurant, so this isn't saved.
static int home = 0;
OF_PLAYER(home);

void Travel::BeginVisit() {
  if (home == 0) home = GamePlay::Whereabouts::currentRes;
}
int Travel::EndVisit() { return std::exchange(home, 0); }

static void ComeBack() {
  if (int back = Travel::EndVisit()) Travel::To(back, {});
}

void Travel::Visit(int restId, const Action<>& arrive, const Action<>& onMissing) {
  // During a visit the first starting place is kept: from 2 to 5 and then on to 7 still leads back
  // to 2.
  int from = home ? home : GamePlay::Whereabouts::currentRes;
  To(restId, arrive, onMissing);
  // If the journey has not got there, as when a download is offered instead, there is nothing to
  // come back from.
  if (restId == from || restId != GamePlay::Whereabouts::currentRes) return;
  home = from;
  Foreground::WhenFree(&ComeBack);
}
