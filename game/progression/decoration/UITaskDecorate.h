#pragma once

#include <optional>

#include "engine/object/Singleton.h"
#include "game/progression/decoration/BtnGiftBox.h"
#include "game/progression/decoration/ItemTask.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"
#include "game/ui/rewards/RewardBubble.h"
#include "game/ui/widgets/MilestoneBar.h"
#include "game/ui/widgets/MoveLine.h"

namespace Decorate {

// What can be done next in the restaurant, and the gifts for it.
class UITaskDecorate : public SingletonOnce<UITaskDecorate, UIPopup> {
 public:
  static constexpr const char* Path = UIConstants::UITaskDecorate;

  Ref<MilestoneBar> progress;
  Ref<BtnGiftBox> giftFinal;
  Ref<ItemTask> prefabItemTask;
  Ref<Node> rootItem;      // the parent of the rows
  Ref<Node> preventTouch;  // covers everything while something is shown
  Ref<RewardBubble> rewardBubble;
  Ref<MoveLine> cardMoveFx;
  Ref<Node> txtAllDone;
  Ref<Button> btnInfor;
  std::vector<StageRewardItem> stageData;  // the gifts shown
  Ref<ItemTask> itemTut;                   // which the lesson presses
  float timeDelayShowBundleItem = 0.08f;

  void OnEnable() override;
  void OnShow() override;
  void OnShowAnimation() override { SetShowCallBack(); }
  void InitEvents() override;
  void OnClickBtnClose() override;
  void OnClickBtnOutSide() override { OnClickBtnClose(); }

  void TutClickDoit();
  void InitItemTask();
  void InitGift();
  // Lets a gift fly to the middle and open. A stage's last one makes way for those of the next.
  void CreatGift(const std::vector<GameRewardItem>& rewards, Vec3 from, bool needResetGift);
  void ShowFxSubCard(Vec3 endPos, Action<> onFinish);
  void ShowPreventTouch() { preventTouch->SetActive(true); }
  void CheckTutPlay();
  void CheckShowTutDecoNextRest();

  FIELDS(UITaskDecorate, progress, giftFinal, prefabItemTask, rootItem, preventTouch, rewardBubble,
         cardMoveFx, txtAllDone, btnInfor, timeDelayShowBundleItem)

 private:
  void OnClaimed(bool needResetGift);

  int unclaimedGifts_ = 0;
  bool isStageClaimed_ = false;
};

}  // namespace Decorate
