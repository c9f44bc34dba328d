#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/ListView.h"
#include "engine/canvas/Text.h"
#include "game/core/events/TeamScoreEvents.h"
#include "game/data/tables/TableSocial.h"

namespace Social {

class QuestController;

// A quest of the event, with what the player has done for it and the points that wait.
class TeamQuestItem : public Component {
 public:
  Ref<Text> txtContent, txtCurrentScore, txtScoreGet;
  Ref<Button> btnGo, btnInfo, btnClaim;
  Ref<Image> imgProgressFill;
  Ref<Node> rewardRoot;  // the points, which fly up when they are claimed
  OptionalRef<Text> txtQuestId;

  void OnCreate() override;
  void Init(const QuestConfig& quest);

  FIELDS(TeamQuestItem, txtContent, txtCurrentScore, txtScoreGet, btnGo, btnInfo, btnClaim, imgProgressFill,
         rewardRoot, txtQuestId)

 private:
  void RefreshUI();
  void OnClickBtnClaim();
  void OnClickBtnGo();
  void ShowClaimEffect(int points);

  QuestConfig questConfig_;
};

// The quests of the event. They keep their places while they are looked at.
class QuestController : public Component {
 public:
  Ref<ListView> scrollView;
  Ref<Node> redNoti;

  void OnCreate() override;
  void CheckShowNotiPendingClaim();

  FIELDS(QuestController, scrollView, redNoti)

 private:
  void OnScore(OnAddMemberScoreEvent);
};

}  // namespace Social
