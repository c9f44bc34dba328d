/*
 * Ties a request for a rewarded video to a button and remembers that button, so that a refusal, or
 * a failure to display reported later, can put the tip beside it.
 */
#include "game/monetisation/adverts/RewardedAdvert.h"

#include "engine/canvas/Button.h"
#include "game/data/GameUtils.h"
#include "game/monetisation/adverts/AllAdsManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/TipText.h"

static Ref<Node> asking;

void RewardedAdvert::TellNone() {
  if (asking) TipText::Create(asking.Get(), TipDirection::Up, "no_video_available");
}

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
  asking = &button.node();
  // Bound to the button, unlike `finished`, which has no owner and so still delivers a reward
  // after the button is gone.
  Action<bool> available(&button, [=](bool isThere) {
    if (isThere) return;
    onEnd();  // which may bring the button back
    TellNone();
  });
  AllAdsManager::Instance().ShowRewardedVideo(finished, place, available);
  return true;
}
