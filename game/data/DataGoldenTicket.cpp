/*
 * Keeps the points and claims of the golden-ticket pass in the plain dictionaries of DataItemBase,
 * choosing the claim list by ticket type and reporting point changes to analytics.
 */
#include "game/data/DataGoldenTicket.h"

#include "game/core/events/RaceEvents.h"
#include "game/data/SavedText.h"
#include "game/data/analytics/GameAnalytics.h"

// Any type other than GOLDEN goes to the free column.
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
// Has the level appended to the saved list and saves the whole text again; before the first claim
// it starts from an empty text.
void DataGoldenTicket::SetClaimListStringByType(GoldenTicket::TicketType ticketType, int level) {
  SetString(Column(ticketType), AppendNumber(GetClaimListStringByType(ticketType), level));
}
