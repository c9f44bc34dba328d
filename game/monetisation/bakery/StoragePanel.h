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
  Ref<Node> imgDivider;  // the template of a line between two steps
  Ref<Button> btnUpgrade;
  Ref<Node> txtTooSmall;  // in its place: why the next step isn't sold
  Action<> onUpgraded;

  void OnStart() override;
  void InitUi();
  FIELDS(StoragePanel, imgFill, txtStorageLevel, txtCurrentLimit, txtNextLimit, txtGemToUpgrade, groupNext,
         groupFull, imgDivider, btnUpgrade, txtTooSmall)

 private:
  void OnClickBtnUpgrade();
};
