#pragma once

#include "engine/device/SocialService.h"
#include "engine/device/standins/Card.h"
#include "engine/net/Http.h"

// Accounts of a made-up network, which the game server keeps: each has a name and a password. Steered to
// "ok", somebody logs in with the device's name, and with the same password on every device.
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
  void OpenCard();
  void OnSubmit();
  void AskNetwork(const std::string& name, const std::string& password, bool isNew);
  void OnReply(const HttpReply& reply);
  void AskToRepeat(bool isAsked);
  void Complain(const std::string& term);
  void Grant(const std::string& id, const std::string& name);
  void Answer(LoginResult result);

  Card card_;
  Action<LoginResult> onEnd_;
  HttpHandle asking_;
  std::string id_;          // lets the game in, so it is written nowhere from here
  std::string firstTyped_;  // a new account's password, while it is typed again
  bool isStarted_ = false;
};

class ReviewStandIn : public ReviewService {
 public:
  enum class Outcome { Ask, Ok, Fail };
  Outcome outcome = Outcome::Ask;

  void RequestTicket(Action<std::string> onEnd) override;
  void Launch(Action<std::string> onEnd) override;
  bool IsFormOpen() const override { return card_.IsOpen(); }

 private:
  void Answer(int stars, const Action<std::string>& onEnd);

  Card card_;
  bool hasTicket_ = false;
};
