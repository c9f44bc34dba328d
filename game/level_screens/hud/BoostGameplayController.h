/*
 * Holds the three booster buttons of a level and their counts, and tells other code where each
 * button stands. EffectItem asks for those world positions, so that a booster's picture sets out
 * from its own button.
 */
#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/object/Singleton.h"
#include "game/core/events/BalanceEvents.h"

// The three boosters that help in the middle of a level: one freezes all patience, one calms a customer, one
// serves all.
class BoostGameplayController : public SingletonOnce<BoostGameplayController> {
 public:
  Ref<Button> btnPudding, btnCupcake, btnGroceries;
  Ref<Text> txtNumPudding, txtNumCupcake, txtNumGroceries;
  Ref<Image> bgUsingPudding;
  Ref<Node> iconUsingPudding;

  void OnEnable() override;
  void OnDisable() override;
  void OnStart() override;

  void OnClickBtnPudding();
  void OnClickBtnCupcake();
  void OnClickBtnGroceries();
  // Follows btnPudding without a check, as the two getters below do with their buttons, so the
  // references must be assigned before an effect asks.
  Vec3 GetPosBtnPudding() const { return btnPudding->node().WorldPosition(); }
  Vec3 GetPosBtnCupcake() const { return btnCupcake->node().WorldPosition(); }
  Vec3 GetPosBtnGroceries() const { return btnGroceries->node().WorldPosition(); }

  FIELDS(BoostGameplayController, btnPudding, btnCupcake, btnGroceries, txtNumPudding, txtNumCupcake,
         txtNumGroceries, bgUsingPudding, iconUsingPudding)

 private:
  void InitData();
  bool CanUse(BoostType type);
  // Ignores what the event carries and sets everything up anew, so InitData has to bear being run
  // many times.
  void OnBoostChange(BoostChangeEvent) { InitData(); }
  void OnUsingPudding();
  void OnPause();
  void OnUnPause();
  void OnResetLevel();
};
