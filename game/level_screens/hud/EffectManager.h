#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/object/Singleton.h"
#include "game/gameplay/ResourceManager.h"
#include "game/level_screens/hud/LevelAnims.h"
#include "game/ui/widgets/MoveLine.h"

// One effect: a picture that flies from a customer to the goal's icon, or from a booster's button to a
// customer.
class EffectItem : public Component {
 public:
  EffectType fxType = EffectType::AddCoin;
  Ref<Image> iconFly;
  Ref<Node> flare;
  float timeFlyToTopbar = 0.9f;

  void ShowAnim(Vec3 place);

  FIELDS(EffectItem, fxType, iconFly, flare, timeFlyToTopbar)

 private:
  void FlyToGoal();
  void FlyToCustomer(Vec3 from, Vec3 to, float scale);
  void Rise();
  void Finish() { node().SetActive(false); }
};

// The banner of a combo, with the coins that it brings.
class ComboAnim : public Component {
 public:
  EffectType effectType = EffectType::Combo3;
  Ref<Text> txtNumCoin;
  Ref<Node> groupCoin;
  Ref<Image> imgIcon, imgFlash;

  void OnEnable() override;

  FIELDS(ComboAnim, effectType, txtNumCoin, groupCoin, imgIcon, imgFlash)
};

// The short effects of a level: coins, smiles and dishes that fly, boosters that help, combos. Each is used
// again when it is over.
class EffectManager : public SingletonOnce<EffectManager> {
 public:
  static constexpr float timeMoveFoodToBubble = 0.25f;
  static inline bool flyCupcake = true;  // the next cupcake flies from its button
  float scaleFood = 0.01f;
  OptionalRef<BoostMusicController> fxBoostMusic;

  void OnDisable() override {
    if (fxBoostMusic) fxBoostMusic->HideAnim();
  }

  // Does nothing without a level.
  static void Create(EffectType type, Vec3 position) {
    if (Instance()) Instance()->CreatAnim(type, position);
  }
  void CreatAnim(EffectType type, Vec3 position);
  // A dish flies from the kitchen to the bubble that wants it.
  void CreatFoodServe(const std::string& foodName, Vec3 from, Vec3 to);
  void CreatAnimCombo(int comboNum, Vec3 position);

  FIELDS(EffectManager, scaleFood, fxBoostMusic)

 private:
  // One that is over, or a new one.
  Node* Take(const std::string& name, const Node* (*load)(const std::string&));
  std::multimap<std::string, Ref<Node>> pool_;
};
