#pragma once

#include "engine/device/SocialService.h"
#include "engine/device/standins/Card.h"

// Accounts of a made-up network. Each is known by its name, which is the device's if nobody types another.
class SocialStandIn : public SocialService {
 public:
  enum class Outcome { Ask, Ok, Cancel, Fail };
  Outcome outcome = Outcome::Ask;

  void Start(Action<> onEnd) override;
  bool IsStarted() const override { return isStarted_; }
  void ActivateApp() override;
  bool IsLoggedIn() const override;
  void LogIn(const std::vector<std::string>& permissions, Action<LoginResult> onEnd) override;
  void LogOut() override;
  void Query(const std::string& path, Action<std::map<std::string, std::string>, std::string> onEnd) override;

 private:
  void Answer(LoginResult result, const Action<LoginResult>& onEnd);

  Card card_;
  bool isStarted_ = false;
};

class ReviewStandIn : public ReviewService {
 public:
  enum class Outcome { Ask, Ok, Fail };
  Outcome outcome = Outcome::Ask;

  void RequestTicket(Action<std::string> onEnd) override;
  void Launch(Action<std::string> onEnd) override;

 private:
  void Answer(int stars, const Action<std::string>& onEnd);

  Card card_;
  bool hasTicket_ = false;
};
