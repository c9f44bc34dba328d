/*
 * Makes a copy of a popup's screen, prepares it below the shared canvas and files it in a pool by
 * name and suffix; closing takes it out and destroys it. Screen files are loaded within the call,
 * while bundles hand over their template through a callback; both ways lead to InitPopup. Popups
 * from screen files make the map's panels go away, and these return a moment after the last popup
 * that kept them away. Loading indicators have a pool of their own, so they don't count as popups
 * there.
 */
#include "game/ui/popups/PopupManager.h"

#include <algorithm>
#include <iterator>

#include "engine/app/App.h"
#include "engine/canvas/ScreenFile.h"
#include "engine/data/Log.h"
#include "engine/time/Tween.h"
#include "game/core/Md5Utils.h"
#include "game/data/EventPopupData.h"
#include "game/ui/messages/Failure.h"
#include "game/ui/popups/BackButton.h"
#include "game/ui/popups/Foreground.h"
#include "game/ui/popups/HoldsLevel.h"
#include "game/ui/popups/MapBehind.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"
#include "game/ui/popups/UIPopupOptions.h"
#include "game/ui/resources/AssetbundleLoader.h"

COMPONENT(PopupManager);

void PopupManager::OnCreate() {
  SingletonPersistent::OnCreate();
  App::onBackButton.Add({this, [] { BackButton::Press(); }});
  if (uiCanvas) return;
  Node* canvas = Node::Create("uiCanvas", &node());
  uiCanvas = canvas->AddComponent<Canvas>();
  uiCanvas->screen = true;
  uiCanvas->FitScreen();
}

void PopupManager::OpenPopup(const std::string& popupName, Action<UIPopup*> onLoaded, Action<> hideCallBack,
                             const std::string& suffixName, const EventPopupData* evtPopup) {
  if (evtPopup) {
    // The bundle's name takes the place of popupName, also as the key in the pool. The callback
    // holds its own copy and does not need evtPopup any more.
    std::string name = evtPopup->bundle_name;
    LoadEventPopupBundle(*evtPopup, {this, [=, this](Node* copy) {
                                       InitPopup(name, copy, onLoaded, hideCallBack, suffixName);
                                     }});
    return;
  }
  bool isOpened = false;
  // References are enough for this callback, because LoadResouces runs it before it returns.
  LoadResouces(popupName, [&](Node* copy) {
    InitPopup(popupName, copy, onLoaded, hideCallBack, suffixName);
    isOpened = copy != nullptr;
  });
  MapBehind* map = MapBehind::Instance();
  // That a screen was made is not enough: the popup may have closed itself in onLoaded, or be one
  // for which the panels stay. So the pool is asked, too.
  if (isOpened && map && Foreground::Has(Foreground::Popup)) map->HideUI();
}

void PopupManager::InitPopup(const std::string& popupName, Node* popup, Action<UIPopup*> onLoaded,
                             Action<> hideCallBack, const std::string& suffixName) {
  auto* opened = popup ? popup->GetComponent<UIPopup>() : nullptr;
  // A node without a UIPopup would stay on the canvas with nobody to close it, so it is destroyed.
  // Neither onLoaded nor hideCallBack is called then.
  if (!opened) {
    Log::Error("LoadPopup : " + popupName + " NULL");
    if (popup) World::Destroy(popup);
    return;
  }
  popup->SetParent(&uiCanvas->node());
  popup->SetLocalPosition({});
  popup->SetScale(1);
  popup->SetRotation({});
  opened->Init(popupName, std::move(hideCallBack), suffixName);
  // Before it is heard: the level is silenced, and not the popup.
  const auto* options = popup->GetComponent<UIPopupOptions>();
  if (!options || options->holdsLevel) popup->AddComponent<HoldsLevel>();
  // The caller's onLoaded comes after Init and OnShow, so what it sets is not overwritten by them.
  opened->OnShow();
  onLoaded(opened);
  Failure::NoteHandled();
  // Its closing has already searched the pool, so an entry made now would linger there.
  if (popup->IsDestroying()) return;  // closed by who asked for it
  auto& pool = popupName == UIConstants::UILoadIndicator ? poolLoadingIndicator : uiPool;
  pool.emplace(popupName + suffixName, opened);
  Foreground::ShowFront();
}

void PopupManager::LoadResouces(const std::string& name, const Action<Node*>& onLoaded) {
  onLoaded(ScreenFile::Create(name, &uiCanvas->node()));
}

// Hands on a copy of a template that a bundle held.
static Action<const Node*> WithCopy(PopupManager* manager, Action<Node*> onLoaded) {
  return {manager, [manager, onLoaded](const Node* found) {
            // If no template was found, onLoaded is not called, and nothing opens.
            if (found) onLoaded(World::Instantiate(*found, &manager->uiCanvas->node()));
          }};
}

void PopupManager::LoadEventPopupBundle(const EventPopupData& data, Action<Node*> onLoaded) {
  AssetbundleLoader::Instance().LoadAssetBundleCustom("event_popups", Md5Utils::CreateMD5Hash(data.asset_url),
                                                      data.bundle_name, WithCopy(this, std::move(onLoaded)));
}

void PopupManager::LoadAssetBundle(const std::string& name, Action<Node*> onLoaded) {
  AssetbundleLoader::Instance().LoadBundleUI(name, WithCopy(this, std::move(onLoaded)));
}

// Entries with equal keys keep the order in which they were added, so the one before the end is
// the newest. An unknown key gives null.
static UIPopup* LastOf(const PopupManager::Pool& pool, const std::string& key) {
  auto [first, end] = pool.equal_range(key);
  return first == end ? nullptr : std::prev(end)->second.Get();
}

// Without a popup, the newest one under the key is meant: of A and then B, the first call closes B
// and the next one A. With a popup given, the key plays no part. Entries whose popup is already
// gone are swept out on the way.
static void CloseIn(PopupManager::Pool& pool, const std::string& key, UIPopup* popup) {
  if (!popup) popup = LastOf(pool, key);
  std::erase_if(pool, [=](const auto& entry) { return !entry.second || entry.second.Get() == popup; });
  if (popup) World::Destroy(&popup->node());
  Foreground::ShowFront();
}

static bool IsLoadingScreen(const std::string& popupName) {
  return popupName == UIConstants::UILoading || popupName == UIConstants::UILoadingNew;
}

void PopupManager::ClosePopups(const std::string& popupName, UIPopup* uiPopup,
                               const std::string& suffixName) {
  CloseIn(uiPool, popupName + suffixName, uiPopup);
  MapBehind* map = MapBehind::Instance();
  // Another popup that keeps the panels away leaves them hidden; one they stay for does not. When
  // a loading screen closes, the map is left alone.
  if (!map || Foreground::Has(Foreground::Popup) || IsLoadingScreen(popupName)) return;
  // Stricter than the line before: a popup for which the panels stay also holds back the automatic
  // ones.
  if (uiPool.empty()) CheckShowMapAutoPopup();
  // Slightly longer than the 0.1 s of CheckShowMapAutoPopup, so an automatic popup opened there
  // can be found first, and the panels don't come back just to leave again.
  Tween::Delay(map, 0.12f, [map] {
    Foreground::WhenFree({map, &MapBehind::ShowUI}, Foreground::Popup | Foreground::Gift);
  }).UseRealTime();
}

void PopupManager::CloseLoadingIndicator(const std::string& popupName, UIPopup* uiPopup,
                                         const std::string& suffixName) {
  CloseIn(poolLoadingIndicator, popupName + suffixName, uiPopup);
}

void PopupManager::CloseAllPopups() {
  for (auto* pool : {&uiPool, &poolLoadingIndicator})
    std::erase_if(*pool, [](const auto& entry) {
      // Kept in the pool as well, so that it can still be closed by its name.
      if (IsLoadingScreen(entry.first)) return false;  // the scene behind it would never come
      if (entry.second) World::Destroy(&entry.second->node());
      return true;
    });
}

void PopupManager::CheckShowMapAutoPopup() {
  Tween::Delay(this, 0.1f, [this] {
    // Looked up only after the delay, as the player may have left the map by then.
    if (MapBehind* map = MapBehind::Instance()) map->CheckInvokeAutoPopup();
  }).UseRealTime();
}

// Being in the pool is not enough; the popup's node must be active, too.
bool PopupManager::IsActivePopup(const std::string& popupName) const {
  UIPopup* popup = GetActivePopup(popupName);
  return popup && popup->node().IsActive();
}

// Looks at uiPool alone, so a loading indicator does not count.
bool PopupManager::IsNoActivePopup() const {
  return std::none_of(uiPool.begin(), uiPool.end(),
                      [](const auto& entry) { return entry.second && entry.second->node().IsActive(); });
}

// The key is name and suffix joined, so a popup opened with a suffix is not found by its bare
// name.
UIPopup* PopupManager::GetActivePopup(const std::string& popupName) const {
  return LastOf(uiPool, popupName);
}
