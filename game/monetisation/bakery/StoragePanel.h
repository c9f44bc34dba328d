#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"

// The room for cupcakes, which gems enlarge step by step.
class StoragePanel : public Component {
 public:
  Ref<Image> imgFill;
  Ref<Text> txtStorageLevel, txtCurrentLimit, txtNextLimit, txtGemToUpgrade;
  Ref<Node> groupNext, groupFull;
  Ref<Button> btnUpgrade;
  Action<> onUpgraded;

  void OnStart() override { btnUpgrade->AddListener({this, &StoragePanel::OnClickBtnUpgrade}); }
  void InitUi();
  FIELDS(StoragePanel, imgFill, txtStorageLevel, txtCurrentLimit, txtNextLimit, txtGemToUpgrade, groupNext,
         groupFull, btnUpgrade)

 private:
  void OnClickBtnUpgrade();
};
