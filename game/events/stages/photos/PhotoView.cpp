/*
 * Shows a picture under a grid of pieces and turns a piece away when clovers are spent on it. The
 * view makes the pieces once from a template and uses them again for whichever photo it is given.
 * Each piece answers CloverUsed by itself and fires PhotoPieceRevealed when its turn is over.
 */
#include "game/events/stages/photos/PhotoView.h"

#include <algorithm>

#include "engine/object/World.h"
#include "game/core/EventManager.h"
#include "game/core/device/AudioConstant.h"
#include "game/data/DataManager.h"
#include "game/data/DataPhotoAlbum.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TablePhotoPuzzle.h"
#include "game/events/stages/photos/PhotoPuzzleManager.h"
#include "game/ui/resources/AudioManager.h"

namespace EventPhotoPuzzle {

COMPONENT(PhotoPiece);
COMPONENT(PhotoView);

void PhotoPiece::OnCreate() { EventManager::Subscribe(this, &PhotoPiece::OnCloverUsed); }

void PhotoPiece::Init(bool revealed) {
  isRevealed = revealed;
  // A piece that was turned away is left at 90 degrees. Without this it would stand edge-on when
  // it has to cover another photo.
  node().SetRotation({});
  node().SetActive(!revealed);
}

void PhotoPiece::OnCloverUsed(CloverUsed used) {
  // Each piece hears the event; those with another number or already hidden ignore it.
  if (used.pieceId != id || !node().IsActive()) return;
  AudioManager::Instance().PlayAudio(AudioConstant::Room_Clean);
  GameAnalytics::TrackEvent("PUZZLE_PHOTO_PIECE_OPENED",
                            {{"photoId", DataManager::Get().photo.ActivePhotoId()}});
  // At 90 degrees the piece is edge-on, so hiding it then makes no visible jump. Init comes before
  // the event, so listeners find the piece already revealed.
  Tween::Rotate(&node(), {0, 90, 0}, 0.5f).SetEase(Ease::InQuad).OnComplete({this, [this] {
                                                                               Init(true);
                                                                               EventManager::Fire(
                                                                                   PhotoPieceRevealed{});
                                                                             }});
}

void PhotoView::MakePieces() {
  int count = TablePhotoPuzzle::Get().defaultPieces;
  // Rounds up, so that a last row that is not full counts too: 10 pieces in 4 columns give (10 +
  // 3) / 4 = 3 rows.
  int rows = (count + columns - 1) / columns;
  Vec2 whole = node().Size(), size{whole.x / static_cast<float>(columns), whole.y / static_cast<float>(rows)};
  for (int i = 0; i < count; ++i) {
    int column = i % columns, row = i / columns;
    PhotoPiece* made = World::Instantiate(piece.Get(), piece->node().parent());
    // Numbers begin at 1 and run row by row; Show looks for them in the saved list.
    made->id = i + 1;
    made->node().SetSize(size);
    // The middle of the cell, measured from the middle of the view. With width 400 and 4 columns,
    // column 0 lies at 50 - 200 = -150 and column 3 at 350 - 200 = 150.
    made->node().SetAnchoredPosition({(static_cast<float>(column) + 0.5f) * size.x - whole.x / 2,
                                      whole.y / 2 - (static_cast<float>(row) + 0.5f) * size.y, 0});
    // Every second one is a little darker, so that the pieces are seen.
    if ((column + row) % 2 == 1)
      if (Image* look = made->GetComponent<Image>()) look->SetColor({0.93f, 0.9f, 0.96f, 1});
    pieces_.push_back(made);
  }
  piece->node().SetActive(false);
}

void PhotoView::Show(const PhotoModel& photo, bool isOpen) {
  if (pieces_.empty()) MakePieces();
  std::vector<int> revealed = PhotoPuzzleManager::GetRevealedPiecesByPhotoId(photo.photoId);
  // Done before the address is compared, so progress is redrawn even when the picture stays the
  // same.
  for (const auto& one : pieces_) one->Init(isOpen || std::ranges::count(revealed, one->id) > 0);
  if (shown_ == photo.url) return;
  // Set before loading, because a picture from the device can come at once and is checked against
  // it.
  shown_ = photo.url;
  hasPicture_ = false;
  picture->node().SetActive(false);
  if (loading) loading->SetActive(true);
  PhotoPuzzleManager::LoadPhotoPuzzleImage(photo.url, {this, [this, url = photo.url](SpritePtr sprite) {
                                                         // A picture that comes after the view has gone on to
                                                         // another photo is dropped.
                                                         if (!sprite || url != shown_) return;
                                                         hasPicture_ = true;
                                                         picture->SetSprite(sprite);
                                                         picture->node().SetActive(true);
                                                         if (loading) loading->SetActive(false);
                                                       }});
}

}  // namespace EventPhotoPuzzle
