#pragma once

#include <vector>

#include "engine/canvas/Button.h"

// Tells that a file must be there before the game can go on, and has it tried again once it is closed.
class UIForceDownload : public Component {
 public:
  Ref<Button> btnOk;

  void OnCreate() override;
  void OnDisable() override;
  // More than one download may wait for the same tap.
  void AddRetry(Action<> retry) { retries_.push_back(std::move(retry)); }

  FIELDS(UIForceDownload, btnOk)

 private:
  std::vector<Action<>> retries_;
};
