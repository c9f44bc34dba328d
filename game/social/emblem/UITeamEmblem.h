#pragma once

#include <vector>

#include "engine/canvas/Image.h"
#include "engine/canvas/ListView.h"
#include "engine/object/Singleton.h"
#include "game/data/tables/UnlockData.h"
#include "game/social/emblem/TeamAvatarManager.h"
#include "game/social/emblem/TeamBadgeItem.h"
#include "game/social/team/MenuTab.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

namespace Social {

// A cell with a frame or an icon to choose.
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

// The frame or the icon of the emblem that is being made: both are chosen in the same way.
struct EmblemPart {
  struct Choice {
    int id;
    bool takesColor;
    UnlockData unlockLv;
    Action<> tell;  // that it was chosen
  };

  const char* name;  // of its pictures and its rows
  int& id;
  ColorName& color;
  std::vector<Choice> choices;
  Ref<MenuTabItem> tab;
  Ref<ListView> list;
  int before = 0;  // the editor opened
  int picked = 0;  // here; 0: none

  const Choice* Find(int choice) const;  // or none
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
  bool IsFrameTabOpen() const { return open_ == &frame_; }
  bool IsIconTabOpen() const { return open_ == &icon_; }

  FIELDS(UITeamEmblem, frameTab, iconTab, scrollEmblemFrame, scrollEmblemIcon, btnApply, btnApplyDis,
         emblemDetails, colorGrid, colorItem)

 private:
  void SetUp(EmblemPart& part, const Ref<MenuTabItem>& tab, const Ref<ListView>& list);
  void OpenTab(EmblemPart& part);
  void OnClickTab(EmblemPart& part);
  Node* MakeRow(EmblemPart& part, int row);
  void ShowCell(EmblemItem& cell, EmblemPart& part, size_t index);
  void Choose(EmblemPart& part, const EmblemPart::Choice& choice);
  void MakeColors();
  void PickColor(ColorName name);
  void ShowColors();
  void Preview();
  void CheckShowBtnApply();
  void OnClickBtnApply();
  void OnClickBtnApplyDis();

  EmblemPart frame_{"frame", TeamAvatarManager::frameId, TeamAvatarManager::frameColor};
  EmblemPart icon_{"icon", TeamAvatarManager::iconId, TeamAvatarManager::iconColor};
  EmblemPart* open_ = &frame_;  // whose tab is open
  std::vector<Ref<ColorItem>> colors_;
  bool hasApply_ = false;
};

}  // namespace Social
