/*
 * Shows the bank's amount at once when nothing was added, and otherwise starts from the amount
 * before the gain and counts up once the coins have dropped.
 */
#include "game/level_screens/start/UIPiggyBankDropDown.h"

#include "game/monetisation/offers/PiggyBankManager.h"
#include "game/ui/UIUtils.h"

COMPONENT(UIPiggyBankDropDown);

void UIPiggyBankDropDown::OnEnable() {
  if (!PiggyBankManager::CanShowPiggyBankButton()) return node().SetActive(false);
  flyObject->SetActive(false);
  int added = PiggyBankManager::addedValue, amount = PiggyBankManager::GetCurrentAmount();
  if (added == 0) return ShowAmount();
  // Hidden during the animation; ShowAmount sets it again at the end.
  bubbleFull->SetActive(false);
  Tween::Delay(this, 0.1f, [=, this] {
    txtAddAmount->SetText("+" + std::to_string(added));
    // With 120 in the bank and 20 just added, this starts at 100, and DropCoins counts up to 120.
    txtQuantity->SetText(std::to_string(amount - added));
  }).UseRealTime();
  Tween::Delay(this, delayShow, [=, this] { DropCoins(added, amount); }).UseRealTime();
}

void UIPiggyBankDropDown::ShowAmount() {
  flyObject->SetActive(false);
  txtQuantity->SetText(std::to_string(PiggyBankManager::GetCurrentAmount()));
  bubbleFull->SetActive(PiggyBankManager::IsFull());
}

void UIPiggyBankDropDown::DropCoins(int added, int amount) {
  flyObject->SetActive(true);
  // Cleared as the drop begins, so that the next OnEnable does not play the same gain again.
  PiggyBankManager::addedValue = 0;
  Action<> counted(this, &UIPiggyBankDropDown::ShowAmount);
  Tween::LocalMoveY(flyObject.Get(), flyObject->LocalPosition().y - 20, 0.5f)
      .SetEase(Ease::OutBack)
      .UseRealTime()
      .OnComplete({this, [=, this] {
                     flyObject->SetActive(false);
                     UIUtils::OnPlayCountAnimation(amount - added, amount, 0.5f, txtQuantity.Get(), "",
                                                   counted);
                   }});
}
