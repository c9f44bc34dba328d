/*
 * Wires the testers' panel: each button reads its input fields and changes the saved data or the
 * running level directly. Number turns a field's text into a whole number or nothing, and each
 * handler decides what nothing means: zero, skip, or leave at once. Where a screen must follow the
 * change, the handler fires an event or refreshes the rankings itself. Apply needs a chosen card,
 * which OnStart sets before the first tap.
 */
#include "game/tester/CheatPanel.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <map>
#include <optional>

#include "engine/data/Fields.h"
#include "engine/object/Guarded.h"
#include "game/core/EventManager.h"
#include "game/core/events/BalanceEvents.h"
#include "game/core/events/TeamScoreEvents.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataChefRace.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/DataMiniGame.h"
#include "game/data/DataOcean.h"
#include "game/data/DataTeamQuest.h"
#include "game/data/DataTutorial.h"
#include "game/data/DataUpgrade.h"
#include "game/data/RewardType.h"
#include "game/events/leaderboard/chef_race/ChefRaceManager.h"
#include "game/events/stages/ticket/GoldenTicketManager.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/level_screens/hud/UiCanvasGameplay.h"
#include "game/monetisation/adverts/IronsourceAdsController.h"
#include "game/monetisation/offers/StarterPackManager.h"
#include "game/monetisation/store/UserSegmentManager.h"
#include "game/progression/decoration/DecorateDataManager.h"
#include "game/progression/decoration/DecorateManager.h"
#include "game/progression/upgrades/UpgradeManager.h"
#include "game/social/TeamQuestManager.h"
#include "game/tester/CheatManager.h"

using GamePlay::GamePlayManager;
using GamePlay::GamePreviousState;

COMPONENT(CheatPanel);

// The dropdown lists the cards in this order, and ChooseCard uses its index here, so the order on
// screen is the order of this array.
static constexpr BoostType kCards[] = {BoostType::CardNoBurnt,      BoostType::CardInstantCook,
                                       BoostType::CardInstantServe, BoostType::CardFreezeCombo,
                                       BoostType::CardDoubleCoin,   BoostType::CardGroceries,
                                       BoostType::CardPudding,      BoostType::CardNmc,
                                       BoostType::CardNmt,          BoostType::CardNsc};

// Every item of the kitchen at its best.
static void SetFullUpgrade() {
  // Null when there are no upgrade rows for the current restaurant; then nothing is saved.
  const std::vector<UpgradeData>* rows = UpgradeManager::GetAllUpgradeData(GamePlayManager::currentRes);
  if (!rows) return;
  std::map<int, int> best;
  // A new id starts at 0 and keeps the highest level seen: rows of levels 1, 3 and 2 for one item
  // leave 3.
  for (const UpgradeData& row : *rows) best[row.id] = std::max(best[row.id], row.level);
  DataUpgrade& saved = DataManager::Get().GetDataUpgrade(GamePlayManager::currentRes);
  for (auto [id, level] : best) {
    // Reads the saved model first and changes the level alone, so its other values are kept.
    UpgradeModel model = saved.GetModel(id);
    model.level = level;
    saved.SaveModel(model);
  }
}

// The whole text must be one number that fits an int. "12" gives 12 and "-3" gives -3, while
// "12a", " 7", "+5" and an empty field give nothing.
static std::optional<int> Number(const InputField& field) {
  const std::string& text = field.GetText();
  int number = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // from_chars stops at the first character it cannot use and still reports success, so "12a" is
  // caught only by comparing the end.
  if (text.empty() || error != std::errc() || end != text.data() + text.size()) return {};
  return number;
}

void CheatPanel::OnStart() {
  btnCheat->AddListener({this, &CheatPanel::Toggle});
  btnApply->AddListener({this, &CheatPanel::OnClickBtnApply});
  btnWin->AddListener({this, &CheatPanel::OnClickBtnWin});
  btnLose->AddListener({this, &CheatPanel::OnClickBtnLose});
  btnAddLevel->AddListener({this, &CheatPanel::OnClickBtnAddLevel});
  btnAddCard->AddListener({this, &CheatPanel::OnClickBtnAddCard});
  btnUnlockRest->AddListener({this, &CheatPanel::OnClickBtnUnlockRest});
  btnUnlockNextRest->AddListener({this, &CheatPanel::OnClickBtnUnlockNextRest});
  btnFullUpgrade->AddListener(SetFullUpgrade);
  btnSetBotId->AddListener({this, &CheatPanel::OnClickBtnSetBots});
  btnSetFullTile->AddListener([] { DataManager::Get().ocean.SetFullOcean(); });
  btnSetFullExchange->AddListener([] { DataManager::Get().ocean.SetFullExchange(); });
  btnTeamQuest->AddListener({this, &CheatPanel::OnClickBtnTeamQuest});
  btnHideCanvasTopbar->AddListener([] {
    // HasInstance first, as the panel can be open where there is no gameplay screen.
    if (UiCanvasGameplay::HasInstance()) UiCanvasGameplay::Instance().OnClickBtnCanvas();
  });
  btnHideAds->AddListener([] {
    CheatManager& tools = CheatManager::Instance();
    tools.isHideAds = !tools.isHideAds;
    // The info line shows whether adverts are switched off, so it is written again after the flip.
    tools.RefreshUserSegmentInfo();
  });
  btnTestMediation->AddListener({this, &CheatPanel::RefreshUserSegmentInfo});
  // This destroys the panel's own node, by way of SetEnabled.
  btnHideCheat->AddListener([] { CheatManager::Instance().HideCheat(); });

  std::vector<std::string> names;
  for (BoostType card : kCards) names.push_back(kBoostTypeNames[static_cast<size_t>(card)]);
  chooseCardDropdown->SetOptions(names);
  chooseCardDropdown->onChange.Add({this, &CheatPanel::ChooseCard});
  // Sets boostType_ to the first card, without waiting for the dropdown to change.
  ChooseCard(0);
  RefreshUserSegmentInfo();
}

// The index must lie within kCards, 0 to 9; the dropdown's options are built from the same array.
void CheatPanel::ChooseCard(int index) { boostType_ = kCards[index]; }

void CheatPanel::OnClickBtnApply() {
  AnalyticData reason{{"change_type", "CHEAT_BUTTON"}};
  // An empty or unreadable field counts as 0, so one tap can apply a few fields and leave the
  // others alone. Negative numbers are passed on as typed.
  auto typed = [](const Ref<InputField>& field) { return Number(*field).value_or(0); };
  DataOcean& ocean = DataManager::Get().ocean;
  CurrencyManager::AddGem(typed(inputGem), true, reason);
  // Coins belong to a region; they go to the one being played.
  CurrencyManager::AddCoin(GamePlayManager::currentRegion, typed(inputCoin), true, reason);
  DataMiniGame::AddRuby(typed(inputRuby), true, reason);
  DataMiniGame::AddStone(typed(inputStone), true, reason);
  CurrencyManager::AddBooster(boostType_, typed(inputNumCard), true, reason);
  ocean.AddFishCard(typed(inputFishCard), true, reason);
  ocean.AddSeashell(typed(inputSeashell), true, reason);
  CurrencyManager::AddClover(typed(inputClover), false, reason);
  CurrencyManager::AddLoyaltyCard(RewardType::SilverLoyaltyCard, typed(inputSilverLoyalty), false, reason);
  CurrencyManager::AddLoyaltyCard(RewardType::GoldLoyaltyCard, typed(inputGoldLoyalty), false, reason);
  GoldenTicket::GoldenTicketManager::CheckAddScore(typed(inputGoldenTicket), true, reason);
  // Gems and coins stay, for a second helping.
  for (const auto& field : {inputRuby, inputStone, inputNumCard, inputFishCard, inputSeashell, inputClover,
                            inputSilverLoyalty, inputGoldLoyalty, inputGoldenTicket})
    field->SetText("");
}

// --- levels

void CheatPanel::OnClickBtnWin() {
  // Outside a level there is nothing to win, and the tap only toggles the panel.
  if (GamePlayManager* level = GamePlayManager::Instance()) level->HandleGameWin();
  Toggle();
}

void CheatPanel::OnClickBtnLose() {
  if (GamePlayManager* level = GamePlayManager::Instance()) {
    using GamePlay::APIManager;
    const auto& goal = level->currentLevelData;
    level->HandleGameLose();
    // A reference, so the assignments below change the game's own state. They come after
    // HandleGameLose, so that the reason chosen here is the one that stands.
    GamePreviousState& reason = GamePlayManager::previousState;
    // The first goal that fits decides: a level with both coins and dishes as its goal counts as
    // short of coins. If none fits, the state stays as HandleGameLose left it.
    if (APIManager::IsLevelCoin(goal))
      reason = GamePreviousState::NotEnoughCoin;
    else if (APIManager::IsLevelDish(goal))
      reason = GamePreviousState::NotEnoughDish;
    else if (APIManager::IsLevelSmile(goal))
      reason = GamePreviousState::NotEnoughSmile;
    else if (APIManager::IsLevelFood(goal))
      reason = GamePreviousState::NotEnoughFood;
  }
  Toggle();
}

void CheatPanel::OnClickBtnAddLevel() {
  auto restaurant = Number(*inputHotel), level = Number(*inputLevel);
  // Both numbers are needed. If one is missing, the fields keep their text, so it can be completed
  // and tapped again.
  if (!restaurant || !level) return;
  DataManager::Get().GetDataMap(*restaurant).SetLevel(*level);
  inputHotel->SetText("");
  inputLevel->SetText("");
}

void CheatPanel::OnClickBtnAddCard() {
  auto cards = Number(*inputCard);
  if (!cards) return;
  CurrencyManager::AddCardDeco(*cards, {{"change_type", "CHEAT"}});
  // Tells listeners of the new number of cards; the line above is given no screen to update.
  EventManager::Fire(CardDecoChangeEvent{});
}

// --- restaurants

// As if the player had come there: `decorated` is the restaurant in which the decoration was told to be over.
static void Unlock(int restaurant, int decorated) {
  // Opens the restaurant and drops its starter pack time; the loops then mark the decoration
  // screens and lessons as already seen.
  DataManager::Get().GetDataMap(restaurant).SetUnLock(1);
  StarterPackManager::DeleteKeyPackTime(restaurant);
  for (const char* shown : {"sh_completed", "sh_deco_last"})
    DataManager::Get().GetDataMap(decorated).SetInt(shown, 1);
  for (const char* lesson : {"deco_final_item", "deco_next"}) DataManager::Get().tutorial.SetInt(lesson, 1);
}

void CheatPanel::OnClickBtnUnlockRest() {
  // The typed restaurant stands for both roles: it is opened, and the flags are set on it too.
  if (auto restaurant = Number(*inputUnlockRest)) Unlock(*restaurant, *restaurant);
}

void CheatPanel::OnClickBtnUnlockNextRest() {
  int next = Decorate::DecorateManager::currentId;
  // With currentId at 4, restaurant 4 is opened and the flags of the finished decoration go to
  // restaurant 3.
  Unlock(next, next - 1);
  Decorate::DecorateDataManager::Instance().SetFullDecorateRest();
}

// --- events

void CheatPanel::OnClickBtnSetBots() {
  using EventChefRace::ChefRaceManager;
  DataChefRace& race = DataManager::Get().chefRace;
  // A score of 0 is the same as no entry: it would change nothing, so the rankings are not
  // refreshed either.
  if (int score = Number(*intputRaceChef).value_or(0)) {
    race.AddScore(ChefRaceManager::myId, score);
    ChefRaceManager::RefreshRankings();
  }
  // Here 0 is a mode like others, so -1 stands for no entry; a typed -1 is skipped as well.
  if (int mode = Number(*inputChefRaceMode).value_or(-1); mode != -1) {
    race.SetCurrentGoalMode(mode);
    race.SetIsGoalModeSet(1);
  }
  intputRaceChef->SetText("");
  inputChefRaceMode->SetText("");
  // Score and mode are dealt with by now, so an empty list ends only the part about bots.
  if (inputBotList->GetText().empty()) return;
  std::vector<int> bots;
  // Expects a JSON array of whole numbers such as [7, 9]. A text that cannot be read assigns
  // nothing to bots.
  Guarded("bot list", [&] { bots = FromJson<std::vector<int>>(inputBotList->GetText()); });
  inputBotList->SetText("");
  size_t next = 0;
  // Hands out the ids in the order of the racers and passes over the player. With racers A, the
  // player, B and C, the list [7, 9] gives A 7 and B 9, and C keeps its id. Ids left over are
  // ignored.
  for (const auto& racer : ChefRaceManager::GetRacers())
    if (racer.id != ChefRaceManager::myId && next < bots.size()) race.SetBotId(racer.id, bots[next++]);
}

void CheatPanel::OnClickBtnTeamQuest() {
  // Leaves before the fields are read or emptied, so the typed text stays while no score can be
  // added.
  if (!Social::TeamQuestManager::CanAddScore()) return;
  auto quest = Number(*inputTeamQuestId), score = Number(*inputTeamQuestScore);
  // The score needs both numbers, but the fields are emptied either way.
  if (quest && score) {
    DataManager::Get().teamQuest.AddScore(*quest, *score);
    EventManager::Fire(Social::OnAddMemberScoreEvent{});
  }
  inputTeamQuestId->SetText("");
  inputTeamQuestScore->SetText("");
}

// Writes the whole text from the current counters. Nothing renews it by itself: it is called at
// the start, by the mediation button and when adverts are switched on or off.
void CheatPanel::RefreshUserSegmentInfo() {
  DataCurrency& counted = DataManager::Get().currency;
  UserSegmentManager& player = UserSegmentManager::Instance();
  const auto& adverts = IronsourceAdsController::Instance();
  auto state = [](bool isReady) { return isReady ? "ready" : "none"; };
  // The arguments must keep the order of the placeholders. {:g} drops needless zeros from the
  // sums, so 4.50 reads 4.5, and the last {} stays empty unless adverts are switched off.
  txtUserSegment->SetText(fmt::format(
      "bought {} for {:g}  |  days {}  |  {}\nadverts {} / {} / {} for {:g}  |  video {}, picture {}{}",
      counted.TotalBuyIAP(), counted.TotalMoneySpent(), player.GetDailyLoginCount(),
      player.GetCurrentUserSegment(), counted.TotalWatchAds(), counted.TotalWatchAdsInter(),
      counted.TotalWatchAdsAppOpen(), counted.TotalAdsRevenue(), state(adverts.CanShowRewardedVideo()),
      state(adverts.CanShowInterstitial()), CheatManager::Instance().isHideAds ? "  |  SWITCHED OFF" : ""));
}
