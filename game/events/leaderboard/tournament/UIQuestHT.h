#pragma once

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/object/Singleton.h"
#include "game/events/leaderboard/boards/BoardButton.h"
#include "game/events/leaderboard/boards/BoardPopup.h"
#include "game/events/leaderboard/tournament/EventHTAPIManager.h"
#include "game/ui/popups/UIConstants.h"

namespace EventHT {

// How a tournament goes: somebody comes in first, and tells it.
class EventInfor : public UIPiggyBankInfor {
 public:
  Ref<Node> mainChar, root;
  Ref<CanvasGroup> canvasGroup;
  Ref<Image> iconEventType;  // what the tournament counts
  float timeFadeBubble = 0.5f;

  void OnCreate() override { home_ = mainChar->LocalPosition(); }
  void Show() override;

  FIELDS(EventInfor, mainChar, root, canvasGroup, iconEventType, timeFadeBubble)

 private:
  Vec3 home_;
};

// Before the player has joined a tournament: how many points are missing, and the gift for joining.
class UIQuest : public BoardPopup {
 public:
  static constexpr const char* Path = UIConstants::UIQuestHT;

  Ref<Button> btnReward, btnInfor;
  Ref<Text> txtProcess, txtContent;
  Ref<Image> imgQuest, imgProcess;

  void InitEvents() override;
  // The points are there: the gift opens by itself. Who has tapped for it waits, and is told if it doesn't
  // come.
  void ShowGiftUnlock(bool isAsked);
  void OnClickBtnInfor() { uiInfor->Open(); }
  void OnClickBtnPlay() override;
  void OnClickBtnClose() override { CloseWithName(); }
  void OnClickBtnOutSide() override { CloseWithName(); }
  void OnHideAnimation() override;

  FIELDS(UIQuest, btnReward, btnInfor, txtProcess, txtContent, imgQuest, imgProcess)

 private:
  void ShowProgress();
  void Claim(bool isAsked);
  void OpenGift();

  bool isGiftClosed_ = false;  // it is still moving
  Action<> showReward_;        // once it opens
};

// The tournament's button on the map. It leads to the board, or to what is missing for it.
class EventController : public SingletonOnce<EventController, BoardButton<APIManager>> {
 public:
  Ref<Image> imgType;

  void Open() override;

  FIELDS(EventController, imgType)

 protected:
  bool CanShow() override;
  void ShowDetails() override;
  bool IsLookedAt() const override;
  int RefreshSeconds() const override { return 90; }
  int SecondsAfterEnd() override;
  bool HasNews() override { return APIManager::CanJoin(); }
  int* NewScore() override { return &APIManager::scoreCacheAdd; }
  std::string ScoreIcon() override;

 private:
  bool OpenBoard();
};

}  // namespace EventHT
