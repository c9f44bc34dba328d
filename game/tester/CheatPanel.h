/*
 * Declares the testers' panel as references to buttons, typed inputs and labels, with private
 * handlers for the actions behind them. Amounts are gathered by one apply button for the whole
 * group, while other actions have a button of their own and, where they need it, inputs that say
 * what to act on. The panel's own visibility is kept on the cheatRoot node.
 */
#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Dropdown.h"
#include "engine/canvas/InputField.h"
#include "game/data/BoostType.h"

// What testers can set: balances, levels, what is unlocked, events. CheatManager shows it to them alone.
class CheatPanel : public Component {
 public:
  static constexpr const char* Path = "Prefabs/UI/Tester/CheatPanel";

  Ref<Button> btnCheat;  // opens and closes the panel
  Ref<Node> cheatRoot;

  Ref<Button> btnApply;  // adds every amount that is typed here
  Ref<InputField> inputGem, inputCoin, inputRuby, inputStone, inputNumCard, inputFishCard, inputSeashell,
      inputClover, inputSilverLoyalty, inputGoldLoyalty, inputGoldenTicket;
  Ref<Dropdown> chooseCardDropdown;  // of which booster the cards are

  Ref<Button> btnWin, btnLose, btnAddLevel, btnAddCard, btnUnlockRest, btnUnlockNextRest, btnFullUpgrade,
      btnSetBotId, btnSetFullTile, btnSetFullExchange, btnTeamQuest, btnHideCanvasTopbar, btnHideAds,
      btnTestMediation, btnHideCheat;
  Ref<InputField> inputHotel, inputLevel, inputCard, inputUnlockRest, intputRaceChef, inputChefRaceMode,
      inputBotList, inputTeamQuestId, inputTeamQuestScore;
  Ref<Text> txtEndlessLv, txtUserSegment;

  void OnStart() override;
  void RefreshUserSegmentInfo();

  // Lists every public reference of the class, so a control that is added above belongs here too.
  // boostType_ is runtime state and stays out.
  FIELDS(CheatPanel, btnCheat, cheatRoot, btnApply, inputGem, inputCoin, inputRuby, inputStone, inputNumCard,
         inputFishCard, inputSeashell, inputClover, inputSilverLoyalty, inputGoldLoyalty, inputGoldenTicket,
         chooseCardDropdown, btnWin, btnLose, btnAddLevel, btnAddCard, btnUnlockRest, btnUnlockNextRest,
         btnFullUpgrade, btnSetBotId, btnSetFullTile, btnSetFullExchange, btnTeamQuest, btnHideCanvasTopbar,
         btnHideAds, btnTestMediation, btnHideCheat, inputHotel, inputLevel, inputCard, inputUnlockRest,
         intputRaceChef, inputChefRaceMode, inputBotList, inputTeamQuestId, inputTeamQuestScore, txtEndlessLv,
         txtUserSegment)

 private:
  // Flips the node's own flag, so no second open-or-closed state has to be kept in step. cheatRoot
  // must be set.
  void Toggle() { cheatRoot->SetActive(!cheatRoot->activeSelf()); }
  void OnClickBtnApply();
  void OnClickBtnWin();
  void OnClickBtnLose();
  void OnClickBtnAddLevel();
  void OnClickBtnAddCard();
  void OnClickBtnUnlockRest();
  void OnClickBtnUnlockNextRest();
  void OnClickBtnSetBots();
  void OnClickBtnTeamQuest();
  void ChooseCard(int index);

  // Has a value from the start, so there is a card type even before one is chosen.
  BoostType boostType_ = BoostType::NoBurnt;
};
