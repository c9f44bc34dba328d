#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "game/level_screens/results/ChefEntrance.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

namespace EventTulip {

struct StageData;

// A level among those of its stage.
class LevelItem : public Component {
 public:
  Ref<Text> txtLevel;
  Ref<Node> passed, current, locked, grey;
  Ref<Image> yellow;  // the way to the next one, once it is open

  // `reached` is the level that the player stands at.
  void InitData(int level, int reached, const StageData& stage);
  // The player has just come here from the one before.
  void Arrive();
  void Blink();

  FIELDS(LevelItem, txtLevel, passed, current, locked, grey, yellow)
};

// A result with the stage's levels in a row.
class TulipResult : public UIPopup {
 public:
  Ref<Node> levels;
  Ref<LevelItem> levelItem;  // the template

  FIELDS(TulipResult, levels, levelItem)

 protected:
  // The item of the level that the player stands at; none at the stage's end.
  LevelItem* ShowLevels(int reached);
  void Leave();
};

class UIGameWinTulip : public TulipResult {
 public:
  static constexpr const char* Path = UIConstants::UIGameWinTulip;

  Ref<Button> btnOk;
  Ref<Text> txtMessage;
  Ref<ChefEntrance> mainChar;

  void InitEvents() override;
  void OnClickBtnOutSide() override {}
  void OnClickBtnClose() override { Leave(); }

  FIELDS(UIGameWinTulip, btnOk, txtMessage, mainChar)
};

class UIGameLoseTulip : public TulipResult {
 public:
  static constexpr const char* Path = UIConstants::UIGameLoseTulip;

  Ref<Button> btnOk;
  Ref<ChefEntrance> mainChar;

  void InitEvents() override;
  void OnClickBtnOutSide() override {}
  void OnClickBtnClose() override { Leave(); }

  FIELDS(UIGameLoseTulip, btnOk, mainChar)
};

// A level is lost, but the player may keep the place on the stage, for gems or a video.
class UIConfirmTulip : public TulipResult {
 public:
  static constexpr const char* Path = UIConstants::UIConfirmTulip;

  Ref<Button> btnGem, btnWatch;
  Ref<Text> txtMessage, txtGem;

  void InitEvents() override;
  void OnClickBtnOutSide() override {}
  void OnClickBtnClose() override;  // gives it up

  FIELDS(UIConfirmTulip, btnGem, btnWatch, txtMessage, txtGem)

 private:
  bool IsOnSale();
  void OnClickBtnGem();
  void OnWatched();
  void Replay();
};

}  // namespace EventTulip
