#pragma once

#include <string>
#include <vector>

#include "game/server/requests/APIBase.h"
#include "game/server/requests/RecordReply.h"

// The requests that the events with a board have in common. Each event has its own paths:
// "event-replay/get_me".
namespace Boards {

template <class Reply = APIResultBase>
struct BoardRequest : APIRequest<Reply> {
  BoardRequest(const std::string& path, Json::Map fields)
      : APIRequest<Reply>(path, std::move(fields), APIBase::Asker::Unnamed) {}
};

// The rows of a list, or none.
template <class Row>
struct RowsReply : APIResultBase {
  std::vector<Row> rows;

 protected:
  void ReadPayload() override {
    if (data.IsList())
      for (const Json& row : data.Items()) rows.push_back(FromJson<Row>(row));  // up to one that is none
  }
};

template <class Record>
using APIGet = BoardRequest<RecordReply<Record>>;
template <class Row>
using APIGetRows = BoardRequest<RowsReply<Row>>;

struct APIAddScore : BoardRequest<> {
  APIAddScore(const std::string& path, int score, int eventId, int win, const std::string& t,
              const std::string& hash)
      : BoardRequest(
            path, {{"event_id", eventId}, {"score", score}, {"score_win", win}, {"t", t}, {"hash", hash}}) {}
};

}  // namespace Boards
