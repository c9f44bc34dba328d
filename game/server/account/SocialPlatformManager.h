#pragma once

#include <map>
#include <string>

#include "engine/device/SocialService.h"
#include "engine/object/Singleton.h"

// The player's account of a social network.
class FacebookManager {
 public:
  void Init();
  bool IsLogin() const;
  // The game belongs to an account, but the network wants to hear again who plays here.
  static bool HasLoginRunOut();
  void OnSignIn(Action<SocialService::LoginResult> callBack);
  // Answers with "id", "name" and "email", and an error or an empty text.
  void OnGetFBInfo(Action<std::map<std::string, std::string>, std::string> callBack);
  void OnSignOut();

  // The address of an account's picture. It holds the game's own key to the network: not for any log.
  static std::string GetAvatarUrl(const std::string& id);
  // Whether a picture lies at the network. Any other address might lead into the home of whoever looks.
  static bool IsAvatarUrl(const std::string& url);
};

class SocialPlatformManager : public SingletonPersistent<SocialPlatformManager> {
 public:
  FacebookManager facebookManager;
  void OnStart() override { facebookManager.Init(); }
};
