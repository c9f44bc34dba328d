#include "game/monetisation/adverts/RewardedAdvert.h"

#include "engine/canvas/Button.h"
#include "game/core/GameUtils.h"
#include "game/core/UIUtils.h"
#include "game/monetisation/adverts/AllAdsManager.h"
#include "game/ui/messages/TipText.h"

void RewardedAdvert::Watch(Button& button, const std::string& place, Action<> onWatched, Action<> onEnd) {
  if (!GameUtils::HasInternet()) {
    onEnd();
    return UIUtils::NoInternetConnection();
  }
  AllAdsManager::Instance().ShowRewardedVideo({&button,
                                               [=](bool isEarned) {
                                                 if (isEarned) onWatched();
                                                 onEnd();
                                               }},
                                              place, {&button, [=, place = &button.node()](bool isThere) {
                                                        if (isThere) return;
                                                        onEnd();  // which may bring the button back
                                                        TipText::Create(place, TipDirection::Up,
                                                                        "no_video_available");
                                                      }});
}
