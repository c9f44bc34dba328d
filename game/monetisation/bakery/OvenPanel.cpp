/*
 * Shows the oven and hands out its cupcakes. Init prepares the texts and starts a repeated refresh
 * that switches between the finished and the baking look. Both buttons lead to the same check,
 * which refuses when there is no room, asks first when only a part of the batch fits, and
 * otherwise collects. With or without the question, cakes are taken in Collect, which also
 * refreshes the panel.
 */
#include "game/monetisation/bakery/OvenPanel.h"

#include "engine/canvas/DoubleTap.h"
#include "game/core/TimerExtensions.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/GameRewardItem.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableCupcakeBakery.h"
#include "game/monetisation/bakery/CupcakeBakeryManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/MessageBoxData.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/rewards/EffectUtil.h"
#include "game/ui/widgets/Bounce.h"

COMPONENT(OvenPanel);

using Bakery = CupcakeBakeryManager;
static int Batch() { return TableCupcakeBakery::Get().configs.cakeToGet; }
static I18nParams Cakes(int count) { return {{"CAKE", std::to_string(count)}}; }

void OvenPanel::OnStart() {
  btnGet->AddListener({this, &OvenPanel::OnClickBtnGet});
  btnGetNow->AddListener({this, &OvenPanel::OnClickBtnGetNow});
  btnTakeSome->AddListener({this, &OvenPanel::OnClickBtnTakeSome});
  btnLeave->AddListener({this, &OvenPanel::CloseQuestion});
  btnLeaveOutside->AddListener({this, &OvenPanel::CloseQuestion});
}

void OvenPanel::Init() {
  uiNowStored->SetActive(false);
  // Set before ShowOwned runs below, so that its count does not start from a number left by an
  // earlier opening.
  owned_ = Bakery::GetStock();
  Bakery::SetBakingTime();
  // Nobody waits for the first batch.
  if (DataManager::Get().common.FirstTimeOpenBakery() != 1) Bakery::ResetTimer();
  I18nExtension::SetTextI18n(txtInstructions.Get(), "CupcakeBakery/collectable_cake", Cakes(Batch()));
  I18nExtension::SetTextI18n(txtGet.Get(), "CupcakeBakery/btn_get", Cakes(Batch()));
  ShowOwned();
  TimerExtensions::InvokeRepeatingSafe(this, {this, &OvenPanel::UpdateUi}, 0, 1);
}

void OvenPanel::ShowOwned() {
  int stock = Bakery::GetStock();
  // Counts from the number last shown: with 10 on the screen and 15 in stock it runs from 10 to
  // 15, and 15 is the next start.
  UIUtils::OnPlayCountAnimationV2(owned_, stock, 0.7f, txtCupcakesOwned.Get(),
                                  "/" + std::to_string(Bakery::GetStep().maxCapacity));
  owned_ = stock;
}

void OvenPanel::UpdateUi() {
  int seconds = Bakery::GetTimeRemaining();
  bool isReady = seconds < 1;
  for (const Ref<Node>& part : {Ref<Node>(&btnGet->node()), ovenOpen}) part->SetActive(isReady);
  for (const Ref<Node>& part : {Ref<Node>(&btnGetNow->node()), ovenClosed, timer}) part->SetActive(!isReady);
  // The countdown and the price are hidden by now, so their texts can stay as they were.
  if (isReady) return;
  txtTimer->SetText(GameUtils::GetTimeStringFormat3(seconds));
  txtGemSpdUp->SetText(std::to_string(Bakery::GetGemToSkip()));
}

// --- taking cakes out

void OvenPanel::OnClickBtnGet() { CheckToCollectCupcakes(); }

void OvenPanel::OnClickBtnGetNow() {
  // Without room the gem offer is skipped, so that the player reads about the full storage instead
  // of being asked for gems.
  if (Bakery::GetRoom() > 0 && CurrencyManager::GetGem() < Bakery::GetGemToSkip())
    return UIUtils::OfferGems(Bakery::GetGemToSkip());
  CheckToCollectCupcakes();
}

void OvenPanel::CheckToCollectCupcakes() {
  if (Bakery::GetRoom() < 1) {
    MessageBoxData box;
    box.title = "notice";
    box.message =
        Bakery::IsNextStepTooSmall() ? "CupcakeBakery/notice_use_some" : "CupcakeBakery/notice_full_storage";
    box.yesText = "OK";
    return UIUtils::ShowMsgBox(box);
  }
  // With a batch of 5 and 3 that can be added, the player is asked first, as the other 2 would be
  // lost to this batch.
  if (Bakery::GetCakesToAdd() < Batch()) return AskToTakeSome();
  // Read before Collect, so that it tells of the batch being taken and not of what follows it.
  bool isFree = Bakery::GetTimeRemaining() < 1;
  // Once this is 1, Init no longer resets the timer.
  if (Collect() && isFree) DataManager::Get().common.SetFirstTimeOpenBakery(1);
}

bool OvenPanel::Collect() {
  // Number and price are read before the manager collects, as both belong to the batch that is
  // about to go.
  int cakes = Bakery::GetCakesToAdd();
  bool isFree = Bakery::GetGemToSkip() == 0;
  if (!Bakery::Collect()) return false;
  if (isFree) DoubleTap::ShowPrice();  // the next batch costs gems, in the same place
  EffectUtil::CreatOneItemReward({RewardType::Cupcake, cakes}, &node(), rewardOriginPos.Get());
  UpdateUi();
  ShowOwned();
  return true;
}

// --- when not all of them fit

void OvenPanel::AskToTakeSome() {
  // Here room is the whole capacity, not the free space of GetRoom: 45 cakes of 50 fill the bar to
  // 0.9 and read "45/50".
  int stock = Bakery::GetStock(), room = Bakery::GetStep().maxCapacity, some = Bakery::GetCakesToAdd();
  imgFill->SetFill(static_cast<float>(stock) / static_cast<float>(room));
  txtAmount->SetText(std::to_string(stock) + "/" + std::to_string(room));
  int gems = Bakery::GetGemToSkip();
  I18nExtension::SetTextI18n(
      txtMsg.Get(), gems > 0 ? "CupcakeBakery/content_now_paid" : "CupcakeBakery/content_now_stored",
      {{"CAKE", std::to_string(some)},
       {"GEM", std::to_string(gems)},
       {"TIME", GameUtils::GetTimeString(TableCupcakeBakery::Get().configs.cooldownTime)}});
  I18nExtension::SetTextI18n(txtTakeSome.Get(), "CupcakeBakery/btn_get", Cakes(some));
  uiNowStored->SetActive(true);
  AudioManager::Instance().PlayAudio(AudioConstant::Open_Popup);
  Node* panel = uiNowStored->Find("panel");
  panel->SetScale(0.8f);
  // From 0.8 the panel overshoots to 1.03, dips to 0.99 and settles at 1.
  Bounce(panel, {{1.03f, 0.15f}, {0.99f, 0.15f}, {1, 0.15f}}).UseRealTime();
}

void OvenPanel::OnClickBtnTakeSome() {
  Collect();
  CloseQuestion();
}

void OvenPanel::CloseQuestion() {
  uiNowStored->SetActive(false);
  AudioManager::Instance().PlayAudio(AudioConstant::Close_Popup);
}
