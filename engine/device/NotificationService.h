#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "engine/object/Action.h"
#include "engine/time/DateTime.h"

struct LocalNotification {
  int id = 0;
  std::string title, body;
  std::string group, layout;
  std::string leftImage, rightImage, bannerImage, buttonText;
  std::string channel;
  int64_t deliveryMillis = 0;  // on the device's clock, since 1970, UTC
  FIELDS(LocalNotification, id, title, body, group, layout, leftImage, rightImage, bannerImage, buttonText,
         channel, deliveryMillis)

  DateTime DeliveryTime() const;  // local
};

// Messages that the phone shows when their time comes, whether the game runs or not.
class NotificationService {
 public:
  virtual ~NotificationService() = default;

  virtual void RegisterChannel(const std::string& id, const std::string& name,
                               const std::string& description) = 0;
  // Takes the place of an earlier one with the same id.
  virtual void Schedule(LocalNotification notification, double secondsFromNow) = 0;
  virtual void Cancel(int id) = 0;
  virtual void CancelAll() = 0;
  virtual void RemoveDisplayed() = 0;
  virtual const std::vector<LocalNotification>& Scheduled() const = 0;  // by time
  virtual const std::vector<LocalNotification>& Displayed() const = 0;

  Action<const LocalNotification&> onReceived;  // one came while the game runs
};
