#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <string>

#include "engine/object/Singleton.h"
#include "game/core/SceneName.h"

class LoadingController;
class SceneLoad;

// Changes scenes. What is asked for while a loading screen is open waits its turn.
class GameSceneManager : public SingletonPersistent<GameSceneManager> {
 public:
  // With activation held, the new scene waits for ActiveScene.
  void LoadScene(const std::string& sceneName, bool allowSceneActivation = true,
                 Action<> loadSceneDoneCallBack = {}, Action<LoadingController*> onTemplateLoaded = {});
  // The loading screen may stay until HideLoadingUi.
  void LoadSceneCustomHideLoading(const std::string& sceneName, bool allowSceneActivation,
                                  Action<> loadSceneDoneCallBack, Action<LoadingController*> onTemplateLoaded,
                                  bool destroyLoadingTemplate);
  // Without a loading screen; progress goes from 0 to 1.
  void LoadSceneCustom(const std::string& sceneName, bool allowSceneActivation, Action<float> onProgress,
                       Action<> loadSceneDoneCallBack = {});
  // Behind the other loading screen, and at once, whatever is open or waits.
  void LoadSceneNew(const std::string& sceneName, bool allowSceneActivation = true,
                    Action<> loadSceneDoneCallBack = {}, Action<LoadingController*> onTemplateLoaded = {});
  void ActiveScene();
  void ActiveSceneCustom();  // for a load without a loading screen: its progress is counted up first
  void HideLoadingUi();

 private:
  template <class Screen>
  void InitLoadingScene(const Action<LoadingController*>& onTemplateLoaded);
  bool BeginLoad(const std::string& sceneName, Action<> done);
  Routine LoadBehindScreen(bool allowSceneActivation, bool destroyLoadingTemplate);
  Routine LoadWithProgress(bool allowSceneActivation);
  Routine ActivateWhenReady();
  Routine CountWhenReady();
  void FillScreen(Action<> then);
  void FinishLoad(bool destroyLoadingTemplate);
  void OnLoadSceneDone();
  void ReleaseScreen();

  std::shared_ptr<SceneLoad> loadingScene_;
  Ref<LoadingController> loadingController_;
  Action<> loadSceneDoneCallBack_;
  Action<float> onProgressCallBack_;
  std::deque<std::function<void()>> loadingQueueItems_;
  bool isHasOtherLoading_ = false;  // from a load's start until its scene is ready
};
