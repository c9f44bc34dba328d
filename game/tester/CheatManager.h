#pragma once

#include "engine/object/Singleton.h"

class CheatPanel;

// The tools of testers, which the server allows to their devices alone: a panel that sets whatever they need,
// numbers in the rows of lists, and the map's button into any level. Nobody else ever sees them.
class CheatManager : public SingletonPersistent<CheatManager> {
 public:
  bool isHideAds = false;  // rewards come without adverts

  void OnStart() override { CheckShowCheatBtn(); }

  bool IsCheatActive() const { return isEnabled_; }
  bool IsEnableCheat() const { return isEnabled_; }
  bool IsDisableAds() const { return isHideAds; }
  void HideCheat() { SetEnabled(false); }
  void ShowCheatBtn() { SetEnabled(true); }
  void CheckShowCheatBtn();  // on a tester's device

  // Whether this is a tester's device. Without an answer nothing is called.
  static void AskServer(Action<bool> onAnswer);

  void RefreshUserSegmentInfo();
  void SetEndlessLv(int level);
  void ResetEndlessText();

 private:
  void SetEnabled(bool enabled);

  bool isEnabled_ = false;
  Ref<CheatPanel> panel_;
};
