#pragma once

#include <string>

// Reminders that the phone shows while the game is closed.
class LocalNotificationManager {
 public:
  static constexpr int HEART_NOTIFICATION_ID = 1000;
  static constexpr int CLAIM_COIN_HOTEL_ID = 2000;
  static constexpr int DAILY_BONUS_ID = 3000;
  static constexpr int COMEBACK_ID = 4000;
  static constexpr int CUPCAKE_ID = 5000;
  static constexpr int FREE_GEM_ID = 6000;

  // An id that is scheduled already is replaced. Texts are translated by the caller.
  static void SendNotification(double seconds, const std::string& body, int id, const std::string& title,
                               const std::string& customLayout, const std::string& leftImage = "",
                               const std::string& rightImage = "", const std::string& bannerImage = "",
                               const std::string& buttonText = "");
  static void Cancel(int id);
  static void CancelAll();
  static void SendNoti_WelcomeMsg();
};
