/*
 * Splits a board of the best into a shared base and two small subclasses. The base holds the tabs,
 * the lists and the state of loading; a subclass says how to ask and how to make the rows, and its
 * event handlers report back through OnLoaded. One bool tells the two lists apart throughout, true
 * for global and false for local.
 */
#pragma once

#include "game/core/events/TeamScoreEvents.h"
#include "game/social/PersonRow.h"
#include "game/social/team/MenuTab.h"
#include "game/ui/widgets/BoardList.h"
#include "game/ui/widgets/FetchPanel.h"

namespace Social {

// One of the best players, with the team that the player is in.
class MemberItemRating : public PersonRow {
 public:
  Ref<Text> txtLevel, txtHelp;
  Ref<Node> helpInfo;
  Ref<PersonRow> team;
  Ref<Button> btnInfo;

  void OnCreate() override;
  void InitUI(const TopMemberData& data, int rank);

  FIELDS(MemberItemRating, txtLevel, txtHelp, helpInfo, team, btnInfo)

 private:
  // Stays 0 for a player without a team.
  int teamId_ = 0;
};

// A board of the best, of the world and of the player's country. Each is asked for when it is first seen.
class RatingsBoard : public Component {
 public:
  Ref<MenuTabItem> globalTab, localTab;
  Ref<Text> txtCountry, txtCountryDis;
  Ref<BoardList> scrollViewGlobal, scrollViewLocal;
  Ref<FetchPanel> fetchPanel;

  void OnCreate() override;
  void OnEnable() override;

  FIELDS(RatingsBoard, globalTab, localTab, txtCountry, txtCountryDis, scrollViewGlobal, scrollViewLocal,
         fetchPanel)

 protected:
  // Only asks. The answer must reach OnLoaded with the same flag, or the list stays unfilled and
  // is not asked for again.
  virtual void Load(bool isGlobal) = 0;
  // Called only after a successful answer, with the list that belongs to the flag.
  virtual void Fill(BoardList& list, bool isGlobal) = 0;
  void OnLoaded(bool isGlobal, bool isSuccess);

 private:
  void Select(bool isGlobal);
  // isAsked_ is indexed by the flag: [0] is local, [1] is global. True means under way or loaded;
  // a failure sets it back.
  bool isAsked_[2] = {}, isGlobal_ = true;
};

class TopTeamController : public RatingsBoard {
 public:
  Ref<Button> btnSearch;

  void OnCreate() override;

  FIELDS(TopTeamController, btnSearch)

 protected:
  void Load(bool isGlobal) override;
  void Fill(BoardList& list, bool isGlobal) override;

 private:
  void OnGlobal(OnGetTopTeamGlobalEvent event) { OnLoaded(true, event.isSuccess); }
  void OnLocal(OnGetTopTeamLocalEvent event) { OnLoaded(false, event.isSuccess); }
};

class TopPlayerController : public RatingsBoard {
 public:
  void OnCreate() override;

 protected:
  void Load(bool isGlobal) override;
  void Fill(BoardList& list, bool isGlobal) override;

 private:
  void OnGlobal(OnGetTopPlayerGlobalEvent event) { OnLoaded(true, event.isSuccess); }
  void OnLocal(OnGetTopPlayerLocalEvent event) { OnLoaded(false, event.isSuccess); }
};

// The hub's tab with both boards.
class RatingsModule : public Component {
 public:
  Ref<MenuTabItem> topTeamTab, topPlayerTab;
  Ref<Node> topTeamPanel, topPlayerPanel;

  void OnCreate() override;
  // Starts with the teams each time, whatever was chosen before.
  void OnEnable() override { Select(true); }

  FIELDS(RatingsModule, topTeamTab, topPlayerTab, topTeamPanel, topPlayerPanel)

 private:
  void Select(bool isTeams);
};

}  // namespace Social
