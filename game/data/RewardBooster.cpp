#include "game/data/RewardBooster.h"

#include "game/data/BoostType.h"
#include "game/ui/RewardType.h"

BoostType BoosterOf(RewardType type) {
  switch (type) {
    case RewardType::NoBurnt:
      return BoostType::NoBurnt;
    case RewardType::Pudding:
      return BoostType::Pudding;
    case RewardType::Cupcake:
      return BoostType::Cupcake;
    case RewardType::InstantCook:
      return BoostType::InstantCook;
    case RewardType::DoubleCoin:
      return BoostType::DoubleCoin;
    case RewardType::FreezeCombo:
      return BoostType::FreezeCombo;
    case RewardType::InstantServe:
      return BoostType::InstantServe;
    case RewardType::Groceries:
      return BoostType::Groceries;
    case RewardType::NMT:
      return BoostType::NMT;
    case RewardType::NMC:
      return BoostType::NMC;
    case RewardType::NSC:
      return BoostType::NSC;
    case RewardType::CardNoBurnt:
      return BoostType::CardNoBurnt;
    case RewardType::CardPudding:
      return BoostType::CardPudding;
    case RewardType::CardCupcake:
      return BoostType::CardCupcake;
    case RewardType::CardInstantCook:
      return BoostType::CardInstantCook;
    case RewardType::CardDoubleCoin:
      return BoostType::CardDoubleCoin;
    case RewardType::CardFreezeCombo:
      return BoostType::CardFreezeCombo;
    case RewardType::CardInstantServe:
      return BoostType::CardInstantServe;
    case RewardType::CardGroceries:
      return BoostType::CardGroceries;
    case RewardType::CardNmt:
      return BoostType::CardNmt;
    case RewardType::CardNmc:
      return BoostType::CardNmc;
    case RewardType::CardNsc:
      return BoostType::CardNsc;
    default:
      return BoostType::None;
  }
}
