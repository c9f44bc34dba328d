/*
 * Adds up stars for each restaurant and turns them into gifts. AddStar raises the saved total,
 * GetGoal derives the present goal from the saved stage, and CheckAutoPopupGiftBox hands out the
 * reward once the total reaches that goal. Stars are not spent: goals are totals as well, so what
 * goes beyond one goal counts towards the next. On arrival at the map the star animation comes
 * first, and the gift is checked after it, once the foreground is free.
 */
#include "game/map/StarGiftManager.h"

#include <algorithm>
#include <utility>

#include "engine/data/Random.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/GameUtils.h"
#include "game/data/Whereabouts.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/RestDataManager.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableStarGift.h"
#include "game/map/MapController.h"
#include "game/map/UIStarGiftBox.h"
#include "game/ui/popups/Foreground.h"
#include "game/ui/rewards/Rewards.h"

using GamePlay::Whereabouts;

static constexpr int kEndless = -1;  // the stage of the gift that repeats
MAP_ARRIVAL(AutoPopup::StarGift, StarGiftManager::CanPlayAutoGiftBoxAnim);

static DataMap& Saved(int restId) { return DataManager::Get().GetDataMap(restId); }

static const StarGiftData* FindStage(const StarGiftPerRest& config, int stage) {
  auto found = std::ranges::find(config.star_gift_data, stage, &StarGiftData::stage);
  return found == config.star_gift_data.end() ? nullptr : &*found;
}

// The stars that earn the last of the gifts that do not repeat.
static int LastGoal(const StarGiftPerRest& config) {
  // Takes the last entry in table order, not the largest, so the table must list its stages by
  // rising stars. It stays 0 if only the repeating gift is there.
  int last = 0;
  for (const StarGiftData& gift : config.star_gift_data)
    if (gift.stage != kEndless) last = gift.require_star;
  return last;
}

// A restaurant's own entry replaces the common one as a whole. Null means that the table is not
// set or has neither.
const StarGiftPerRest* StarGiftManager::GetConfig(int restId) {
  if (!starGiftDict) return nullptr;
  const StarGiftPerRest* own = starGiftDict->star_gift_dict.Find("rest" + std::to_string(restId));
  return own ? own : starGiftDict->star_gift_dict.Find("rest_all");
}

bool StarGiftManager::IsUnLock() { return GameUtils::IsFeatureUnlocked(TableGlobal::Get().starGiftUnlock); }

void StarGiftManager::AddStar(int restId) {
  // An event's own kitchen is not on the map, and has no box there.
  if (!IsUnLock() || !RestDataManager::GetMapDataById(restId) || IsCompleteAllStage(restId)) return;
  Saved(restId).SetStarGift(Saved(restId).StarGift() + TableGlobal::Get().starGiftAdd);
  // A flag and not a count: several levels won before the map is seen again give one animation.
  needPlayAnim = true;
}

std::optional<StarGiftGoal> StarGiftManager::GetGoal(int restId) {
  const StarGiftPerRest* config = GetConfig(restId);
  if (!config) return {};
  int stage = Saved(restId).StarStage();
  if (const StarGiftData* gift = FindStage(*config, stage)) {
    // The range begins where the gift before it ended. With gifts at 10 and 25 stars, stage 0 runs
    // from 0 to 10 and stage 1 from 10 to 25.
    const StarGiftData* before = stage > 0 ? FindStage(*config, stage - 1) : nullptr;
    return StarGiftGoal{gift, before ? before->require_star : 0, gift->require_star, false};
  }
  // Reached when the saved stage has no entry of its own. The repeating gift is found by its
  // marker, while the saved stage goes on rising.
  const StarGiftData* endless = config->is_endless ? FindStage(*config, kEndless) : nullptr;
  if (!endless) return {};
  // With a last goal of 100, 20 stars a gift and a saved count of 2, the range is 120 to 140.
  int to = LastGoal(*config) + endless->star_endless * Saved(restId).NumClaimEndlessStarGift();
  return StarGiftGoal{endless, to - endless->star_endless, to, true};
}

// A gift that repeats is drawn when the one before it is given, so that it can be looked at meanwhile.
std::vector<GameRewardItem> StarGiftManager::GetReward(int restId, const StarGiftGoal& goal) {
  if (!goal.isEndless) return goal.gift->reward;
  const auto& pool = starGiftDict->random_rewards;
  if (pool.empty()) return {};
  int last = static_cast<int>(pool.size()) - 1;  // the pool may have become smaller since
  // A saved index of 7 in a pool of 5 gives entry 4.
  return {pool[std::clamp(Saved(restId).RandomRewardIndex(), 0, last)]};
}

// Compares stars, not gifts given, so AddStar stops at the last goal even while the last gift
// still waits. Without a config the answer is false.
bool StarGiftManager::IsCompleteAllStage(int restId) {
  const StarGiftPerRest* config = GetConfig(restId);
  return config && !config->is_endless && !config->star_gift_data.empty() &&
         Saved(restId).StarGift() >= LastGoal(*config);
}

bool StarGiftManager::CheckHasRewardGiftBox() {
  return GetNextStarToEarnReward(Whereabouts::currentRes) == 0;
}

// 0 means that a gift is waiting, and -1 that the feature is locked or no goal is left. For a goal
// of 25, 18 stars give 7 and 30 stars give 0.
int StarGiftManager::GetNextStarToEarnReward(int restId) {
  auto goal = IsUnLock() ? GetGoal(restId) : std::nullopt;
  return goal ? std::max(0, goal->to - Saved(restId).StarGift()) : -1;
}

// An empty action tells the map that there is nothing to play. The box is looked up again inside
// the action, because that runs later.
Action<> StarGiftManager::CanPlayAutoGiftBoxAnim() {
  if (!IsUnLock() || !UIStarGiftBox::Instance()) return {};
  return [] {
    // Meanwhile the player may have opened something.
    ShowNewStar({UIStarGiftBox::Instance(), [] {
                   Foreground::WhenFree({UIStarGiftBox::Instance(), &CheckAutoPopupGiftBox});
                 }});
  };
}

void StarGiftManager::ShowNewStar(Action<> onFinish) {
  UIStarGiftBox* box = UIStarGiftBox::Instance();
  // The flag is cleared only if there is a box to play in; without one it waits for the next time.
  // onFinish runs either way, so the chain goes on.
  if (!box || !std::exchange(needPlayAnim, false)) return onFinish();
  box->PlayAnimAddStar(std::move(onFinish));
}

static void ShowNextStage() {
  if (UIStarGiftBox* box = UIStarGiftBox::Instance()) box->CheckInitNextStage();
}

void StarGiftManager::CheckAutoPopupGiftBox() {
  int restId = Whereabouts::currentRes;
  DataMap& saved = Saved(restId);
  // With nothing to give, this entry leaves the map's queue and the map is told to go on to its
  // other popups.
  if (!CheckHasRewardGiftBox()) {
    if (MapController* map = MapController::Instance()) {
      map->RemovePopupDataWithId(AutoPopup::StarGift);
      map->CheckInvokeAutoPopup();
    }
    return;
  }

  // There is surely a goal here, since the check above succeeds only with one.
  auto goal = GetGoal(restId);
  // Moves on the saved progress when a gift is claimed. It refers to locals of this function, so
  // it may run only while the function does.
  auto mark = [&] {
    saved.SetStarStage(saved.StarStage() + 1);
    saved.SetStarClaimIndex(goal->gift->gift_id);
    if (goal->isEndless) saved.SetNumClaimEndlessStarGift(saved.NumClaimEndlessStarGift() + 1);
    if (int count = static_cast<int>(starGiftDict->random_rewards.size()))
      saved.SetRandomRewardIndex(Random::Range(0, count));
  };
  GameAnalytics::TrackEvent(goal->isEndless ? "HEADCHEF_GIFT_BOX_ENDLESS_CLAIM" : "HEADCHEF_GIFT_BOX_CLAIM",
                            {{"rest_id", restId},
                             {"stage", goal->gift->stage},
                             {"gift_id", goal->gift->gift_id},
                             {"require_star", goal->to}});
  Vec3 from;
  if (UIStarGiftBox* shown = UIStarGiftBox::Instance()) from = shown->TakeGift();
  // The reward is worked out before Claim can run mark, so a repeating gift is the one drawn
  // earlier and not the new draw.
  Rewards::Claim(GetReward(restId, *goal),
                 {{"change_type", "HEADCHEF_GIFT_BOX"},
                  {"des", std::to_string(goal->to)},
                  {"detail", std::to_string(restId)}},
                 mark, {.from = from, .onClaim = ShowNextStage});
}
