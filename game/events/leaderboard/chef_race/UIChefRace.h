/*
 * Declares the race popup, whose contents come from SetData and whose buttons come from
 * ShowButtons. The end of the event time and the end of the round touch only the buttons, while
 * new player data redraws the whole.
 */
#pragma once

#include "engine/canvas/ListView.h"
#include "engine/object/Singleton.h"
#include "game/core/events/RaceEvents.h"
#include "game/ui/messages/UIPiggyBankInfor.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"
#include "game/ui/rewards/RewardBubble.h"

namespace EventChefRace {

// The round of the chef race, a lane for each racer. Between rounds it offers the next one.
class UIChefRace : public SingletonOnce<UIChefRace, UIPopup> {
 public:
  static constexpr const char* Path = UIConstants::UIChefRace;

  Ref<ListView> scrollView;
  Ref<Text> txtShortDesc;
  // Each Dis button takes the place of its twin once the event time is over.
  Ref<Button> btnPlay, btnPlayDis, btnStartNew, btnStartNewDis, btnInfo;
  Ref<Node> preventTouch, confetti;
  Ref<UIPiggyBankInfor> uiInfo;
  Ref<RewardBubble> rewardBubble;

  void InitEvents() override;
  void OnStart() override;
  void OnClickBtnClose() override;
  void Celebrate(const Node& winner);
  // This is a plain switch and not a count: one Hide ends however many Shows came before it.
  void ShowPreventTouch() { preventTouch->SetActive(true); }
  void HidePreventTouch() { preventTouch->SetActive(false); }

  FIELDS(UIChefRace, scrollView, txtShortDesc, btnPlay, btnPlayDis, btnStartNew, btnStartNewDis, btnInfo,
         preventTouch, confetti, uiInfo, rewardBubble)

 private:
  void SetData();
  void ShowButtons();
  void OnClickBtnPlay();
  void OnClickBtnStartNew();
  void OnEventTimeEvent(EventTimeEnded) { ShowButtons(); }
  void OnRoundEnd(RoundEndEvent) { ShowButtons(); }
  void OnGetPlayerData(GetPlayerDataEvent event);
};

}  // namespace EventChefRace
