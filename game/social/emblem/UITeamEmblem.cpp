#include "game/social/emblem/UITeamEmblem.h"

#include "engine/object/World.h"
#include "game/core/EventManager.h"
#include "game/core/GameUtils.h"
#include "game/core/UIUtils.h"
#include "game/core/download/CommonResources.h"
#include "game/core/events/TeamScoreEvents.h"
#include "game/data/tables/TableSocial.h"
#include "game/social/APITeamManager.h"
#include "game/social/SocialManager.h"
#include "game/social/emblem/TeamAvatarManager.h"
#include "game/ui/messages/TipPopupData.h"

namespace Social {

COMPONENT(EmblemItem);
COMPONENT(ColorItem);
COMPONENT(UITeamEmblem);

using State = TeamAvatarManager;

static int RowsFor(size_t cells) {
  return (static_cast<int>(cells) + UITeamEmblem::ITEM_PER_ROW - 1) / UITeamEmblem::ITEM_PER_ROW;
}

void UITeamEmblem::OnStart() {
  SingletonOnce::OnStart();
  oldFrame = State::frameId;
  oldIcon = State::iconId;
  frameTab->button->AddListener({this, [this] { OnClickTab(true); }});
  iconTab->button->AddListener({this, [this] { OnClickTab(false); }});
  btnApply->AddListener({this, &UITeamEmblem::OnClickBtnApply});
  btnApplyDis->AddListener({this, &UITeamEmblem::OnClickBtnApplyDis});
  const TableSocial& table = *SocialManager::TableConfigs;
  scrollEmblemIcon->Init(RowsFor(table.icons.size()), this, &UITeamEmblem::MakeIconRow);
  scrollEmblemFrame->Init(RowsFor(table.frames.size()), this, &UITeamEmblem::MakeFrameRow);
  MakeColors();
  Preview();
  CheckShowBtnApply();
  OpenTab(true);
}

// --- what there is to choose

void UITeamEmblem::OpenTab(bool isFrame) {
  isFrameTabOpen = isFrame;
  frameTab->Show(isFrame);
  iconTab->Show(!isFrame);
  scrollEmblemFrame->node().SetActive(isFrame);
  scrollEmblemIcon->node().SetActive(!isFrame);
  ShowColors();
}

void UITeamEmblem::OnClickTab(bool isFrame) {
  OpenTab(isFrame);
  EventManager::Fire(OnChooseTab{isFrame});
}

Node* UITeamEmblem::MakeRow(ListView& list, const char* templateName, int row, bool isFrame) {
  Node* node = list.NewRow(templateName);
  int index = row * ITEM_PER_ROW;
  for (EmblemItem* cell : node->GetInChildren<EmblemItem>()) ShowCell(*cell, isFrame, index++);
  return node;
}

void UITeamEmblem::ShowCell(EmblemItem& cell, bool isFrame, int index) {
  const TableSocial& table = *SocialManager::TableConfigs;
  int count = static_cast<int>(isFrame ? table.frames.size() : table.icons.size());
  cell.node().SetActive(index < count);
  if (index >= count) return;
  auto at = static_cast<size_t>(index);
  int id = isFrame ? table.frames[at].id : table.icons[at].id;
  const UnlockData& condition = isFrame ? table.frames[at].unlockLv : table.icons[at].unlockLv;
  bool takesColor = isFrame ? table.frames[at].type == FrameType::CAN_CHANGE_COLOR
                            : table.icons[at].type == IconType::CAN_CHANGE_COLOR;
  cell.imgIcon->SetSprite(
      CommonResources::GetTeamEmblemAtlasSprite((isFrame ? "frame_" : "icon_") + std::to_string(id)));
  cell.imgIcon->SetColor(takesColor ? State::ColorOf(isFrame ? State::frameColor : State::iconColor)
                                    : Color());
  cell.imgLock->SetActive(!GameUtils::IsFeatureUnlocked(condition));
  bool isChosen = id == (isFrame ? State::frameId : State::iconId);
  cell.bgNormal->SetActive(!isChosen);
  cell.bgChoose->SetActive(isChosen);
  cell.btnChoose->RemoveAllListeners();
  cell.btnChoose->AddListener({this, [=, this] { Choose(isFrame, id); }});
}

// Locked ones may be tried on.
void UITeamEmblem::Choose(bool isFrame, int id) {
  (isFrame ? State::frameId : State::iconId) = id;
  (isFrame ? currentFrameId : currentIconId) = id;
  (isFrame ? scrollEmblemFrame : scrollEmblemIcon)->RefreshAllShown();
  Preview();
  ShowColors();
  CheckShowBtnApply();
  const FrameConfig* frame = State::GetFrameConfigById(id);
  const IconConfig* icon = State::GetIconConfigById(id);
  if (isFrame)
    EventManager::Fire(OnFrameSelected{id, frame ? frame->type : FrameType()});
  else
    EventManager::Fire(OnIconSelected{id, icon ? icon->type : IconType()});
}

void UITeamEmblem::Preview() {
  const auto& mine = APITeamManager::myTeamData;
  TeamAvatarData avatar;
  State::CopyTo(avatar);
  emblemDetails->SetTeamBadge(avatar, mine ? mine->team_info.league : 0);
  const FrameConfig* frame = State::GetFrameConfigById(State::frameId);
  if (frame && frame->type == FrameType::CAN_CHANGE_COLOR)
    emblemDetails->imgFrame->SetColor(State::ColorOf(State::frameColor));
}

// --- colours

void UITeamEmblem::MakeColors() {
  for (const auto& [name, hex] : State::ColorByName()) {
    ColorItem* cell = World::Instantiate(colorItem.Get(), colorGrid.Get());
    cell->node().SetActive(true);
    cell->color->SetColor(UIUtils::HexToColor(hex));
    cell->btnPick->AddListener({this, [this, picked = name] { PickColor(picked); }});
    colors_.push_back(cell);
  }
}

void UITeamEmblem::PickColor(ColorName name) {
  (isFrameTabOpen ? State::frameColor : State::iconColor) = name;
  (isFrameTabOpen ? scrollEmblemFrame : scrollEmblemIcon)->RefreshAllShown();
  ShowColors();
  Preview();
  if (isFrameTabOpen)
    EventManager::Fire(OnFrameColorPicked{name});
  else
    EventManager::Fire(OnIconColorPicked{name});
}

// Only for what takes one.
void UITeamEmblem::ShowColors() {
  const FrameConfig* frame = State::GetFrameConfigById(State::frameId);
  const IconConfig* icon = State::GetIconConfigById(State::iconId);
  colorGrid->SetActive(isFrameTabOpen ? frame && frame->type == FrameType::CAN_CHANGE_COLOR
                                      : icon && icon->type == IconType::CAN_CHANGE_COLOR);
  ColorName picked = isFrameTabOpen ? State::frameColor : State::iconColor;
  for (size_t i = 0; i < colors_.size(); ++i)
    colors_[i]->bgPick->SetActive(State::ColorByName()[i].first == picked);
}

// --- the end

void UITeamEmblem::CheckShowBtnApply() {
  bool canApply = State::CanApplyTeamEmblem(currentFrameId, currentIconId);
  btnApply->node().SetActive(canApply);
  btnApplyDis->node().SetActive(!canApply);
}

void UITeamEmblem::OnClickBtnApply() {
  hasApply = true;
  EventManager::Fire(OnTeamEmblemDataFilled{});
  OnClickBtnClose();
}

void UITeamEmblem::OnClickBtnApplyDis() {
  const FrameConfig* frame = State::GetFrameConfigById(currentFrameId);
  const IconConfig* icon = State::GetIconConfigById(currentIconId);
  bool isFrameLocked = frame && !GameUtils::IsFeatureUnlocked(frame->unlockLv);
  int level = isFrameLocked ? frame->unlockLv.level : icon ? icon->unlockLv.level : 0;
  UIUtils::ShowTipPopup(
      {.message = "Social/choose_locked_frame_notice", .msgI18n_params = {{"LEVEL", std::to_string(level)}}},
      1.5f);
}

void UITeamEmblem::SetHideCallBack() {
  if (!hasApply) {
    State::frameId = oldFrame;
    State::iconId = oldIcon;
  }
  SingletonOnce::SetHideCallBack();
}

}  // namespace Social
