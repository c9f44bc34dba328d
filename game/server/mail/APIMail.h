#pragma once

#include <vector>

#include "game/server/mail/EmailData.h"
#include "game/server/requests/APIBase.h"

// Requests about the player's inbox.

struct APIGetListEmailResult : APIResultBase {
  std::vector<EmailData> datas;
  FIELDS(APIGetListEmailResult, datas)
};
struct APIGetListEmail : APIRequest<APIGetListEmailResult> {
  APIGetListEmail();
};

struct APIMailRead : APIRequest<> {
  explicit APIMailRead(int mailId) : APIRequest("mail/read", {{"email_ids", ToJson(std::vector{mailId})}}) {}
};

struct APIUserClaimGift : APIRequest<> {
  explicit APIUserClaimGift(int mailId) : APIRequest("mail/claim_reward", {{"email_id", mailId}}) {}
};

// The answer names those of the mails for which it was done.
struct APIEmailIdsResult : APIResultBase {
  std::vector<int> email_ids;
  FIELDS(APIEmailIdsResult, email_ids)
  bool Has(int mailId) const;
};
struct APIEmailClaimAll : APIRequest<APIEmailIdsResult> {
  explicit APIEmailClaimAll(const std::vector<int>& mailIds)
      : APIRequest("mail/claim_all", {{"email_ids", ToJson(mailIds)}}) {}
};
struct APIEmailDeleteAll : APIRequest<APIEmailIdsResult> {
  explicit APIEmailDeleteAll(const std::vector<int>& mailIds)
      : APIRequest("mail/delete", {{"email_ids", ToJson(mailIds)}}) {}
};

// Asks whether the player's values may be set, and says that they were.
struct APIClaimForceSet : APIRequest<> {
  explicit APIClaimForceSet(int mailId) : APIRequest("mail/claim_force_set", {{"email_id", mailId}}) {}
};
struct APIClaimForceSetSuccess : APIRequest<> {
  explicit APIClaimForceSetSuccess(int mailId)
      : APIRequest("mail/claim_force_set_success", {{"email_id", mailId}}) {}
};
