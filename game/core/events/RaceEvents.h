#pragma once

// The golden ticket, the chef race, and the hearts of the world tour and the tulip event.

namespace EventChefRace {

struct EventTimeEnded {};
struct GetPlayerDataEvent {
  bool status = false;
};
struct RefreshRankEvent {};
struct RoundEndEvent {};

}  // namespace EventChefRace

namespace EventTulip {

struct HeartTulipChangeEvent {};
struct UnLimitHeartTulipEvent {};

}  // namespace EventTulip

namespace EventWT {

struct HeartWTChangeEvent {};
struct UnLimitHeartWTEvent {};

}  // namespace EventWT

namespace GoldenTicket {

enum class TicketType { FREE, GOLDEN };

struct BuyGoldenTicket {
  TicketType ticketType = TicketType::GOLDEN;
};
struct ClaimTicket {};
struct EventEnded {};
struct HideLock {};
struct ShowLock {};

}  // namespace GoldenTicket
