/*
 * Turns the coins of one region into stones, as many as the player types or steps to. hotelId says
 * whose coins are used, and the input field itself holds the number, read back through Stones
 * whenever it is needed. SetHotel leads to SetDataBuy, which proposes a number, and on to Check,
 * which sets the price and the buttons; typing goes to Check directly. Convert makes the exchange
 * and then proposes anew. The list of restaurants offers one entry for each open region.
 */
#include "game/minigames/hub/UIConvertStoneMiniGame.h"

#include <algorithm>
#include <charconv>
#include <set>

#include "engine/object/World.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataMiniGame.h"
#include "game/data/GameUtils.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/RestDataManager.h"
#include "game/data/tables/TableGlobal.h"
#include "game/map/RestaurantUtils.h"
#include "game/ui/messages/TipText.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/resources/CommonResources.h"
#include "game/ui/top_bar/ShowsTopBar.h"
#include "game/ui/widgets/Bounce.h"

COMPONENT(UIConvertStoneMiniGame);
COMPONENT(MiniGameHotelItem);

// In whole coins: a typed number of stones may be worth more than any balance.
static int64_t Price(int stones) {
  // Widened before multiplying: 2,000,000,000 stones at a ratio of 10 would overflow an int. The
  // ratio is at least 1, so stones are never free.
  return int64_t{stones} * std::max(1, TableGlobal::Get().convertRatioCoinToStoneMiniGame);
}
// For one ticket.
static int Missing() {
  // With a cost of 10, holding 4 gives 6, and holding 12 gives 0 instead of -2.
  return std::max(0, TableGlobal::Get().ticketMiniGameCostStone - DataMiniGame::GetNumStone());
}
// Coins belong to a region.
static int RegionOf(int restId) { return RestDataManager::GetRegionIdByMapId(restId); }
// The first open one of each region: the others there have the same coins.
static std::vector<int> OpenRestaurants() {
  std::set<int> regions;
  std::vector<int> open;
  // The lock is tested first, so that a locked restaurant does not claim its region and hide an
  // open one after it. insert reports true only for a region not seen before.
  for (const MapData& row : RestDataManager::GetListMapData())
    if (GameUtils::RestIsUnlock(row.rest_id) && regions.insert(row.region_id).second)
      open.push_back(row.rest_id);
  return open;
}

void MiniGameHotelItem::InitData(int restId, UIConvertStoneMiniGame* popup) {
  restId_ = restId;
  txtName->SetText(RestaurantUtils::GetRegionNameI18N(RegionOf(restId)));
  imgCoin->SetSprite(CommonResources::LoadIconCoin(RegionOf(restId)));
  Present(GetComponent<Button>()).AddListener({popup, [popup, restId] { popup->OnClickBtnHotel(restId); }});
}

void MiniGameHotelItem::OnEnable() {
  // Read on enabling, not in InitData, because the cells are made once while the balances go on
  // changing.
  txtCoin->SetText(std::to_string(CurrencyManager::GetCoin(RegionOf(restId_))));
}

void UIConvertStoneMiniGame::InitEvents() {
  inputStone->numeric = true;
  inputStone->onChange.Add({this, [this](const std::string&) { Check(); }});
  inputStone->onEndEdit.Add({this, &UIConvertStoneMiniGame::OnEndEdit});
  btnOk->AddListener({this, &UIConvertStoneMiniGame::Convert});
  btnOkDisabled->AddListener({this, [this] {
                                // Speaks up only if coins are the reason. With 0 in the field the
                                // test uses the stones missing for a ticket, so a player who could
                                // afford those gets no tip.
                                if (Coins() < Price(std::max(Stones(), Missing())))
                                  TipText::Create(&btnOkDisabled->node(), TipDirection::Up,
                                                  "MiniGame/txt_convert_not_enough", {}, {}, {}, 450);
                              }});
  btnMinus->AddListener({this, [this] { SetStones(std::max(0, Stones() - 1)); }});
  btnAdd->AddListener({this, [this] { SetStones(Stones() + 1); }});
  btnHotel->AddListener({this, &UIConvertStoneMiniGame::ShowHotels});
  btnCloseHotels->AddListener({this, &UIConvertStoneMiniGame::HideHotels});
}

void UIConvertStoneMiniGame::OnShow() {
  UIPopup::OnShow();
  // The second pass overrides the first: a restaurant that can pay for all missing stones wins
  // over one that can pay for a single stone. If neither is found, the earlier choice stays.
  for (int stones : {1, Missing()}) {
    int found = CurrencyManager::GetEnoughCoinHotelId(static_cast<int>(Price(stones)));
    if (found != -1) hotelId = found;
  }
  btnHotel->node().SetActive(OpenRestaurants().size() > 1);
  SetHotel(hotelId);
}

// The bar above says how many coins there are, the popup how many it takes.
void UIConvertStoneMiniGame::SetHotel(int restId) {
  // Set before the rest, since Coins and SetDataBuy read it.
  hotelId = restId;
  imgCoin->SetSprite(CommonResources::LoadIconCoin(RegionOf(hotelId)));
  ShowsTopBar::On(node(), &TopBarManager::ShowTopBarCoin, RegionOf(hotelId));
  SetDataBuy();
}

int UIConvertStoneMiniGame::Coins() const { return CurrencyManager::GetCoin(RegionOf(hotelId)); }

int UIConvertStoneMiniGame::Stones() const {
  const std::string& text = inputStone->GetText();
  int count = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), count);
  // The whole text must be a number that fits an int: "12a", an empty field and "99999999999" all
  // give 0, and so does "-3".
  return error == std::errc() && end == text.data() + text.size() ? std::max(0, count) : 0;
}

// Begins with what makes up a ticket: coins are wanted elsewhere, too.
void UIConvertStoneMiniGame::SetDataBuy() {
  int missing = Missing();
  I18nExtension::SetTextI18n(txtMissing.Get(), missing > 0 ? "MiniGame/stone_text" : "MiniGame/stone_enough",
                             {{"NUM", std::to_string(missing)}});
  // All or nothing: with 6 missing and coins for only 4, the field starts at 0.
  SetStones(Coins() >= Price(missing) ? missing : 0);
  // Called directly because the coins may have changed while the number in the field stays the
  // same.
  Check();
}

void UIConvertStoneMiniGame::Check() {
  int stones = Stones(), coins = Coins();
  txtCoin->SetText(std::to_string(Price(stones)));
  bool canConvert = stones > 0 && coins >= Price(stones);
  btnOk->node().SetActive(canConvert);
  btnOkDisabled->node().SetActive(!canConvert);
  btnMinus->SetInteractable(stones > 0);
  // Adding needs coins for one stone more: at a ratio of 10 with 3 in the field, that is 40.
  btnAdd->SetInteractable(coins >= Price(stones) + Price(1));
}

void UIConvertStoneMiniGame::OnEndEdit(std::string text) {
  // Cleans up only when editing ends, so "1a2" counts as 0 while typing and then becomes 12.
  std::erase_if(text, [](char letter) { return letter < '0' || letter > '9'; });
  inputStone->SetText(text);
  Check();
}

void UIConvertStoneMiniGame::Convert() {
  int stones = Stones();
  int64_t price = Price(stones);
  // Passing this also means the price is no higher than an int balance, so the cast to int below
  // loses nothing.
  if (stones < 1 || Coins() < price) return;
  AnalyticData data{{"change_type", "ConvertStoneByCoin"}};
  DataMiniGame::AddStone(stones, true, data);
  CurrencyManager::CostCoin(RegionOf(hotelId), static_cast<int>(price), data, GATrackingItemType::MiniGame);
  GameAnalytics::TrackEvent("ConvertCoinToStoneMiniGame");
  AudioManager::Instance().PlayAudio(AudioConstant::Clean_Done);
  Text* flying = World::Instantiate(txtFly.Get(), txtFly->node().parent());
  flying->SetText("+" + std::to_string(stones));
  flying->node().SetActive(true);
  Tween::AnchoredMoveY(&flying->node(), flying->node().AnchoredPosition().y + 90, 1)
      .OnComplete({flying, [flying] { World::Destroy(&flying->node()); }});
  // Stones and coins have both changed, so the missing number and the proposal are worked out
  // again.
  SetDataBuy();
}

// --- whose coins

void UIConvertStoneMiniGame::ShowHotels() {
  hotels->SetActive(true);
  btnClose->node().SetActive(false);  // the list has its own in that place
  Bounce(hotels.Get(), {{0.8f, 0}, {1.03f, 0.15f}, {0.99f, 0.15f}, {1, 0.15f}});
  // The cells are made on the first opening and kept for later ones.
  if (std::exchange(hasHotels_, true)) return;
  for (int restId : OpenRestaurants()) {
    MiniGameHotelItem* cell = World::Instantiate(itemHotel.Get(), itemHotel->node().parent());
    // Before the cell is switched on, as OnEnable needs its restaurant to find the coins.
    cell->InitData(restId, this);
    cell->node().SetActive(true);
  }
}

void UIConvertStoneMiniGame::HideHotels() {
  hotels->SetActive(false);
  btnClose->node().SetActive(true);
}

void UIConvertStoneMiniGame::OnClickBtnHotel(int restId) {
  HideHotels();
  // Also replaces the number in the field with a new proposal for these coins.
  SetHotel(restId);
}
