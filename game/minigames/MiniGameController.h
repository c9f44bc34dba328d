#pragma once

#include <memory>

#include "engine/object/Singleton.h"

struct MiniGameModel;

// Loads and runs the mini-games. There are none yet.
class MiniGameController : public SingletonPersistent<MiniGameController> {
 public:
  static inline std::shared_ptr<MiniGameModel> currentModelGame;

  bool IsPlaying() const { return false; }
  void QuitGameSyncData() {}
  void CheckHasFileToDownload() {}
  bool CheckHasNoti() { return false; }
};
