#pragma once

#include "engine/object/Action.h"
#include "game/data/tables/TableSocial.h"

namespace Social {

// Where a quest's Go button leads.
class ButtonGoTeamQuest {
 public:
  static Action<> GetActionByType(GoActionType type);  // none for a place that is not there
};

}  // namespace Social
