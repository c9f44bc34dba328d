#include "game/data/DataGoldenTicket.h"

#include "game/core/device/GameAnalytics.h"
#include "game/core/events/RaceEvents.h"
#include "game/data/SavedText.h"

static const char* Column(GoldenTicket::TicketType type) {
  return type == GoldenTicket::TicketType::GOLDEN ? DataGoldenTicket::CLAIM_GOLDEN
                                                  : DataGoldenTicket::CLAIM_FREE;
}

void DataGoldenTicket::AddScore(int score, bool, AnalyticData data) {
  AddInt(TOTAL_SCORES, score);
  GameAnalytics::TrackEvent("GOLDEN_TICKET_CHANGE", data);
}
std::string DataGoldenTicket::GetClaimListStringByType(GoldenTicket::TicketType ticketType) {
  return GetString(Column(ticketType));
}
void DataGoldenTicket::SetClaimListStringByType(GoldenTicket::TicketType ticketType, int level) {
  SetString(Column(ticketType), AppendNumber(GetClaimListStringByType(ticketType), level));
}
