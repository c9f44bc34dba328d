#pragma once

#include <memory>

#include "engine/data/Fields.h"
#include "game/server/APIResultBase.h"

namespace Social {

// An answer about teams. Without anything in it, such as the team of a player who has none, there is no
// payload.
template <class T>
struct TeamReply : APIResultBase {
  std::shared_ptr<T> payload;

 protected:
  void ReadPayload() override {
    if (data.IsMap() && data.Size()) payload = std::make_shared<T>(FromJson<T>(data));
  }
};

}  // namespace Social
