/*
 * Fills the popup with a row for each item to do and a bar of gifts for the current stage.
 * OnEnable builds both from the saved data of the restaurant in DecorateManager::currentId.
 * CreatGift hides the rows and sends a box flying, which then opens as a reward box; claiming it
 * leads to OnClaimed. Once no gift is left, the rows return, and after a stage's last gift either
 * the next stage is set up or the popup closes. unclaimedGifts_ and isStageClaimed_ carry the
 * state between these calls.
 */
#include "game/progression/decoration/UITaskDecorate.h"

#include <algorithm>
#include <utility>

#include "engine/object/World.h"
#include "game/data/DataDecorate.h"
#include "game/data/DataManager.h"
#include "game/data/DataTutorial.h"
#include "game/data/tables/TableTutorialMap.h"
#include "game/map/TutorialMapManager.h"
#include "game/progression/decoration/DecorateDataManager.h"
#include "game/progression/decoration/DecorateManager.h"
#include "game/progression/decoration/UIDecorateInfor.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/rewards/UIRewardBoxData.h"
#include "game/ui/top_bar/ShowsTopBar.h"

namespace Decorate {

COMPONENT(UITaskDecorate);

static DataDecorate& Saved() { return DataManager::Get().GetDataDeco(DecorateManager::currentId); }

void UITaskDecorate::OnEnable() {
  InitItemTask();
  InitGift();
}

void UITaskDecorate::OnShow() {
  UIPopup::OnShow();
  node().Stretch();
  ShowsTopBar::On(node(), &TopBarManager::ShowTopBarDeco);
}

void UITaskDecorate::InitEvents() {
  btnInfor->AddListener([] { Popups::Open<UIDecorateInfor>(); });
}

void UITaskDecorate::OnClickBtnClose() {
  UIPopup::OnClickBtnClose();
  CheckTutPlay();
}

// --- what is to be done

void UITaskDecorate::InitItemTask() {
  float delay = 0;
  auto items = DecorateDataManager::Instance().GetListItemInforToDo(Saved().StageDeco());
  for (const ItemInfor& item : items) {
    ItemTask* row = World::Instantiate(prefabItemTask.Get(), rootItem.Get());
    row->timeDelayShow = delay;
    row->InitTask(item, this);
    // The lesson presses the row of item 1. If that item is not in the list, itemTut is left as it
    // was, and TutClickDoit does nothing when it is empty.
    if (item.item_id == 1) itemTut = row;
    row->PlayShowAnim();
    row->node().SetActive(true);
    delay += timeDelayShowBundleItem;
  }
  txtAllDone->SetActive(items.empty());
  // The panel is as high as its rows.
  constexpr float kAround = 274, kRow = 144;
  // There is room for at least two rows: none, one or two give 274 + 2 * 144 = 562, and five give
  // 994.
  root->SetSize({root->Size().x, kAround + kRow * static_cast<float>(std::max<size_t>(items.size(), 2))});
}

void UITaskDecorate::TutClickDoit() {
  if (itemTut) itemTut->OnClickBtnDo();
}

void UITaskDecorate::ShowFxSubCard(Vec3 endPos, Action<> onFinish) {
  cardMoveFx->node().SetWorldPosition(TopBarManager::Instance().topBarController->GetCardDecoPos());
  cardMoveFx->node().SetActive(true);
  // onFinish is captured by value, as the callback may run after this method has returned. The
  // moving card is switched off before onFinish is called.
  cardMoveFx->SetUpMove(endPos, {this, [this, onFinish] {
                                   cardMoveFx->node().SetActive(false);
                                   onFinish();
                                 }});
}

// --- the gifts

void UITaskDecorate::InitGift() {
  auto& rules = DecorateDataManager::Instance();
  bool isClaimAll = rules.IsFinished();
  // When everything is finished, the stage before the saved one is shown, so a saved 6 gives stage
  // 5, and isClaimAll tells the boxes so.
  int stage = Saved().StageReward() - (isClaimAll ? 1 : 0);
  stageData = rules.GetRewardDataByStage(stage);
  if (stageData.empty()) return;
  auto before = stage > 1 ? rules.GetFinalGiftInStage(stage - 1) : std::nullopt;
  // The bar starts where the stage before ended, or at 0 for the first stage. If that one ended at
  // 10 and the gifts here need 14, 17 and 20, the bar runs from 10 to 20 with milestones at 14 and
  // 17. The gift at 20 has index 2 and goes to giftFinal.
  int base = before ? before->score_require : 0, last = static_cast<int>(stageData.size()) - 1;
  std::vector<int> milestones;
  for (int i = 0; i < last; ++i) milestones.push_back(stageData[static_cast<size_t>(i)].score_require);
  // The lambda refers to locals of this method, so Init has to call it before returning and must
  // not keep it.
  progress->Init(base, stageData.back().score_require, milestones, [&](Node& gift, int i) {
    auto* box = gift.GetComponent<BtnGiftBox>();
    if (box->SetData(stageData[static_cast<size_t>(i)], i, this, false, isClaimAll))
      rootItem->SetActive(false);
  });
  progress->ShowScore(Saved().Score() - 1, Saved().Score());
  giftFinal->SetData(stageData.back(), last, this, true, isClaimAll);
}

void UITaskDecorate::CreatGift(const std::vector<GameRewardItem>& rewards, Vec3 from, bool needResetGift) {
  rootItem->SetActive(false);
  // Each call adds one gift that OnClaimed must take off again; the rows stay hidden until the
  // count is back at zero.
  ++unclaimedGifts_;
  UIRewardBoxData box;
  box.rewards = rewards;
  box.addReward = false;
  box.restId = -1;
  box.onClaim = {this, [this, needResetGift] { OnClaimed(needResetGift); }};
  UIUtils::CreatBoxAuto({0.5f, 0.5f, 1}, from, {0, -1.24f, 1}, 1, {this, [this, box] {
                                                                     // The cover that ShowPreventTouch puts up is lifted
                                                                     // before the reward box is created.
                                                                     preventTouch->SetActive(false);
                                                                     UIUtils::CreatRewardBox(box);
                                                                   }});
}

// Several gifts may be due together; what follows must not cover one that is still there.
void UITaskDecorate::OnClaimed(bool needResetGift) {
  // The flag is collected over all gifts that are due. If a stage's last gift is claimed first and
  // a smaller one after it, the false of the second does not undo the true of the first.
  isStageClaimed_ |= needResetGift;
  if (--unclaimedGifts_ > 0) return;
  rootItem->SetActive(true);
  // Reading the flag also clears it, so the claims of the next stage start from false. Without a
  // finished stage the gifts stay as they are and only the lesson is looked for.
  if (!std::exchange(isStageClaimed_, false)) return CheckShowTutDecoNextRest();
  if (!DecorateDataManager::Instance().IsFinished()) return InitGift();
  // The popup is closed before the one for the completed restaurant is asked for. Closing this way
  // also runs CheckTutPlay.
  OnClickBtnClose();
  DecorateManager::ShowPopupCompleteRestaurant();
}

// --- lessons

void UITaskDecorate::CheckTutPlay() {
  constexpr const char* kWasClosed = "deco_close";
  auto& lessons = TutorialMapManager::Instance();
  // The key is written only at the end, so the first close just records itself, and the lesson can
  // start from the second close on.
  if (DataManager::Get().tutorial.GetInt(kWasClosed) == 1 &&
      lessons.IsTutorialTrigger(TUTORIAL_LOCATION::DECO_PLAY, -1, 1))
    lessons.StartTutorial();
  DataManager::Get().tutorial.SetInt(kWasClosed, 1);
}

void UITaskDecorate::CheckShowTutDecoNextRest() {
  constexpr const char* kLesson = "deco_next";
  auto& lessons = TutorialMapManager::Instance();
  const TutorialData* lesson = lessons.HasTutData(kLesson);
  // Without data for the lesson nothing is saved or started.
  if (!lesson) return;
  DataManager::Get().tutorial.SetInt(kLesson, 1);
  lessons.InitTutorialData(*lesson);
  lessons.StartTutorial();
}

}  // namespace Decorate
