/*
 * Draws the columns of the pass and hands out gifts at a tap. What is open follows the saved
 * AnimLevel, which the progress bar raises as it climbs, so a gift can be taken only after the bar
 * has passed its level. TicketItemCol::Init fills a column from its table row and passes the row
 * on to its gifts. The marker moves by events: HideLock folds the old one away and calls back into
 * the popup, which refreshes the rows and then fires ShowLock for the new one.
 */
#include "game/events/stages/ticket/TicketLadder.h"

#include <algorithm>

#include "game/core/EventManager.h"
#include "game/core/device/AudioConstant.h"
#include "game/data/DataGoldenTicket.h"
#include "game/data/DataManager.h"
#include "game/data/tables/TableGoldenTicket.h"
#include "game/events/stages/ticket/GoldenTicketManager.h"
#include "game/events/stages/ticket/UIGoldenTicket.h"
#include "game/ui/UIUtils.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/resources/CommonResources.h"

namespace GoldenTicket {

COMPONENT(TicketItem);
COMPONENT(AnimUnlockTicket);
COMPONENT(TicketItemCol);

static DataGoldenTicket& Saved() { return DataManager::Get().goldenTicket; }

// --- a gift

void TicketItem::OnCreate() {
  btnClaim->AddListener({this, &TicketItem::OnClickBtnClaim});
  btnInfo->AddListener({this, &TicketItem::OnClickBtnInfo});
  EventManager::Subscribe(this, &TicketItem::OnBought);
}

void TicketItem::Init(const LevelConfig& row) {
  levelId_ = row.level;
  // A row holds the free gift first and the golden one second, so a row with one reward hides its
  // golden item.
  size_t column = ticketType == TicketType::GOLDEN ? 1 : 0;
  node().SetActive(row.rewards.size() > column);
  if (!node().activeSelf()) return;
  const GameRewardItem& reward = row.rewards[column];
  icon->SetSprite(CommonResources::GetSpriteCommonAtlas(reward.GetIconName()));
  txtNumber->SetText(UIUtils::GetRewardText(reward.number, reward.type));
  if (celebration) celebration->SetActive(false);
  Show();
}

// A level counts as reached once the bar above has shown it.
void TicketItem::Show() {
  std::vector<int> claimed = GoldenTicketManager::GetListClaim(ticketType);
  bool isGolden = ticketType == TicketType::GOLDEN;
  bool isOpen = !isGolden || Saved().BuyGoldenTicket() == 1;
  // With AnimLevel 4, levels up to 3 are reached, while 4 is still being worked towards.
  bool isReached = levelId_ < Saved().AnimLevel();
  bool isClaimed = std::ranges::find(claimed, levelId_) != claimed.end();
  bool canClaim = isReached && isOpen && !isClaimed;
  btnClaim->node().SetActive(canClaim);
  highlight->SetActive(canClaim);
  tick->SetActive(isClaimed);
  mask->SetActive(isClaimed);
  if (lock) lock->SetActive(!isOpen);
  // The hint explains a missing ticket for golden gifts and a level not yet reached for free ones.
  // A golden gift that is open but not reached shows neither button.
  btnInfo->node().SetActive(isGolden ? !isOpen : !isReached);
}

void TicketItem::OnClickBtnClaim() {
  // The result can be ignored because Show reads the claimed list again and fits either outcome.
  GoldenTicketManager::Claim(ticketType, levelId_);
  Show();
}

void TicketItem::OnClickBtnInfo() {
  UIGoldenTicket::Instance()->CreateHintText(node().WorldPosition() + Vec3{0, 1.4f, 0}, ticketType);
}

void TicketItem::OnBought(BuyGoldenTicket bought) {
  if (bought.ticketType != ticketType || !node().IsActive()) return;
  Show();
  if (celebration) celebration->SetActive(true);
  AudioManager::Instance().PlayAudio(AudioConstant::Open_Gift);
}

// --- the marker

void AnimUnlockTicket::ResetLooks() {
  // A tween still running would overwrite the scales set below.
  moving_.Kill();
  line->SetScale(1.f);
  lock->SetScale(1.f);
}

void AnimUnlockTicket::Show() {
  ResetLooks();
  line->SetScale({1, 0, 1});
  lock->SetScale(0.f);
  // Takes 1.1 seconds in all, within the 1.4 that UIGoldenTicket::MoveOn waits after ShowLock.
  moving_ = Sequence(this)
                .Append(Tween::Scale(line.Get(), {1, 1, 1}, 0.5f))
                .Append(Tween::Scale(lock.Get(), 1.1f, 0.3f).SetEase(Ease::OutBack))
                .Append(Tween::Scale(lock.Get(), 1, 0.3f).SetEase(Ease::OutBack));
}

void AnimUnlockTicket::Hide(Action<> onHidden) {
  ResetLooks();
  moving_ = Sequence(this)
                .Append(Tween::Scale(line.Get(), {1, 0, 1}, 0.5f))
                .Append(Tween::Scale(lock.Get(), 1.2f, 0.3f))
                .Append(Tween::Scale(lock.Get(), 0, 0.5f))
                .Call({this, [this, onHidden] {
                         node().SetActive(false);
                         onHidden();
                       }});
}

// --- a column

void TicketItemCol::OnCreate() {
  EventManager::Subscribe(this, &TicketItemCol::OnShowLock);
  EventManager::Subscribe(this, &TicketItemCol::OnHideLock);
}

bool TicketItemCol::CanShowLock() const {
  // With AnimLevel 4 the marker sits on column 3. Once the ladder is complete AnimLevel is
  // maxLevel + 1, and the second test keeps the last column free of a marker.
  return level_ == Saved().AnimLevel() - 1 && level_ < GoldenTicketManager::TableConfigs->maxLevel;
}

void TicketItemCol::Init(const LevelConfig& row) {
  level_ = row.level;
  txtLevel->SetText(std::to_string(level_));
  txtLevel->node().SetActive(level_ > 0);
  star->SetActive(level_ > 0);
  startStar->SetActive(level_ == 0);
  next->SetActive(level_ == Saved().AnimLevel());
  // Hide leaves the scales at 0, so a column that is filled again needs them restored. During the
  // popup's move the marker stays off until ShowLock.
  marker->ResetLooks();
  marker->node().SetActive(CanShowLock() && !UIGoldenTicket::Instance()->IsShowAnim());
  // The marker reaches over the column beside it.
  if (CanShowLock()) node().MoveToLast();
  for (const auto& item : listTicketItems) item->Init(row);
}

void TicketItemCol::OnShowLock(ShowLock) {
  if (!node().IsActive() || !CanShowLock()) return;
  marker->node().SetActive(true);
  marker->Show();
}

void TicketItemCol::OnHideLock(HideLock) {
  // AnimLevel has already moved on, so CanShowLock no longer fits the old column; it is found by
  // its marker being on.
  if (!node().IsActive() || !HasMarker()) return;
  UIGoldenTicket* popup = UIGoldenTicket::Instance();
  popup->ShowPreventTouch();
  marker->Hide({popup, &UIGoldenTicket::MoveToLastUnlockedItem});
}

}  // namespace GoldenTicket
