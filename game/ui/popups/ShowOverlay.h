#pragma once

#include "engine/canvas/ScreenFile.h"
#include "engine/data/Log.h"
#include "game/ui/popups/PopupManager.h"

// A new copy of a template on the popup canvas, given its data before it is seen. `what` names it in the log.
template <class T, class SetUp>
void ShowOverlay(const char* what, const std::string& path, const SetUp& setUp) {
  Node* overlay = ScreenFile::Create(path, &PopupManager::Instance().uiCanvas->node());
  if (!overlay) {
    Log::Error(std::string(what) + " is null at path " + path);
    return;
  }
  overlay->SetScale(1);
  overlay->SetLocalPosition({});
  if (T* component = overlay->GetComponent<T>()) setUp(*component);
  overlay->SetActive(true);
}
