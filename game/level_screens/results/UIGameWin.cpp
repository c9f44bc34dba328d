/*
 * Runs the screen of a first win from payment to the way back to the map. OnShow leads to InitUI,
 * which counts the result and pays the coins before anything moves, so the counting numbers and
 * flying coins only illustrate a payment already made. The base class calls ShowScore on a timer,
 * and that brings the numbers and then the buttons. A watched advert pays a second sum, held in
 * coinAds_; the great button plays the flight and leaves.
 */
#include "game/level_screens/results/UIGameWin.h"

#include "engine/effects/Particles.h"
#include "game/core/EventManager.h"
#include "game/core/device/AudioConstant.h"
#include "game/core/events/BalanceEvents.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/GameUtils.h"
#include "game/data/StoredSettingsManager.h"
#include "game/data/Whereabouts.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableLevels.h"
#include "game/data/tables/TableTutorialMap.h"
#include "game/gameplay/APIManager.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/goals/chapters/ChapterManager.h"
#include "game/level_screens/hud/UiTopbarGameplay.h"
#include "game/level_screens/results/EffectGameWinItem.h"
#include "game/level_screens/results/LevelResult.h"
#include "game/map/TutorialMapManager.h"
#include "game/monetisation/adverts/AdConsent.h"
#include "game/monetisation/adverts/WatchAdsManager.h"
#include "game/progression/decoration/DecorateManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/Shade.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/top_bar/ShowsTopBar.h"

COMPONENT(UIGameWin);

using GamePlay::APIManager;
using GamePlay::Whereabouts;

// Both delays run from ShowScore, which itself comes 1.2 s after OnEnable: the numbers start at
// 1.7 s and the buttons follow at 1.9 s.
static constexpr float kCountAfter = 0.5f, kButtonsAfter = 0.7f;  // the score has come

// Both payments of this popup go through here; the reason ends up in change_type, which tells the
// win itself from the advert's extra.
static void PayCoins(int coins, const char* reason) {
  AnalyticData data{{"location", ToText(TrackingLocation::GamePlay)}, {"change_type", reason}};
  CurrencyManager::AddCoin(Whereabouts::currentRegion, coins, false, data, GATrackingItemType::GAME_PLAY);
}

// The base class goes first and arms the timers; what is hidden here comes back later, btnGreat in
// ShowButtons and the coins and the card in OnClickBtnGreat.
void UIGameWin::OnEnable() {
  WinPopup::OnEnable();
  btnGreat->node().SetActive(false);
  for (const Ref<Node>& hidden : {coinFly, flareGoal, objCoinFly, bubbleInfor}) hidden->SetActive(false);
  cardMoveFx->node().SetActive(false);
}

void UIGameWin::OnShow() {
  WinPopup::OnShow();
  // isAddCard has to be set before the popup is shown, since the card, the star and the choice of
  // top bar all depend on it here.
  Decorate::DecorateManager::AddCardWin(isAddCard);
  starDeco->SetActive(isAddCard);
  ShowsTopBar::On(node(), isAddCard ? &TopBarManager::ShowTopBarCoinStar : &TopBarManager::ShowTopBarCoin,
                  -1);
  // The last card is about to fly there.
  if (isAddCard)
    TopBarManager::Instance().topBarController->SetNumCardDeco(DataManager::Get().currency.CardDeco() - 1);
  InitUI();
}

void UIGameWin::InitEvents() {
  WinPopup::InitEvents();
  btnInfor->AddListener({this, &UIGameWin::OnClickBtnInfor});
}

void UIGameWin::InitUI() {
  // Has to come first: every step below reads coinTotal, levelData or dataCount, directly or
  // through the base class.
  CountResult();
  PayCoins(coinTotal, "GameWin");
  ShowGoal();
  OfferAdvert();
  ReportToGoals(coinTotal);
  ReportToEvents();
  StoredSettingsManager::SetInt(AdConsent::WINS_SINCE_SHOWN,
                                StoredSettingsManager::GetInt(AdConsent::WINS_SINCE_SHOWN) + 1);
  TrackWin(false);
  DataManager::Get().GetDataMap(Whereabouts::currentRes).ResetAllLoseTime();
}

void UIGameWin::ShowGoal() {
  lineOutfit->SetActive(coinOutfit > 0);
  // Food is the goal only when neither dishes nor gold are asked for. Such a level gets one or two
  // food rows instead of the goal picture and returns early.
  bool isFood = levelData.dish <= 0 && levelData.gold <= 0 && APIManager::IsLevelFood(levelData);
  levelGoalType->SetActive(!isFood);
  rootFood1->SetActive(false);
  rootFood2->SetActive(false);
  if (isFood) {
    int foods = APIManager::GetNumFoodType(levelData);
    if (foods >= 1)
      ShowFoodRow(*rootFood1, *food1Parent, *txtNumFood1, *txtCoinFood1, levelData.food_1_type,
                  dataCount.food_1);
    if (foods >= 2)
      ShowFoodRow(*rootFood2, *food2Parent, *txtNumFood2, *txtCoinFood2, levelData.food_2_type,
                  dataCount.food_2);
    return;
  }
  iconGoal->SetSprite(UiTopbarGameplay::GoalPicture(levelData));
  // Dishes go before gold, and gold before smiles. With dish 0, gold 300 and smile 10 the level
  // counts as a gold goal: the number is hidden and the name is the plain win_goal.
  bool countsThings = levelData.dish > 0 || (levelData.gold <= 0 && levelData.smile > 0);
  objNumTarget->SetActive(countsThings);
  txtGoalName->SetTerm(levelData.dish > 0 ? "win_goal_dish" : countsThings ? "win_goal_smile" : "win_goal");
  txtNumTarget->SetText("x" + std::to_string(levelData.dish > 0 ? dataCount.dish : dataCount.smile));
}

void UIGameWin::ShowFoodRow(Node& row, Node& place, Text& number, Text& coins,
                            const std::vector<std::string>& foods, int count) {
  LevelResult::ShowFood(foods, place);
  row.SetActive(true);
  number.SetText("x" + std::to_string(count));
  coins.SetText("0");
  // Only a figure for the row, nothing is paid here: 12 dishes at 3 coins each count up to 36.
  int paid = count * TableGamePlayData::Get().GetData(Whereabouts::currentRes).coin_add_dish_food_type;
  // This runs from OnShow and not from ShowScore, so it waits 1.2 + 0.5 = 1.7 s to count along
  // with the other numbers. The label is captured by reference and must outlive that wait.
  Later(kScoreAfter + kCountAfter, [&coins, paid] { UIUtils::OnPlayCountAnimation(0, paid, 0.5f, &coins); });
}

// The offer needs the feature unlocked, an advert allowed now, and at least one multiplier in the
// table for each field of the spinner. The answer is kept, because ShowButtons delays the great
// button by it.
void UIGameWin::OfferAdvert() {
  const TableGlobal& global = TableGlobal::Get();
  canShowBtnWatchAds = GameUtils::IsFeatureUnlocked(global.unlockAdsWin) &&
                       WatchAdsManager::CanWatchAdsDoubleCoin() &&
                       global.doubleCoinAdsValue.size() >= CoinSpinController::kFields;
  btnWatchAd->node().SetActive(canShowBtnWatchAds);
  coinSpin->node().SetActive(canShowBtnWatchAds);
}

void UIGameWin::SetTextCoinAds(float value) {
  // The value multiplies the whole win, and the win itself is already paid, so only the part above
  // 1 is extra: 120 coins at 2.5 give 180. Fractions are cut off, so 75 coins at 1.5 give 37.
  coinAds_ = static_cast<int>((value - 1) * static_cast<float>(coinTotal));
  txtCoinDouble->SetText("+" + std::to_string(coinAds_));
}

void UIGameWin::ShowScore() {
  // The items are shrunk and the numbers zeroed at once, because their animations start only 0.2 s
  // and 0.5 s later and the final state would show until then.
  for (EffectGameWinItem* item : node().GetInChildren<EffectGameWinItem>()) item->node().SetScale(0.f);
  Pulse(&txtLevel->node());
  for (const Ref<Text>& number : {txtCoinEarn, txtCoinCombo, txtCoinTip, txtCoinOutfit, txtTotalCoin})
    number->SetText("0");
  Later(0.2f, [this] { ShowEffectItems(); });
  Later(kCountAfter, [this] { CountCoinsUp(); });
  Later(kButtonsAfter, [this] { ShowButtons(); });
}

void UIGameWin::CountCoinsUp() {
  auto count = [](const Ref<Text>& label, int number) {
    UIUtils::OnPlayCountAnimation(0, number, 0.5f, label.Get());
  };
  count(txtCoinEarn, coinEarn);
  count(txtCoinCombo, dataCount.gold_combo);
  count(txtCoinTip, dataCount.gold_tip);
  count(txtCoinOutfit, coinOutfit);
  count(txtTotalCoin, coinTotal);
}

void UIGameWin::ShowButtons() {
  // The base class set this group to scale 0 when the panel came, so the buttons stay invisible
  // until this line.
  groupBtn->SetScale(1.f);
  auto& tutorials = TutorialMapManager::Instance();
  if (tutorials.IsTutorialTrigger(TUTORIAL_LOCATION::WIN, -1, Whereabouts::currentRes))
    tutorials.StartTutorial();
  // The advert's offer stands alone for a moment.
  Later(canShowBtnWatchAds ? TableGlobal::Get().timeShowBtnContinueWin : 0, [this] {
    // Without an offer the delay is 0 and the button comes straight away.
    btnGreat->node().SetActive(true);
    Pulse(&btnGreat->node());
  });
}

void UIGameWin::OnClickBtnWatchAd() {
  // The spinner stops only if the advert was really asked for; a refused request leaves it as it
  // was.
  if (AskForAdvert("GameWinX2", {this, [this] { StartRoutine(AddCoinAds()); }})) coinSpin->Stop();
}

Routine UIGameWin::AddCoinAds() {
  // Even if the advert reported back at once, the wait puts the payment after coinSpin->Stop() in
  // the click handler.
  co_await EndOfFrame();
  // coinTotal itself stays unchanged. With 120 coins won and 180 extra, the label runs from 120 to
  // 300, but only the 180 are paid below.
  UIUtils::OnPlayCountAnimation(coinTotal, coinTotal + coinAds_, 1.5f, txtTotalCoin.Get());
  PayCoins(coinAds_, "GameWinAds");
  // With the button gone the same win cannot be doubled a second time.
  btnWatchAd->node().SetActive(false);
  AchievementManager::CountWatchAds();
  WatchAdsManager::CountWatchAdsDoubleCoin();
  WatchAdsManager::SetTimeWatchAdsDoubleCoin();
  ChapterManager::CountWatchAds("double_reward");
}

void UIGameWin::OnClickBtnGreat() {
  // Hidden on the first tap, so that the flight and the delayed Leave below cannot be started
  // twice.
  btnGreat->node().SetActive(false);
  btnWatchAd->SetInteractable(false);
  // The sprite is set before the node is switched on, so the burst begins with the coin of the
  // current region.
  Present(objCoinFly->GetComponent<Particles>()).sprites = {
      GameRewardItem::GetIconName2(RewardType::Coin, Whereabouts::currentRegion)};
  objCoinFly->SetActive(true);
  coinFly->SetActive(true);
  Shade::Lift();
  constexpr float kUntilTheyLand = 1.1f;
  Later(kUntilTheyLand, [this] {
    flareGoal->SetActive(false);
    // Counterpart of ShowsTopBar::On in OnShow.
    ShowsTopBar::Off(node());
    Leave();
  });
  FlyCoins();
  if (isAddCard) FlyCard();
  // The coins were added back in InitUI; the event goes out half a second into the flight.
  Later(0.5f, [] { EventManager::Fire(CoinChangeEvent{}); });
  GameAnalytics::TrackEvent("WinGreatBtnClick");
  AudioManager::Instance().PlayAudio(AudioConstant::Collect_Coin);
  mainChar->Leave();
  if (host) host->Leave();
}

// Coin lines start 0.05 s apart, so the line with index 3 leaves at 0.15 s. Its arrival alone sets
// off the flare and the zoom of the top bar and ends the burst; the others just vanish on arrival.
// With fewer than four lines none of that would happen.
void UIGameWin::FlyCoins() {
  constexpr int kFirstSeenArriving = 3;
  Vec3 target = TopBarManager::Instance().topBarController->GetPosCoin();
  std::vector<MoveLine*> lines = coinFly->GetInChildren<MoveLine>();
  for (size_t i = 0; i < lines.size(); ++i) {
    MoveLine* line = lines[i];
    line->node().SetActive(false);
    Later(static_cast<float>(i) * 0.05f, [=, this] {
      line->node().SetActive(true);
      Tween::Scale(&line->node(), 0.7f, 0.6f).UseRealTime();
      line->SetUpMove(target, {this, [=, this] {
                                 line->node().SetActive(false);
                                 if (i != kFirstSeenArriving) return;
                                 flareGoal->SetWorldPosition(target);
                                 flareGoal->SetActive(true);
                                 pFire->SetActive(false);
                                 Later(0.5f, [this] { objCoinFly->SetActive(false); });
                                 TopBarManager::Instance().topBarController->ZoomCoinTopbar();
                               }});
    });
  }
}

void UIGameWin::FlyCard() {
  cardMoveFx->node().SetActive(true);
  // OnShow made the top bar show one card too few. When the card lands the true number is put
  // back, so a player who now owns 8 sees 7 turn into 8.
  cardMoveFx->SetUpMove(TopBarManager::Instance().topBarController->GetCardDecoPos(),
                        {this, [this] {
                           cardMoveFx->node().SetActive(false);
                           TopBarController& bar = *TopBarManager::Instance().topBarController;
                           bar.SetNumCardDeco(DataManager::Get().currency.CardDeco());
                           bar.ZoomCardDecoTopbar();
                         }});
}
