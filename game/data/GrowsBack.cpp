#include "game/data/GrowsBack.h"

#include <algorithm>

#include "game/data/DataItemBase.h"

// A table that says 0 would divide by it.
static int Interval(const GrowsBack& kind) { return std::max(1, kind.secondsEach()); }

int GrowsBack::Room() const { return std::max(0, Difference(most(), count())); }
void GrowsBack::Add(int num) const {
  setCount(Sum(count(), num));
  if (IsFull()) EndWait();
}
void GrowsBack::Fill() const {
  setCount(most());
  EndWait();
}

bool GrowsBack::Take() const {
  if (count() < 1 || UnlimitedSeconds() > 0) return false;
  bool wasFull = IsFull();
  setCount(count() - 1);
  // One that was given may have ended a wait whose start is still there, and made more than the most.
  if (!IsFull() && (wasFull || saved()->GetString(TimeRecoverKey).empty())) BeginNow();
  return true;
}

void GrowsBack::Update() const {
  if (IsFull()) return;
  int64_t due = (DateTime::Now() - Start()) / 1000 / Interval(*this);
  if (due < 1) return;
  // Without a start, or with one that cannot be read, centuries have passed: the player gets all of them.
  int num = ClampToInt(std::min<int64_t>(due, Room()));
  Add(num);
  if (!IsFull()) MoveStart(int64_t{num} * Interval(*this));
}

DateTime GrowsBack::Start() const {
  std::string text = saved()->GetString(TimeRecoverKey);
  auto start = DateTime::Parse(text);
  // Further west it is earlier. Nobody waits there until it is as late as it was at home.
  bool isAhead = start && *start > DateTime::Now();
  if (isAhead || (!start && !text.empty())) BeginNow();
  return isAhead ? DateTime::Now() : start.value_or(DateTime());
}
int GrowsBack::SecondsLeft() const {
  return Difference(Interval(*this), DateTime::Now().SecondsSince(Start()));
}
void GrowsBack::BeginNow() const { saved()->SetString(TimeRecoverKey, DateTime::Now().ToString()); }
void GrowsBack::EndWait() const { saved()->SetString(TimeRecoverKey, ""); }
void GrowsBack::MoveStart(int64_t seconds) const {
  if (auto start = DateTime::Parse(saved()->GetString(TimeRecoverKey)))
    saved()->SetString(TimeRecoverKey, start->AddMillis(seconds * 1000).ToString());
}

int GrowsBack::UnlimitedSeconds() const {
  auto end = DateTime::Parse(saved()->GetString(TimeUnLimitKey));
  return end ? end->SecondsSince(DateTime::Now()) : 0;
}
void GrowsBack::SetUnlimited(int seconds) const {
  saved()->SetString(TimeUnLimitKey, DateTime::Now().AddSeconds(seconds).ToString());
  tellUnlimited();
}
void GrowsBack::AddUnlimited(int seconds) const {
  int left = std::max(0, UnlimitedSeconds());
  SetUnlimited(std::max({left, seconds, std::min(Sum(seconds, left), longestUnlimited())}));
}
