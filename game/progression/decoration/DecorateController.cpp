/*
 * Builds the decoration scene: a routine waits for the end of the frame, loads the picture and its
 * atlas, puts the picture under the root and hands its bounds to the camera. The first undone task
 * of the current stage is then announced by an event, and after that the loading screen goes,
 * followed by the top bar and perhaps a lesson. Success and failure both have to hide the loading
 * screen here, because DecorateManager loads the scene with the order to keep it up.
 */
#include "game/progression/decoration/DecorateController.h"

#include "engine/canvas/ScreenFile.h"
#include "engine/data/Bundle.h"
#include "engine/data/Log.h"
#include "engine/time/Tween.h"
#include "game/core/EventManager.h"
#include "game/core/events/UpgradeEvents.h"
#include "game/data/tables/TableTutorialMap.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/map/BundleGamePlayManager.h"
#include "game/map/TutorialMapManager.h"
#include "game/progression/decoration/DecorateDataManager.h"
#include "game/progression/decoration/DecorateManager.h"
#include "game/progression/decoration/DecorateMapItem.h"
#include "game/progression/decoration/UIDecorateController.h"
#include "game/start/GameSceneManager.h"
#include "game/ui/popups/Foreground.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/top_bar/ShowsTopBar.h"

namespace Decorate {

COMPONENT(DecorateController);
COMPONENT(DecorateMapItem);
COMPONENT_AS(ResourceManager, DecorateResources);

void DecorateController::OnStart() { StartRoutine(LoadBundle()); }

Routine DecorateController::LoadBundle() {
  co_await EndOfFrame();
  auto found = LoadFileBundle();
  if (!found) {
    // Nothing could be done here. The map waits behind the loading screen.
    Log::Error("the picture of restaurant " + std::to_string(DecorateManager::currentId) + " is missing");
    // LetIn is not reached on this path, so the loading screen is hidden here before the player is
    // sent back.
    GameSceneManager::Instance().HideLoadingUi();
    UIDecorateController::ResetTouch();
    if (UIDecorateController* screen = UIDecorateController::Instance()) screen->OnClickBtnBack();
    co_return;
  }
  ShowPicture(*found);
  AudioManager::Instance().PlayMusicDeco();
  co_await Seconds(0.1);
  GetItemFocus();
}

// Sets the atlas as well as returning the picture, so it has to run before task rows ask for their
// sprites. Restaurant 3 looks for "decorate3" in its downloaded package first; if it is not
// downloaded or the package does not open, the game's own files are used.
std::shared_ptr<const Node> DecorateController::LoadFileBundle() {
  int restId = DecorateManager::currentId;
  std::string name = "decorate" + std::to_string(restId);
  auto bundle = GamePlay::APIManager::CheckHotelIsDownloaded(restId)
                    ? Bundle::Open(BundleGamePlayManager::GetHotelPath(restId) + "/" + name)
                    : nullptr;
  if (bundle) {
    resources->atlas = bundle->FindAtlas(name);
    return bundle->Template(name);
  }
  resources->atlas = Sprites::GetAtlas(name);
  // This shared pointer owns nothing and merely points at the node that was found. When nothing is
  // found it tests as false, which LoadBundle relies on.
  return {std::shared_ptr<const Node>(), ScreenFile::Find("Decorations/" + name)};
}

void DecorateController::ShowPicture(const Node& found) {
  Node* picture = World::Instantiate(found, root.Get());
  picture->SetLocalPosition({});
  picture->SetScale(1);
  picture->SetActive(true);
  auto* item = picture->GetComponent<DecorateMapItem>();
  // A picture without this component is still shown, but the camera gets no bounds from it.
  if (!item) return;
  cameraController->SetBound(item->GetTopBound(), item->GetBottomBound(), item->GetRightBound(),
                             item->GetLeftBound());
  cameraController->UpdateScreenSize(item->default_scale);
}

// With a task to look at, the loading screen stays 0.2 seconds longer; with none left in the
// stage, the player is let in at once.
void DecorateController::GetItemFocus() {
  auto item = DecorateDataManager::Instance().GetItemFocusWhenStart();
  if (!item) return LetIn();
  EventManager::Fire(DecorateFocusLoadSceneItem{item->item_id});
  Tween::Delay(this, 0.2f, {this, &DecorateController::LetIn});
}

// What lies above all screens comes only when the loading screen has gone.
Routine DecorateController::Begin() {
  while (Foreground::Has(Foreground::Loading)) co_await NextFrame();
  ShowsTopBar::On(node(), &TopBarManager::ShowTopBarDeco);
  if (!DecorateDataManager::Instance().GetItemFocusWhenStart()) co_return;
  auto& lessons = TutorialMapManager::Instance();
  if (lessons.IsTutorialTrigger(TUTORIAL_LOCATION::DECO, -1, GamePlay::GamePlayManager::currentRes))
    lessons.StartTutorial();
}

void DecorateController::LetIn() {
  GameSceneManager::Instance().HideLoadingUi();
  StartRoutine(Begin());
}

}  // namespace Decorate
