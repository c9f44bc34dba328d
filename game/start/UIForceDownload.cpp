#include "game/start/UIForceDownload.h"

#include "engine/time/Tween.h"
#include "game/start/DownloadData.h"
#include "game/start/DownloadDataScene.h"

COMPONENT(UIForceDownload);

void UIForceDownload::OnCreate() {
  btnOk->AddListener([] { DownloadDataScene::Instance()->HideUiForceDownload(); });
}

// Also when the scene is left with the dialog open: no download may be left waiting for a tap.
void UIForceDownload::OnDisable() {
  for (const Action<>& retry : std::exchange(retries_, {}))
    Tween::Delay(&DownloadData::Instance(), 2, retry).UseRealTime();
}
