/*
 * Declares the bubble over a customer: the images and slots it draws with, the fill that stands
 * for patience, and the tweens that move it. The customer opens it with ShowOrder and closes it
 * with HideUI; in between, dishes and boosts refill the bar, which otherwise runs down by itself.
 */
#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/time/Tween.h"
#include "game/core/events/LevelEvents.h"
#include "game/gameplay/OrderPlan.h"

// Only declared, because CustomerController.h includes this header.
class CustomerController;

enum class BubbleStatus { Happy, Sad, Angry, None };
// Must keep the order of the enum above.
inline constexpr const char* kBubbleStatusNames[] = {"Happy", "Sad", "Angry", "None"};
constexpr auto& EnumNames(BubbleStatus) { return kBubbleStatusNames; }

// The bubble of a waiting customer: its dishes and its patience, which runs out and sets its mood.
class OrderPanel : public Component {
 public:
  // Parts of a full bar: from 0.6 up happy, from 0.3 up sad, below that angry.
  static constexpr float percentStartSad = 0.6f, percentStartAngry = 0.3f, percentRemoveOneHeart = 0.6f;

  Ref<Image> imgProcess, imgIce, imgWarning, heartIcon1, heartIcon2;
  std::string sprFillNormal, sprFillSad, sprFillAngry;
  // Both lists run in parallel: the tick at an index belongs to the slot at the same index.
  std::vector<Ref<Node>> listRootFood, listChecked;  // a tick in each place
  BubbleStatus status = BubbleStatus::Happy;
  // Seconds that a full bar lasts, not those that remain.
  float timerPatience = 0;

  void OnEnable() override;
  void OnDisable() override;

  void ShowOrder(const FoodOrder& order);
  void HideUI();
  void SetBubbleStatus(float fill);
  void SetAnimCusByCurrentTimeBar();
  // Ticks a dish off; returns where it lands.
  Vec3 OnServerFoodDone(const std::string& foodName, bool flies);
  bool CanServe() const;
  // From 1 for full down to 0 for used up.
  float Patience() const { return imgProcess ? imgProcess->fill : 0; }
  int GetNumSmileAdd() const;
  void AddSmileAnim();

  void OnUsingPudding(bool flies);
  void OnUsingPuddingTimeOver();
  void OnUsingCupcake(bool flies);
  void PauseTween();
  void UnPauseTween();

  FIELDS(OrderPanel, imgProcess, imgIce, imgWarning, heartIcon1, heartIcon2, sprFillNormal, sprFillSad,
         sprFillAngry, listRootFood, listChecked)

 private:
  CustomerController& Owner() const;
  bool IsShown(const Ref<Image>& part) const { return part && part->node().activeSelf(); }
  static void Show(const Ref<Image>& part, bool shown);
  void SetLook(const std::string& sprite);
  void ClearSlot(size_t index);
  void LoadFoodToBubble(const FoodOrder& order);
  void ShowPatience();
  void ShowUINormal();
  void OnPatienceChange();
  void OnPatienceOver();
  void Refill();
  void ShowWarningFx();
  void HideWarning();
  void OnGameFinish() { tweenFillBar_.Kill(); }
  void OnStageChange(GamePlay::ChangeStageEndlessEvent);
  void OnSecondChance(GamePlay::BuyNSC);

  bool canServe_ = false, isPlayAnimHappy_ = false;
  // One flag for each slot, set from serving until the slot is cleared away; listRootFood must
  // therefore not hold more than three.
  bool arrFoodWaitDestroy_[3] = {};
  std::string currentAnimCus_;
  // Zero until the first pop has stored the real scale.
  Vec3 restScale_;
  Tween tweenFillBar_, tFlyCupcake_, tMissOrder_, tHappy_, sequenceWarning_;
};
