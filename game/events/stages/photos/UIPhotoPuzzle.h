/*
 * Declares the photo screen, a popup with a single instance that UITimeBundle reaches through
 * Instance(). Buttons and events are connected in InitEvents, and OnShow fills the content from
 * the photo that is active at that time.
 */
#pragma once

#include "engine/object/Singleton.h"
#include "game/events/stages/photos/PhotoView.h"
#include "game/events/stages/photos/RewardPillar.h"
#include "game/ui/messages/UIPiggyBankInfor.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"
#include "game/ui/widgets/Countdown.h"
#include "game/ui/widgets/MoveLine.h"

namespace EventPhotoPuzzle {

// The photo that is being uncovered: clovers turn its pieces, and gifts wait along the way.
class UIPhotoPuzzle : public SingletonOnce<UIPhotoPuzzle, UIPopup> {
 public:
  static constexpr const char* Path = UIConstants::UIPhotoPuzzle;

  Ref<Button> btnReveal, btnRevealDis, btnInfo, btnAlbum;
  Ref<Text> txtClover, txtCloverDis, txtTitle;
  Ref<UIPiggyBankInfor> info;
  Ref<PhotoView> photo;
  Ref<RewardPillar> pillar;
  Ref<Countdown> timeLeft;
  Ref<Node> preventTouch, flyRoot;
  Ref<MoveLine> flyingClover;  // copied for each flight

  void InitEvents() override;
  void OnShow() override;
  void OnHideAnimation() override;
  void ShowPreventTouch() { preventTouch->SetActive(true); }
  void HidePreventTouch() { preventTouch->SetActive(false); }
  // UITimeBundle sends the bought time and clovers flying to this point.
  Vec3 GetBtnAlbumPosition() const { return btnAlbum->node().WorldPosition(); }
  // Lets UITimeBundle close this screen too when its offer is turned down.
  void ClosePopup() { OnClickBtnClose(); }

  FIELDS(UIPhotoPuzzle, btnReveal, btnRevealDis, btnInfo, btnAlbum, txtClover, txtCloverDis, txtTitle, info,
         photo, pillar, timeLeft, preventTouch, flyRoot, flyingClover)

 private:
  void ShowClovers();
  void ShowReveal(bool canReveal);
  void ShowTime();
  void OnTimeOut();
  void OnClickBtnReveal();
  void OnClickBtnInfo();
  void OnClickBtnAlbum();
  void Fly(int pieceId, Node& piece);
  void OnPieceRevealed(PhotoPieceRevealed);
  // Starts the countdown again with the longer time; as time is then left, ShowTime also brings
  // back the live reveal button.
  void OnTimeExtended(TimeExtended) { ShowTime(); }
  void TellNotEnoughClovers();

  // -1 means none. Set by OnClickBtnReveal and emptied by OnPieceRevealed or OnHideAnimation,
  // whichever comes first.
  int reachedStage_ = -1;  // by the piece that is turning now
};

}  // namespace EventPhotoPuzzle
