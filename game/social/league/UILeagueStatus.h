#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/time/Tween.h"
#include "game/social/TeamQuestRecords.h"

namespace Social {

// At the end of a quest event: the league in which the team plays from now on. One of the three best members
// gets a reward for that afterwards.
class UILeagueStatus : public Component {
 public:
  Ref<Text> txtTitle, txtContent, txtLeagueName, tapToContinue;
  Ref<Image> imgLeague;
  Ref<Node> effect;
  Ref<Button> btnClose;
  float idleDuration = 0.3f, scaleLeagueIconFactor = 4;
  float titleOffetY = 300, contentOffetY = 173;

  void OnCreate() override;
  void OnDisable() override;
  void Init(const LeagueData& leagueData, int eventId);

  FIELDS(UILeagueStatus, txtTitle, txtContent, txtLeagueName, tapToContinue, imgLeague, effect, btnClose,
         idleDuration, scaleLeagueIconFactor, titleOffetY, contentOffetY)

 private:
  void SetUI(const MyTeamScore& teamScore);
  void ShowLeagueAnim();
  void ShowEffect();
  void OnClickBtnClose();

  int eventId_ = 0, currentLeague_ = 0;
  bool showEffect_ = false;
  Tween animation_;
};

}  // namespace Social
