/*
 * Runs a reward box from opening to removal. SetUIData builds the cells, grants the rewards if
 * asked to and starts the timers; BecomeClaimable then lets a tap through, which leads by way of
 * OnClickBtnClaim and FlyAll to Finish. Open boxes form a chain that starts at UIUtils::gameReward
 * and goes on through covered_, with only the newest one in view. Close takes a box out of that
 * chain wherever it stands.
 */
#include "game/ui/rewards/UIGameReward.h"

#include <algorithm>

#include "engine/object/World.h"
#include "game/data/GameUtils.h"
#include "game/data/OfPlayer.h"
#include "game/data/RewardBooster.h"
#include "game/data/Whereabouts.h"
#include "game/ui/UIUtils.h"
#include "game/ui/lessons/TutorialGetPosition.h"
#include "game/ui/popups/Foreground.h"
#include "game/ui/popups/HoldsLevel.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/rewards/Rewards.h"
#include "game/ui/top_bar/ShowsTopBar.h"
#include "game/ui/widgets/Bounce.h"
#include "game/ui/widgets/Covered.h"

COMPONENT(UIGameReward);
OF_PLAYER(&UIUtils::ForceCloseGiftBoxOnSync);

// A name that is not known here falls back to UILayer, which is also the default in the request.
static SortingLayer LayerNamed(const std::string& name) {
  return name == "UITop"      ? SortingLayer::UITop
         : name == "Tutorial" ? SortingLayer::Tutorial
                              : SortingLayer::UILayer;
}

void UIGameReward::SetUIData(const UIRewardBoxData& data, const AnalyticData& analytic,
                             const std::string& trackItemType) {
  _data = data;
  txtTap->SetActive(false);
  node().AddComponent<HoldsLevel>();
  canvas->SetSorting(LayerNamed(data.sortingLayer), PopupManager::GetSortingLayer(1));
  ShowTopBar();
  // The first level comes before there is a bar.
  auto* bar = TopBarManager::Instance().topBarController.Get();
  // These rewards are in the balance already, so the bar has to show less until the icons arrive:
  // with 20 of 120 gems in the box it shows 100. When the box grants them itself, the bar still
  // has the old numbers at this point. This follows ShowTopBar, which can write the numbers anew.
  if (bar && !_data.addReward)
    for (const GameRewardItem& reward : _data.rewards) bar->HoldBack(reward);

  int index = 0;
  for (const GameRewardItem& reward : _data.rewards) {
    // An empty reward gets no cell, but a fashion item is shown whatever its number says.
    if (reward.number > 0 || reward.type == RewardType::FASHION) AddCell(reward, index);
    ++index;
  }
  // Silently: the numbers on the top bar follow when the icons have reached it.
  if (_data.addReward) GameUtils::SaveListGameRewardItem(_data.rewards, false, analytic, trackItemType);

  // As many rows as the screen's width asks for, all of about the same length.
  float gap = grid->spacing.x, width = node().Size().x;
  // A row of n cells has n - 1 gaps, hence the one gap added to the width: 1000 wide with cells of
  // 180 and gaps of 20 gives 1020 / 200 = 5. At least one cell is allowed, however narrow the
  // screen.
  int most = std::clamp(static_cast<int>((width + gap) / (grid->cell.x + gap)), 1,
                        std::max(1, _data.numRewardInRow));
  // Both divisions round up: 7 cells with at most 5 in a row make 2 rows, and so 4 columns, filled
  // as 4 and 3 rather than 5 and 2. No cells make no rows, which must not become the divisor.
  int cells = static_cast<int>(listRewardBox.size()), rows = (cells + most - 1) / most;
  grid->columns = rows > 0 ? (cells + rows - 1) / rows : 1;
  ShowHeader();
  FitRows(rows);

  root->SetActive(false);
  Tween::Delay(this, 1.3f, [this] { root->SetActive(true); }).UseRealTime();
  // Counts the whole request, as AddCell's delays do: 5 rewards take 1.3 + 5 * 0.04 = 1.5 seconds.
  float allShown = timeWaitBoxOpen + delayShowPerItem * static_cast<float>(_data.rewards.size());
  Tween::Delay(this, allShown, {this, &UIGameReward::BecomeClaimable}).UseRealTime();
}

// Only hidden, not closed: its timers are not stopped here, and Close of the upper box brings it
// back through covered_.
void UIGameReward::Cover(UIGameReward& before) {
  covered_ = &before;
  before.rootObject->SetActive(false);
}

// That of the coins in the box, if there are some.
int UIGameReward::RegionShown() const {
  auto coins = std::ranges::find(_data.rewards, RewardType::Coin, &GameRewardItem::type);
  return coins == _data.rewards.end() ? _data.restId : coins->CoinRegion();
}

void UIGameReward::ShowTopBar() {
  using GamePlay::Whereabouts, GamePlay::LevelModeType;
  // The first match wins, so a bar that the request brings along goes before the one for the place
  // the player is in.
  if (_data.customizeTopBar)
    ShowsTopBar::On(node(), &TopBarManager::ShowTopBarCustom, *_data.customizeTopBar, true);
  else if (GameUtils::InSceneGamePlay() && Whereabouts::currentMode == LevelModeType::Tulip)
    ShowsTopBar::On(node(), &TopBarManager::ShowTopBarGemBoost, false);
  else if (PopupManager::Instance().IsActivePopup(UIConstants::UIAmazingOcean))
    ShowsTopBar::On(node(), &TopBarManager::ShowTopBarOceanIap, false, true, _data.showLoyaltyReward);
  else
    ShowsTopBar::On(node(), &TopBarManager::ShowTopBarFull, false, RegionShown(), true,
                    _data.showLoyaltyReward);
}

// Needs the grid's parent and both templates; the new cell joins listRewardBox, from which the
// rows are counted and the flight is started.
void UIGameReward::AddCell(const GameRewardItem& reward, int index) {
  const auto& cellTemplate = reward.type == RewardType::FASHION ? templateRewardFashion : templateReward;
  RewardBoxItem* cell = World::Instantiate(cellTemplate.Get(), root.Get());
  cell->node().SetLocalPosition({});
  cell->node().SetScale(1);
  // The place in the request counts, so a reward that is not shown leaves a gap in the rhythm.
  cell->SetData(reward, timeWaitBoxOpen + delayShowPerItem * static_cast<float>(index), index, true);
  cell->node().SetActive(true);
  listRewardBox.push_back(cell);
  if (RewardBooster::Of(reward.type).kind != RewardBooster::Card) return;
  cell->node().AddComponent<TutorialGetPosition>()->objectName = "card_boost_item";
  hasCardBoostItem = true;
}

static void ShowLine(const Ref<Text>& label, const std::string& text) {
  label->node().SetActive(!text.empty());
  if (!text.empty()) label->SetText(text);
}

void UIGameReward::ShowHeader() {
  textRoot->SetActive(!_data.headerText1.empty() || !_data.headerText2.empty());
  ShowLine(txtText1, _data.headerText1);
  ShowLine(txtText2, _data.headerText2);
  constexpr float kSecondLine = 75;
  // Makes room for the second line. FitRows runs afterwards and takes this lowered place as its
  // start.
  if (!_data.headerText2.empty())
    root->SetAnchoredPosition({root->AnchoredPosition().x, root->AnchoredPosition().y - kSecondLine, 0});
}

// Between the headline and the lid of the box.
void UIGameReward::FitRows(int rows) {
  // A hidden headline gives its own height to the cells. Two rows of 200 with a gap of 20 need
  // 420; if only 315 are free, the scale is 0.75. The middle is then kept at least 157.5 above the
  // lid, so that the lowest row does not sink into the box.
  Rect header = Covered(*textRoot, node());
  float ceiling = textRoot->activeSelf() ? header.y : header.y + header.h;
  float floor = boxUI->AnchoredPosition().y + boxUI->Size().y / 2;
  float height = static_cast<float>(rows) * (grid->cell.y + grid->spacing.y) - grid->spacing.y;
  float scale = std::min(1.f, (ceiling - floor) / std::max(1.f, height));
  Vec3 middle = root->AnchoredPosition();
  root->SetScale(scale);
  root->SetAnchoredPosition({middle.x, std::max(middle.y, floor + height * scale / 2), 0});
}

void UIGameReward::BecomeClaimable() {
  txtTap->SetActive(true);
  // Added only now, so a tap while the rewards are still appearing claims nothing.
  btnClaim->AddListener({this, &UIGameReward::OnClickBtnClaim});
  AudioManager::Instance().PlayAudio(AudioConstant::Open_Gift);
  if (hasCardBoostItem) onBoosterCards();
}

void UIGameReward::OnClickBtnClaim() {
  txtTap->SetActive(false);
  // One tap is enough: a second one would start the bounce, the flight and Finish again.
  btnClaim->SetEnabled(false);
  // Who taps on until all has arrived would buy what is for sale below.
  if (Foreground::Has(Foreground::Popup)) Button::RestAfterTap();
  txtText1->node().SetActive(false);
  txtText2->node().SetActive(false);
  Bounce(boxUI.Get(), {{1.2f, 0.3f}, {0, 0.2f}}).OnComplete({this, &UIGameReward::FlyAll});
}

void UIGameReward::FlyAll() {
  // The first cell's time stands for all of them. Fashion items have no counter to fly to and
  // vanish at once.
  float flyTime = listRewardBox.empty() ? 0 : listRewardBox.front()->GetTimeFly();
  for (const auto& cell : listRewardBox) {
    if (cell->rewardType == RewardType::FASHION)
      World::Destroy(&cell->node());
    else
      cell->FlyToTopbar(false);
  }
  // The counters start to run when the icons arrive, and the box stays one second longer so that
  // this can be seen.
  Tween::Delay(this, flyTime, &Rewards::TellBalances).UseRealTime();
  Tween::Delay(this, flyTime + 1, {this, &UIGameReward::Finish}).UseRealTime();
}

void UIGameReward::Finish() {
  // Copied first, because Close gives up this object and its _data. The callback runs after the
  // box has left the chain, so it can open another one.
  Action<> claimed = _data.onClaim;
  Close();
  claimed();
  PopupManager::Instance().CheckShowMapAutoPopup();
}

// Unlike Finish this calls no onClaim.
void UIGameReward::ForceCloseGiftBoxOnSync() { Close(); }

void UIGameReward::Close() {
  // What is still to come must not touch the top bar that another screen has by then.
  Tween::KillAllOf(this);
  rootObject->SetActive(false);
  ShowsTopBar::Off(node());
  // It may end below a later one, while its rewards still fly.
  Ref<UIGameReward>* place = &UIUtils::gameReward;
  while (*place && *place != this) place = &(*place)->covered_;
  *place = covered_;
  if (UIUtils::gameReward) UIUtils::gameReward->rootObject->SetActive(true);
  Foreground::ShowFront();
  World::Destroy(&node());
}
