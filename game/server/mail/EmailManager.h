#pragma once

#include <vector>

#include "engine/object/Action.h"
#include "game/data/OfPlayer.h"
#include "game/server/mail/EmailData.h"

// The player's inbox on the server, apart from its screen: knows whether there is unread mail, and carries
// out what comes without being shown. Fetched after every login and whenever the map opens.
class EmailManager {
 public:
  static void FetchNewEmailData();
  static bool HasUnreadEmail() { return hasUnReadMail; }
  static void SendEmailRead(int mailId, Action<> onSuccess = {});

  // Sets balances and progress to what the mail says, and opens the map anew.
  static void ApplyForceSet(const EmailData& mail);

 private:
  static void Walk();
  static void CarryOutForceSet(const EmailData& mail);
  static void CarryOutHidden(const EmailData& mail, const EmailExtendData& extend);

  static inline std::vector<EmailData> listEmailData;  // of the last successful fetch
  static inline bool hasUnReadMail = false;
  OF_PLAYER(listEmailData, hasUnReadMail);
};
