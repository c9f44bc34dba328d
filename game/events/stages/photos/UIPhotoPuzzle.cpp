/*
 * Runs the screen on which clovers uncover the active photo. A press on the reveal button picks a
 * random covered piece, books it through PhotoPuzzleManager and sends a clover flying to it; the
 * landing fires CloverUsed. When PhotoPieceRevealed comes back, the pillar grows, a gift that was
 * reached is shown, and the screen goes on, offers more time or ends the photo. reachedStage_
 * carries the gift from the press to that moment, and preventTouch blocks input during the flight.
 */
#include "game/events/stages/photos/UIPhotoPuzzle.h"

#include <algorithm>
#include <vector>

#include "engine/data/Random.h"
#include "engine/object/World.h"
#include "game/core/EventManager.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataManager.h"
#include "game/data/DataPhotoAlbum.h"
#include "game/data/GameUtils.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TablePhotoPuzzle.h"
#include "game/events/stages/PlayNewest.h"
#include "game/events/stages/photos/PhotoAlbumController.h"
#include "game/events/stages/photos/PhotoAlbumManager.h"
#include "game/events/stages/photos/PhotoPuzzleManager.h"
#include "game/events/stages/photos/UITimeBundle.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/MessageBoxData.h"
#include "game/ui/messages/MsgBoxBase.h"
#include "game/ui/messages/TipText.h"
#include "game/ui/popups/Foreground.h"
#include "game/ui/popups/Popups.h"

namespace EventPhotoPuzzle {

COMPONENT(UIPhotoPuzzle);

using PhotoAlbum::PhotoAlbumManager;
static DataPhotoAlbum& Saved() { return DataManager::Get().photo; }

void UIPhotoPuzzle::InitEvents() {
  btnReveal->AddListener({this, &UIPhotoPuzzle::OnClickBtnReveal});
  btnInfo->AddListener({this, &UIPhotoPuzzle::OnClickBtnInfo});
  btnAlbum->AddListener({this, &UIPhotoPuzzle::OnClickBtnAlbum});
  EventManager::Subscribe(this, &UIPhotoPuzzle::OnTimeExtended);
  EventManager::Subscribe(this, &UIPhotoPuzzle::OnPieceRevealed);
}

void UIPhotoPuzzle::OnShow() {
  UIPopup::OnShow();
  HidePreventTouch();
  const PhotoModel* model = PhotoPuzzleManager::ActivePhoto();
  if (!model) return OnClickBtnClose();
  photo->Show(*model);
  pillar->Init(*model);
  txtTitle->SetTerm("PhotoAlbum/photo_title_" + std::to_string(model->photoId));
  ShowClovers();
  bool isComplete = PhotoAlbumManager::IsPhotoRevealed(Saved().GetPhotoDataById(model->photoId));
  ShowReveal(!isComplete);
  ShowTime();
  // Once the time is over it would lie above the offer of more.
  if (Saved().FirstTimeOpenPhoto() == 0 && PhotoAlbumManager::GetRemainingTime() > 0) {
    Saved().SetFirstTimeOpenPhoto(1);
    info->Open();
  }
}

// The piece that reached a gift may still be turning.
void UIPhotoPuzzle::OnHideAnimation() {
  // The exchange empties reachedStage_ as it reads it, so a gift shown here is not shown again by
  // OnPieceRevealed, nor the other way round.
  if (reachedStage_ >= 0) pillar->ShowGift(std::exchange(reachedStage_, -1));
  UIPopup::OnHideAnimation();
}

void UIPhotoPuzzle::ShowClovers() {
  const PhotoModel* model = PhotoPuzzleManager::ActivePhoto();
  std::string clovers =
      std::to_string(CurrencyManager::GetClover()) + "/" + std::to_string(model ? model->cloverRequired : 0);
  txtClover->SetText(clovers);
  txtCloverDis->SetText(clovers);
}

// Swaps the live button for its disabled twin, so that one of the two is visible at a time.
void UIPhotoPuzzle::ShowReveal(bool canReveal) {
  btnReveal->node().SetActive(canReveal);
  btnRevealDis->node().SetActive(!canReveal);
}

void UIPhotoPuzzle::ShowTime() {
  // Kept from the start of the countdown: OnTimeOut follows when the time runs out on this screen,
  // not when it was over before the screen opened.
  bool isRunning = PhotoAlbumManager::GetRemainingTime() > 0;
  if (isRunning) ShowReveal(true);
  timeLeft->Begin([] { return PhotoAlbumManager::GetRemainingTime(); },
                  {this, [this, isRunning] {
                     timeLeft->txtTime->SetTerm("PhotoPuzzle/txt_ended");
                     if (isRunning) OnTimeOut();
                   }});
}

// Whoever still has clovers for a piece may use them first.
void UIPhotoPuzzle::OnTimeOut() {
  const PhotoModel* model = PhotoPuzzleManager::ActivePhoto();
  PhotoData data = Saved().GetPhotoDataById(Saved().ActivePhotoId());
  // A finished photo needs no more time, so the offer below is left out.
  if (!model || PhotoAlbumManager::IsPhotoRevealed(data)) return ShowReveal(false);
  // The button stays usable here. After a further piece OnPieceRevealed asks again, so the offer
  // comes once the clovers no longer suffice.
  if (PhotoPuzzleManager::HasEnoughCloverToOpenPiece(*model)) return;
  ShowReveal(false);
  Popups::Open<UITimeBundle>();
  Saved().SetLastTimeShow(data.id, 1);
}

// --- a piece

void UIPhotoPuzzle::OnClickBtnReveal() {
  // Without the picture and without a connection to load it there would be nothing to see under
  // the piece, so no clovers are spent and the screen closes.
  if (!photo->HasPicture() && !GameUtils::HasInternet()) {
    PhotoAlbumManager::ShowNoInternetPopup();
    return OnClickBtnClose();
  }
  const PhotoModel* model = PhotoPuzzleManager::ActivePhoto();
  if (!model) return;
  if (!PhotoPuzzleManager::HasEnoughCloverToOpenPiece(*model)) return TellNotEnoughClovers();
  // One that is still turning is paid for already.
  std::vector<int> paid = PhotoPuzzleManager::GetRevealedPiecesByPhotoId(model->photoId);
  std::vector<PhotoPiece*> covered;
  for (const auto& piece : photo->Pieces())
    if (std::ranges::count(paid, piece->id) == 0) covered.push_back(piece.Get());
  // All pieces may be paid for while the last one still turns; there is then nothing to choose
  // from, and the index below would have no valid value.
  if (covered.empty()) return;
  PhotoPiece& chosen = *covered[static_cast<size_t>(Random::Range(0, static_cast<int>(covered.size())))];
  // Fly lifts this block when the clover lands, so a second press cannot start another flight
  // meanwhile.
  ShowPreventTouch();
  // A result below 0 means that no gift was reached. It is not stored, so a stage still waiting
  // from an earlier piece is kept.
  if (int stage = PhotoPuzzleManager::RevealPiece(chosen.id); stage >= 0) reachedStage_ = stage;
  ShowClovers();
  Fly(chosen.id, chosen.node());
  // Once the time is over the button lives on for leftover clovers, and goes when they no longer
  // pay for a piece.
  if (!PhotoPuzzleManager::HasEnoughCloverToOpenPiece(*model) && PhotoAlbumManager::GetRemainingTime() < 1)
    ShowReveal(false);
}

// Copies the template and starts the copy from the same place; the template itself does not move.
// The callback holds the copy's node, to destroy it on landing.
void UIPhotoPuzzle::Fly(int pieceId, Node& piece) {
  MoveLine* clover = World::Instantiate(flyingClover.Get(), flyRoot.Get());
  clover->node().SetWorldPosition(flyingClover->node().WorldPosition());
  clover->node().SetActive(true);
  clover->SetUpMove(piece.WorldPosition(), {this, [this, pieceId, flying = Ref<Node>(&clover->node())] {
                                              World::Destroy(flying);
                                              // Lifted before the event is fired: OnPieceRevealed
                                              // puts the block up again for a gift, and lifting it
                                              // afterwards could undo that.
                                              HidePreventTouch();
                                              EventManager::Fire(CloverUsed{pieceId});
                                            }});
}

void UIPhotoPuzzle::OnPieceRevealed(PhotoPieceRevealed) {
  pillar->Refresh();
  if (reachedStage_ >= 0) {
    // Until the gift has flown to the middle and opens.
    ShowPreventTouch();
    Tween::Delay(this, 1.6f, {this, &UIPhotoPuzzle::HidePreventTouch}).UseRealTime();
    pillar->ShowGift(std::exchange(reachedStage_, -1));
  }
  // As long as pieces are covered the screen goes on; what follows this block is for the finished
  // photo.
  if (!PhotoAlbumManager::IsPhotoRevealed(Saved().GetPhotoDataById(Saved().ActivePhotoId()))) {
    // The time may have run out while OnTimeOut held back because of leftover clovers, or during
    // the turn. It is asked again here, but waits for the gift to leave the foreground.
    if (PhotoAlbumManager::GetRemainingTime() < 1)
      Foreground::WhenFree({this, &UIPhotoPuzzle::OnTimeOut}, Foreground::Gift);
    return;
  }
  EventManager::Fire(LastStageRewardClaimed{});
  ShowClovers();
  ShowReveal(false);
}

// --- the other buttons

void UIPhotoPuzzle::TellNotEnoughClovers() {
  MessageBoxData box;
  box.title = "PhotoPuzzle/not_enough_clover_title";
  box.message = "PhotoPuzzle/not_enough_clover_content";
  box.yesText = "PhotoPuzzle/not_enough_clover_btn_collect";
  // The box stays open because the answer may be a tip on its own button. If time is left, the
  // handler closes the box itself.
  box.closeAfterChooseYes = false;
  // The photo's time may end meanwhile, and this screen with it.
  box.chooseYes = [] {
    // The callback captures nothing and looks the box up when it is pressed, so a box that has
    // gone by then simply ends it.
    auto* open = World::FindComponent<MsgBoxBase>();
    if (!open) return;
    if (PhotoAlbumManager::GetRemainingTime() < 1)
      return TipText::Create(&open->btnYes->node(), TipDirection::Up, "PhotoPuzzle/event_ended");
    open->OnClickBtnClose();
    PlayNewest(Instance());
  };
  UIUtils::ShowMsgBox(box);
}

void UIPhotoPuzzle::OnClickBtnInfo() {
  info->Open();
  GameAnalytics::TrackEvent("PUZZLE_CLICK_BTN_INFO");
}

void UIPhotoPuzzle::OnClickBtnAlbum() {
  OnClickBtnClose();
  Popups::Open<PhotoAlbum::PhotoAlbumController>();
}

}  // namespace EventPhotoPuzzle
