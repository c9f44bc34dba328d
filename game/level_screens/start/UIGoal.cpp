/*
 * Presents the goal at the start of a level and then leaves by itself. OnStart fills in the goal
 * and the rules from the current level; the show animation drops the panel in, waits and calls the
 * hide animation, which sends the icons to their places in the top bar. When the panel is gone,
 * SetHideCallBack records the start of play. The groups made active at the start also tell the
 * hide animation which icons to send. The tweens run in real time, so they do not depend on the
 * speed of the game.
 */
#include "game/level_screens/start/UIGoal.h"

#include "game/core/device/AudioConstant.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableGlobal.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/ResourceManager.h"
#include "game/level_screens/hud/UiTopbarGameplay.h"
#include "game/level_screens/results/LevelResult.h"
#include "game/ui/resources/AudioManager.h"

COMPONENT(UIGoal);

using GamePlay::APIManager;
using GamePlay::GamePlayManager;
using GamePlay::LevelModeType;

void UIGoal::OnStart() {
  UIPopup::OnStart();
  currentLevel_ = Present(GamePlayManager::Instance()).currentLevelData;
  SetIconGoal();
  groupTrash->SetActive(APIManager::IsLevelTrash(currentLevel_));
  groupMissOrder->SetActive(APIManager::IsLevelMissOrder(currentLevel_));
  groupBurn->SetActive(APIManager::IsLevelNoBurn(currentLevel_));
  // The frame around the rules goes when none of the three applies.
  rules->SetActive(groupTrash->activeSelf() || groupMissOrder->activeSelf() || groupBurn->activeSelf());
  blurBg->SetAlpha(0);
  Tween::Fade(blurBg.Get(), 0.6f, 0.3f).UseRealTime();
}

void UIGoal::SetFood(Node& group, Node& place, Text& text, const std::vector<std::string>& foods,
                     int wanted) {
  group.SetActive(true);
  // Without a food name, or when no object is found for it, the place stays empty and the text
  // still tells the number wanted.
  const Node* food =
      foods.empty() ? nullptr : GamePlay::ResourceManager::Instance().LoadFoodObject(foods.front());
  if (food) World::Instantiate(*food, &place)->SetLocalPosition({});
  text.SetText(I18nExtension::GetTextI18n("goal_food", {{"VALUE", std::to_string(wanted)}}));
}

void UIGoal::SetIconGoal() {
  // All three are cleared first, so that just the groups this level uses are active later, when
  // the icons fly.
  for (const Ref<Node>& group : {groupGoal, groupFood1, groupFood2}) group->SetActive(false);
  if (APIManager::IsLevelFood(currentLevel_)) {
    SetFood(*groupFood1, *rootFood1, *txtGoalFood1, currentLevel_.food_1_type, currentLevel_.food_1_num);
    // The second group is filled only for two food types, as its values mean nothing otherwise.
    if (APIManager::GetNumFoodType(currentLevel_) >= 2)
      SetFood(*groupFood2, *rootFood2, *txtGoalFood2, currentLevel_.food_2_type, currentLevel_.food_2_num);
    return;
  }
  groupGoal->SetActive(true);
  iconGoal->SetSprite(UiTopbarGameplay::GoalPicture(currentLevel_));
  std::string term = APIManager::GetTextGoalLevel(currentLevel_);
  // Endless play shows a term of its own, without the text made from the level's goal.
  if (GamePlayManager::IsEndless()) return txtGoal->SetTerm("Endless/" + term);
  txtGoal->SetText(LevelResult::GoalText(currentLevel_));
}

void UIGoal::OnShowAnimation() {
  root->SetLocalPosition({0, 600, 0});
  iconChar->SetActive(false);
  // The resting place is read before the figure is moved. With a rest of 120 it starts at -280 and
  // slides in to 120.
  float rest = iconChar->LocalPosition().x;
  Tween::LocalMoveY(root.Get(), 0, 0.8f)
      .SetEase(Ease::InOutBack)
      .UseRealTime()
      .OnComplete({this, [this, rest] {
                     iconChar->SetActive(true);
                     iconChar->SetLocalPosition({rest - 400, iconChar->LocalPosition().y, 0});
                     Tween::LocalMoveX(iconChar.Get(), rest, 0.35f).SetEase(Ease::OutBack).UseRealTime();
                     SetShowCallBack();
                     // Who comes from the goal popup has just read it.
                     bool isNew = !GameUtils::IsFeatureUnlocked(TableGlobal::Get().unlockLevelGoal);
                     // The wait counts from the landing of the panel, and the figure's 0.35 s
                     // slide falls within it. With the 0.8 s drop, the goal starts to leave after
                     // 2 s, or after 3.3 s for players who have no goal popup yet.
                     Tween::Delay(this, isNew ? 2.5f : 1.2f, [this] {
                       Tween::Fade(blurBg.Get(), 0, 0.15f).UseRealTime();
                       OnHideAnimation();
                     }).UseRealTime();
                   }});
}

void UIGoal::OnHideAnimation() {
  UiTopbarGameplay* bar = UiTopbarGameplay::Instance();
  // Shrinks an icon to half its size on its way to the bar and destroys it on arrival, so the hide
  // animation can send each icon just once.
  auto fly = [](Node* icon, Vec3 to) {
    Tween::Scale(icon, 0.5f, 0.5f).UseRealTime();
    Tween::Move(icon, to, 0.5f).UseRealTime().OnComplete({icon, [icon] { World::Destroy(icon); }});
  };
  // Without a top bar the icons stay on the panel and leave with it.
  if (bar) {
    if (groupFood1->activeSelf()) fly(rootFood1.Get(), bar->GetPosFood1());
    if (groupFood2->activeSelf()) fly(rootFood2.Get(), bar->GetPosFood2());
    if (groupGoal->activeSelf()) fly(&iconGoal->node(), bar->GetPosIconGoal());
    if (groupBurn->activeSelf()) fly(iconBurn.Get(), bar->GetPosIconBurn());
    if (groupTrash->activeSelf()) fly(iconTrash.Get(), bar->GetPosIconTrash());
    if (groupMissOrder->activeSelf()) fly(iconMissOrder.Get(), bar->GetPosIconMissOrder());
  }
  AudioManager::Instance().PlayAudio(AudioConstant::Close_Popup);
  // The wait equals the flight time, so the bar shows its own icons as the flying ones arrive, and
  // the panel goes up after that.
  Tween::Delay(this, 0.5f, [this] {
    // The bar is looked up anew, since it may have gone during the half second.
    if (UiTopbarGameplay::Instance()) UiTopbarGameplay::Instance()->ShowAllIcon();
    Tween::LocalMoveY(root.Get(), 600, 0.3f)
        .SetEase(Ease::InBack)
        .UseRealTime()
        .OnComplete({this, [this] { SetHideCallBack(); }});
  }).UseRealTime();
}

// Runs when the panel has left the view, so a level counts as started only then. The base class
// finishes its own part first.
void UIGoal::SetHideCallBack() {
  UIPopup::SetHideCallBack();
  switch (GamePlayManager::currentMode) {
    case LevelModeType::Normal: {
      GameAnalytics::TrackEventGamePlayOld("StartGamePlay");
      GameAnalytics::SetLastLevelPlayed();
      // Only normal levels raise the play count, for instance from 4 to 5; the other modes at most
      // send an event.
      DataCommon& common = DataManager::Get().common;
      common.SetLevelPlayCount(common.LevelPlayCount() + 1);
      break;
    }
    case LevelModeType::Endless:
      GameAnalytics::TrackEventGamePlayOld("StartGamePlayEndless");
      break;
    case LevelModeType::WorldTour:
      GameAnalytics::TrackEventGamePlayOld("StartGamePlayWT");
      break;
    case LevelModeType::Tulip:
      break;
  }
}
