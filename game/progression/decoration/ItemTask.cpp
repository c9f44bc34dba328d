/*
 * Runs one row of the task list: it shows a task with its price, offers one of two buttons
 * depending on the cards held, and carries out the purchase. Paying fires an event that has the
 * task marked as done, takes the cards only if that mark is there, and then plays an animation
 * that ends by closing the list. With too few cards the player is sent to a popup or a message
 * instead. InitTask has to come before any click, since it supplies the task and the list that the
 * handlers use.
 */
#include "game/progression/decoration/ItemTask.h"

#include "game/core/EventManager.h"
#include "game/core/events/UpgradeEvents.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataDecorate.h"
#include "game/data/DataManager.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/progression/decoration/DecorateController.h"
#include "game/progression/decoration/DecorateManager.h"
#include "game/progression/decoration/UIDecorateController.h"
#include "game/progression/decoration/UIRequireCard.h"
#include "game/progression/decoration/UITaskDecorate.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/MessageBoxData.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/resources/AudioManager.h"

namespace Decorate {

COMPONENT(ItemTask);

void ItemTask::OnStart() {
  btnDo->AddListener({this, &ItemTask::OnClickBtnDo});
  btnDoDisable->AddListener({this, &ItemTask::OnClickBtnDoDisable});
}

void ItemTask::InitTask(const ItemInfor& item, UITaskDecorate* popup) {
  itemInfor = item;
  controller = popup;
  // The text key joins restaurant and task: task 5 of restaurant 3 reads "Decorate/task_3_5".
  I18nExtension::SetTextI18n(txtContent.Get(), "Decorate/task_" + std::to_string(DecorateManager::currentId) +
                                                   "_" + std::to_string(item.item_id));
  std::string price = std::to_string(item.star_require);
  txtNumCard->SetText(price);
  txtNumCardDisable->SetText(price);
  // Without the scene's resources the icon simply keeps its sprite.
  if (ResourceManager* pictures = ResourceManager::Instance())
    imgIcon->SetSprite(pictures->GetSpriteAtlas(item.img_preview));
  objFx->SetActive(false);
  CheckShowBtnDo();
}

// Exactly one of the two buttons is active. Holding just the price is enough: 3 cards pay for a
// task that costs 3.
void ItemTask::CheckShowBtnDo() {
  bool canPay = CurrencyManager::GetCardDeco() >= itemInfor.star_require;
  btnDo->node().SetActive(canPay);
  btnDoDisable->node().SetActive(!canPay);
}

// The row stays hidden for its own delay, so rows with different delays appear one after another.
// It then grows from 0.6 to slightly above full size, dips below it and settles at 1.
void ItemTask::PlayShowAnim() {
  root->SetScale(0.6f);
  root->SetActive(false);
  showing_ = Sequence(this)
                 .Wait(timeDelayShow)
                 .Call({this, [this] { root->SetActive(true); }})
                 .Append(Tween::Scale(root.Get(), 1.05f, 0.2f))
                 .Append(Tween::Scale(root.Get(), 0.98f, 0.2f))
                 .Append(Tween::Scale(root.Get(), 1, 0.2f))
                 .AsTween();
}

// The list may be hidden while its rows still come.
void ItemTask::OnDisable() {
  // Killing the sequence can leave the row hidden or half grown, so both are put right here;
  // otherwise it could stay invisible when the list is shown again.
  showing_.Kill();
  root->SetActive(true);
  root->SetScale(1);
}

void ItemTask::OnClickBtnDoDisable() {
  MessageBoxData box;
  box.title = "notice";
  box.message = "Decorate/txt_miss_card";
  box.yesText = "OK";
  box.chooseYes = [] {
    // Outside the decoration screen there is no instance, and agreeing then just closes the
    // matter.
    if (UIDecorateController* screen = UIDecorateController::Instance()) screen->OnClickBtnPlay();
  };
  UIUtils::ShowMsgBox(box);
}

void ItemTask::OnClickBtnDo() {
  // Counted again at the click, because the cards may have changed since the buttons were chosen.
  // A price of 5 with 3 cards held leaves 2 missing, and those are asked for instead of paying.
  int missing = itemInfor.star_require - CurrencyManager::GetCardDeco();
  missing > 0 ? AskForCards(missing) : Pay();
}

void ItemTask::AskForCards(int missing) {
  GameAnalytics::TrackEvent("DecoClickDoMissCard", {{"card_id", std::to_string(itemInfor.item_id)}});
  // The list is closed before the popup opens; the popup gets the missing number by value and does
  // not depend on this row.
  controller->OnClickBtnClose();
  Popups::Open<UIRequireCard>([=](auto& popup) { popup.InitUI(missing); });
}

// The thing is done and paid for at once; the cards' flight only shows it.
void ItemTask::Pay() {
  int id = itemInfor.item_id;
  GameAnalytics::TrackEvent("DecoClickDo", {{"card_id", std::to_string(id)}});
  // Touches are blocked before anything changes, so a second tap cannot start another payment
  // during the animation.
  controller->ShowPreventTouch();
  // The mark is read right after this line, so whoever handles the event has to save it before
  // Fire returns. If nobody does, no cards are taken.
  EventManager::Fire(DecorateSaveItemFirstTime{id});
  // Nobody pays for a thing that is missing in the picture.
  if (DataManager::Get().GetDataDeco(DecorateManager::currentId).GetModel(id).unlock == 1)
    CurrencyManager::SubCardDeco(itemInfor.star_require,
                                 {{"change_type", "DECO"}, {"item_id", std::to_string(id)}});
  // Comes after the payment, so the notice reflects the cards that are left.
  if (UIDecorateController* screen = UIDecorateController::Instance()) screen->CheckShowIconNoti();
  ShowPaid();
}

// A card flies to the button, and what was paid rises from it.
void ItemTask::ShowPaid() {
  // Only shows what Pay has already settled; breaking off the animation changes neither the cards
  // nor the task.
  txtCardFx->SetText("-" + std::to_string(itemInfor.star_require));
  AudioManager::Instance().PlayAudio(AudioConstant::Clean_Done);
  Node* button = &btnDo->node();
  controller->ShowFxSubCard(button->WorldPosition(),
                            {this, [this, button] {
                               // The last step: the button gives way to the price, which rises by
                               // 40 and fades over the same 0.8 seconds. When it arrives, the list
                               // closes.
                               auto rise = [this, button] {
                                 button->SetActive(false);
                                 objFx->SetActive(true);
                                 objFxCanvas->SetAlpha(1);
                                 Tween::Fade(objFxCanvas.Get(), 0, 0.8f);
                                 Tween::LocalMoveY(objFx.Get(), objFx->LocalPosition().y + 40, 0.8f)
                                     .OnComplete({controller.Get(), &UITaskDecorate::OnClickBtnClose});
                               };
                               Sequence(this)
                                   .Append(Tween::Scale(button, 1.2f, 0.2f))
                                   .Call([] { AudioManager::Instance().PlayButtonAudio(); })
                                   .Append(Tween::Scale(button, 0.5f, 0.2f))
                                   .AsTween()
                                   .OnComplete({this, rise});
                             }});
}

}  // namespace Decorate
