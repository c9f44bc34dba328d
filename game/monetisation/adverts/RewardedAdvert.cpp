#include "game/monetisation/adverts/RewardedAdvert.h"

#include "engine/canvas/Button.h"
#include "game/data/GameUtils.h"
#include "game/monetisation/adverts/AllAdsManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/TipText.h"

bool RewardedAdvert::Watch(Button& button, const std::string& place, Action<> onWatched, Action<> onEnd) {
  if (!GameUtils::HasInternet()) {
    onEnd();
    UIUtils::NoInternetConnection();
    return false;
  }
  Action<bool> finished = [=](bool isEarned) {
    if (isEarned) onWatched();
    onEnd();
  };
  Action<bool> available(&button, [=, at = &button.node()](bool isThere) {
    if (isThere) return;
    onEnd();  // which may bring the button back
    TipText::Create(at, TipDirection::Up, "no_video_available");
  });
  AllAdsManager::Instance().ShowRewardedVideo(finished, place, available);
  return true;
}
