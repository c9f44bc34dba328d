#pragma once

#include "game/core/device/AnalyticData.h"
#include "game/data/DataItemBase.h"

namespace GoldenTicket {
enum class TicketType;
}

// The golden-ticket pass: its points and the levels claimed in its two columns.
class DataGoldenTicket : public DataItemBase {
 public:
  static constexpr const char* TOTAL_SCORES = "sc";
  static constexpr const char* LOSS_COUNT = "loss";
  static constexpr const char* BUY_GOLDEN_TICKET = "buy";
  static constexpr const char* SHOW_FIRST_TUT = "sft";
  static constexpr const char* SHOW_LAST_TUT = "slt";
  static constexpr const char* EVENT_ID = "event_id";
  static constexpr const char* ANIM_LEVEL = "anim_lv";
  static constexpr const char* ANIM_SCORE = "anim_sc";
  static constexpr const char* CLAIM_FREE = "free";
  static constexpr const char* CLAIM_GOLDEN = "gold";

  using DataItemBase::DataItemBase;

  SAVED_INT(TotalScores, TOTAL_SCORES, 0)
  SAVED_INT(LossCount, LOSS_COUNT, 0)
  SAVED_INT(BuyGoldenTicket, BUY_GOLDEN_TICKET, 0)
  SAVED_INT(ShowFirstTut, SHOW_FIRST_TUT, 0)
  SAVED_INT(ShowLastTut, SHOW_LAST_TUT, 0)
  SAVED_INT(EventId, EVENT_ID, 0)
  SAVED_INT(AnimLevel, ANIM_LEVEL, 1)
  SAVED_INT(AnimCurrentScore, ANIM_SCORE, 0)

  void AddScore(int score, bool raiseEvent, AnalyticData data);
  // The levels claimed in a column, as a JSON list of their numbers.
  std::string GetClaimListStringByType(GoldenTicket::TicketType ticketType);
  void SetClaimListStringByType(GoldenTicket::TicketType ticketType, int level);  // adds a level

 protected:
  bool IsWon(std::string_view key) const override { return !key.starts_with("anim_"); }  // what was shown
};
