/*
 * Runs the editor in which a player puts an emblem together from a frame, an icon and their
 * colours. Both parts are EmblemPart objects whose id and colour refer straight into
 * TeamAvatarManager, so a tap changes the shared state at once, and the lists, the preview and the
 * colours are then drawn from it. Applying fires an event and closes the editor; closing without
 * it puts back the ids from the opening.
 */
#include "game/social/emblem/UITeamEmblem.h"

#include <algorithm>

#include "engine/object/World.h"
#include "game/core/EventManager.h"
#include "game/core/events/TeamScoreEvents.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableSocial.h"
#include "game/social/APITeamManager.h"
#include "game/social/SocialManager.h"
#include "game/social/emblem/TeamAvatarManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/TipPopupData.h"
#include "game/ui/resources/CommonResources.h"

namespace Social {

COMPONENT(EmblemItem);
COMPONENT(ColorItem);
COMPONENT(UITeamEmblem);

using State = TeamAvatarManager;

// The pointer leads into choices and holds as long as that vector is not changed.
const EmblemPart::Choice* EmblemPart::Find(int choice) const {
  auto found = std::ranges::find(choices, choice, &Choice::id);
  return found == choices.end() ? nullptr : &*found;
}

// From the rows of a table. Each part has an event of its own, which tells what was chosen.
template <class Selected, class Row>
static std::vector<EmblemPart::Choice> ChoicesOf(const std::vector<Row>& rows) {
  std::vector<EmblemPart::Choice> choices;
  // The event is built here and captured by value, so a later tap needs no look at the table.
  for (const Row& row : rows)
    choices.push_back({row.id, row.type == decltype(row.type)::CAN_CHANGE_COLOR, row.unlockLv,
                       [selected = Selected{row.id, row.type}] { EventManager::Fire(selected); }});
  return choices;
}

void UITeamEmblem::OnStart() {
  SingletonOnce::OnStart();
  btnApply->AddListener({this, &UITeamEmblem::OnClickBtnApply});
  btnApplyDis->AddListener({this, &UITeamEmblem::OnClickBtnApplyDis});
  // The choices must be there before SetUp, which counts them to size the list.
  frame_.choices = ChoicesOf<OnFrameSelected>(SocialManager::TableConfigs->frames);
  icon_.choices = ChoicesOf<OnIconSelected>(SocialManager::TableConfigs->icons);
  SetUp(frame_, frameTab, scrollEmblemFrame);
  SetUp(icon_, iconTab, scrollEmblemIcon);
  MakeColors();
  Preview();
  // Nothing has been picked yet, so the emblem that the editor opened with does not block Apply.
  CheckShowBtnApply();
  // Comes after SetUp and MakeColors, because it switches the tabs and lists and marks the colour
  // cells.
  OpenTab(frame_);
}

void UITeamEmblem::SetUp(EmblemPart& part, const Ref<MenuTabItem>& tab, const Ref<ListView>& list) {
  // Taken before a tap can change the id, for SetHideCallBack to restore.
  part.before = part.id;
  part.tab = tab;
  part.list = list;
  tab->button->AddListener({this, [this, &part] { OnClickTab(part); }});
  // Rounds up: 7 choices at 3 per row give (7 + 2) / 3 = 3 rows.
  int rows = (static_cast<int>(part.choices.size()) + ITEM_PER_ROW - 1) / ITEM_PER_ROW;
  list->Init(rows, this, [this, &part](int row) { return MakeRow(part, row); });
}

// --- what there is to choose

void UITeamEmblem::OpenTab(EmblemPart& part) {
  open_ = &part;
  for (const EmblemPart* each : {&frame_, &icon_}) {
    each->tab->Show(each == open_);
    each->list->node().SetActive(each == open_);
  }
  ShowColors();
}

void UITeamEmblem::OnClickTab(EmblemPart& part) {
  OpenTab(part);
  EventManager::Fire(OnChooseTab{IsFrameTabOpen()});
}

Node* UITeamEmblem::MakeRow(EmblemPart& part, int row) {
  Node* node = part.list->NewRow(std::string("emblem_") + part.name + "_row");
  auto index = static_cast<size_t>(row * ITEM_PER_ROW);
  // The index runs on from cell to cell: row 2 starts at 6. This expects ITEM_PER_ROW cells in the
  // row's node.
  for (EmblemItem* cell : node->GetInChildren<EmblemItem>()) ShowCell(*cell, part, index++);
  return node;
}

void UITeamEmblem::ShowCell(EmblemItem& cell, EmblemPart& part, size_t index) {
  cell.node().SetActive(index < part.choices.size());
  if (index >= part.choices.size()) return;
  const EmblemPart::Choice& choice = part.choices[index];
  cell.imgIcon->SetSprite(
      CommonResources::GetTeamEmblemAtlasSprite(std::string(part.name) + "_" + std::to_string(choice.id)));
  cell.imgIcon->SetColor(choice.takesColor ? State::ColorOf(part.color) : Color());
  cell.imgLock->SetActive(!GameUtils::IsFeatureUnlocked(choice.unlockLv));
  bool isChosen = choice.id == part.id;
  cell.bgNormal->SetActive(!isChosen);
  cell.bgChoose->SetActive(isChosen);
  // A cell that is filled a second time would otherwise still choose its earlier content as well.
  cell.btnChoose->RemoveAllListeners();
  // Holds a reference into part.choices, so the vector must stay as it is once rows have been
  // made.
  cell.btnChoose->AddListener({this, [this, &part, &choice] { Choose(part, choice); }});
}

// Locked ones may be tried on.
void UITeamEmblem::Choose(EmblemPart& part, const EmblemPart::Choice& choice) {
  // The id is what is shown and shared, while picked is what CheckShowBtnApply tests. A part left
  // untouched keeps picked at 0 and so does not hold back Apply, even if its id is locked.
  part.id = part.picked = choice.id;
  part.list->RefreshAllShown();
  Preview();
  ShowColors();
  CheckShowBtnApply();
  // Told last, when the shared state and the screen already agree.
  choice.tell();
}

void UITeamEmblem::Preview() {
  const auto& mine = APITeamManager::myTeamData;
  TeamAvatarData avatar;
  State::CopyTo(avatar);
  // Without a team the border is that of league 0.
  emblemDetails->SetTeamBadge(avatar, mine ? mine->team_info.league : 0);
  const EmblemPart::Choice* frame = frame_.Find(frame_.id);
  // Has to follow SetTeamBadge, which does not tint the frame.
  if (frame && frame->takesColor) emblemDetails->imgFrame->SetColor(State::ColorOf(frame_.color));
}

// --- colours

void UITeamEmblem::MakeColors() {
  // The cells are made in the order of ColorByName; ShowColors matches them to it by index.
  for (const auto& [name, hex] : State::ColorByName()) {
    ColorItem* cell = World::Instantiate(colorItem.Get(), colorGrid.Get());
    cell->node().SetActive(true);
    cell->color->SetColor(UIUtils::HexToColor(hex));
    cell->btnPick->AddListener({this, [this, picked = name] { PickColor(picked); }});
    colors_.push_back(cell);
  }
}

void UITeamEmblem::PickColor(ColorName name) {
  open_->color = name;
  open_->list->RefreshAllShown();
  ShowColors();
  Preview();
  if (IsFrameTabOpen())
    EventManager::Fire(OnFrameColorPicked{name});
  else
    EventManager::Fire(OnIconColorPicked{name});
}

// Only for what takes one.
void UITeamEmblem::ShowColors() {
  const EmblemPart::Choice* chosen = open_->Find(open_->id);
  // An id that has no choice hides the colours too.
  colorGrid->SetActive(chosen && chosen->takesColor);
  for (size_t i = 0; i < colors_.size(); ++i)
    colors_[i]->bgPick->SetActive(State::ColorByName()[i].first == open_->color);
}

// --- the end

void UITeamEmblem::CheckShowBtnApply() {
  bool canApply = State::CanApplyTeamEmblem(frame_.picked, icon_.picked);
  btnApply->node().SetActive(canApply);
  btnApplyDis->node().SetActive(!canApply);
}

void UITeamEmblem::OnClickBtnApply() {
  // Set before closing, because SetHideCallBack would otherwise undo the choice.
  hasApply_ = true;
  EventManager::Fire(OnTeamEmblemDataFilled{});
  OnClickBtnClose();
}

void UITeamEmblem::OnClickBtnApplyDis() {
  const EmblemPart::Choice *frame = frame_.Find(frame_.picked), *icon = icon_.Find(icon_.picked);
  // If both parts are locked, the tip names the frame's level; if the frame is not, it names the
  // icon's.
  const auto* locked = frame && !GameUtils::IsFeatureUnlocked(frame->unlockLv) ? frame : icon;
  int level = locked ? locked->unlockLv.level : 0;
  UIUtils::ShowTipPopup(
      {.message = "Social/choose_locked_frame_notice", .msgI18n_params = {{"LEVEL", std::to_string(level)}}},
      1.5f);
}

void UITeamEmblem::SetHideCallBack() {
  if (!hasApply_)
    for (EmblemPart* part : {&frame_, &icon_}) part->id = part->before;
  SingletonOnce::SetHideCallBack();
}

}  // namespace Social
