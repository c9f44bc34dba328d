/*
 * Keeps the rules of a chef race round on top of the saved game. StartRound draws a goal mode and
 * gives each opponent a bot from the table, whose curve then sets that opponent's score by the
 * minutes elapsed. After a win the player's score is added first, then the bots are brought up to
 * date, then RefreshRankings hands out places and fires RefreshRankEvent for the screens. EndRound
 * wipes the saved round, so whatever needs its data has to run before that.
 */
#include "game/events/leaderboard/chef_race/ChefRaceManager.h"

#include <algorithm>

#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/time/Time.h"
#include "game/core/EventManager.h"
#include "game/core/TimeUtils.h"
#include "game/core/events/RaceEvents.h"
#include "game/data/DataCommon.h"
#include "game/data/DataLoginUtils.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableChefRace.h"
#include "game/data/tables/TableGlobal.h"
#include "game/events/leaderboard/chef_race/EventChefRaceAPIManager.h"
#include "game/events/leaderboard/chef_race/UIChefRace.h"
#include "game/events/leaderboard/chef_race/UIChefRaceIntro.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/LevelDataCount.h"
#include "game/level_screens/results/LevelResult.h"
#include "game/map/AutoPopup.h"
#include "game/social/MemberData.h"
#include "game/ui/popups/Popups.h"

namespace EventChefRace {

using GamePlay::GamePlayManager;

static constexpr int kPlacesWithReward = 3;

static DataChefRace& Saved() { return DataManager::Get().chefRace; }
static GoalMode Mode() { return static_cast<GoalMode>(Saved().CurrentGoalMode()); }

// --- the event

bool ChefRaceManager::IsFeatureUnlocked() {
  return GameUtils::IsFeatureUnlocked(TableGlobal::Get().unlockChefRace);
}
bool ChefRaceManager::HasTimeEvent() { return APIManager::GetEventTimeLeft() > 0; }
bool ChefRaceManager::CanShowMainPopup() { return !Saved().GetPlayerDataDict().IsEmpty(); }

void ChefRaceManager::ClearTemporaryLists() {
  hasShowPopupIntro = false;
  cachedScore = 0;
}

Action<> ChefRaceManager::CanAutoPopupIntro() {
  if (!CanShowPopupIntro()) return {};
  return [] {
    Popups::Open<UIChefRaceIntro>([] {
      DataManager::Get().common.SetChefRaceEventTutorial(1);
      hasShowPopupIntro = true;
    });
  };
}

// What was won is shown and paid even after the event.
Action<> ChefRaceManager::CanAutoPopupRoundEnd() {
  // IsRewardDue doesn't look at the event's time, while CanShowPopupRoundEnd does, so a lost round
  // is only shown as long as the event runs.
  if (!IsRewardDue() && !CanShowPopupRoundEnd()) return {};
  return [] { Popups::Open<UIChefRace>(); };
}

// --- a round

// With racers or a start alone, as in a damaged save, there is none, and the next one can begin.
bool ChefRaceManager::IsRoundAvailable() { return CanShowMainPopup() && !Saved().RoundStartTime().empty(); }

void ChefRaceManager::CheckGetPlayerData() {
  // An existing round is reported as a success at once, without asking the server for new
  // opponents.
  if (!IsRoundAvailable()) return APIManager::GetPlayersData();
  EventManager::Fire(GetPlayerDataEvent{true});
}

void ChefRaceManager::SetRandomGoalMode() {
  // The draw holds until the saved data is cleared, so asking again can't change the goal in the
  // middle of a round. Modes the table has mistakes in are logged and left out; if none remains,
  // nothing is saved and the next call tries again.
  if (Saved().IsGoalModeSet() == 1) return;
  std::vector<int> modes;
  for (int mode = 0; mode < kGoalModes; ++mode) {
    std::string mistake = TableConfigs->MistakeIn(static_cast<GoalMode>(mode));
    mistake.empty() ? modes.push_back(mode) : Log::Error("chef race: " + mistake);
  }
  if (modes.empty()) return;
  Saved().SetCurrentGoalMode(modes[static_cast<size_t>(Random::Range(0, static_cast<int>(modes.size())))]);
  Saved().SetIsGoalModeSet(1);
}

// A table without a goal lets nobody win by doing nothing.
int ChefRaceManager::GetCurrentGoal() {
  const GoalConfig* config = TableConfigs->FindGoal(Mode());
  return config ? std::max(config->goal, 1) : 1;
}

std::string ChefRaceManager::GetKeyI2CurrentGoalLong(bool isLongDesc) {
  // Mode 2 with the long text gives "ChefRace/txt_event_long_desc_2".
  return std::string("ChefRace/txt_event_") + (isLongDesc ? "long" : "short") + "_desc_" +
         std::to_string(Saved().CurrentGoalMode());
}

// Some of those that fit the goal; all of them in turn when there are too few.
std::vector<int> ChefRaceManager::GetRandomBotId(size_t count) {
  std::vector<int> fitting, drawn;
  for (const BotConfig& bot : TableConfigs->botConfig)
    if (bot.goal_mode == Mode()) fitting.push_back(bot.bot_id);
  Random::Shuffle(fitting);
  // The result has exactly count entries: three fitting bots and a count of 4 give the shuffled
  // ones 0, 1, 2, 0, and no fitting bot gives zeros. GetRacers relies on this when it takes
  // front() of a draw of one.
  for (size_t i = 0; i < count; ++i) drawn.push_back(fitting.empty() ? 0 : fitting[i % fitting.size()]);
  return drawn;
}

// The round goes on on the player's other devices, which may be in another time zone. Rounds begun before
// this was noted are in local time.
static constexpr char kUtc = 'Z';
static DateTime TrustedUtc() { return DateTime::FromUnixMillis(Time::TrustedMillis()); }

void ChefRaceManager::StartRound(const std::vector<MemberData>& opponents) {
  // Has to come before the bots are drawn and the racers are made, because both read the current
  // goal mode.
  SetRandomGoalMode();
  Saved().SetRoundStartTime(TrustedUtc().ToString() + kUtc);
  Saved().SetAnimScore(0);  // the runner of a lost round runs on after that is forgotten
  std::vector<int> bots = GetRandomBotId(opponents.size());
  std::vector<PlayerModel> racers;
  auto join = [&](int id, int bot) {
    // The racer is added before the size is read, so lanes count from 1: the player gets 1 and
    // four opponents get 2 to 5. Rank starts out equal to the lane. The reference is only valid
    // until the next racer is added.
    PlayerModel& racer = racers.emplace_back(id);
    racer.order = racer.rank = static_cast<int>(racers.size());
    racer.bot = bot;
    racer.gm = Saved().CurrentGoalMode();
  };
  join(myId, 0);
  for (size_t i = 0; i < opponents.size(); ++i) join(opponents[i].id, bots[i]);
  Saved().ForceSetListPlayer(racers.front(), {racers.begin() + 1, racers.end()});
}

bool ChefRaceManager::IsMaxScore() { return Saved().GetModel(myId).sc >= GetCurrentGoal(); }

bool ChefRaceManager::OutOfReward() {
  // The player is left out of the count: once three others are at the goal, the best place still
  // open is the fourth.
  return std::ranges::count_if(GetRacers(), [goal = GetCurrentGoal()](const PlayerModel& racer) {
           return racer.id != myId && racer.sc >= goal;
         }) >= kPlacesWithReward;
}

bool ChefRaceManager::IsRewardDue() {
  PlayerModel me = Saved().GetModel(myId);
  // The event's time is not asked here, so a reward stays due after the event has ended.
  return IsRoundAvailable() && me.cp == 1 && me.rank <= kPlacesWithReward;
}

void ChefRaceManager::EndRound() {
  // The order matters. Tracking reads the saved round, so it goes before the reset; listeners of
  // RoundEndEvent then find no round; and FollowEvent comes last because a new run isn't begun
  // while a reward is still due.
  TrackingRoundEnd();
  APIManager::ResetData();
  EventManager::Fire(RoundEndEvent{});
  APIManager::FollowEvent();
}

void ChefRaceManager::TrackingRoundEnd() {
  PlayerModel me = Saved().GetModel(myId);
  GameAnalytics::TrackEvent("ChefRaceRoundEnd",
                            {{"goal_mode", std::to_string(Saved().CurrentGoalMode())},
                             {"me_score", std::to_string(me.sc)},
                             {"rank", std::to_string(me.rank)},
                             {"time_complete", std::to_string(GetTimeElapsedInMinutes()) + " min"}});
}

// --- the racers

// Two devices may have raced against different people. Then those stay who have scored most in this round.
std::vector<PlayerModel> ChefRaceManager::GetRacers() {
  const auto& saved = Saved().GetPlayerDataDict();
  if (saved.IsEmpty()) return {};
  int mode = Saved().CurrentGoalMode();
  auto most = static_cast<size_t>(TableConfigs->DEFAULT_RANDOM_BOTS);
  PlayerModel me = Saved().GetModel(myId);
  std::vector<PlayerModel> others;
  for (const auto& [id, racer] : saved)
    if (id != myId) others.push_back(racer);
  // Only a save with too many racers is rewritten here. Scores made in another goal mode count as
  // 0 when choosing who stays. Afterwards the list is short enough, so later calls leave the save
  // alone.
  if (others.size() > most) {
    auto scoreNow = [=](const PlayerModel& racer) { return racer.gm == mode ? racer.sc : 0; };
    std::ranges::stable_sort(others, std::greater(), scoreNow);
    others.resize(most);
    auto joinRound = [=](PlayerModel& racer, int order) {
      // Lanes are numbered anew, the player on 1 and the others from 2, so that no two racers
      // share one. Whoever comes from another goal mode starts at 0 with a newly drawn bot, since
      // bots belong to one mode.
      racer.order = order;
      if (racer.gm == mode) return;
      racer.gm = mode;
      racer.sc = 0;
      if (racer.id != myId) racer.bot = GetRandomBotId(1).front();
    };
    joinRound(me, 1);
    for (int order = 2; PlayerModel & racer : others) joinRound(racer, order++);
    Saved().ForceSetListPlayer(me, others);
  }
  std::ranges::stable_sort(others, {}, &PlayerModel::order);
  others.insert(others.begin(), me);
  return others;
}

int ChefRaceManager::GetMyRank() { return Saved().GetModel(myId).rank; }

int ChefRaceManager::ServerIdOf(const PlayerModel& racer) {
  // The player is saved under myId, which the server doesn't know, so the account's id takes its
  // place.
  return racer.id == myId ? DataLoginUtils::SyncUserId() : racer.id;
}

static int ScoreOf(const GamePlay::LevelDataCount& count, int coinTotal) {
  switch (Mode()) {
    case GoalMode::WIN_LEVEL:
      return 1;
    case GoalMode::COLLECT_COIN:
      return coinTotal;
    case GoalMode::COLLECT_COIN_COMBO:
      return count.gold_combo;
    case GoalMode::COLLECT_COIN_TIP:
      return count.gold_tip;
    case GoalMode::SERVE_GUEST:
      return count.cusServed;
    case GoalMode::SERVE_DISH:
      return count.dish;
  }
  // A saved mode that matches none of the cases scores nothing.
  return 0;
}

void ChefRaceManager::AddMyScoreOnWin(const GamePlay::LevelDataCount& dataCount, int coinTotal) {
  if (!CanAddScore()) return;
  SetCachedScore(ScoreOf(dataCount, coinTotal));
  // Must precede the update of the bots, which asks IsMaxScore and leaves them where they are if
  // this win has reached the goal.
  Saved().AddScore(myId, cachedScore);
  CheckAddScoreBotOnWin();
}

int ChefRaceManager::GetScoreLost() {
  const auto* level = GamePlayManager::Instance();
  const GamePlay::LevelDataCount& count = GamePlayManager::dataCount;
  return ScoreOf(count, level ? LevelResult::CountReward(level->currentLevelData, count).total : 0);
}

void ChefRaceManager::UpdateScoreBotOnLose() {
  if (CanAddScore()) CheckAddScoreBotOnWin();
}
void ChefRaceManager::CheckAddScoreBot() {
  if (IsRoundAvailable() && !IsMaxScore()) CheckAddScoreBotOnWin();
}

void ChefRaceManager::CheckAddScoreBotOnWin() {
  if (!IsMaxScore()) AddBotScoreByTimeElapsed();
  RefreshRankings();
}

int ChefRaceManager::GetTimeElapsedInMinutes() {
  std::string text = Saved().RoundStartTime();
  // The start must be compared with a clock of its own kind, or the time zone's offset would count
  // as elapsed time. The mark is cut off before parsing. 90 seconds give 1 minute, and a start
  // that lies ahead gives 0, which leaves -1 to mean an unreadable start.
  bool isUtc = text.ends_with(kUtc);
  if (isUtc) text.pop_back();
  auto start = DateTime::Parse(text);
  if (!start) return -1;
  // Another device's clock may be a little ahead.
  return std::max(0, (isUtc ? TrustedUtc() : TimeUtils::GetTimeAntiCheat()).SecondsSince(*start) / 60);
}

// The score follows from the time alone, however often it is asked for.
void ChefRaceManager::AddBotScoreByTimeElapsed() {
  int minutes = GetTimeElapsedInMinutes(), goal = GetCurrentGoal();
  for (const PlayerModel& racer : GetRacers()) {
    if (racer.id == myId) continue;
    auto bot = std::ranges::find(TableConfigs->botConfig, racer.bot, &BotConfig::bot_id);
    // A racer whose bot isn't in the table, or has no usable curve, keeps its score while the
    // others go on.
    if (bot == TableConfigs->botConfig.end() || bot->score.empty() || bot->time_max < 1) {
      Log::Error("chef race: no bot " + std::to_string(racer.bot));
      continue;
    }
    // If the start can't be read, the bots are put at the goal, so the round comes to an end
    // instead of standing still.
    int score = minutes < 0 ? goal : bot->ScoreAfter(minutes);
    if (score != racer.sc) Saved().SetScore(racer.id, score);
  }
}

void ChefRaceManager::RefreshRankings() {
  std::vector<PlayerModel> racers = GetRacers();
  if (racers.empty()) return;
  // The sort works on the lane order from GetRacers, so racers equal in both keys stay by lane.
  // Scores are negated to put the highest first, in 64 bits so that the negation can't overflow.
  bool isStart = std::ranges::none_of(racers, [](const PlayerModel& racer) { return racer.sc != 0; });
  // Of equal scores the earlier one leads. Before the first score everybody has the place of the lane.
  if (!isStart)
    std::ranges::stable_sort(
        racers, {}, [](const PlayerModel& racer) { return std::pair(-int64_t{racer.sc}, racer.aso); });
  // Counting goes on from the places already taken by finished racers. With a goal of 100, one
  // racer finished earlier and the rest at 100, 40, 20 and 10, the first loop gives place 2 to the
  // new arrival and the second gives 3, 4 and 5.
  int place = Saved().PlayersCompleteRace(), goal = GetCurrentGoal();
  auto take = [&](const PlayerModel& racer) {
    if (++place != racer.rank) Saved().SetRank(racer.id, place);
  };
  // Racers who finished earlier are skipped in both loops, so their place can't change when
  // somebody later scores more.
  for (PlayerModel& racer : racers) {
    if (racer.cp == 1 || racer.sc < goal) continue;
    take(racer);
    Saved().SetCompleteRace(racer.id);
    racer.cp = 1;
  }
  // Saved between the two loops, because the second one keeps raising place for racers who are
  // still running.
  if (place != Saved().PlayersCompleteRace()) Saved().SetPlayersCompleteRace(place);
  for (const PlayerModel& racer : racers)
    if (racer.cp != 1) take(racer);
  EventManager::Fire(RefreshRankEvent{});
}

}  // namespace EventChefRace

MAP_ARRIVAL(AutoPopup::ChefRaceIntro, EventChefRace::ChefRaceManager::CanAutoPopupIntro);
MAP_ARRIVAL(AutoPopup::ChefRaceRoundEnd, EventChefRace::ChefRaceManager::CanAutoPopupRoundEnd);
