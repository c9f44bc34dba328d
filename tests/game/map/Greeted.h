#pragma once

#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/goals/daily_bonus/DailyBonusManager.h"
#include "game/monetisation/offers/BeginnerPackManager.h"
#include "game/monetisation/offers/SpecialOfferManager.h"
#include "game/monetisation/offers/StarterPackManager.h"

// For tests about something else: the player has seen what the map shows by itself to whoever has come far.
inline void HaveBeenGreeted() {
  DailyBonusManager::SaveDailyBonusState();
  DataCommon& saved = DataManager::Get().common;
  saved.SetInt("popup_fb", 1);    // the login has been suggested
  saved.SetInt("claim_rate", 1);  // the gift before the rating is taken
  SpecialOfferManager::OnBuy();
  BeginnerPackManager::OnBought();
  for (STARTER_PACK pack : {STARTER_PACK::WELCOME, STARTER_PACK::SUPER, STARTER_PACK::MEGA})
    StarterPackManager::OnBuy(pack, 1);
}
