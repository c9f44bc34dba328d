/*
 * Sells more time for the active photo and lets the bought goods fly to the album button. The time
 * is granted by the handler registered under kCode, while ShowBought deals with the display alone.
 * The saved TimeBundlePurchased flag is cleared on showing and read on closing, where it decides
 * whether the photo screen below may stay.
 */
#include "game/events/stages/photos/UITimeBundle.h"

#include "engine/device/StoreService.h"
#include "game/core/device/AudioConstant.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/DataManager.h"
#include "game/data/DataPhotoAlbum.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TablePhotoPuzzle.h"
#include "game/events/stages/photos/PhotoAlbumManager.h"
#include "game/events/stages/photos/UIPhotoPuzzle.h"
#include "game/monetisation/store/IAPManager.h"
#include "game/monetisation/store/Purchase.h"
#include "game/ui/popups/Foreground.h"
#include "game/ui/resources/AudioManager.h"

namespace EventPhotoPuzzle {

COMPONENT(UITimeBundle);

static DataPhotoAlbum& Saved() { return DataManager::Get().photo; }

// Joins the purchase to its handler: OnClickBtnBuy and PURCHASED must use the same code, or the
// payment would not lead to the time.
static constexpr const char* kCode = "PUZZLE_BUY_TIME_BUNDLE_IAP";

PURCHASED(kCode, [](const PurchaseData&) { PhotoAlbum::PhotoAlbumManager::AddPaidTime(); });

void UITimeBundle::InitEvents() {
  btnBuy->AddListener({this, &UITimeBundle::OnClickBtnBuy});
  // The store may report its prices after the popup has opened, so the text is set again with its
  // events.
  IAPManager::onIAPEvent.Add({this, &UITimeBundle::UpdatePrice});
}

void UITimeBundle::OnShow() {
  UIPopup::OnShow();
  // Seconds become whole days: 172800 gives "+2", and part of a day is dropped.
  std::string days = "+" + std::to_string(TablePhotoPuzzle::Get().timeBundleExtended / 86400);
  I18nExtension::SetTextI18n(txtTime.Get(), "PhotoPuzzle/time_added", {{"TIME_ADDED", days}});
  if (loyaltyTag) loyaltyTag->SetData(TablePhotoPuzzle::Get().productId);
  UpdatePrice();
  // Clears the mark of an earlier purchase; otherwise closing without buying would leave the photo
  // screen open.
  Saved().SetTimeBundlePurchased(0);
}

void UITimeBundle::UpdatePrice() {
  txtPrice->SetText(IAPManager::Instance().GetIAPData(TablePhotoPuzzle::Get().productId).price);
}

void UITimeBundle::OnClickBtnBuy() {
  // Taken once and copied into the callbacks' data, so a late failure is reported for the photo
  // the purchase began with.
  int photoId = Saved().ActivePhotoId();
  Purchase({.productId = TablePhotoPuzzle::Get().productId,
            .price = TablePhotoPuzzle::Get().price,
            .code = kCode,
            .name = std::string(kCode) + "_" + std::to_string(photoId),
            .id = photoId},
           {.onSucess = {this, &UITimeBundle::ShowBought},
            .onFail = {this, [this, photoId](PurchaseFailure reason) {
                         GameAnalytics::TrackEvent("PUZZLE_BUY_TIME_BUNDLE_FAILED",
                                                   {{"detail", TablePhotoPuzzle::Get().price},
                                                    {"des", NameOf(reason)},
                                                    {"photoId", photoId}});
                       }}});
}

// Both goods fly to the album below.
void UITimeBundle::ShowBought() {
  UIPhotoPuzzle* puzzle = UIPhotoPuzzle::Instance();
  if (!puzzle) return OnClickBtnClose();
  // The popup must stay open while the goods fly, so its panel is hidden and its shade made clear
  // instead.
  panel->SetActive(false);
  Foreground::ShowFront();
  if (Graphic* shade = btnOutSideLook->GetComponent<Graphic>()) shade->SetAlpha(0);
  AudioManager::Instance().PlayAudio(AudioConstant::Open_Small_Gift);
  auto fly = [&](MoveLine& good, Action<> then) {
    good.node().SetActive(true);
    Tween::Scale(&good.node(), 0.25f, 0.8f);
    // The landing comes after ShowBought has returned, so the callback copies the node and the
    // next action and keeps nothing of this function by reference.
    good.SetUpMove(puzzle->GetBtnAlbumPosition(), {this, [landed = Ref<Node>(&good.node()), then] {
                                                     landed->SetActive(false);
                                                     then();
                                                   }});
  };
  fly(*flyTime, {});
  // Just one of the two flights closes the popup, so that closing runs once.
  fly(*flyClover, {this, &UITimeBundle::OnClickBtnClose});
}

void UITimeBundle::OnClickBtnClose() {
  UIPopup::OnClickBtnClose();
  // After a purchase the photo goes on. Without one its time is over, and the screen below closes
  // along with the offer.
  if (Saved().TimeBundlePurchased() == 1) return;
  if (UIPhotoPuzzle* puzzle = UIPhotoPuzzle::Instance()) puzzle->ClosePopup();
}

}  // namespace EventPhotoPuzzle
