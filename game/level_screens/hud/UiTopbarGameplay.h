#pragma once

#include "engine/object/Singleton.h"
#include "game/data/tables/TableLevels.h"

// The bar above a running level: clock, customers left, score and combo.
class UiTopbarGameplay : public SingletonOnce<UiTopbarGameplay> {
 public:
  void InitData() {}
  void ResetTopbar() {}
  int GetTimeRemain() const { return 0; }
  void AddTime(int) {}
  void CountDownCus() {}
  void CheckUsingBoostIcon() {}
  void OnClickBtnPause() {}
  void CheckCombo(Vec3) {}
  const GamePlayGeneralData& GetGeneralData() const { return generalData; }

 private:
  GamePlayGeneralData generalData;
};
