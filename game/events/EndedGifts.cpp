/*
 * Stores unclaimed gifts as JSON text in the saved game and hands them over at the map. There are
 * two stores: a waiting list with one entry for each title, and a single promise from a running
 * mini-game. Keep adds to the list and Promise replaces the promise. On arrival, a promise whose
 * game is gone moves into the list, and then HandOver offers the entries one box after another.
 */
#include "game/events/EndedGifts.h"

#include <algorithm>

#include "game/core/text/I18nExtension.h"
#include "game/data/GameUtils.h"
#include "game/data/SavedItem.h"
#include "game/data/SavedText.h"
#include "game/map/AutoPopup.h"
#include "game/minigames/common/MiniGameRun.h"
#include "game/ui/popups/Foreground.h"
#include "game/ui/rewards/Rewards.h"

namespace {

struct EndedGift {
  std::string title;
  std::vector<GameRewardItem> rewards;
  FIELDS(EndedGift, title, rewards)
};

struct DataEndedGifts : SavedItem<DataEndedGifts> {
  static constexpr const char* KEY = "ended_gifts";
  SAVED_TEXT(Waiting, "waiting", "")
  SAVED_TEXT(Promised, "promised", "")

  std::vector<EndedGift> Read() {
    return ReadGiven<std::vector<EndedGift>>(Waiting(), "gifts of what ended : ");
  }
  // No gifts are saved as empty text, not as an empty JSON list.
  void Write(const std::vector<EndedGift>& gifts) { SetWaiting(gifts.empty() ? "" : ToJson(gifts).Write()); }
};

// One row for each kind, however many gifts it came in.
void Add(std::vector<GameRewardItem>& rewards, const GameRewardItem& more) {
  // Takes a copy and gives it the other's number, so the JSON texts differ only if something
  // besides the number does. Rows of 5 and 3 that otherwise match become one row with Sum(5, 3).
  auto isAlike = [&](GameRewardItem known) {
    known.number = more.number;
    return ToJson(known).Write() == ToJson(more).Write();
  };
  auto found = std::ranges::find_if(rewards, isAlike);
  if (found == rewards.end())
    rewards.push_back(more);
  else
    found->number = Sum(found->number, more.number);
}

void HandOver() {
  std::vector<EndedGift> gifts = DataEndedGifts::Get().Read();
  if (gifts.empty()) return;
  EndedGift gift = gifts.front();
  // Shortens only the local list; the saved one changes when Claim runs the callback. That
  // callback holds gifts by reference, so it must run before HandOver returns.
  gifts.erase(gifts.begin());
  // The saved title is a text term, translated only now, so it follows the language in use at the
  // handover.
  std::string title = I18nExtension::GetTextI18n(gift.title);
  Rewards::Claim(gift.rewards, {{"change_type", "ENDED_GIFT"}, {"detail", gift.title}, {"location", "Map"}},
                 [&] { DataEndedGifts::Get().Write(gifts); },
                 {.onClaim = [] { Foreground::WhenFree(&HandOver); },
                  .headerText1 = title,
                  .headerText2 = I18nExtension::GetTextI18n("ended_gift")});
}

void KeepPromise() {
  std::string promised = DataEndedGifts::Get().Promised();
  if (promised.empty() || MiniGameRun::Instance()) return;  // it is still played
  // Cleared before the gift is kept, so the next arrival can't add the same promise again.
  DataEndedGifts::Get().SetPromised("");
  auto gift = ReadGiven<EndedGift>(promised, "a gift of a game that was broken off : ");
  EndedGifts::Keep(gift.title, gift.rewards);
}

Action<> OnArrival() {
  // Must come before the list is read, so that a promised gift is offered on this same arrival.
  KeepPromise();
  return DataEndedGifts::Get().Read().empty() ? Action<>() : Action<>(&HandOver);
}

}  // namespace

MAP_ARRIVAL(AutoPopup::EndedGifts, OnArrival);

GameRewardItem EndedGifts::Usable(GameRewardItem gift) {
  if (gift.type == RewardType::HEART_WT || gift.type == RewardType::HEART_TULIP)
    gift.type = RewardType::InfiniteLives;
  return gift;
}

void EndedGifts::Keep(const std::string& title, const std::vector<GameRewardItem>& due) {
  std::vector<EndedGift> gifts = DataEndedGifts::Get().Read();
  auto found = std::ranges::find(gifts, title, &EndedGift::title);
  // insert gives back a valid iterator to the new entry, which the old end would no longer be. New
  // titles go last, so boxes come in the order in which their titles were first kept.
  if (found == gifts.end()) found = gifts.insert(found, {.title = title, .rewards = {}});
  for (const GameRewardItem& reward : due)
    if (reward.number > 0) Add(found->rewards, Usable(reward));
  // An entry just made for a title with nothing due is dropped here, as it is never written.
  if (!found->rewards.empty()) DataEndedGifts::Get().Write(gifts);
}

void EndedGifts::Promise(const std::string& title, const std::vector<GameRewardItem>& due) {
  // Stored as given; numbers of 0 or less and event-only lives are dealt with later, when
  // KeepPromise passes the gift to Keep.
  DataEndedGifts::Get().SetPromised(due.empty() ? "" : ToJson(EndedGift{title, due}).Write());
}
