/*
 * Declares the backpack popup, the items in its list and the map button that leads to it. The
 * popup owns the choice and each item knows only its kind and how to draw itself; counts are asked
 * of BackPackManager when drawn. Popup and button both take BoostChangeEvent, so either can be on
 * screen without the other.
 */
#pragma once

#include <vector>

#include "engine/canvas/Image.h"
#include "engine/canvas/ScrollRect.h"
#include "engine/object/Singleton.h"
#include "game/core/events/BalanceEvents.h"
#include "game/data/RewardType.h"
#include "game/map/MapButton.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// One kind of thing in the backpack, and how many there are.
class UIBackPackItem : public Component {
 public:
  Ref<Image> imgIcon;
  Ref<Button> button;
  Ref<Text> txtQuantity;
  Ref<Node> bgChoose;
  // Set by Init, and what ShowCount and the popup's details go by.
  RewardType rewardType = RewardType::Coin;

  void Init(RewardType kind);
  void ShowCount();
  void ShowChosen(bool isChosen) { bgChoose->SetActive(isChosen); }
  FIELDS(UIBackPackItem, imgIcon, button, txtQuantity, bgChoose)
};

// What the player has. Enough cards of a kind turn into boosters here.
class UIBackPack : public SingletonOnce<UIBackPack, UIPopup> {
 public:
  static constexpr const char* Path = UIConstants::UIBackPack;

  Ref<ScrollRect> scrollRect;
  // Cloned by OnShow for each unlocked kind.
  Ref<UIBackPackItem> itemPrefab;
  Ref<Image> imgItemDetail, imgItemConvert, imgItemConvertTo, imgConvertDone;
  Ref<Text> txtItemName, txtDest, txtQuantity, txtNumConvert, txtNumBoostConverted, txtNumConvertDone;
  // btnConvertDis is shown in place of btnConvert while there are too few cards.
  Ref<Node> convertRoot, btnConvertDis, convertDoneAnim, rootConvertDone;
  Ref<Button> btnConvert, btnCloseConvertAnim;

  void InitEvents() override;
  void OnShow() override;
  // For the lesson, which points at it.
  void AutoSelectItem(RewardType type);

  FIELDS(UIBackPack, scrollRect, itemPrefab, imgItemDetail, imgItemConvert, imgItemConvertTo, imgConvertDone,
         txtItemName, txtDest, txtQuantity, txtNumConvert, txtNumBoostConverted, txtNumConvertDone,
         convertRoot, btnConvertDis, convertDoneAnim, rootConvertDone, btnConvert, btnCloseConvertAnim)

 private:
  void Choose(UIBackPackItem& item);
  void ShowDetail();
  void Convert();
  void OnCloseConvertAnim();
  void OnBoosterChange(BoostChangeEvent);

  // In the order of the table, without locked kinds.
  std::vector<Ref<UIBackPackItem>> listItem_;
  // Set by Choose; ShowDetail and Convert read it, so something must be chosen before they run.
  Ref<UIBackPackItem> chosen_;
};

class BackPackButton : public MapButton {
 public:
  Ref<Node> disc;

  void OnStart() override;
  // Draws the eye to where things have gone.
  void ZoomBackPackButton();
  FIELDS(BackPackButton, disc)

 protected:
  bool HasNews() override;

 private:
  void OnFilled(BoostChangeEvent);
  Routine ZoomOnceSeen();

  // The wait for the map, kept so that the next event can stop it.
  RoutineHandle waiting_;
  // The last bounce, kept so that a new one can end it first.
  Tween zoom_;
};
