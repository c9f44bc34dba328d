#include "game/server/account/SocialPlatformManager.h"

#include "engine/device/Device.h"
#include "game/data/DataLoginUtils.h"

// Whose app this is to the network, and where it answers. A release is built with its own.
#ifndef SOCIAL_APP_ID
#define SOCIAL_APP_ID "0000000000000000"
#define SOCIAL_CLIENT_TOKEN "000000000000000000000000000"
#define SOCIAL_SERVICE "/social"
#endif
// Other hosts on which it keeps its pictures, with a blank between them.
#ifndef SOCIAL_HOSTS
#define SOCIAL_HOSTS ""
#endif

COMPONENT(SocialPlatformManager);

void FacebookManager::Init() {
  SocialService& network = Device::Social();
  if (network.IsStarted()) return network.ActivateApp();
  network.Start([&network] {
    if (network.IsStarted()) network.ActivateApp();
  });
}

bool FacebookManager::IsLogin() const { return Device::Social().IsLoggedIn(); }
bool FacebookManager::HasLoginRunOut() {
  return DataLoginUtils::SyncLoginType() == LOGIN_TYPE::FACEBOOK && !Device::Social().IsLoggedIn();
}
void FacebookManager::OnSignIn(Action<SocialService::LoginResult> callBack) {
  Device::Social().LogIn({"public_profile"}, std::move(callBack));
}
void FacebookManager::OnGetFBInfo(Action<std::map<std::string, std::string>, std::string> callBack) {
  Device::Social().Query("me?fields=name,id,picture.height(256),email, friends", std::move(callBack));
}
void FacebookManager::OnSignOut() { Device::Social().LogOut(); }

std::string FacebookManager::GetAvatarUrl(const std::string& id) {
  return SOCIAL_SERVICE "/" + id +
         "/picture?type=square&height=256&width=256&access_token=" SOCIAL_APP_ID "|" SOCIAL_CLIENT_TOKEN;
}

bool FacebookManager::IsAvatarUrl(const std::string& url) {
  constexpr size_t kLongest = 400;
  constexpr std::string_view kScheme = "https://";
  if (url.size() > kLongest) return false;
  // Nothing but a number may stand in the path: with ".." it would lead anywhere on that server.
  if (std::string_view start = SOCIAL_SERVICE "/"; url.starts_with(start)) {
    std::string path = url.substr(0, url.find('?'));
    size_t end = path.find_first_not_of("0123456789", start.size());
    return end != path.npos && path.substr(end) == "/picture";
  }
  if (!url.starts_with(kScheme)) return false;
  std::string host = url.substr(kScheme.size(), url.find('/', kScheme.size()) - kScheme.size());
  return !host.empty() &&
         std::string_view(" " SOCIAL_HOSTS " ").find(" " + host + " ") != std::string_view::npos;
}
