/*
 * Fills an album page from the photo's table row and its saved data, keeps the time display
 * current and sells more time for gems. Init picks the state and hands an open photo to ShowTime,
 * which chooses between the countdown, the gem offer and neither. More time can be bought on the
 * page or in the popup; the popup reports by TimeExtendedByGem, and both ways lead to Init and
 * then TimeExtended. The owner's page shows name and avatar and draws itself again on login and
 * profile events.
 */
#include "game/events/stages/photos/PhotoPage.h"

#include "game/core/EventManager.h"
#include "game/data/DataLoginUtils.h"
#include "game/data/DataManager.h"
#include "game/data/DataPhotoAlbum.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TablePhotoPuzzle.h"
#include "game/events/stages/photos/PhotoAlbumController.h"
#include "game/events/stages/photos/PhotoAlbumManager.h"
#include "game/events/stages/photos/PhotoPuzzleManager.h"
#include "game/events/stages/photos/UIPhotoPuzzle.h"
#include "game/social/UserResourceManager.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/popups/UIConstants.h"

namespace PhotoAlbum {

COMPONENT(PhotoPage);
COMPONENT(AlbumOwnerPage);
COMPONENT(UIExtendTimeByGem);

using EventPhotoPuzzle::PhotoModel;
using EventPhotoPuzzle::PhotoPuzzleManager;
using EventPhotoPuzzle::TimeExtended;
using EventPhotoPuzzle::TimeExtendedByGem;
using EventPhotoPuzzle::UIPhotoPuzzle;

// Gives a copy, so whoever has to see a later change must call it again.
static PhotoData Saved(int photoId) { return DataManager::Get().photo.GetPhotoDataById(photoId); }

// What gems buy: doubled clovers end with it.
static const char* OfferTerm() {
  return DataManager::Get().photo.DoubleClover() == 1 ? "PhotoAlbum/extend_hint_single"
                                                      : "PhotoAlbum/extend_hint";
}

// --- a photo

void PhotoPage::OnCreate() {
  btnPhoto->AddListener({this, &PhotoPage::OnClickPhoto});
  btnGem->AddListener({this, &PhotoPage::OnClickBtnGem});
  EventManager::Subscribe(this, &PhotoPage::OnExtended);
}

void PhotoPage::Init(const PhotoModel& model) {
  photoId_ = model.photoId;
  PhotoData data = Saved(photoId_);
  bool isComplete = PhotoAlbumManager::IsPhotoRevealed(data);
  bool isAnnounced = !isComplete && model.comingSoon == 1;
  // Complete wins over announced, and announced over begun: with comingSoon 1 and ipa 1 the photo
  // shows as announced until it is complete. With ipa 0 and no announcement it is locked.
  bool isActive = isComplete || (!isAnnounced && data.ipa == 1);
  bool isOpen = isActive && !isComplete;
  active->SetActive(isActive);
  comingSoon->SetActive(isAnnounced);
  locked->SetActive(!isActive && !isAnnounced);
  btnPhoto->SetInteractable(isOpen);
  contentHint->SetActive(isOpen);
  std::string number = std::to_string(photoId_);
  txtTitle->SetTerm(isAnnounced ? "PhotoAlbum/photo_title_coming_soon" : "PhotoAlbum/photo_title_" + number);
  txtContent->SetTerm(isComplete    ? "PhotoAlbum/photo_content_full_" + number
                      : isAnnounced ? "PhotoAlbum/photo_content_coming_soon"
                      : isOpen      ? "PhotoAlbum/photo_content_" + number
                                    : "PhotoAlbum/photo_content_locked");
  txtGem->SetText(std::to_string(PhotoAlbumManager::GetGemNeededToActivatePhoto()));
  if (isActive) photo->Show(model, isComplete);
  // Init can run again on the same page, so what an earlier ShowTime left on is hidden first. Only
  // an open photo gets some of it back.
  for (Node* part : {&btnGem->node(), &extendHint->node(), &timeLeft->node()}) part->SetActive(false);
  if (isOpen) ShowTime();
}

void PhotoPage::ShowTime() {
  // Reads the saved data at each call, so time that was added in the meantime counts. It holds the
  // id and not the page.
  auto secondsLeft = [photoId = photoId_] { return PhotoAlbumManager::GetRemainingTime(Saved(photoId)); };
  bool isRunning = secondsLeft() > 0;
  // Clovers for a piece are as good as time. With 0 seconds and enough clovers the hint stays,
  // without countdown or offer; with 0 seconds and too few clovers the gem offer takes the hint's
  // place.
  bool canGoOn = isRunning || PhotoPuzzleManager::CanReveal(photoId_);
  btnGem->node().SetActive(!canGoOn);
  extendHint->SetTerm(OfferTerm());
  extendHint->node().SetActive(!canGoOn);
  contentHint->SetActive(canGoOn);
  timeLeft->node().SetActive(isRunning);
  if (isRunning) timeLeft->Begin(secondsLeft, {this, &PhotoPage::ShowTime});
}

void PhotoPage::OnClickPhoto() {
  const PhotoModel* model = PhotoPuzzleManager::GetPhotoPuzzleModelById(photoId_);
  if (!model) return;
  if (!photo->HasPicture() && !GameUtils::HasInternet()) return PhotoAlbumManager::ShowNoInternetPopup();
  // The reverse of canGoOn in ShowTime, asked anew because time and clovers may have changed since
  // the page was drawn. The offer opens only if no other photo has to end first.
  if (PhotoAlbumManager::GetRemainingTime(Saved(photoId_)) < 1 && !PhotoPuzzleManager::CanReveal(photoId_)) {
    if (!PhotoAlbumManager::TellIfRunning())
      Popups::Open<UIExtendTimeByGem>([=](auto& popup) { popup.Initialize(*model); });
    return;
  }
  PhotoAlbumController::Instance()->ClosePopup();
  Popups::Open<UIPhotoPuzzle>();
}

void PhotoPage::OnClickBtnGem() {
  // TellIfRunning stands first, so that no gems are spent while another photo has to end. When
  // Reactivate gives false, the page stays as it is.
  if (PhotoAlbumManager::TellIfRunning() || !PhotoAlbumManager::Reactivate(photoId_)) return;
  Init(*PhotoPuzzleManager::GetPhotoPuzzleModelById(photoId_));
  // Fired once the time is saved, because listeners such as the map's puzzle button read the
  // remaining time anew.
  EventManager::Fire(TimeExtended{});
  PhotoAlbumController::Instance()->ClosePopup();
  Popups::Open<UIPhotoPuzzle>();
}

void PhotoPage::OnExtended(TimeExtendedByGem extended) {
  const PhotoModel* model = PhotoPuzzleManager::GetPhotoPuzzleModelById(photoId_);
  // The event reaches each page that has subscribed; those with another photo drop it here.
  if (extended.photoId != photoId_ || !model) return;
  Init(*model);
  EventManager::Fire(TimeExtended{});
}

// --- the owner

void AlbumOwnerPage::OnCreate() {
  btnEdit->AddListener({this, [] { PopupManager::Instance().OpenPopup(UIConstants::UIUserProfile); }});
  EventManager::Subscribe(this, &AlbumOwnerPage::OnLogin);
  EventManager::Subscribe(this, &AlbumOwnerPage::OnChooseData);
  EventManager::Subscribe(this, &AlbumOwnerPage::OnProfile);
  Show();
}

void AlbumOwnerPage::Show() {
  txtName->SetText(DataLoginUtils::SyncFullName());
  // The social picture needs both a Facebook login and avatar id -1. In any other case the id
  // picks the picture.
  bool isSocial = DataLoginUtils::SyncLoginType() == LOGIN_TYPE::FACEBOOK && DataLoginUtils::AvatarId() == -1;
  if (isSocial)
    UserResourceManager::LoadMyAvatar({this, [this](SpritePtr picture) {
                                         // Without a picture, the avatar that is on show stays.
                                         if (picture) avatar->SetFbAvatar(picture, true);
                                       }});
  else
    UserResourceManager::GetAvatarProfileSetting(DataLoginUtils::AvatarId(),
                                                 {this, [this](SpritePtr picture) {
                                                    if (picture) avatar->SetAvatar(picture);
                                                  }});
}

// --- more time

void UIExtendTimeByGem::Initialize(const PhotoModel& model) {
  photoId_ = model.photoId;
  photo->Show(model);
  txtTitle->SetTerm("PhotoAlbum/photo_title_" + std::to_string(photoId_));
  txtHint->SetTerm(OfferTerm());
  txtGem->SetText(std::to_string(PhotoAlbumManager::GetGemNeededToActivatePhoto()));
}

void UIExtendTimeByGem::OnClickBtnGem() {
  // On false the popup stays open and no event goes out, so the album page keeps its offer.
  if (!PhotoAlbumManager::Reactivate(photoId_)) return;
  EventManager::Fire(TimeExtendedByGem{photoId_});
  OnClickBtnClose();
}

}  // namespace PhotoAlbum
