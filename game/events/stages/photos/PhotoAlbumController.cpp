/*
 * Shows the album as a book whose sides lie in one flat list: spread p has side 2p at the left and
 * 2p + 1 at the right. The sides are made at the first showing, then the book opens where the
 * active photo is. Flip plays a turn in two halves and leaves the result to Open, which puts the
 * book into a clean state, so paper_ is still the old spread while a sheet turns.
 */
#include "game/events/stages/photos/PhotoAlbumController.h"

#include <algorithm>

#include "engine/object/World.h"
#include "game/data/tables/TablePhotoPuzzle.h"
#include "game/events/stages/photos/PhotoAlbumManager.h"
#include "game/events/stages/photos/PhotoPage.h"
#include "game/ui/resources/AudioManager.h"

namespace PhotoAlbum {

COMPONENT(AlbumSide);
COMPONENT(PhotoAlbumController);

// At 0.5 the side stands at 45 degrees, is 1.035 times as tall and has a shade of 0.225.
void AlbumSide::SetTurn(float part) {
  node().SetRotation({0, 90 * part, 0});
  // What comes nearer looks taller.
  node().SetScale({1, 1 + 0.07f * part, 1});
  shade->SetAlpha(0.45f * part);
}

void PhotoAlbumController::InitEvents() {
  btnBack->AddListener({this, &PhotoAlbumController::OnClickBtnBack});
  btnNext->AddListener({this, &PhotoAlbumController::OnClickBtNext});
}

// The list must have an even length, or the last spread would lack its right side. Five photos
// make 7 sides, so the end page is added: 8 sides, spreads 0 to 3. Four photos make 6, and the end
// page is hidden.
void PhotoAlbumController::MakePages() {
  pages_ = {insideCover.Get(), ownerPage.Get()};
  for (const auto& photo : TablePhotoPuzzle::Get().configs) {
    AlbumSide* side = World::Instantiate(photoPage.Get(), book.Get());
    side->node().GetInChildren<PhotoPage>().front()->Init(photo);
    pages_.push_back(side);
  }
  photoPage->node().SetActive(false);
  // The last sheet's other side.
  if (pages_.size() % 2 == 1)
    pages_.push_back(endPage.Get());
  else
    endPage->node().SetActive(false);
  for (size_t i = 0; i < pages_.size(); ++i) {
    // Left sides turn about their right edge and right sides about their left edge, so both meet
    // at the spine.
    pages_[i]->node().SetPivot({i % 2 == 0 ? 1.f : 0.f, 0.5f});
    pages_[i]->node().SetAnchoredPosition({});
  }
}

void PhotoAlbumController::OnShow() {
  UIPopup::OnShow();
  if (pages_.empty()) MakePages();
  // Page 3 gives spread 2, whose sides 4 and 5 carry the third and fourth photo; page 0 gives the
  // owner's spread.
  Open(std::clamp((PhotoAlbumManager::GetActivePhotoPage() + 1) / 2, 0, Papers()));
}

void PhotoAlbumController::Open(int paper) {
  paper_ = paper;
  for (const auto& page : pages_) {
    page->SetTurn(0);
    page->node().SetActive(page.Get() == &Left(paper) || page.Get() == &Right(paper));
  }
  SetNavigation();
}

void PhotoAlbumController::SetNavigation() {
  // The blocker also serves as the mark of a running turn, which Flip tests; hiding it allows the
  // next one.
  preventTouch->SetActive(false);
  btnBack->node().SetActive(paper_ > 0);
  btnNext->node().SetActive(paper_ < Papers());
}

// The side that is in view rises to the spine, the sheet's other side comes down from there; below both, the
// next ones lie already.
void PhotoAlbumController::Flip(int direction) {
  int next = paper_ + direction;
  if (preventTouch->activeSelf() || next < 0 || next > Papers()) return;
  preventTouch->SetActive(true);
  bool isForward = direction > 0;
  // Forward from spread 1 to 2, side 3 rises, side 4 falls and side 5 is uncovered below.
  AlbumSide& rising = isForward ? Right(paper_) : Left(paper_);
  AlbumSide& falling = isForward ? Left(next) : Right(next);
  AlbumSide& below = isForward ? Right(next) : Left(next);
  below.SetTurn(0);
  below.node().SetActive(true);
  falling.SetTurn(1);
  falling.node().SetActive(true);
  falling.node().MoveToLast();
  // Moved last, so the rising side is drawn above the falling one, which already stands upright.
  rising.node().MoveToLast();
  AudioManager::Instance().PlayAudio("page_turn");
  auto turn = [this](AlbumSide& side, float from, float to) {
    return Tween::Value(this, from, to, FLIP_TIME_DELAY / 2, [&side](float part) { side.SetTurn(part); })
        .UseRealTime();
  };
  turn(rising, 0, 1)
      .SetEase(Ease::InSine)
      .OnComplete(
          {this, [this, turn, next, &rising, &falling] {
             // Halfway both stand upright, so here one can take the other's place unseen.
             rising.node().SetActive(false);
             turn(falling, 1, 0).SetEase(Ease::OutSine).OnComplete({this, [this, next] { Open(next); }});
           }});
}

void PhotoAlbumController::OnClickBtnClose() {
  UIPopup::OnClickBtnClose();
  PhotoAlbumManager::OnPopupClosed();
  // Until this is noted the album opens at the owner's page, so it is set at closing, not at
  // opening.
  PhotoAlbumManager::SetKeyFirstTimeOpenPopup();
}

}  // namespace PhotoAlbum
