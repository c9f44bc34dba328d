#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "game/core/events/GoalEvents.h"
#include "game/data/tables/TableDailyQuest.h"
#include "game/ui/widgets/Countdown.h"

// A quest of the day in its row, with the ways to do it, to claim it and to change it for another.
class DailyQuestItem : public Component {
 public:
  Ref<Text> txtContent, txtTaskScore, txtAmount, txtGemToRefresh;
  Ref<Node> txtTaskCompleted, txtNewQuest;
  Ref<Image> imgProgressFill, reward;
  Ref<Button> btnGo, btnClaim, btnAdsRefresh, btnGemRefresh;
  Ref<Countdown> cooldownTimer;
  Ref<Node> quest, txtNoQuest;  // all of the above; what is shown when no quest is left for the row
  TaskItem taskConfig;

  void OnStart() override;
  void Init(const TaskItem& task);
  void Show(int taskId);  // -1 when none is left
  void OnClickBtnGo();

  FIELDS(DailyQuestItem, txtContent, txtTaskScore, txtAmount, txtGemToRefresh, txtTaskCompleted, txtNewQuest,
         imgProgressFill, reward, btnGo, btnClaim, btnAdsRefresh, btnGemRefresh, cooldownTimer, quest,
         txtNoQuest)

 private:
  void ShowNext(int taskId);
  void ShowProgress();
  void Replace();
  void OnTimerOffCooldown();
  void OnClickBtnClaim();
  void OnClickBtnAdsRefresh();
  void OnClickBtnGemRefresh();
  void OnTaskReplacedByAds(AdsRefreshTaskEvent) { ShowProgress(); }
  void OnTaskDataChanged(TaskDataChangeEvent) { ShowProgress(); }
};
