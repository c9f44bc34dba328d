/*
 * Shows a lost level and settles it. OnShow takes the level and its counts, fills the goal and
 * rule displays from them, pays the consolation and records the loss. OnStart brings in the
 * character, may start a lesson and updates the events, while InitEvents reports the loss to
 * achievements and chapters besides wiring the buttons. The play button leads through the goal
 * popup, not straight into the level.
 */
#include "game/level_screens/results/UIGameLose.h"

#include <algorithm>
#include <array>

#include "engine/data/Log.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/DataTutorial.h"
#include "game/data/GameUtils.h"
#include "game/data/HeartManager.h"
#include "game/data/StoredSettingsManager.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableGlobal.h"
#include "game/events/leaderboard/chef_race/ChefRaceManager.h"
#include "game/events/stages/ticket/GoldenTicketManager.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayDataManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/goals/chapters/ChapterManager.h"
#include "game/level_screens/hud/UiTopbarGameplay.h"
#include "game/level_screens/results/LevelResult.h"
#include "game/level_screens/start/LevelGoalController.h"
#include "game/map/TutorialMapManager.h"
#include "game/monetisation/shop/BuyHeartController.h"
#include "game/social/SocialManager.h"
#include "game/ui/popups/Popups.h"

COMPONENT(UIGameLose);

using GamePlay::APIManager;
using GamePlay::GamePlayManager;
using GamePlay::GamePreviousState;

void UIGameLose::OnShow() {
  currentLevel_ = GamePlayManager::Instance()->currentLevelData;
  dataCount_ = GamePlayManager::dataCount;
  mainChar->node().SetActive(false);
  // All that its bar told stands here, and the kitchen needs the room for the balances.
  if (auto* levelBar = UiTopbarGameplay::Instance()) levelBar->node().SetActive(false);
  ShowGoal();
  ShowRules();
  PayConsolation();
  // Must come before the reset below, because the analytics read the boosters used from boostData.
  TrackLose();
  GamePlayManager::boostData.Reset();
  DataManager::Get()
      .GetDataMap(GamePlayManager::currentRes)
      .AddLoseTimeByType(GamePlayManager::previousState);
  UIPopup::OnShow();
}

// Who came close hears so; nobody is told it who did not.
static const char* TitleFor(const LevelData& level, const GamePlay::LevelDataCount& reached) {
  int goal = APIManager::GetLevelGoal(level), score = APIManager::GetGameScore(level, reached);
  // Each food counts only up to its own goal, so a surplus of one cannot stand in for the other:
  // with goals of 10 and 10, reaching 14 and 2 gives 12 of 20, a share of 0.6 and the half title.
  if (APIManager::IsLevelFood(level)) {
    goal = level.food_1_num + level.food_2_num;
    score = std::min(reached.food_1, level.food_1_num) + std::min(reached.food_2, level.food_2_num);
  }
  // The floor of 1 avoids a division by zero. A goal of 30 needs 24 for the best title and 12 for
  // the half one.
  float share = static_cast<float>(score) / static_cast<float>(std::max(goal, 1));
  return share >= 0.8f ? "lose_title" : share >= 0.4f ? "lose_title_half" : "lose_title_start";
}

void UIGameLose::ShowGoal() {
  txtTitle->SetTerm(TitleFor(currentLevel_, dataCount_));
  txtLevel->SetText(LevelResult::Title(GamePlayManager::currentLevel));
  // All three start hidden, so the branch that follows shows only what its goal needs.
  for (const Ref<Node>& goal : {rootFood1, rootFood2, levelGoalType}) goal->SetActive(false);
  if (APIManager::IsLevelFood(currentLevel_)) {
    txtGoalFood1->SetText(LevelResult::Progress(dataCount_.food_1, currentLevel_.food_1_num));
    txtGoalFood2->SetText(LevelResult::Progress(dataCount_.food_2, currentLevel_.food_2_num));
    int foods = APIManager::GetNumFoodType(currentLevel_);
    rootFood1->SetActive(foods >= 1);
    rootFood2->SetActive(foods >= 2);
    if (foods >= 1) LevelResult::ShowFood(currentLevel_.food_1_type, *rootFood1);
    if (foods >= 2) LevelResult::ShowFood(currentLevel_.food_2_type, *rootFood2);
    return;
  }
  levelGoalType->SetActive(true);
  iconGoal->SetSprite(UiTopbarGameplay::GoalPicture(currentLevel_));
  txtGoal->SetText(LevelResult::Progress(APIManager::GetGameScore(currentLevel_, dataCount_),
                                         APIManager::GetLevelGoal(currentLevel_)));
}

void UIGameLose::ShowRules() {
  // The state's number is part of the text key, so renumbering the enum would pick other texts.
  txtReason->SetTerm("lose_by_" + std::to_string(static_cast<int>(GamePlayManager::previousState)));
  // Ties a rule of the level to the state that breaks it and to its icons. The icons are
  // references to the popup's own fields, so the table must not outlive the popup.
  struct Rule {
    bool holds;
    GamePreviousState broken;
    const Ref<Node>&badge, &kept, &error;
  };
  const std::array rules{
      Rule{APIManager::IsLevelTrash(currentLevel_), GamePreviousState::Trash, noTrash, iconCheckTrash,
           iconErrorTrash},
      Rule{APIManager::IsLevelMissOrder(currentLevel_), GamePreviousState::MissOrder, noMissOrder,
           iconCheckCusMiss, iconErrorCusMiss},
      Rule{APIManager::IsLevelNoBurn(currentLevel_), GamePreviousState::Burn, noBurnt, iconCheckBurn,
           iconErrorBurn},
  };
  for (const Rule& rule : rules) {
    // previousState holds a single cause, so at most one rule shows its error icon and the others
    // get their check mark.
    bool isBroken = GamePlayManager::previousState == rule.broken;
    rule.badge->SetActive(rule.holds);
    rule.error->SetActive(isBroken);
    rule.kept->SetActive(!isBroken);
  }
}

void UIGameLose::PayConsolation() {
  int coins = LevelResult::CountConsolation(currentLevel_, dataCount_);
  // For a replay CountConsolation gives 0 and no coin change is booked at all.
  if (!GamePlayManager::IsReplayLevel()) {
    AnalyticData data{{"location", ToText(TrackingLocation::GamePlay)}, {"change_type", "GameLose"}};
    CurrencyManager::AddCoin(GamePlayManager::currentRegion, coins, true, data,
                             GATrackingItemType::GAME_PLAY);
  }
  txtCoinReward->SetText("+" + std::to_string(coins));
  rootReward->SetActive(coins > 0);
  constexpr float kRewardHeight = 120;
  // Closes the gap that the hidden reward leaves in the popup.
  if (coins <= 0) root->SetSize(root->Size() - Vec2{0, kRewardHeight});
  AchievementManager::OnFinishGameEvent(coins);
}

void UIGameLose::TrackLose() {
  // A failure is logged, not passed on, so OnShow can finish; the steps after the failing one are
  // skipped.
  try {
    // Raised before Describe, so that its lose_times includes this loss.
    StoredSettingsManager::SetInt(GameAnalytics::GetLevelFormat(), LevelResult::LoseTimes() + 1);
    AnalyticData data = LevelResult::Describe();
    // Indexed by the number of previousState, so the entries must keep the enum's order and cover
    // its values: a state numbered 3 is tracked as Trash.
    constexpr const char* kReasons[] = {"",
                                        "Win",
                                        "MissOrder",
                                        "Trash",
                                        "Burn",
                                        "NotEnoughCoin",
                                        "NotEnoughSmile",
                                        "NotEnoughTime",
                                        "NotEnoughCus",
                                        "NotEnoughDish",
                                        "None",
                                        "NotEnoughFood"};
    data["lose_by"] = kReasons[static_cast<int>(GamePlayManager::previousState)];
    GameAnalytics::TrackEventGamePlayOld("GameLose", data);
    GameAnalytics::SetLastLevelLose();
    DataCommon& common = DataManager::Get().common;
    common.SetLevelLoseCount(common.LevelLoseCount() + 1);
  } catch (const std::exception& error) {
    Log::Error(std::string("track event lose fail ") + error.what());
  }
}

void UIGameLose::OnStart() {
  UIPopup::OnStart();
  mainChar->Enter();
  // Until the unlock, neither the lesson nor the event and team updates below are reached.
  if (!GameUtils::IsFeatureUnlocked(TableGlobal::Get().upgradeUnlock)) return;
  auto& tutorials = TutorialMapManager::Instance();
  if (const TutorialData* lesson = tutorials.HasTutData("gamelose")) {
    // The lesson is marked before it starts, not once it is finished.
    DataManager::Get().tutorial.SetInt("gamelose", 1);
    tutorials.InitTutorialData(*lesson);
    tutorials.StartTutorial();
  }
  GoldenTicket::GoldenTicketManager::CheckCountLoss();
  EventChefRace::ChefRaceManager::UpdateScoreBotOnLose();
  Social::SocialManager::CheckResetListTeamData();
  Social::SocialManager::CheckRefreshMyTeam();
}

void UIGameLose::InitEvents() {
  btnPlay->AddListener({this, &UIGameLose::OnClickBtnPlay});
  // Reported here and not on a tap, so the loss counts whichever button the player chooses.
  AchievementManager::GameLoseEvent();
  ChapterManager::GameLoseEvent();
  upgradeBtn->SetActionOnClick([] { GameAnalytics::TrackEvent("LoseUpgradeBtnClick"); });
}

void UIGameLose::OnClickBtnPlay() {
  // Without a heart the purchase popup opens and this one stays, so the player can tap play again
  // afterwards.
  if (!HeartManager::CanPlay()) return Popups::Open<BuyHeartController>();
  int level = GamePlayManager::currentLevel;
  auto data = GamePlayDataManager::Instance().GetLevelData(level);
  // Checked before hiding, so a level without data leaves the popup open.
  if (!data) return;
  OnHideAnimation();
  GameAnalytics::TrackEvent("RetryGameLose");
  // The set-up captures data and level by reference, so it has to run before this method returns.
  Popups::Open<LevelGoalController>([&](auto& goal) { goal.Init(*data, level, -1); });
}

void UIGameLose::OnClickBtnClose() {
  OnHideAnimation();
  LevelResult::BackToMap();
  GameAnalytics::TrackEvent("LoseClose");
}
