#pragma once

#include "engine/time/DateTime.h"

class DataItemBase;

// Something that is used up by playing and comes back one by one, by the device's clock: lives, tickets, the
// lives of an event. Whoever has it says where it is kept and how fast it comes; nothing is remembered here.
//
//   static const GrowsBack kTickets{
//       .saved = [] { return static_cast<DataItemBase*>(&DataManager::Get().minigame); },
//       .count = [] { return DataMiniGame::GetTicket(); },
//       .setCount = [](int count) { DataManager::Get().minigame.SetTicket(count); },
//       .most = [] { return Settings().ticketMiniGameMax; },
//       .secondsEach = [] { return Settings().ticketMiniGameInterval; }};
struct GrowsBack {
  static constexpr const char* TimeRecoverKey = "time_recovery";
  static constexpr const char* TimeUnLimitKey = "time_unlimit";

  DataItemBase* (*saved)();  // keeps the two times, under these keys
  int (*count)();
  void (*setCount)(int count);
  int (*most)();         // it grows no further; more may be given, but not sold
  int (*secondsEach)();  // for one of them
  // Only of what can cost nothing for a while.
  int (*longestUnlimited)() = nullptr;
  void (*tellUnlimited)() = nullptr;

  bool IsFull() const { return count() >= most(); }
  bool CanPlay() const { return UnlimitedSeconds() > 0 || count() > 0; }
  int Room() const;         // how many are missing
  void Add(int num) const;  // what was won or paid for: all of it, above the most, too
  void Fill() const;
  bool Take() const;    // false, and nothing happens, when there is none or it costs none just now
  void Update() const;  // gives back what is due; called by the game's tick

  // --- the one that is on its way
  DateTime Start() const;
  int SecondsLeft() const;
  void BeginNow() const;
  void EndWait() const;                   // none is on its way
  void MoveStart(int64_t seconds) const;  // does nothing without one

  // --- for a while it costs none
  int UnlimitedSeconds() const;  // 0 or less when it does
  void SetUnlimited(int seconds) const;
  void AddUnlimited(int seconds) const;  // never less than there was, or than is added
};
