#pragma once

#include <memory>

#include "engine/data/Fields.h"
#include "game/server/requests/APIResultBase.h"

// An answer that holds one record, or none: there may be no team, or no event.
template <class T>
struct RecordReply : APIResultBase {
  std::shared_ptr<T> payload;

 protected:
  void ReadPayload() override {
    if (data.IsMap() && data.Size()) payload = std::make_shared<T>(FromJson<T>(data));
  }
};
