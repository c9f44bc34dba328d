#pragma once

namespace Social {

// Private: whoever wants to join must be let in.
enum class TeamType { Public, Private };

}  // namespace Social
