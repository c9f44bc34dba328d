/*
 * Opens the inbox from the map, or a no-connection notice when offline; starting it fetches the
 * mails that decide whether it has news.
 */
#include "game/data/GameUtils.h"
#include "game/map/MapButton.h"
#include "game/server/mail/EmailManager.h"
#include "game/ui/UIUtils.h"

// The map's button to the inbox.
class EmailBtnMap : public MapButton {
 public:
  void OnStart() override { EmailManager::FetchNewEmailData(); }

 protected:
  bool HasNews() override { return EmailManager::HasUnreadEmail(); }
  void Open() override { GameUtils::HasInternet() ? MapButton::Open() : UIUtils::NoInternetConnection(); }
};

COMPONENT(EmailBtnMap);
