/*
 * Sends a gift code with the player's id and receives the rewards as JSON text, which whoever
 * takes the reply must still parse.
 */
#pragma once

#include "game/data/DataLoginUtils.h"
#include "game/server/requests/APIBase.h"

// Redeems a gift code.
struct APIClaimGiftCodeResult : APIResultBase {
  std::string reward;  // a JSON list of rewards
  FIELDS(APIClaimGiftCodeResult, reward)
};
struct APIClaimGiftCode : APIRequest<APIClaimGiftCodeResult> {
  // The id is read when the request is built, so a later change of account does not alter it.
  explicit APIClaimGiftCode(const std::string& code)
      : APIRequest("giftcode/claim",
                   {{"user_id", std::to_string(DataLoginUtils::SyncUserId())}, {"giftcode", code}},
                   Asker::Unnamed) {}
};
