/*
 * Works out what lies before the player from the state of popups, gifts, scenes and the device at
 * the moment it is asked. An action that has to wait goes into a list, which a repeating tween
 * looks through every 0.1 s until it is empty. The rest puts the open popups in order of their
 * canvases' height, so that of those with a frame at most the topmost can be seen and tapped.
 */
#include "game/ui/popups/Foreground.h"

#include <algorithm>
#include <vector>

#include "engine/canvas/Button.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Stage.h"
#include "engine/device/AdvertService.h"
#include "engine/device/Device.h"
#include "engine/device/SocialService.h"
#include "engine/time/Time.h"
#include "engine/time/Tween.h"
#include "game/data/GameUtils.h"
#include "game/data/OfPlayer.h"
#include "game/data/tables/TableGlobal.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"
#include "game/ui/rewards/UIBoxAuto.h"
#include "game/ui/rewards/UIGameReward.h"

static const std::vector<Node*>& OnCanvas() { return PopupManager::Instance().uiCanvas->node().children(); }

template <class T>
static bool HasOnCanvas() {
  return std::ranges::any_of(OnCanvas(), [](const Node* node) { return node->GetComponent<T>() != nullptr; });
}

// With true, asks for a popup listed in popupIgnoreHideUI; with false, for one that is not listed.
// Entries whose popup is gone count for neither.
static bool HasPopup(bool keepsMapPanels) {
  const auto& kept = TableGlobal::Get().popupIgnoreHideUI;
  return std::ranges::any_of(PopupManager::Instance().uiPool, [&](const auto& entry) {
    return entry.second && (std::ranges::count(kept, entry.second->popupName) > 0) == keepsMapPanels;
  });
}

static bool IsThere(Foreground::Kind kind) {
  switch (kind) {
    case Foreground::Loading:
      return Foreground::hasLoadingScreen() || GameUtils::InSceneDownloadData();
    case Foreground::Elsewhere:
      return !GameUtils::InSceneMap();
    case Foreground::MiniGame:
      return Foreground::hasMiniGame();
    case Foreground::Popup:
      return HasPopup(false);
    case Foreground::Notice:
      return HasPopup(true);
    case Foreground::Indicator:
      return !PopupManager::Instance().poolLoadingIndicator.empty();
    case Foreground::Gift:
      return UIUtils::gameReward || HasOnCanvas<UIBoxAuto>();
    case Foreground::Lesson:
      return Foreground::hasLesson();
    case Foreground::Advert:
      return Foreground::hasAdvert() || Device::Consent().IsFormOpen() || Device::Review().IsFormOpen();
    default:
      return false;
  }
}

bool Foreground::Has(unsigned kinds) {
  // Each kind is one bit, so doubling walks from 1 up to 256. A mask of 72 asks only for Popup (8)
  // and Gift (64), and the first that is there ends the search.
  for (unsigned kind = Loading; kind <= Advert; kind <<= 1)
    if ((kinds & kind) && IsThere(static_cast<Kind>(kind))) return true;
  return false;
}

struct Waiting {
  Action<> action;
  unsigned kinds;
  bool wasFree = false;  // at the last look
};
static std::vector<Waiting> waiting;
OF_PLAYER(waiting);
static Tween watch;

// An action runs when two looks in a row find its kinds gone: busy at 0.1 s, free at 0.2 s, free
// at 0.3 s runs it at 0.3 s. If something opens in between, the count starts again. An entry whose
// action has become empty is taken out without waiting.
static void Look() {
  for (size_t i = 0; i < waiting.size();) {
    bool isFree = Foreground::IsFree(waiting[i].kinds), isDue = isFree && waiting[i].wasFree;
    waiting[i].wasFree = isFree;
    if (!isDue && waiting[i].action) {
      ++i;
      continue;
    }
    // Moved out and erased before it runs, because the action may itself call WhenFree and change
    // the list. The index stays, as the next entry has moved into this place.
    Action<> action = std::move(waiting[i].action);
    waiting.erase(waiting.begin() + static_cast<std::ptrdiff_t>(i));
    action();
  }
  if (waiting.empty()) watch.Kill();
}

void Foreground::WhenFree(Action<> action, unsigned kinds) {
  // An equal action that waits already is replaced: the kinds given last count, and it goes to the
  // end of the list.
  std::erase_if(waiting, [&](const Waiting& one) { return one.action == action; });
  if (IsFree(kinds)) return action();
  waiting.push_back({std::move(action), kinds});
  // One watch serves all entries; Look ends it with the last of them, and the next one to wait
  // starts it anew.
  if (!watch.IsAlive()) watch = Tween::Delay(nullptr, 0.1f).UseRealTime().SetLoops(-1).OnLoop(&Look);
}

// --- what has just opened

// On the way to something in a kitchen or on a board, or tapping a lesson away, and not at a button that
// opens popups.
static bool IsFingerBusy() {
  const Node* tapped = Input::PressedTarget();
  bool isAtButton = tapped && tapped->IsActive() && tapped->GetInParents<Button>();
  return (GameUtils::InSceneGamePlay() || Foreground::Has(Foreground::MiniGame)) && !isAtButton;
}

void Foreground::LetPlayerLook(Node& opened) {
  constexpr double kToOpen = 0.45, kToStop = 0.9;
  opened.GetOrAddComponent<CanvasGroup>()->answersFrom =
      Time::RealNow() + (IsFingerBusy() ? kToStop : kToOpen);
}

// --- which popup is seen

static int64_t HeightOf(const Canvas& canvas) { return Stage::OrderOf(canvas.layer, canvas.order); }

// A popup counts as closed while its node still exists, if that is being destroyed or its root is
// switched off. Without a canvas it has no height to compare, and the loading indicator is left
// out by name.
static bool IsOpen(const UIPopup& popup) {
  bool isClosing = popup.node().IsDestroying() || (popup.root && !popup.root->activeSelf());
  return popup.canvas && !isClosing && popup.popupName != UIConstants::UILoadIndicator;
}

// From the lowest to the topmost.
static std::vector<const UIPopup*> OpenPopups() {
  std::vector<const UIPopup*> open;
  for (const Node* node : OnCanvas())
    if (auto* popup = node->GetComponent<UIPopup>(); popup && IsOpen(*popup)) open.push_back(popup);
  // Stable, so of two at the same height the later child of the canvas counts as the higher.
  std::ranges::stable_sort(open, {}, [](const UIPopup* popup) { return HeightOf(*popup->canvas); });
  return open;
}

static bool IsBelowGift(const UIPopup& popup) {
  return UIUtils::gameReward && HeightOf(*popup.canvas) < HeightOf(*UIUtils::gameReward->canvas);
}

// A popup that is closing is not in the list, so the answer for it is no.
bool Foreground::IsInFront(const UIPopup& popup) {
  auto open = OpenPopups();
  return !open.empty() && open.back() == &popup && !IsBelowGift(popup);
}

void Foreground::Cover(Node& content, bool isCovered) {
  auto* group = content.GetOrAddComponent<CanvasGroup>();
  group->SetAlpha(isCovered ? 0.f : 1.f);
  group->blocksTaps = !isCovered;
}

// With framed popups at heights 3, 5 and 7, the first two are covered and the third is shown; when
// that one has closed, the next call uncovers the second. A topmost popup without a frame still
// covers the framed ones below it, and a higher gift covers them all.
void Foreground::ShowFront() {
  auto open = OpenPopups();
  for (const UIPopup* popup : open) {
    // What has no size of its own fills the screen, and stays.
    bool hasFrame = popup->root && popup->root->SizeDelta().x > 0;
    if (hasFrame) Cover(*popup->root, popup != open.back() || IsBelowGift(*popup));
  }
}
