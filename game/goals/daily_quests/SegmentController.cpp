/*
 * Draws the gift bar from the saved score and stage, and remembers only the stage it last drew. On
 * a claimed task the saved stage is compared with the drawn one: if it has moved on, the gift is
 * shown, and then gifts and score are drawn afresh. The countdown of the cycle is tied to the
 * start of a new one, and the event of an expired cycle rebuilds everything.
 */
#include "game/goals/daily_quests/SegmentController.h"

#include <algorithm>

#include "game/core/EventManager.h"
#include "game/data/DataDailyQuest.h"
#include "game/data/DataManager.h"
#include "game/data/tables/TableDailyQuest.h"
#include "game/goals/daily_quests/DailyQuestManager.h"
#include "game/ui/rewards/Rewards.h"

COMPONENT(SegmentController);

static DataDailyQuest& Saved() { return DataManager::Get().dailyQuest; }

void SegmentController::OnStart() {
  EventManager::Subscribe(this, &SegmentController::OnTaskClaimed);
  EventManager::Subscribe(this, &SegmentController::OnCycleExpire);
  RefreshUI();
}
void SegmentController::RefreshUI() {
  timerController->Begin(&DailyQuestManager::GetCycleTimeLeft, &DailyQuestManager::StartCycle);
  InitGifts();
  ShowScore(0);
}

void SegmentController::InitGifts() {
  const auto& segments = DailyQuestManager::tableConfigs->segments;
  shownStage_ = Saved().SegmentStage();
  std::vector<int> points;
  // The last segment gets no gift on the way: points of 5, 10 and 15 give gifts at 5 and 10. The
  // sum i + 1 also keeps an empty table from wrapping below zero.
  for (size_t i = 0; i + 1 < segments.size(); ++i) points.push_back(segments[i].pointRequired);
  bar->Init(0, DailyQuestManager::GetMaxPoint(), points, [&](Node& node, int index) {
    auto& gift = Present(node.GetComponent<GoalGift>());
    gift.txtGift->SetText(std::to_string(points[static_cast<size_t>(index)]));
    gift.Init(segments[static_cast<size_t>(index)].rewards, rewardBubble.Get(), index < shownStage_);
  });
}

void SegmentController::ShowScore(float seconds) {
  // Without a bar the maximum is 0, so a score of 0 counts as full and no segment is read.
  int most = DailyQuestManager::GetMaxPoint(), score = std::min(Saved().SegmentScore(), most);
  bool isFull = score == most;
  giftParent->SetActive(!isFull);
  const Vec3 kBesideTheGifts{331.4f, 238.8f, 0}, kInTheirPlace{0, 170, 0};
  timerController->node().SetLocalPosition(isFull ? kInTheirPlace : kBesideTheGifts);

  bar->ShowScore(score, seconds);
  const auto& segments = DailyQuestManager::tableConfigs->segments;
  auto stage = static_cast<size_t>(std::max(0, Saved().SegmentStage()));
  int next = isFull || stage >= segments.size() ? most : segments[stage].pointRequired;
  txtScore->SetText(std::to_string(score) + "/" + std::to_string(next));
  // The score stands at the end of what is filled.
  const Node& fill = bar->imgProcess->node();
  // Measured from the middle of the fill: 5 of 20 on a width of 800 around x 0 gives 800 * -0.25 =
  // -200. A score of 0 would give -400 and is held at -375.
  float width = fill.Size().x, part = most ? static_cast<float>(score) / static_cast<float>(most) : 1;
  Vec3 place = txtScore->node().LocalPosition();
  place.x = std::clamp(fill.LocalPosition().x + width * (part - 0.5f), -375.f, 365.f);
  txtScore->node().SetLocalPosition(place);
}

void SegmentController::OnTaskClaimed(ClaimTaskEvent) {
  // What a stage brings was paid with the task that reached it.
  if (Saved().SegmentStage() > shownStage_)
    Rewards::Show(DailyQuestManager::tableConfigs->segments[static_cast<size_t>(shownStage_)].rewards);
  InitGifts();
  ShowScore(0.6f);
}
