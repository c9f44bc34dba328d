/*
 * Registers one notification channel under the app's id at creation, sends outgoing notifications
 * through that channel, and logs those that arrive.
 */
#include "game/core/device/LocalPushInit.h"

#include "engine/data/Log.h"
#include "engine/device/Device.h"

COMPONENT(LocalPushInit);

void LocalPushInit::OnCreate() {
  SingletonPersistent::OnCreate();
  // A duplicate stops here, so the channel and the handler are set up by the one instance that
  // counts.
  if (instance.Get() != this) return;
  const DeviceInfo& info = Device::Info();
  Device::Notifications().RegisterChannel(info.appId, info.productName,
                                          "Notification Channel " + info.productName);
  Device::Notifications().onReceived = {this, &LocalPushInit::OnReceived};
}

void LocalPushInit::SendNotification(LocalNotification notification, double seconds) {
  // Overwrites what the caller put in both fields; the channel has to match the id registered in
  // OnCreate.
  notification.group = notification.channel = Device::Info().appId;
  Device::Notifications().Schedule(std::move(notification), seconds);
}

void LocalPushInit::OnReceived(const LocalNotification& notification) {
  Log::Info("notification " + std::to_string(notification.id) + ": " + notification.title + ", " +
            notification.body + " (" + notification.channel + ")");
}
