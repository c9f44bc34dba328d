/*
 * Puts the state of PiggyBankManager on a map button and keeps none of its own.
 */
#include "game/monetisation/offers/PiggyBankButton.h"

#include "game/monetisation/offers/PiggyBankManager.h"

COMPONENT(PiggyBankButton);

bool PiggyBankButton::CanShow() { return PiggyBankManager::CanShowPiggyBankButton(); }
void PiggyBankButton::ShowDetails() {
  txtQuantity->SetText(std::to_string(PiggyBankManager::GetCurrentAmount()));
}

int PiggyBankButton::SecondsLeft() {
  int seconds = PiggyBankManager::GetTimeRemaining();
  // The manager's -1, for one that isn't full, becomes kEver; 7200 stays 7200.
  return seconds > 0 ? seconds : kEver;
}

bool PiggyBankButton::HasNews() { return PiggyBankManager::IsFull(); }

// The address is that of the manager's own cachedScore, so a write through it changes the shared
// value.
int* PiggyBankButton::NewScore() {
  return PiggyBankManager::IsUnLock() && !PiggyBankManager::IsFull() ? &PiggyBankManager::cachedScore
                                                                     : nullptr;
}
