/*
 * Builds the mail request from the login data held at that moment, and answers whether a mail's id
 * is in a reply.
 */
#include "game/server/mail/APIMail.h"

#include <algorithm>

#include "game/data/DataLoginUtils.h"

APIGetListEmail::APIGetListEmail()
    : APIRequest("mail/get_mail",
                 {{"user_id", std::to_string(DataLoginUtils::SyncUserId())},
                  {"username", DataLoginUtils::GetUserName()},
                  {"login_type", std::to_string(static_cast<int>(DataLoginUtils::SyncLoginType()))}},
                 Asker::Unnamed) {}

// An empty list gives false, and an id listed twice still counts as found.
bool APIEmailIdsResult::Has(int mailId) const { return std::ranges::count(email_ids, mailId) > 0; }
