#pragma once

#include <vector>

#include "game/data/GameRewardItem.h"
#include "game/data/GameUtils.h"

// A list of rewards in a record that the server sends. It is read as a mail's is: without those of an unknown
// kind, and without those that would take something away.
struct ServerRewards : std::vector<GameRewardItem> {};

template <>
struct FieldOps<ServerRewards> {
  static void Read(ServerRewards& place, const Json& from) { Parse(place, from.Write()); }
  static Json Write(const ServerRewards& place) { return ToJson<std::vector<GameRewardItem>>(place); }
  static void Parse(ServerRewards& place, std::string_view text) {
    place = {GameUtils::GetRewardFromServer(std::string(text))};
  }
};
