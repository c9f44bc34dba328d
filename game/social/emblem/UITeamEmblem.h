#pragma once

#include <vector>

#include "engine/canvas/Image.h"
#include "engine/canvas/ListView.h"
#include "engine/object/Singleton.h"
#include "game/social/emblem/TeamBadgeItem.h"
#include "game/social/team/MenuTab.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

namespace Social {

// A frame or an icon to choose.
class EmblemItem : public Component {
 public:
  Ref<Image> imgIcon;
  Ref<Button> btnChoose;
  Ref<Node> bgNormal, bgChoose, imgLock;

  FIELDS(EmblemItem, imgIcon, btnChoose, bgNormal, bgChoose, imgLock)
};

class ColorItem : public Component {
 public:
  Ref<Image> color;
  Ref<Button> btnPick;
  Ref<Node> bgPick;

  FIELDS(ColorItem, color, btnPick, bgPick)
};

// The editor of a team's emblem. It works on the emblem's state in TeamAvatarManager, and fires
// OnTeamEmblemDataFilled when the player has applied it.
class UITeamEmblem : public SingletonOnce<UITeamEmblem, UIPopup> {
 public:
  static constexpr const char* Path = UIConstants::UITeamEmblem;
  static constexpr int ITEM_PER_ROW = 3;

  Ref<MenuTabItem> frameTab, iconTab;
  Ref<ListView> scrollEmblemFrame, scrollEmblemIcon;
  Ref<Button> btnApply, btnApplyDis;
  Ref<TeamBadgeItem> emblemDetails;  // how it will look
  Ref<Node> colorGrid;
  Ref<ColorItem> colorItem;  // the template of its cells

  void OnStart() override;
  void SetHideCallBack() override;
  bool IsFrameTabOpen() const { return isFrameTabOpen; }
  bool IsIconTabOpen() const { return !isFrameTabOpen; }

  FIELDS(UITeamEmblem, frameTab, iconTab, scrollEmblemFrame, scrollEmblemIcon, btnApply, btnApplyDis,
         emblemDetails, colorGrid, colorItem)

 private:
  void OpenTab(bool isFrame);
  void OnClickTab(bool isFrame);
  Node* MakeFrameRow(int row) { return MakeRow(*scrollEmblemFrame, "emblem_frame_row", row, true); }
  Node* MakeIconRow(int row) { return MakeRow(*scrollEmblemIcon, "emblem_icon_row", row, false); }
  Node* MakeRow(ListView& list, const char* templateName, int row, bool isFrame);
  void ShowCell(EmblemItem& cell, bool isFrame, int index);
  void Choose(bool isFrame, int id);
  void MakeColors();
  void PickColor(ColorName name);
  void ShowColors();
  void Preview();
  void CheckShowBtnApply();
  void OnClickBtnApply();
  void OnClickBtnApplyDis();

  std::vector<Ref<ColorItem>> colors_;
  int currentFrameId = 0, currentIconId = 0;  // chosen here; 0: none
  int oldFrame = 0, oldIcon = 0;
  bool isFrameTabOpen = true, hasApply = false;
};

}  // namespace Social
