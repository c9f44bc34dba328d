/*
 * Feeds the map's piggy bank button with amount, time and news from PiggyBankManager.
 */
#include "game/monetisation/PiggyBankButton.h"

#include "game/monetisation/PiggyBankManager.h"

COMPONENT(PiggyBankButton);

// Once the map's buttons are there for what flies to them.
void PiggyBankButton::OnStart() { PiggyBankManager::CheckShowAnimAddScore(1.5f); }

bool PiggyBankButton::CanShow() {
  // The text is renewed at every call, even when the answer is no.
  txtQuantity->SetText(std::to_string(PiggyBankManager::GetCurrentAmount()));
  return PiggyBankManager::CanShowPiggyBankButton();
}

int PiggyBankButton::SecondsLeft() {
  int seconds = PiggyBankManager::GetTimeRemaining();
  // Zero or less, such as the manager's -1, means no time limit.
  return seconds > 0 ? seconds : kEver;
}

bool PiggyBankButton::HasNews() { return PiggyBankManager::IsFull(); }
