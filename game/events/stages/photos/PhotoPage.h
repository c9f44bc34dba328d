/*
 * Declares the album's photo page, the page of its owner and the popup that sells more time. The
 * nodes and widgets are references that FIELDS lists. The photo page and the popup add only a
 * photo id as state, and their handlers look up the rest when they run. So Init or Initialize has
 * to come before a click can reach the right photo.
 */
#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Text.h"
#include "game/core/events/OceanEvents.h"
#include "game/core/events/ServerEvents.h"
#include "game/events/stages/photos/PhotoView.h"
#include "game/social/UserAvatarItem.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"
#include "game/ui/widgets/Countdown.h"

namespace PhotoAlbum {

// A photo in the album: complete, being uncovered, not begun yet, or only announced.
class PhotoPage : public Component {
 public:
  Ref<Node> active, locked, comingSoon;  // one of them shows
  Ref<EventPhotoPuzzle::PhotoView> photo;
  Ref<Button> btnPhoto, btnGem;
  Ref<Text> txtTitle, txtContent, txtGem, extendHint;
  Ref<Node> contentHint;
  Ref<Countdown> timeLeft;

  void OnCreate() override;
  // Can be called again on the same page, which happens after time was bought.
  void Init(const EventPhotoPuzzle::PhotoModel& model);

  FIELDS(PhotoPage, active, locked, comingSoon, photo, btnPhoto, btnGem, txtTitle, txtContent, txtGem,
         extendHint, contentHint, timeLeft)

 private:
  // For an open photo only. It is also the countdown's callback, so it must work when called
  // repeatedly.
  void ShowTime();
  void OnClickPhoto();
  void OnClickBtnGem();
  void OnExtended(EventPhotoPuzzle::TimeExtendedByGem extended);

  // 0 until Init has run.
  int photoId_ = 0;
};

// Whose album it is.
class AlbumOwnerPage : public Component {
 public:
  Ref<Text> txtName;
  Ref<UserAvatarItem> avatar;
  Ref<Button> btnEdit;

  void OnCreate() override;
  FIELDS(AlbumOwnerPage, txtName, avatar, btnEdit)

 private:
  void Show();
  void OnLogin(ServerLoginEvent) { Show(); }
  void OnChooseData(ServerChooseDataEvent) { Show(); }
  void OnProfile(ProfileChangeEvent) { Show(); }
};

// Another while for a photo, for gems.
class UIExtendTimeByGem : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIExtendTimeByGem;

  Ref<EventPhotoPuzzle::PhotoView> photo;
  Ref<Text> txtTitle, txtHint, txtGem;
  Ref<Button> btnGem;

  void InitEvents() override { btnGem->AddListener({this, &UIExtendTimeByGem::OnClickBtnGem}); }
  void Initialize(const EventPhotoPuzzle::PhotoModel& model);
  FIELDS(UIExtendTimeByGem, photo, txtTitle, txtHint, txtGem, btnGem)

 private:
  void OnClickBtnGem();
  int photoId_ = 0;
};

}  // namespace PhotoAlbum
