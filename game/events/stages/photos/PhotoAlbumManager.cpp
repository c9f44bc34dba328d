/*
 * Runs the photo puzzles one after another, each for a limited time, and sells more time for them.
 * Begin makes a photo the active one and starts its time. Once that has run out, the player is
 * first offered a time bundle; when a pause has passed as well, the next unlocked photo begins.
 * These steps are tied together by saved data: the active photo's id, its end, and a note that
 * more time was offered. Paid time is noted separately, so it can wait for a photo that can use
 * it.
 */
#include "game/events/stages/photos/PhotoAlbumManager.h"

#include <algorithm>

#include "engine/time/DateTime.h"
#include "game/core/EventManager.h"
#include "game/core/events/OceanEvents.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/DataPhotoAlbum.h"
#include "game/data/DataTutorial.h"
#include "game/data/GameUtils.h"
#include "game/data/Whereabouts.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TablePhotoPuzzle.h"
#include "game/events/stages/photos/PhotoAlbumController.h"
#include "game/events/stages/photos/PhotoPuzzleManager.h"
#include "game/events/stages/photos/UIPhotoPuzzle.h"
#include "game/events/stages/photos/UITimeBundle.h"
#include "game/map/AutoPopup.h"
#include "game/map/MapButton.h"
#include "game/map/MenuMapController.h"
#include "game/map/TutorialMapManager.h"
#include "game/monetisation/offers/OfferPopup.h"
#include "game/monetisation/store/IAPManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/MessageBoxData.h"
#include "game/ui/popups/Popups.h"

namespace PhotoAlbum {

using EventPhotoPuzzle::PhotoModel;
using EventPhotoPuzzle::PhotoPuzzleManager;
using EventPhotoPuzzle::UIPhotoPuzzle;
using EventPhotoPuzzle::UITimeBundle;

static DataPhotoAlbum& Saved() { return DataManager::Get().photo; }
// Gives a copy, so what is saved afterwards does not show in it. An active id of 0 means that no
// photo has begun, which callers test for themselves.
static PhotoData Active() { return Saved().GetPhotoDataById(Saved().ActivePhotoId()); }

MAP_ARRIVAL(AutoPopup::NextPhotoEvent, PhotoAlbumManager::CanAutoShowNextPhotoEvent);
MAP_ARRIVAL(AutoPopup::PhotoTimeBundle, PhotoAlbumManager::CanAutoShowTimeBundle);

bool PhotoAlbumManager::IsFeatureUnlocked() {
  return GameUtils::IsFeatureUnlocked(TablePhotoPuzzle::Get().featureUnlock);
}
bool PhotoAlbumManager::IsDropdownUnlocked() {
  return GameUtils::IsFeatureUnlocked(TablePhotoPuzzle::Get().dropdownUnlock);
}
int PhotoAlbumManager::GetGemNeededToActivatePhoto() { return TablePhotoPuzzle::Get().gemToActivate; }

// --- time, by a clock that the player can't set

int PhotoAlbumManager::GetRemainingTime(const PhotoData& data) {
  // Positive while the photo runs. An end that can't be read gives -1 and so counts as run out.
  auto end = DateTime::Parse(data.pat);
  return end ? end->SecondsSince(DateTime::TrustedNow()) : -1;
}
int PhotoAlbumManager::GetRemainingTime() { return GetRemainingTime(Active()); }

bool PhotoAlbumManager::CanShowNextEvent(const PhotoData& data) {
  DateTime end = DateTime::Parse(data.pat).value_or(DateTime());
  // The pause must be exceeded: with a timeBetween of 3600, 3600 seconds after the end are too few
  // and 3601 are enough.
  return DateTime::TrustedNow().SecondsSince(end) > TablePhotoPuzzle::Get().timeBetween;
}
bool PhotoAlbumManager::IsPhotoRevealed(const PhotoData& data) {
  return data.rpc == TablePhotoPuzzle::Get().defaultPieces;
}

int PhotoAlbumManager::GetActivePhotoPage() {
  int active = Saved().ActivePhotoId();
  // The owner's page is shown until the album has been closed once, and again when the photo's
  // time is over.
  if (Saved().FirstTimeOpenAlbum() == 0 || GetRemainingTime() < 0) return 0;
  // Two photos share a spread and the odd one names it: photos 3 and 4 both give 3.
  return active % 2 == 1 ? active : active - 1;
}

// --- one photo after another

static constexpr const char* kOwedTime = "photo_time_owed";

// Pays out a bundle that was bought, if there is a photo to take it. With no active photo, or one
// that is fully revealed, the debt stays saved and Begin tries again with the next photo.
static void UseOwedTime() {
  DataCommon& common = DataManager::Get().common;
  PhotoData active = Active();
  if (common.GetInt(kOwedTime, 0) == 0 || Saved().ActivePhotoId() == 0 ||
      PhotoAlbumManager::IsPhotoRevealed(active))
    return;
  common.SetInt(kOwedTime, 0);
  Saved().SetTimeBundlePurchased(1);
  Saved().SetDoubleClover(1);
  // A photo that runs keeps what it has left.
  int left = std::max(0, PhotoAlbumManager::GetRemainingTime(active));
  Saved().AddPhotoTime(active.id, TablePhotoPuzzle::Get().timeBundleExtended + left);
  // Taking the note back lets the bundle be offered again when this time has run out too.
  Saved().SetLastTimeShow(active.id, 0);
  EventManager::Fire(EventPhotoPuzzle::TimeExtended{});
}

void PhotoAlbumManager::AddPaidTime() {
  // Saved before it is used, so a purchase that no photo can take now is not lost.
  DataManager::Get().common.SetInt(kOwedTime, 1);
  UseOwedTime();
}

static void Begin(int photoId, int seconds) {
  // Must come first, as UseOwedTime looks up the active photo and would otherwise give the time to
  // the one before.
  Saved().SetActivePhotoId(photoId);
  Saved().SetActivePhoto(photoId, 1);
  Saved().AddPhotoTime(photoId, seconds);
  // Both marks of the last photo's bundle are cleared before UseOwedTime, which sets them again if
  // a bundle is owed. The other way round a paid bundle would lose them.
  Saved().SetTimeBundlePurchased(0);
  Saved().SetDoubleClover(0);
  UseOwedTime();
}

void PhotoAlbumManager::SetFirstPhotoData(int photoId) { Begin(photoId, TablePhotoPuzzle::Get().eventTime); }

void PhotoAlbumManager::OnClickTutorial() {
  // The lesson may be seen again on another device, where a photo runs already.
  if (Saved().ActivePhotoId() == 0 && !TablePhotoPuzzle::Get().configs.empty())
    SetFirstPhotoData(TablePhotoPuzzle::Get().configs[0].photoId);
  Popups::Open<PhotoAlbumController>(&MapButton::RefreshAll);
}

Action<> PhotoAlbumManager::CanAutoShowNextPhotoEvent() {
  PhotoData active = Active();
  if (Saved().ActivePhotoId() == 0 || GetRemainingTime(active) >= 1) return {};
  // More time is only offered where it can be bought.
  bool wasOffered = active.lts == 1 || !IAPManager::Instance().IsInitialized();
  // Both are needed: the player had the chance to extend, and the pause is over. Without a store
  // the offer counts as made, or the album would stop at this photo.
  if (!wasOffered || !CanShowNextEvent(active)) return {};
  const auto& photos = TablePhotoPuzzle::Get().configs;
  // The table's order decides: the first photo that was not begun, is not announced as coming soon
  // and is unlocked. If there is none, the old photo stays active.
  auto next = std::ranges::find_if(photos, [](const PhotoModel& photo) {
    return Saved().GetPhotoDataById(photo.photoId).ipa != 1 && photo.comingSoon != 1 &&
           GameUtils::IsFeatureUnlocked(photo.unlockData);
  });
  if (next == photos.end()) return {};
  return [photoId = next->photoId] {
    // Begun when the popup gets its turn and not in the check, so waiting behind other popups
    // costs the player no time.
    Begin(photoId, TablePhotoPuzzle::Get().eventTime);
    Popups::Open<UIPhotoPuzzle>();
    MapButton::RefreshAll();
  };
}

Action<> PhotoAlbumManager::CanAutoShowTimeBundle() {
  PhotoData active = Active();
  if (Saved().ActivePhotoId() == 0 || GetRemainingTime(active) > 0 || active.lts != 0) return {};
  if (IsPhotoRevealed(active)) {
    // A finished photo needs no more time. It is noted as offered all the same, since
    // CanAutoShowNextPhotoEvent waits for that.
    Saved().SetLastTimeShow(active.id, 1);
    return {};
  }
  // Where clovers are left for a piece, the screen offers more time once they are spent.
  bool canReveal = PhotoPuzzleManager::CanReveal(active.id);
  // The store is needed just where the bundle opens at once. The note is written inside the
  // action, so an offer that was not shown remains due.
  return OneOfAVisit(
      [=, photoId = active.id] {
        Popups::Open<UIPhotoPuzzle>();
        if (!canReveal) Popups::Open<UITimeBundle>();
        Saved().SetLastTimeShow(photoId, 1);
      },
      canReveal ? NeedsStore::No : NeedsStore::Yes);
}

Action<> PhotoAlbumManager::CanAutoShowPhotoAlbumTutorial(Action<> nextAction) {
  return [nextAction] {
    bool isDue = DataManager::Get().tutorial.GetInt(PHOTO_ALBUM_TUTORIAL_KEY) != 1 && IsFeatureUnlocked();
    // If the lesson is not due or can't start, the next action runs right here, or the chain would
    // end. Otherwise it has been handed to CheckCustomTut along with the key.
    if (!isDue || !TutorialMapManager::Instance().CheckCustomTut(PHOTO_ALBUM_TUTORIAL_KEY, nextAction))
      return nextAction();
    if (MenuMapController* menu = MenuMapController::Instance()) menu->OnClickBtnMenu(true);
  };
}

// --- more time for gems

bool PhotoAlbumManager::TellIfRunning() {
  // True means that time is left and the player was told so; a photo that has run out gives false,
  // without a message.
  if (GetRemainingTime() <= 0) return false;
  MessageBoxData box;
  box.title = "PhotoAlbum/popup_extend_by_gem_title";
  box.message = "PhotoAlbum/popup_extend_by_gem_content";
  box.yesText = "btn_ok";
  UIUtils::ShowMsgBox(box);
  return true;
}

// Buys time with gems and makes the photo active again; false means that nothing was changed. The
// event above the price check also counts attempts that fail for lack of gems.
bool PhotoAlbumManager::Reactivate(int photoId) {
  GameAnalytics::TrackEvent("ALBUM_EXTEND_TIME_BY_GEM", {{"photoId", photoId}});
  int price = GetGemNeededToActivatePhoto();
  if (CurrencyManager::GetGem() < price) {
    // Asks for what is missing: at a price of 50 with 30 gems, that is 20.
    UIUtils::OpenSmallIAP(price - CurrencyManager::GetGem());
    return false;
  }
  CurrencyManager::CostGem(price, {{"change_type", "ALBUM_EXTEND_TIME_BY_GEM"},
                                   {"location", GameAnalytics::GetTrackingLocation()},
                                   {"restaurant", GamePlay::Whereabouts::currentRes},
                                   {"level_format", GameAnalytics::GetLevelFormat()}});
  Saved().AddPhotoTime(photoId, TablePhotoPuzzle::Get().timeGemExtended);
  Saved().SetActivePhotoId(photoId);
  // As with a bundle, the offer may be made again after this time. The double clover is taken
  // away, since gems buy time alone.
  Saved().SetLastTimeShow(photoId, 0);
  Saved().SetDoubleClover(0);
  return true;
}

void PhotoAlbumManager::ShowNoInternetPopup() {
  MessageBoxData box;
  box.title = "no_internet_title";
  box.message = "PhotoPuzzle/download_photo_notice_content";
  box.yesText = "btn_ok";
  UIUtils::ShowMsgBox(box);
}

void PhotoAlbumManager::OnPopupClosed() {
  // Reading the flag also clears it, so closing again does not fire the event until the flag has
  // been set anew.
  if (std::exchange(canShowNotiIcon, false)) EventManager::Fire(EventPhotoPuzzle::PhotoAlbumPopupClosed{});
}
void PhotoAlbumManager::SetKeyFirstTimeOpenPopup() {
  if (Saved().FirstTimeOpenAlbum() == 0) Saved().SetFirstTimeOpenAlbum(1);
}

}  // namespace PhotoAlbum
