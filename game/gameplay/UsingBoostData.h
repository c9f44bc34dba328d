#pragma once

namespace GamePlay {

// The boosters that work in the next or running level. An unlimited one is not charged for.
struct UsingBoostData {
  bool instantCook = false, doubleIncome = false, noBurnt = false, freezeCombo = false, instantServe = false;
  bool instantCookUnlimit = false, doubleIncomeUnlimit = false, noBurntUnlimit = false,
       freezeComboUnlimit = false, instantServeUnlimit = false;

  void Reset() { *this = {}; }
  bool NeedMinusInstantCook() const { return instantCook && !instantCookUnlimit; }
  bool NeedMinusDoubleIncome() const { return doubleIncome && !doubleIncomeUnlimit; }
  bool NeedMinusNoBurnt() const { return noBurnt && !noBurntUnlimit; }
  bool NeedMinusFreezeCombo() const { return freezeCombo && !freezeComboUnlimit; }
  bool NeedMinusInstantServe() const { return instantServe && !instantServeUnlimit; }
};

}  // namespace GamePlay
