#pragma once

// The tickets of the mini-games. They do not grow back yet.
class TicketMiniGameManager {
 public:
  static void Init() {}
  static void Update() {}
};
