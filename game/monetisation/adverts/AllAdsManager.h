#pragma once

#include <string>

#include "engine/object/Singleton.h"

// Adverts, each at a named place of the game. The place stands in the analytics, and decides whether a
// full-screen picture may come up there.
class AllAdsManager : public SingletonPersistent<AllAdsManager> {
 public:
  // Once the remote configuration has brought the rules.
  void DoStart();

  // Whether there is a video, or something that can take its place.
  bool IsCanShowRewardedVideo();
  // `onFinish` hears whether the reward was earned. `isCanShow` hears true when a video begins, and false
  // when there is nothing to show: then `onFinish` may never come. True when a video was ready at once.
  bool ShowRewardedVideo(Action<bool> onFinish, const std::string& AdPlace, Action<bool> isCanShow = {});

  // False: none is shown now, and neither `onOpen` nor `onFinish` comes.
  bool ShowInterstitial(const std::string& AdPlace, Action<bool> showSuccess = {}, Action<> onOpen = {},
                        Action<> onFinish = {});
  bool CheckShowInterstitialByAdsPlace(const std::string& AdPlace);
};
