#pragma once

#include <string>

#include "engine/object/Singleton.h"
#include "game/core/SceneName.h"

class LoadingController;

// Changes scenes, one at a time behind the loading screen.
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
  void ActiveScene();
  void HideLoadingUi();
};
