/*
 * Joins two sources to say what can be done in the restaurant being decorated: its config, kept in
 * memory for one restaurant at a time, and the player's saved progress, looked up again for each
 * question. Queries on the kept config need ParseData first; without it they find no tasks and no
 * gifts. Two pairs of marks advance separately: DoItem moves the score and the task stage,
 * TakeGift the claim index and the reward stage. Passing the highest reward stage unlocks the
 * restaurant. The card methods at the end compare what was earned, spent and held, and add the
 * difference.
 */
#include "game/progression/decoration/DecorateDataManager.h"

#include <algorithm>

#include "engine/data/Log.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataDecorate.h"
#include "game/data/DataManager.h"
#include "game/data/EncryptUtils.h"
#include "game/data/GameUtils.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/RestDataManager.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/goals/daily_quests/DailyQuestManager.h"
#include "game/map/BundleGamePlayManager.h"
#include "game/monetisation/offers/StarterPackManager.h"
#include "game/progression/decoration/DecorateManager.h"

namespace Decorate {

static constexpr const char* kFile = "DecorateConfig.json";

// The default argument is evaluated at each call, so Saved() follows currentId when that changes.
static DataDecorate& Saved(int restId = DecorateManager::currentId) {
  return DataManager::Get().GetDataDeco(restId);
}
static bool IsDone(int restId, const ItemInfor& item) {
  return Saved(restId).GetModel(item.item_id).unlock == 1;
}

// --- what there is to do

void DecorateDataManager::ParseData(bool& canPlay) {
  int restId = DecorateManager::currentId;
  // A failed read leaves the id at -1 and no config, so the next call tries again, for instance
  // once the files have arrived.
  if (!decorateConfig || restReadConfig != restId) {
    decorateConfig = ParseDataById(restId);
    restReadConfig = decorateConfig ? restId : -1;
  }
  canPlay = decorateConfig.has_value();
}

// Leaves the kept config alone, so other restaurants can be looked into without disturbing the
// current one. Files not on the device, an empty text and unreadable content all give an empty
// result.
std::optional<DecorateConfig> DecorateDataManager::ParseDataById(int restId) const {
  using GamePlay::APIManager;
  if (!APIManager::CheckHotelIsDownloaded(restId) && !APIManager::IsRestReadLocal(restId)) return {};
  std::string text = BundleGamePlayManager::ReadFile(restId, kFile);
  if (text.empty()) return {};
  try {
    // Decryption, parsing and conversion share one try block: an exception from any of them is
    // logged and does not reach the caller.
    return FromJson<DecorateConfig>(Json::Parse(EncryptUtils::DecryptStringDefault(text)));
  } catch (const std::exception& error) {
    Log::Error(std::string(kFile) + " of restaurant " + std::to_string(restId) + ": " + error.what());
    return {};
  }
}

void DecorateDataManager::ClearCache() {
  decorateConfig.reset();
  restReadConfig = -1;
}

std::optional<ItemInfor> DecorateDataManager::GetItemInfor(int id) const {
  if (decorateConfig)
    for (const ItemInfor& item : decorateConfig->task_data)
      if (item.item_id == id) return item;
  Log::Error("null item " + std::to_string(id));
  return {};
}

std::vector<ItemInfor> DecorateDataManager::GetListItemInforToDo(int stage) const {
  if (!decorateConfig) return {};
  return GetListItemInforToDoByCustomConfig(*decorateConfig, DecorateManager::currentId, stage);
}

// Config and restaurant come from the caller and must belong together, since item ids from the one
// are looked up in the saved progress of the other.
std::vector<ItemInfor> DecorateDataManager::GetListItemInforToDoByCustomConfig(const DecorateConfig& config,
                                                                               int restId, int stage) {
  std::vector<ItemInfor> left;
  for (const ItemInfor& item : config.task_data)
    if (item.stage == stage && !IsDone(restId, item)) left.push_back(item);
  return left;
}

// Also true for a stage that has no tasks at all, and when no config is loaded.
bool DecorateDataManager::CheckItemIsLastInStage(int stage) const {
  return GetListItemInforToDo(stage).empty();
}

int DecorateDataManager::GetNumItemUnlock() const {
  if (!decorateConfig) return 0;
  return static_cast<int>(std::ranges::count_if(decorateConfig->task_data, [](const ItemInfor& item) {
    return IsDone(DecorateManager::currentId, item);
  }));
}

std::vector<StageRewardItem> DecorateDataManager::GetRewardDataByStage(int stage) const {
  std::vector<StageRewardItem> gifts;
  if (decorateConfig)
    for (const StageRewardItem& gift : decorateConfig->reward_config)
      if (gift.stage_id == stage) gifts.push_back(gift);
  return gifts;
}

std::optional<StageRewardItem> DecorateDataManager::GetFinalGiftInStage(int stage) const {
  auto gifts = GetRewardDataByStage(stage);
  return gifts.empty() ? std::nullopt : std::optional(gifts.back());
}

// The order in the config decides: the first undone task of the current stage is the one to look
// at.
std::optional<ItemInfor> DecorateDataManager::GetItemFocusWhenStart() const {
  auto left = GetListItemInforToDo(Saved().StageDeco());
  return left.empty() ? std::nullopt : std::optional(left.front());
}

// Never below 1, even without a config or gifts.
int DecorateDataManager::GetNumStageReward() const {
  int highest = 1;
  if (decorateConfig)
    for (const StageRewardItem& gift : decorateConfig->reward_config)
      highest = std::max(highest, gift.stage_id);
  return highest;
}

// --- doing it

bool DecorateDataManager::DoItem(int id) {
  DataDecorate& saved = Saved();
  // A copy, so the mark set below counts only once SaveModel has written it back.
  DecorateModel item = saved.GetModel(id);
  if (item.unlock == 1) return false;
  item.unlock = 1;
  saved.AddScore(1);
  saved.SaveModel(item);
  // Has to follow SaveModel, because the check reads the saved marks. When the last open task of
  // stage 2 has just been done, nothing is left in it and the stage becomes 3.
  if (CheckItemIsLastInStage(saved.StageDeco())) saved.SetStageDeco(saved.StageDeco() + 1);
  DailyQuestManager::CountDecorateItem(id);
  return true;
}

// The reward stage runs one past the highest when all is claimed: with gifts in stages 1 to 3,
// this turns true at 4.
bool DecorateDataManager::IsFinished() const { return Saved().StageReward() > GetNumStageReward(); }

// The claim index is a position among the stage's gifts in config order. If they require 3 and 6
// points and the index is 1, a score of 5 is not enough and 6 is. An index past the end means that
// no gift is due.
bool DecorateDataManager::IsGiftDue() const {
  auto gifts = GetRewardDataByStage(Saved().StageReward());
  auto index = static_cast<size_t>(Saved().ClaimIndex());
  return index < gifts.size() && Saved().Score() >= gifts[index].score_require;
}

bool DecorateDataManager::TakeGift(const StageRewardItem& gift, int index) {
  DataDecorate& saved = Saved();
  // The saved marks move on with each gift, so a second call for the same gift fails here and
  // grants nothing.
  bool isNext = gift.stage_id == saved.StageReward() && index == saved.ClaimIndex();
  if (!isNext || saved.Score() < gift.score_require) return false;
  AnalyticData told{{"deco_id", std::to_string(DecorateManager::currentId)},
                    {"stage", std::to_string(saved.ClaimIndex())},
                    {"index", std::to_string(index)},
                    {"change_type", "ClaimRewardDeco"},
                    {"detail", "claim reward decorate"}};
  GameAnalytics::TrackEvent("DecorateClaim", told);
  // In a stage of three gifts, index 2 is the final one: the claim index returns to 0 and the
  // reward stage goes up by one. For index 1 only the claim index moves, to 2.
  bool isFinal = index + 1 == static_cast<int>(GetRewardDataByStage(gift.stage_id).size());
  saved.SetClaimIndex(isFinal ? 0 : index + 1);
  if (isFinal) saved.SetStageReward(saved.StageReward() + 1);
  if (IsFinished()) OpenRestaurant();  // first: coins are those of the newest region
  GameUtils::SaveListGameRewardItem(gift.rewards, false, told, GATrackingItemType::REWARD);
  return true;
}

void DecorateDataManager::OpenRestaurant() {
  DataManager::Get().SetUnLock(DecorateManager::currentId, 1);
  StarterPackManager::DeleteKeyPackTime(DecorateManager::currentId);
}

// --- cards

int DecorateDataManager::CountSpentCards(const DecorateConfig& config, int restId) {
  int spent = 0;
  for (const ItemInfor& item : config.task_data)
    if (IsDone(restId, item)) spent += item.star_require;
  return spent;
}

// Tops up the cards so that those held cover every task still undone. If all tasks cost 60, 25 are
// spent and 20 held, 15 are added. Decorations costing more than 80 in total and restaurants
// already unlocked get nothing.
void DecorateDataManager::AddMissingDecoCards() {
  constexpr int kSmall = 80;
  if (!decorateConfig) return;
  int restId = DecorateManager::currentId;
  std::optional<DecorateConfig> fresh;
  // A kept config without gifts may have been read before the package was downloaded, so it is
  // read once more. The result serves this call and does not replace the kept one.
  if (decorateConfig->reward_config.empty() && BundleGamePlayManager::IsDownloaded(restId))
    fresh = ParseDataById(restId);
  const DecorateConfig& config = fresh ? *fresh : *decorateConfig;
  if (config.reward_config.empty() || GameUtils::RestIsUnlock(restId)) return;
  int total = 0;
  for (const ItemInfor& item : config.task_data) total += item.star_require;
  if (total > kSmall) return;
  int missing = total - CountSpentCards(config, restId) - CurrencyManager::GetCardDeco();
  if (missing > 0) CurrencyManager::AddCardDeco(missing, {{"change_type", "ADD_MISSING_DECO_CARD"}});
}

// Counts one card for each won level of the current restaurant, less what was spent on the next
// one and what is held: 12 won, 5 spent and 3 held give 4. Held cards are part of the sum, so
// repeating the call does not pay twice.
void DecorateDataManager::AddCardsOfWonLevels() {
  int restId = DecorateManager::currentId, current = GamePlay::GamePlayManager::currentRes;
  if (!decorateConfig || restReadConfig != restId || GameUtils::RestIsUnlock(restId)) return;
  // Capped at the restaurant's number of levels, as levels beyond the last bring no card.
  int won = std::min(DataManager::Get().GetLevel(current), RestDataManager::GetTotalLevel(current));
  int missing = won - CountSpentCards(*decorateConfig, restId) - CurrencyManager::GetCardDeco();
  if (missing > 0) CurrencyManager::AddCardDeco(missing, {{"change_type", "WIN"}});
}

void DecorateDataManager::SetFullDecorateRest() {
  int restId = DecorateManager::currentId;
  // Read afresh, so this works even when ParseData has not run.
  auto config = ParseDataById(restId);
  if (!config) return;
  for (const ItemInfor& item : config->task_data) {
    Saved(restId).AddScore(1);
    Saved(restId).SaveModel({item.item_id, 1});
  }
}

}  // namespace Decorate
