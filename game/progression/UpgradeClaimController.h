#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/canvas/Button.h"
#include "engine/object/Singleton.h"

class Atlas;
struct UpgradeData;

// The popup that hands out delivered upgrades. Not built yet, so it is never open.
class UpgradeClaimController : public SingletonOnce<UpgradeClaimController> {
 public:
  Ref<Button> btnClaim;
  void Init(const std::vector<const UpgradeData*>&, Action<>, int, std::shared_ptr<const Atlas>,
            const std::string&) {}
};
