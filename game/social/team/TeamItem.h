#pragma once

#include "engine/canvas/Button.h"
#include "game/social/PersonRow.h"

namespace Social {

// A team in a list: of those to join, of those found, or of the best.
class TeamItem : public PersonRow {
 public:
  OptionalRef<Button> btnJoin, btnJoinDis;
  Ref<Button> btnInfo;
  Ref<Text> txtNumMember;

  void OnCreate() override;
  void Init(const TeamData& data);

  FIELDS(TeamItem, btnJoin, btnJoinDis, btnInfo, txtNumMember)

 private:
  int teamId_ = 0;
};

// The same with its place and score.
class TeamItemRating : public TeamItem {
 public:
  void InitUI(const TeamData& data, int rank);
};

}  // namespace Social
