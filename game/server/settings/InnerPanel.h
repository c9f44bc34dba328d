#pragma once

#include "game/ui/popups/UIBase.h"

// A panel that opens over the popup it belongs to, and is hidden again when it is left.
class InnerPanel : public UIBase {
 public:
  Ref<Node> root;  // what is animated

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override { CoverPopup(false); }
  void OnClickBtnClose();

  FIELDS(InnerPanel, root)

 private:
  void CoverPopup(bool isCovered) const;
};
