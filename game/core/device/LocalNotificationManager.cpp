/*
 * Builds local notifications and hands them with their delay to LocalPushInit, while cancelling
 * goes straight to Device::Notifications. The id given at sending is the one by which Cancel finds
 * a notification.
 */
#include "game/core/device/LocalNotificationManager.h"

#include "engine/device/Device.h"
#include "game/core/device/LocalPushInit.h"
#include "game/core/text/I18nExtension.h"

void LocalNotificationManager::SendNotification(double seconds, const std::string& body, int id,
                                                const std::string& title, const std::string& customLayout,
                                                const std::string& leftImage, const std::string& rightImage,
                                                const std::string& bannerImage,
                                                const std::string& buttonText) {
  LocalNotification notification;
  notification.id = id;
  notification.title = title;
  notification.body = body;
  notification.layout = customLayout;
  notification.leftImage = leftImage;
  notification.rightImage = rightImage;
  notification.bannerImage = bannerImage;
  notification.buttonText = buttonText;
  // The notification is moved away here, so it must not be read afterwards.
  LocalPushInit::Instance().SendNotification(std::move(notification), seconds);
}

void LocalNotificationManager::Cancel(int id) { Device::Notifications().Cancel(id); }

void LocalNotificationManager::CancelAll() {
  // Those already on display are cleared by a step of their own, before the cancelling.
  Device::Notifications().RemoveDisplayed();
  Device::Notifications().CancelAll();
}

void LocalNotificationManager::SendNoti_WelcomeMsg() {
  // Due after 10 seconds; Cancel(9001) takes it back, so keep that id for this message. Both texts
  // are looked up now, so a language change during the wait does not reach them.
  SendNotification(10, I18nExtension::GetTextI18n("Notification/welcome_content"), 9001,
                   I18nExtension::GetTextI18n("Notification/welcome_title"), "layout_noti_grand");
}
