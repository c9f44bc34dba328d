#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Text.h"
#include "game/minigames/common/MiniGameRules.h"

class MiniGameRun;

// What a mini-game lays over its board. It belongs to the game's screen, not to the popups.
class MiniGamePanel : public Component {
 public:
  Ref<Node> root;  // the part that pops in

  void OnEnable() override;
  void OnDisable() override;
  void Show() { node().SetActive(true); }
  void Hide() { node().SetActive(false); }
  bool IsShown() const { return node().IsActive(); }

  FIELDS(MiniGamePanel, root)

 protected:
  static MiniGameRun& Run();
};

class MiniGamePause : public MiniGamePanel {
 public:
  Ref<Button> btnContinue, btnQuit;
  void OnStart() override;
  FIELDS(MiniGamePause, btnContinue, btnQuit)
};

// The rules, on two pages; a tap turns to the next. It opens by itself when the game is played for the first
// time.
class MiniGameHelp : public MiniGamePanel {
 public:
  Ref<Button> btnNext;  // the whole ground
  Ref<Node> page1, page2;

  void OnStart() override;
  bool CheckHasTut();  // opens it if the player has never seen it
  void Open();
  void OnClickNext();
  void HideTut();

  FIELDS(MiniGameHelp, btnNext, page1, page2)

 private:
  void ShowPage(int page);
  int page_ = 0;
  bool isFirst_ = false;
};

enum class OfferKind { SecondChance, MoreTime };
inline constexpr const char* kOfferKindNames[] = {"secondChance", "moreTime"};
constexpr auto& EnumNames(OfferKind) { return kOfferKindNames; }

// Offers to go on with a level that is lost: for gems, or a few times for a video. Declining leads to the
// next offer, or to the end of the run.
class MiniGameOffer : public MiniGamePanel {
 public:
  OfferKind kind{};
  Ref<Button> btnAds, btnGem, btnClose;
  Ref<Text> txtPrice, txtWhy;

  void OnStart() override;
  void OnEnable() override;

  FIELDS(MiniGameOffer, kind, btnAds, btnGem, btnClose, txtPrice, txtWhy)

 private:
  const OfferNames& Names() const;
  const OfferTerms& Terms() const;
  int Price() const;
  void OnClickBtnGem();
  void OnClickBtnAds();
  void OnClickBtnClose();
  void Accept();
};
