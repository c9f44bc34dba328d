#pragma once

#include "engine/device/NotificationService.h"

// Keeps the list as a phone does, and shows what comes while the game runs as a line at the top.
class NotificationStandIn : public NotificationService {
 public:
  void RegisterChannel(const std::string& id, const std::string& name,
                       const std::string& description) override;
  void Schedule(LocalNotification notification, double secondsFromNow) override;
  void Cancel(int id) override;
  void CancelAll() override;
  void RemoveDisplayed() override;
  const std::vector<LocalNotification>& Scheduled() const override { return scheduled_; }
  const std::vector<LocalNotification>& Displayed() const override { return displayed_; }

  void Open();  // what fell due since the last run has been shown meanwhile
  void Step();

 private:
  void Save();

  std::vector<LocalNotification> scheduled_, displayed_;
};
