#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "game/data/tables/TableAchievement.h"

// An achievement in the list: a trophy that grows with the steps claimed, and the step at hand.
class AchievementItem : public Component {
 public:
  Ref<Button> btnClaim, btnGo, btnGoDis;
  Ref<Node> groupReward, groupProcess, groupCompleted;
  Ref<Image> imgProcess, imgTrophy, imgReward;
  Ref<Text> txtScore, txtTitle, txtContent, txtReward;
  std::vector<Ref<Node>> listStar;  // one for each step that there may be
  std::vector<std::string> iconTrophies;
  AchievementData currentData;

  void OnStart() override;
  void Init(const AchievementData& data);
  void OnClickBtnClaim();

  FIELDS(AchievementItem, btnClaim, btnGo, btnGoDis, groupReward, groupProcess, groupCompleted, imgProcess,
         imgTrophy, imgReward, txtScore, txtTitle, txtContent, txtReward, listStar, iconTrophies)

 private:
  void ShowTexts(int step);
};
