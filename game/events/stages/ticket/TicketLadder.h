#pragma once

#include <vector>

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/time/Tween.h"
#include "game/core/events/RaceEvents.h"
#include "game/data/GameRewardItem.h"

namespace GoldenTicket {

struct LevelConfig;

// One gift of the pass.
class TicketItem : public Component {
 public:
  TicketType ticketType{};
  Ref<Image> icon;
  Ref<Text> txtNumber;
  Ref<Button> btnClaim, btnInfo;
  Ref<Node> highlight, tick, mask;
  OptionalRef<Node> lock, celebration;

  void OnCreate() override;
  void Init(const LevelConfig& row);

  FIELDS(TicketItem, ticketType, icon, txtNumber, btnClaim, btnInfo, highlight, tick, mask, lock, celebration)

 private:
  void Show();
  void OnClickBtnClaim();
  void OnClickBtnInfo();
  void OnBought(BuyGoldenTicket bought);

  int levelId_ = 0;
};

// The line with a lock behind the last level that was reached.
class AnimUnlockTicket : public Component {
 public:
  Ref<Node> line, lock;

  void ResetLooks();
  void Show();
  void Hide(Action<> onHidden);
  void OnDisable() override { moving_.Kill(); }

  FIELDS(AnimUnlockTicket, line, lock)

 private:
  Tween moving_;
};

// A level of the pass, with its golden and its free gift.
class TicketItemCol : public Component {
 public:
  Ref<Text> txtLevel;
  Ref<Node> star, startStar;  // the second one for the column at which everybody begins
  Ref<Node> next;             // lights the level that is being worked towards
  Ref<AnimUnlockTicket> marker;
  std::vector<Ref<TicketItem>> listTicketItems;

  void OnCreate() override;
  void Init(const LevelConfig& row);
  bool HasMarker() const { return marker->node().activeSelf(); }

  FIELDS(TicketItemCol, txtLevel, star, startStar, next, marker, listTicketItems)

 private:
  bool CanShowLock() const;
  void OnShowLock(ShowLock);
  void OnHideLock(HideLock);

  int level_ = 0;
};

}  // namespace GoldenTicket
