/*
 * Reads scenes in the background and holds each back until its loading screen or progress count is
 * through. An entry point prepares the display, BeginLoad makes the load the current one, and a
 * routine waits until it is ready; FinishLoad then lets the scene take over and reports it. If
 * activation is not allowed, the scene waits for ActiveScene or ActiveSceneCustom. While a screen
 * is up, requests are queued, except those of LoadSceneNew, and ReleaseScreen starts the next one.
 */
#include "game/start/GameSceneManager.h"

#include "engine/object/Scenes.h"
#include "engine/time/Tween.h"
#include "game/start/LoadingController.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/Popups.h"

COMPONENT(GameSceneManager);

// A scene that is read waits at this progress for leave to take over.
static constexpr float kReady = 0.9f;
static constexpr float kReleaseDelay = 0.2f;

template <class Screen>
void GameSceneManager::InitLoadingScene(const Action<LoadingController*>& onTemplateLoaded) {
  Popups::Open<Screen>([&](auto& screen) {
    loadingController_ = &screen;
    onTemplateLoaded(&screen);
  });
}

void GameSceneManager::LoadScene(const std::string& sceneName, bool allowSceneActivation, Action<> done,
                                 Action<LoadingController*> onTemplateLoaded) {
  LoadSceneCustomHideLoading(sceneName, allowSceneActivation, std::move(done), std::move(onTemplateLoaded),
                             true);
}

void GameSceneManager::LoadSceneCustomHideLoading(const std::string& sceneName, bool allowSceneActivation,
                                                  Action<> done, Action<LoadingController*> onTemplateLoaded,
                                                  bool destroyLoadingTemplate) {
  if (loadingController_) {
    // The arguments are captured by value, since the request runs from ReleaseScreen, long after
    // the caller's references may be gone.
    loadingQueueItems_.push_back([=, this] {
      LoadSceneCustomHideLoading(sceneName, allowSceneActivation, done, onTemplateLoaded,
                                 destroyLoadingTemplate);
    });
    return;
  }
  InitLoadingScene<LoadingController>(onTemplateLoaded);
  if (BeginLoad(sceneName, std::move(done)))
    StartRoutine(LoadBehindScreen(allowSceneActivation, destroyLoadingTemplate));
}

void GameSceneManager::LoadSceneNew(const std::string& sceneName, bool allowSceneActivation, Action<> done,
                                    Action<LoadingController*> onTemplateLoaded) {
  // This request does not queue: it replaces the screen that is up, and BeginLoad overtakes a load
  // still under way.
  if (loadingController_) loadingController_->Release();
  InitLoadingScene<LoadingControllerNew>(onTemplateLoaded);
  if (BeginLoad(sceneName, std::move(done))) StartRoutine(LoadBehindScreen(allowSceneActivation, true));
}

void GameSceneManager::LoadSceneCustom(const std::string& sceneName, bool allowSceneActivation,
                                       Action<float> onProgress, Action<> done) {
  if (loadingController_) {
    loadingQueueItems_.push_back(
        [=, this] { LoadSceneCustom(sceneName, allowSceneActivation, onProgress, done); });
    return;
  }
  // No screen is opened here; the callback is kept for CountWhenReady, which feeds it.
  onProgressCallBack_ = std::move(onProgress);
  if (BeginLoad(sceneName, std::move(done))) StartRoutine(LoadWithProgress(allowSceneActivation));
}

// False for a scene that there is not: its loading screen goes away again, and the next request has its turn.
bool GameSceneManager::BeginLoad(const std::string& sceneName, Action<> done) {
  auto load = Scenes::Load(sceneName);
  if (!load) {
    HideLoadingUi();
    return false;
  }
  if (loadingScene_) loadingScene_->allowActivation = true;  // one that is overtaken would hold this one up
  loadSceneDoneCallBack_ = std::move(done);
  loadingScene_ = load;
  loadingScene_->allowActivation = false;
  // Stays set until the load is ready. OnLoadSceneDone checks it after its delay, so that a load
  // begun by the callback keeps its screen.
  isHasOtherLoading_ = true;
  return true;
}

Routine GameSceneManager::LoadBehindScreen(bool allowSceneActivation, bool destroyLoadingTemplate) {
  auto load = loadingScene_;
  while (load->Progress() < kReady) co_await NextFrame();
  // Another load has become the current one meanwhile and has its own routine; going on here would
  // finish that one too early.
  if (load != loadingScene_) co_return;
  isHasOtherLoading_ = false;
  if (loadingController_)
    FillScreen({this, [=, this] {
                  if (allowSceneActivation) FinishLoad(destroyLoadingTemplate);
                }});
  else if (allowSceneActivation)
    FinishLoad(destroyLoadingTemplate);
}

Routine GameSceneManager::LoadWithProgress(bool allowSceneActivation) {
  auto load = loadingScene_;
  while (load->Progress() < kReady) co_await NextFrame();
  if (load != loadingScene_) co_return;
  isHasOtherLoading_ = false;
  if (allowSceneActivation) ActiveSceneCustom();
}

void GameSceneManager::FillScreen(Action<> then) { loadingController_->SwitchScene(std::move(then)); }

void GameSceneManager::FinishLoad(bool destroyLoadingTemplate) {
  loadingScene_->allowActivation = true;
  // Without destroyLoadingTemplate only the callback is called: the screen stays up, and requests
  // keep queueing until ReleaseScreen runs.
  destroyLoadingTemplate ? OnLoadSceneDone() : loadSceneDoneCallBack_();
}

void GameSceneManager::ActiveScene() { StartRoutine(ActivateWhenReady()); }

// No load at all counts as not ready, so activation may be asked for before a load has begun.
Routine GameSceneManager::ActivateWhenReady() {
  while (!loadingScene_ || loadingScene_->Progress() < kReady) co_await NextFrame();
  if (loadingController_)
    FillScreen({this, [this] { FinishLoad(true); }});
  else
    FinishLoad(true);
}

void GameSceneManager::ActiveSceneCustom() { StartRoutine(CountWhenReady()); }

Routine GameSceneManager::CountWhenReady() {
  while (!loadingScene_ || loadingScene_->Progress() < kReady) co_await NextFrame();
  // The count starts only when the scene is ready, so it does not follow the real progress. A load
  // begun during the count makes the comparison fail, and the old count then finishes nothing.
  UIUtils::CountFloatValue(0, 1, 1.5f, onProgressCallBack_, {this, [this, load = loadingScene_] {
                                                               if (load == loadingScene_) FinishLoad(true);
                                                             }});
}

void GameSceneManager::OnLoadSceneDone() {
  // Remembered before the callback, which may itself start a load and put up another screen.
  Ref<LoadingController> screen = loadingController_;
  loadSceneDoneCallBack_();
  // A load that has begun meanwhile needs the screen, or has one of its own, and will release it.
  Tween::Delay(this, kReleaseDelay, [=, this] {
    if (!isHasOtherLoading_ && loadingController_ == screen) ReleaseScreen();
  }).UseRealTime();
}

void GameSceneManager::HideLoadingUi() {
  // Real time lets the delay end even while the game's time stands still.
  Tween::Delay(this, kReleaseDelay, {this, &GameSceneManager::ReleaseScreen}).UseRealTime();
}

void GameSceneManager::ReleaseScreen() {
  if (loadingController_) loadingController_->Release();
  // Cleared before the next request runs, which would otherwise find a screen and queue itself
  // again.
  loadingController_ = nullptr;
  // A LoadSceneCustom without a screen gets here as well, since null equals null in
  // OnLoadSceneDone, so the queue moves on after it too.
  if (loadingQueueItems_.empty()) return;
  auto next = std::move(loadingQueueItems_.front());
  loadingQueueItems_.pop_front();
  next();
}
