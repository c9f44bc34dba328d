#pragma once

#include <memory>
#include <vector>

#include "engine/object/Action.h"

struct FailurePackData;
struct TableStarterPackFailure;

// Packs for who keeps losing in a restaurant: the reason of the last loss, how often it came and the gems at
// hand decide which. Their time runs on the trusted clock.
class FailurePackManager {
 public:
  static inline std::shared_ptr<const TableStarterPackFailure> tableConfigs;

  static int GetTimeRemainPack(int packId);  // seconds; 0 when it does not run
  static std::vector<const FailurePackData*> GetListPackAvailable();
  static bool CanShowBtnMap() { return !GetListPackAvailable().empty(); }
  // Chooses one for the level that was just lost, and lets it begin.
  static const FailurePackData* GetPackData();
  static Action<> CanAutoPopupFailurePack();

  static void Open(const FailurePackData& pack);
  // For money or gems, as the pack says.
  static void Buy(const FailurePackData& pack, Action<> onClaim);
  // It ends, and the losses that it answers are forgotten.
  static void OnBuy(int packId);
};
