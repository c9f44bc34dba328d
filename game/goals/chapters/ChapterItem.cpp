/*
 * Draws one quest and handles its buttons. Init copies the quest, fills in text, score and reward,
 * and leaves the choice of button to ShowButtons, which asks ChapterManager for the state. A claim
 * goes through ChapterManager, then redraws this row and the chapter's progress panel, as both
 * depend on the saved data that has just changed. The go button hands the quest to ButtonGoQuest.
 */
#include "game/goals/chapters/ChapterItem.h"

#include <algorithm>

#include "game/data/CurrencyManager.h"
#include "game/data/DataChapter.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/goals/chapters/ButtonGoQuest.h"
#include "game/goals/chapters/ChapterController.h"
#include "game/goals/chapters/ChapterManager.h"
#include "game/goals/chapters/ChapterProgress.h"
#include "game/goals/chapters/ChapterUtils.h"
#include "game/progression/upgrades/UpgradeUtils.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/TipText.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/rewards/EffectUtil.h"

COMPONENT(ChapterItem);

void ChapterItem::OnStart() {
  btnGo->AddListener({this, &ChapterItem::OnClickBtnGo});
  btnClaim->AddListener({this, &ChapterItem::OnClickBtnClaim});
  btnGoDis->AddListener({this, [this] { Tip("Chapter/txt_go_dis"); }});
  btnClaimDis->AddListener({this, [this] { Tip("Chapter/txt_claim_dis"); }});
}

// On the popup: the list would cut it off.
void ChapterItem::Tip(const char* term) {
  TipText::Create2(&ChapterController::Instance()->node(), tipTextPos->WorldPosition(), TipDirection::Up,
                   term);
}

// Fills every placeholder a quest text might use, whichever ones it really has. An id of 0 means
// the quest has no such thing and gives an empty string; a game_id of 3 looks up
// "MiniGame/name_3".
static I18nParams Describe(const ConfigCount& count) {
  auto text = [](const std::string& term, int id) {
    return id ? I18nExtension::GetTextI18n(term + std::to_string(id)) : "";
  };
  return {{"LEVEL", std::to_string(count.level)},
          {"HOTEL", count.hotel ? GameUtils::GetRestaurantName(count.hotel) : ""},
          {"GOAL", std::to_string(count.goal)},
          {"EVENT_RANK", std::to_string(count.event_rank)},
          {"DAY_CLAIM", std::to_string(count.day_claim)},
          {"GAME_ID", text("MiniGame/name_", count.game_id)},
          {"FASHION_ID", text("Fashion/fashion", count.fashion_id)},
          {"BOOST_TYPE", count.boost_type.empty()
                             ? ""
                             : I18nExtension::GetTextI18n(ChapterUtils::GetI18nBoostKey(count.boost_type))},
          {"ITEM_ID", count.item_id ? UpgradeUtils::GetItemNameI18N(count.hotel, count.item_id) : ""}};
}

void ChapterItem::Init(const QuestItem& quest, ChapterProgress* progress) {
  currentConfig = quest;
  chapterProgress_ = progress;
  const ConfigCount& count = quest.config_count;
  I18nExtension::SetTextI18n(txtContent.Get(), "Chapter/quest_id_" + std::to_string(quest.quest_id),
                             Describe(count));
  imgStarMark->SetActive(count.add_when_open == 1);
  // Done covers quests of an already claimed chapter too, whose saved points may be below the
  // goal; they still show a full score.
  bool isDone = ChapterManager::GetState(quest) == QuestState::Done;
  int points = DataManager::Get().chapter.GetQuestDataById(quest.quest_id).cs;
  // Points can run past the goal: 12 points for a goal of 10 show as 10/10.
  int score = isDone ? count.goal : std::min(points, count.goal);
  txtScore->SetText(std::to_string(score) + "/" + std::to_string(count.goal));
  // A goal of 0 shows a full bar instead of dividing by zero.
  imgProgress->SetFill(count.goal > 0 ? static_cast<float>(score) / static_cast<float>(count.goal) : 1);
  // A quest without a reward leaves the icon and amount untouched.
  if (!quest.reward_quest.empty()) {
    reward->SetSprite(quest.reward_quest[0].GetIconName());
    txtAmount->SetText(UIUtils::GetRewardText(quest.reward_quest[0].number, quest.reward_quest[0].type));
  }
  ShowButtons();
}

// Exactly one of the five nodes ends up visible: the completed mark, or the button that fits both
// the state and whether the chapter is the current one. A claimable quest of another chapter gets
// btnClaimDis, for example.
void ChapterItem::ShowButtons() {
  QuestState state = ChapterManager::GetState(currentConfig);
  bool isCurrent = currentConfig.chapter_id == ChapterManager::GetCurrentChapterId();
  auto show = [&](const Ref<Button>& button, QuestState when, bool current) {
    button->node().SetActive(state == when && current == isCurrent);
  };
  btnCompleted->SetActive(state == QuestState::Done);
  show(btnClaim, QuestState::Claimable, true);
  show(btnClaimDis, QuestState::Claimable, false);
  show(btnGo, QuestState::InProgress, true);
  show(btnGoDis, QuestState::InProgress, false);
}

void ChapterItem::OnClickBtnClaim() {
  // Refuses a second tap, and quests without a reward, so reward_quest[0] below exists.
  if (!ChapterManager::ClaimQuest(currentConfig)) return;
  AudioManager::Instance().PlayAudio(AudioConstant::Open_Gift);
  Init(currentConfig, chapterProgress_.Get());
  // This claim may have been the last one the chapter needed, in which case its own claim button
  // has to appear now.
  chapterProgress_->InitUI();
  EffectUtil::CreatOneItemReward(currentConfig.reward_quest[0], &node(), &reward->node(),
                                 CurrencyManager::RaiseCurrencyEvent);
}

void ChapterItem::OnClickBtnGo() {
  // A copy on the stack, because Go may close all popups and this row with them, while the event
  // below still needs the ids.
  QuestItem quest = currentConfig;
  ButtonGoQuest::Go(quest);
  GameAnalytics::TrackEvent("ClickBtnGoQuest",
                            {{"chapterId", quest.chapter_id}, {"questId", quest.quest_id}});
}
