#pragma once

// The player's inbox on the server. Without a login there is no mail.
class EmailManager {
 public:
  static void FetchNewEmailData() {}
  static bool HasUnreadEmail() { return false; }
};
