#pragma once

#include <memory>

#include "engine/object/Singleton.h"

class Atlas;

namespace GamePlay {

// Loads the drawings and sounds of the current restaurant and hands them out.
class ResourceManager : public SingletonPersistent<ResourceManager> {
 public:
  std::shared_ptr<const Atlas> upgradeGamePlay;  // pictures of the upgrades; absent until loaded

  void LoadGamePlayResource() {}
  void LoadAudioGameplay() {}
};

}  // namespace GamePlay
