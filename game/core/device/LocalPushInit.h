#pragma once

#include "engine/device/NotificationService.h"
#include "engine/object/Singleton.h"

// The game's channel of notifications on the phone.
class LocalPushInit : public SingletonPersistent<LocalPushInit> {
 public:
  void OnCreate() override;
  void SendNotification(LocalNotification notification, double seconds);

 private:
  void OnReceived(const LocalNotification& notification);
};
