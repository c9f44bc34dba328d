#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/object/Singleton.h"
#include "game/events/stages/tours/EventHeartPanel.h"
#include "game/gameplay/LevelData.h"
#include "game/level_screens/start/BoosterController.h"
#include "game/map/MapButton.h"
#include "game/ui/messages/UIPiggyBankInfor.h"
#include "game/ui/rewards/RewardBubble.h"
#include "game/ui/widgets/Countdown.h"

namespace EventTulip {

struct StageData;

// The stage at hand: how far the player is, what it pays, and a flower that grows with each.
class UIEventTulip : public SingletonOnce<UIEventTulip, UIPopup> {
 public:
  static constexpr const char* Path = UIConstants::UIEventTulip;

  Ref<Button> btnPlay, btnGift, btnInfo;
  Ref<Node> btnPlayDis, complete, task, progress, touchBlock;
  Ref<Text> txtProgress;
  Ref<Image> imgProgress, flower;
  Ref<Countdown> timeLeft;
  Ref<RewardBubble> rewardBubble;
  Ref<UIPiggyBankInfor> uiInfo;
  Ref<EventHeartPanel> hearts;

  void InitEvents() override;
  void OnShow() override;
  void OnStart() override;
  void OnClickBtnInfor();

  FIELDS(UIEventTulip, btnPlay, btnGift, btnInfo, btnPlayDis, complete, task, progress, touchBlock,
         txtProgress, imgProgress, flower, timeLeft, rewardBubble, uiInfo, hearts)

 private:
  void SetupUI();
  void ShowButtons();
  void ShowFlower(int stage);
  void ShowEnd();
  void OnClickBtnPlay();
  void OnClickBtnGift();
  Routine CompleteStage();
};

// What a level of the event asks for, the boosters to choose, and Play.
class UILevelGoalTulip : public SingletonOnce<UILevelGoalTulip, UIPopup> {
 public:
  static constexpr const char* Path = UIConstants::UILevelGoalTulip;

  Ref<BoosterController> boosterCtrl;
  Ref<Button> btnPlay, levelGoalType, noTrash, noMissOrder, noBurnt;
  Ref<Image> levelGoalIcon;
  Ref<Text> txtTitle, txtGoal, txtTask;

  // The next level of the event; nothing opens when there is none.
  static void OpenNext();
  void Init(const LevelData& level, int number);
  void InitEvents() override;
  void OnClickBtnClose() override;
  void OnClickBtnOutSide() override { OnClickBtnClose(); }

  FIELDS(UILevelGoalTulip, boosterCtrl, btnPlay, levelGoalType, noTrash, noMissOrder, noBurnt, levelGoalIcon,
         txtTitle, txtGoal, txtTask)

 private:
  void Explain(const Ref<Button>& badge, const char* term);
  void OnClickBtnPlay();

  LevelData levelData_;
  int levelId_ = 1;
  HintBubble hint_;
};

// The map's way to the event.
class EventController : public SingletonOnce<EventController, MapButton> {
 public:
  void OnCreate() override;

 protected:
  bool CanShow() override;
  int SecondsLeft() override;
  bool HasNews() override;
  void Open() override;
};

}  // namespace EventTulip
