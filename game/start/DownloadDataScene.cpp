/*
 * Switches the start display from waiting to progress, and shows or hides the dialog that offers a
 * retry.
 */
#include "game/start/DownloadDataScene.h"

#include "game/core/text/I18nExtension.h"

COMPONENT(DownloadDataScene);

void DownloadDataScene::ShowProcess() {
  groupProcess->SetActive(true);
  if (waiting) waiting->SetActive(false);
}

void DownloadDataScene::ShowUiForceDownload(Action<> retry) {
  uiForceDownLoad->AddRetry(std::move(retry));
  uiForceDownLoad->node().SetActive(true);
}

void DownloadDataScene::HideUiForceDownload() { uiForceDownLoad->node().SetActive(false); }

// The scene is looked up at each call instead of being captured, since downloads can outlive it.
// The percentage is cut, not rounded: 0.239 shows 23.
Action<float> DownloadDataScene::Progress(const char* term) {
  return [term](float progress) {
    DownloadDataScene* scene = Instance();
    if (!scene) return;
    std::string percent = std::to_string(static_cast<int>(progress * 100));
    scene->txtPercent->SetText(I18nExtension::GetTextI18n(term, {{"NUM", percent}}));
    scene->imgProcess->SetFill(progress);
  };
}
