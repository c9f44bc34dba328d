#pragma once

#include <string>

#include "engine/canvas/Canvas.h"
#include "engine/object/Listeners.h"
#include "engine/time/Tween.h"
#include "game/ui/popups/UIBase.h"

// The base of every popup: opens with a small bounce, answers once it has opened, closes by its buttons, and
// tells the popup manager when it is done. Stands on the top node of a popup's screen file, beside a canvas.
class UIPopup : public UIBase {
 public:
  static constexpr const char* PopupActionOpen = "Open";
  static constexpr const char* PopupActionClose = "Close";

  static inline Listeners<const std::string&> onAdvertPlace;  // an interstitial may come here

  Action<> hideCallBack;  // once the popup has closed
  Action<> showCallBack;  // once the show animation has ended
  Ref<Node> root;         // the content, which is animated
  bool sells = false;     // no advert comes before or after a price, and none is paid unseen
  std::string suffixName, popupName;
  Ref<Canvas> canvas;

  void OnCreate() override;
  void OnStart() override;
  virtual void InitEvents() {}
  virtual void SetupButtonsEvent();
  void OnDestroy() override;
  virtual void OnShow();
  virtual void Init(const std::string& popupName, Action<> hideCallBack, const std::string& suffixName);
  virtual void OnClickBtnOutSide() { OnHideAnimation(); }
  virtual void OnClickBtnClose() { OnHideAnimation(); }
  virtual void OnShowAnimation();
  virtual void OnHideAnimation();
  virtual void SetHideCallBack();
  virtual void SetShowCallBack() { showCallBack(); }

  void SetOnHideCallBack(Action<> callBack) { hideCallBack = std::move(callBack); }
  // Closes at once: no animation, sound or callbacks.
  void Release();
  void LockButtons() { SetButtonsEnabled(false); }
  void UnLockButtons() { SetButtonsEnabled(true); }
  int GetCurrentPopupSortingOrder() const { return canvas->order; }
  // Ask for an interstitial at the place that this popup and the action name, if the player's country has
  // such a rule.
  void CheckShowInterAdsByAction(const std::string& action);
  void CheckShowAdsTypeSpam(const std::string& name_action);

  FIELDS(UIPopup, root, sells)

 protected:
  Tween mySequence;

 private:
  void SetButtonsEnabled(bool enabled);
  void OnShown();
  void OnHidden();
};
