/*
 * Takes a popup from opening to closing. OnShow sorts it on its canvas and starts a bounce, whose
 * end calls showCallBack; a tap on either button leads to OnHideAnimation, a short wait and then
 * SetHideCallBack, which informs the popup manager before the owner. Init must come before
 * closing, because the manager is given popupName + suffixName. Opening and closing each also
 * offer a place for an advert.
 */
#include "game/ui/popups/UIPopup.h"

#include <algorithm>

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/DoubleTap.h"
#include "engine/canvas/Screen.h"
#include "engine/time/Time.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/AdsConfig.h"
#include "game/data/tables/TableManager.h"
#include "game/ui/popups/Foreground.h"
#include "game/ui/popups/HoldsLevel.h"
#include "game/ui/popups/MapBehind.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/widgets/Bounce.h"

COMPONENT(UIPopup);

void UIPopup::OnCreate() { canvas = GetComponent<Canvas>(); }

void UIPopup::OnStart() {
  InitEvents();
  SetupButtonsEvent();
  CheckShowInterAdsByAction(PopupActionOpen);
  CheckShowAdsTypeSpam(PopupActionOpen);
}

void UIPopup::SetupButtonsEvent() {
  // Both buttons are optional in a screen file. The methods are virtual, so an override in a
  // derived popup is the one called.
  if (btnOutSide) btnOutSide->AddListener({this, &UIPopup::OnClickBtnOutSide});
  if (btnClose) btnClose->AddListener({this, &UIPopup::OnClickBtnClose});
}

void UIPopup::OnDestroy() {
  if (btnOutSide) btnOutSide->RemoveAllListeners();
  if (btnClose) btnClose->RemoveAllListeners();
  mySequence.Kill();
}

void UIPopup::Init(const std::string& name, Action<> onHide, const std::string& suffix) {
  popupName = name;
  hideCallBack = std::move(onHide);
  suffixName = suffix;
}

void UIPopup::OnShow() {
  node().SetActive(true);
  Foreground::LetPlayerLook(node());
  if (sells) DoubleTap::ShowPrice();
  // GetCurrentPopupSortingOrder reads canvas unchecked, so there has to be one from here on.
  if (!canvas) canvas = node().GetOrAddComponent<Canvas>();
  canvas->SetSorting(SortingLayer::UILayer, PopupManager::GetSortingLayer(1));
  OnShowAnimation();
  AudioManager::Instance().PlayAudio(AudioConstant::Open_Popup);
}

// Below 1 for a wide popup on a tablet: its close button stands out at the side.
static float ScaleToFit(const Node& popup, const Node& root) {
  // For both sides together. With a screen of 1000 and a content of 1100 the scale is 1000 / 1190,
  // about 0.84; a content of 800 would give 1.12 and is held at 1. Sizes of zero also give 1.
  constexpr float kSides = 90;
  float screen = popup.Size().x, width = root.SizeDelta().x;
  return width > 0 && screen > 0 ? std::min(1.f, screen / (width + kSides)) : 1;
}

void UIPopup::OnShowAnimation() {
  if (!root) return;
  // A resize during the bounce is left to OnShown, since the bounce goes on setting its own
  // scales.
  Screen::onResize.Add({this, [this] {
                          if (!mySequence.IsAlive()) root->SetScale(ScaleToFit(node(), *root));
                        }});
  float full = ScaleToFit(node(), *root);
  root->SetScale(0.8f * full);
  mySequence = Bounce(root.Get(), {{1.03f * full, 0.15f}, {0.99f * full, 0.15f}, {full, 0.15f}})
                   .OnComplete({this, &UIPopup::OnShown});
}

void UIPopup::OnShown() {
  root->SetScale(ScaleToFit(node(), *root));  // the window may have changed meanwhile
  SetShowCallBack();
}

void UIPopup::OnHideAnimation() {
  if (auto* hold = GetComponent<HoldsLevel>()) hold->SetEnabled(false);
  AudioManager::Instance().PlayAudio(AudioConstant::Close_Popup);
  if (!root) return OnHidden();
  // Keeps a second tap from starting another close during the wait.
  LockButtons();
  root->SetActive(false);
  Foreground::ShowFront();
  // Real time, so that the popup also closes while game time stands still.
  Tween::Delay(this, 0.12f, {this, &UIPopup::OnHidden}).UseRealTime();
}

void UIPopup::OnHidden() {
  if (node().IsDestroying()) return;  // it was told to close twice
  UnLockButtons();
  SetHideCallBack();
}

void UIPopup::SetHideCallBack() {
  CheckShowInterAdsByAction(PopupActionClose);
  CheckShowAdsTypeSpam(PopupActionClose);
  // The manager comes first, so hideCallBack can open the next popup after this one was reported
  // closed.
  PopupManager::Instance().ClosePopups(popupName + suffixName, this);
  hideCallBack();
  if (GameUtils::InSceneMap() && MapBehind::Instance()) MapBehind::Instance()->RefreshButtonOnMap();
}

void UIPopup::Release() { PopupManager::Instance().ClosePopups(popupName + suffixName, this); }

void UIPopup::SetButtonsEnabled(bool enabled) {
  if (btnOutSide) btnOutSide->SetEnabled(enabled);
  if (btnClose) btnClose->SetEnabled(enabled);
}

// The advert manager decides whether one is shown; its trouble is not the popup's.
static void AskForInterstitial(const UIPopup& popup, ShowAdsInterType ruleType, const std::string& action) {
  if (popup.sells) return;
  Guarded("interstitial", [&] {
    if (TableManager::Instance().tableAds->adsConfig.GetConfigInterstitialByCountry().showAdsInterType ==
        ruleType)
      UIPopup::onAdvertPlace(popup.name() + "_" + action);
  });
}

void UIPopup::CheckShowInterAdsByAction(const std::string& action) {
  AskForInterstitial(*this, ShowAdsInterType::Place, action);
}
// Asked together with the Place check each time; the config holds a single type, so at most one of
// the two announces a place such as "UIShop_Open".
void UIPopup::CheckShowAdsTypeSpam(const std::string& name_action) {
  AskForInterstitial(*this, ShowAdsInterType::Spam, name_action);
}
