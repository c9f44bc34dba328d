#pragma once

#include <string>

#include "engine/object/Singleton.h"

// Adverts, each at a named place of the game. The advert service is not started yet, so none is ever
// ready, and whoever asks is told so.
class AllAdsManager : public SingletonPersistent<AllAdsManager> {
 public:
  void DoStart() {}
  bool IsCanShowRewardedVideo() { return false; }
  // `onFinish` hears whether the video was watched to its end, `isCanShow` whether there was one at all.
  bool ShowRewardedVideo(Action<bool> onFinish, const std::string&, Action<bool> isCanShow = {}) {
    isCanShow(false);
    onFinish(false);
    return false;
  }
  // False: none is shown, and no callback comes.
  bool ShowInterstitial(const std::string&, Action<> = {}, Action<> = {}, Action<> = {}) { return false; }
};
