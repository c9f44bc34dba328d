#pragma once

#include <map>
#include <string>

#include "engine/canvas/Canvas.h"
#include "engine/object/Singleton.h"

class UIPopup;
struct EventPopupData;

// Opens every popup by its name in UIConstants, keeps those that are open by name and suffix, and closes
// them. Nothing is reused: each opening makes a new copy. Whoever knows the popup's class opens it through
// Popups.
class PopupManager : public SingletonPersistent<PopupManager> {
 public:
  // The last order given to a popup or overlay; it only grows, so whatever is shown lies above all before it.
  static inline int sortingOrder = 2;

  OptionalRef<Canvas> uiCanvas;  // the parent of every popup; made here when the scene gives none
  // By name and suffix. Several may have the same: the one opened last answers to it.
  using Pool = std::multimap<std::string, Ref<UIPopup>>;
  Pool uiPool, poolLoadingIndicator;

  void OnCreate() override;

  void OpenPopup(const std::string& popupName, Action<UIPopup*> onLoaded = {}, Action<> hideCallBack = {},
                 const std::string& suffixName = "", const EventPopupData* evtPopup = nullptr);
  void InitPopup(const std::string& popupName, Node* popup, Action<UIPopup*> onLoaded, Action<> hideCallBack,
                 const std::string& suffixName);
  void LoadResouces(const std::string& name, const Action<Node*>& onLoaded);
  void LoadEventPopupBundle(const EventPopupData& data, Action<Node*> onLoaded);
  void LoadAssetBundle(const std::string& name, Action<Node*> onLoaded);

  // Close at once, without animation or callbacks.
  void ClosePopups(const std::string& popupName, UIPopup* uiPopup = nullptr,
                   const std::string& suffixName = "");
  void CloseLoadingIndicator(const std::string& popupName, UIPopup* uiPopup = nullptr,
                             const std::string& suffixName = "");
  void CloseAllPopups();  // but for the loading screen

  // A moment later, lets the map run its next automatic popup.
  void CheckShowMapAutoPopup();

  bool IsActivePopup(const std::string& popupName) const;
  bool IsNoActivePopup() const;
  UIPopup* GetActivePopup(const std::string& popupName) const;

  static int GetSortingLayer(int delta) { return sortingOrder += delta; }

  FIELDS(PopupManager, uiCanvas)
};
