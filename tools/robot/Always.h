#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "engine/object/Node.h"

// What must hold at every moment of the game, whatever the player and the world around do. Something may be
// wrong for as long as it takes to get from one state to the next; what lasts longer is told.
class Always {
 public:
  explicit Always(std::function<void(const std::string& what)> tell) : tell_(std::move(tell)) {}

  void LookAtLevel();  // after each frame
  void Look();         // after each tap
  void Forget();       // another saved game is here

  // The popups that lie over a level, by name; empty when it is bare.
  static std::string OverLevel();
  // Without numbers, and what tells copies apart.
  static std::string Plain(std::string_view name);
  // The popup, and the last two steps to the node.
  static std::string NameOf(const Node& node);

 private:
  // To be called at each look at which it is so.
  void Wrong(const std::string& what, double forSeconds);
  void LookAtPopups();
  void LookAtMap();
  void LookAtTopBars();
  void LookAtBalances();
  void LookAtTexts();
  void LookAtSound();

  struct Fault {
    double began;
    int looks = 0;
    bool isSeen = true;  // at this look
  };
  std::function<void(const std::string& what)> tell_;
  std::map<std::string, Fault> faults_;
  // Of the level: whether something lies over it, and since when; its clock, and when that last moved.
  bool isCovered_ = false;
  double coveredOrBare_ = 0, clockMoved_ = 0;
  int clock_ = -1;
  std::map<const void*, float> patience_;  // of each guest, when the level was covered
  std::map<std::string, int64_t> balances_;
  size_t logged_ = 0;   // entries of the device's log that have been read
  std::string toShow_;  // what was bought last, until its box opens
};
