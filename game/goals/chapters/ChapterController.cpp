/*
 * Pages through the chapters of the table and fills the popup for the one chosen. OnShow starts at
 * the chapter at hand, Turn moves the index, and both go through ShowChapter, which sets the
 * arrows, title, progress panel and list. The list then asks OnGetItemByIndex for its rows, which
 * reads currentChapterId again, so the index has to be set before the list is filled.
 */
#include "game/goals/chapters/ChapterController.h"

#include <algorithm>

#include "game/core/text/I18nExtension.h"
#include "game/data/CurrencyManager.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableChapter.h"
#include "game/goals/chapters/ChapterItem.h"
#include "game/goals/chapters/ChapterManager.h"
#include "game/map/TutorialMapManager.h"
#include "game/ui/lessons/TutorialGetPosition.h"
#include "game/ui/top_bar/ShowsTopBar.h"

COMPONENT(ChapterController);

static const std::vector<ChapterData>& Chapters() { return TableChapter::Get().configs; }

void ChapterController::OnShow() {
  UIPopup::OnShow();
  node().Stretch();
  ShowsTopBar::On(node(), &TopBarManager::ShowTopBarFullWithRuby, false, GameUtils::GetNewestRegionId(),
                  true);
  // This is a place in the table, counted from 0, not a chapter_id.
  currentChapterId = ChapterManager::GetCurrentChapterConfigIndex();
  ShowChapter();
}

void ChapterController::InitEvents() {
  btnBack->AddListener({this, [this] { Turn(-1); }});
  btnNext->AddListener({this, [this] { Turn(1); }});
}

void ChapterController::ShowChapter() {
  if (Chapters().empty()) return;
  const ChapterData& chapter = Chapters()[static_cast<size_t>(currentChapterId)];
  btnBack->node().SetActive(currentChapterId > 0);
  // With 5 chapters, place 4 is the last: 4 + 1 < 5 is false and the arrow goes away.
  btnNext->node().SetActive(currentChapterId + 1 < static_cast<int>(Chapters().size()));
  I18nExtension::SetTextI18n(chapterTitle.Get(), "Chapter/txt_title",
                             {{"CHAPTER", std::to_string(chapter.chapter_id)}});
  chapterProgress->Init(chapter);
  scrollView->Init(static_cast<int>(chapter.list_quest.size()), this, &ChapterController::OnGetItemByIndex);
}

Node* ChapterController::OnGetItemByIndex(int index) {
  const QuestItem& quest =
      Chapters()[static_cast<size_t>(currentChapterId)].list_quest[static_cast<size_t>(index)];
  auto* item = scrollView->NewRow<ChapterItem>("chapter_item");
  // The row gets the progress panel so that a claim in the row can refresh the chapter's totals.
  item->Init(quest, chapterProgress.Get());
  // Only the row of the first completed quest is marked for the tutorial. In the first chapter
  // that is the button that claims, in the second the greyed one that only gives a hint.
  if (TutorialMapManager::Instance().IsRunning() &&
      quest.quest_id == ChapterManager::GetFirstCompletedQuestIdEachChapter(currentChapterId)) {
    if (currentChapterId == 0) TutorialGetPosition::Mark(item->btnClaim->node(), "btn_claim");
    if (currentChapterId == 1) TutorialGetPosition::Mark(item->btnClaimDis->node(), "btn_claim_dis");
  }
  return &item->node();
}

void ChapterController::Turn(int by) {
  currentChapterId = std::clamp(currentChapterId + by, 0, static_cast<int>(Chapters().size()) - 1);
  ShowChapter();
  GameAnalytics::TrackEvent(by < 0 ? "ClickBtnBackChapter" : "ClickBtnNextChapter");
}

void ChapterController::OnClickBtnClose() {
  // The popup closes first; the currency event then brings the displayed balances up to date.
  UIPopup::OnClickBtnClose();
  CurrencyManager::RaiseCurrencyEvent();  // for what is still flying
}
