#pragma once

#include <vector>

#include "engine/canvas/CanvasGroup.h"
#include "engine/object/Singleton.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

namespace PhotoAlbum {

// A sheet's side. It turns about the book's spine, and is darker the steeper it stands.
class AlbumSide : public Component {
 public:
  Ref<Graphic> shade;

  void SetTurn(float part);  // 0: lies flat, 1: stands upright
  FIELDS(AlbumSide, shade)
};

// The album of photos, a book. Two sides are seen at a time; the first sheet carries its owner, the others a
// photo on each side.
class PhotoAlbumController : public SingletonOnce<PhotoAlbumController, UIPopup> {
 public:
  static constexpr const char* Path = UIConstants::UIPhotoAlbum;
  static constexpr float FLIP_TIME_DELAY = 0.6f;

  Ref<Button> btnBack, btnNext;
  Ref<Node> preventTouch, book;
  Ref<AlbumSide> insideCover, ownerPage, photoPage, endPage;  // the third one is copied for each photo

  void InitEvents() override;
  void OnShow() override;
  void OnClickBtNext() { Flip(1); }
  void OnClickBtnBack() { Flip(-1); }
  void OnClickBtnClose() override;
  void OnClickBtnOutSide() override { OnClickBtnClose(); }
  void ClosePopup() { OnClickBtnClose(); }

  FIELDS(PhotoAlbumController, btnBack, btnNext, preventTouch, book, insideCover, ownerPage, photoPage,
         endPage)

 private:
  void MakePages();
  // The sides in view: a sheet's back at the left, the next one's front at the right.
  AlbumSide& Left(int paper) const { return *pages_[static_cast<size_t>(paper) * 2]; }
  AlbumSide& Right(int paper) const { return *pages_[static_cast<size_t>(paper) * 2 + 1]; }
  int Papers() const { return static_cast<int>(pages_.size()) / 2 - 1; }
  void Open(int paper);
  void Flip(int direction);
  void SetNavigation();

  std::vector<Ref<AlbumSide>> pages_;
  int paper_ = 0;
};

}  // namespace PhotoAlbum
