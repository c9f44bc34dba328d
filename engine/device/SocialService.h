#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/object/Action.h"

// The player's account of a social network.
class SocialService {
 public:
  enum class LoginResult { Granted, Cancelled, Failed };
  virtual ~SocialService() = default;

  virtual void Start(Action<> onEnd) = 0;
  virtual bool IsStarted() const = 0;
  virtual void ActivateApp() = 0;
  virtual bool IsLoggedIn() const = 0;
  virtual void LogIn(const std::vector<std::string>& permissions, Action<LoginResult> onEnd) = 0;
  virtual void LogOut() = 0;
  // Answers with the fields asked for ("id", "name", "email"), and an error or an empty text.
  virtual void Query(const std::string& path,
                     Action<std::map<std::string, std::string>, std::string> onEnd) = 0;
};

// Asks the player to rate the game without leaving it. Errors are empty texts when all went well.
class ReviewService {
 public:
  virtual ~ReviewService() = default;
  virtual void RequestTicket(Action<std::string> onEnd) = 0;
  virtual void Launch(Action<std::string> onEnd) = 0;  // needs a ticket, and uses it up
  virtual bool IsFormOpen() const = 0;
};
