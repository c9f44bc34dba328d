/*
 * Keeps the map's decoration button up to date and decides where a tap on it leads. CatchUp reads
 * the current restaurant's data once it is on the device and adds the cards of levels already won;
 * only after that can the button report news. Changes of the card balance are counted up or down
 * on the label.
 */
#include "game/progression/decoration/DecorateBtnMap.h"

#include "game/core/EventManager.h"
#include "game/data/CurrencyManager.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/RestDataManager.h"
#include "game/data/tables/TableGlobal.h"
#include "game/map/BundleGamePlayManager.h"
#include "game/map/NaviController.h"
#include "game/progression/decoration/DecorateDataManager.h"
#include "game/progression/decoration/DecorateManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/MessageBoxData.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/top_bar/TopBarManager.h"

namespace Decorate {

COMPONENT(DecorateBtnMap);

void DecorateBtnMap::OnCreate() {
  SingletonOnce::OnCreate();
  EventManager::Subscribe(this, &DecorateBtnMap::OnCardDecoChange);
  CatchUp();
  txtCardDeco->SetText(std::to_string(CurrencyManager::GetCardDeco()));
}

void DecorateBtnMap::CatchUp() {
  int restId = DecorateManager::currentId;
  // read_ remembers the restaurant already handled, so its cards are added once for this button.
  // It is set only after a successful parse, so a failed attempt can be repeated by a later call.
  if (read_ == restId) return;
  bool canPlay = false;
  if (DecorateManager::IsOnDevice(restId)) DecorateDataManager::Instance().ParseData(canPlay);
  if (!canPlay) return;
  read_ = restId;
  DecorateDataManager::Instance().AddCardsOfWonLevels();
}

bool DecorateBtnMap::CanShow() { return !GameUtils::RestIsUnlock(DecorateManager::currentId); }

bool DecorateBtnMap::HasNews() {
  // The restaurant is compared first, so items are not checked against data that has not been read
  // for it.
  return read_ == DecorateManager::currentId && DecorateManager::CheckCanDecoAnyItem();
}

void DecorateBtnMap::ShowDetails() {
  scaleAnim->SetEnabled(HasNews());
  if (!scaleAnim->enabled()) node().SetScale(1);  // it may have stopped in the middle of a breath
}

void DecorateBtnMap::OnCardDecoChange(CardDecoChangeEvent) {
  // Counting starts from the number on the label, which may lag behind the balance; when they are
  // equal nothing is played.
  int shown = std::atoi(txtCardDeco->text.c_str()), balance = CurrencyManager::GetCardDeco();
  if (shown != balance) UIUtils::OnPlayCountAnimation(shown, balance, 1, txtCardDeco.Get());
}

void DecorateBtnMap::OnClickBtnDeco() {
  int restId = DecorateManager::currentId;
  const MapData* row = RestDataManager::GetMapDataById(restId);
  if (!row || row->coming_soon == 1) {
    MessageBoxData box;
    box.title = "notice";
    box.message = "Decorate/txt_comming_soon";
    box.yesText = "OK";
    return UIUtils::ShowMsgBox(box);
  }
  // A restaurant on the device opens at once. Otherwise the list of restaurants opens and starts
  // the download, or only scrolls to the current one if a download is already running.
  if (DecorateManager::IsOnDevice(restId)) {
    TopBarManager::Instance().HideTopBar();
    TopBarManager::Instance().ClearTopBarConfig();
    return DecorateManager::LoadSceneDecorate();
  }
  Popups::Open<NaviController>([=](auto& list) {
    BundleGamePlayManager::IsDownloadingBundle(restId) ? list.ScrollTocurrentRes()
                                                       : list.ScrollAndDownload(restId);
  });
}

}  // namespace Decorate
