#include "game/minigames/hub/UIConvertStoneMiniGame.h"

#include <algorithm>
#include <charconv>
#include <set>

#include "engine/object/World.h"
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
#include "game/ui/widgets/Bounce.h"

COMPONENT(UIConvertStoneMiniGame);
COMPONENT(MiniGameHotelItem);

static int CoinsPerStone() { return std::max(1, TableGlobal::Get().convertRatioCoinToStoneMiniGame); }
// Coins belong to a region.
static int RegionOf(int restId) { return RestDataManager::GetRegionIdByMapId(restId); }
// The first open one of each region: the others there have the same coins.
static std::vector<int> OpenRestaurants() {
  std::set<int> regions;
  std::vector<int> open;
  for (const MapData& row : RestDataManager::GetListMapData())
    if (GameUtils::RestIsUnlock(row.rest_id) && regions.insert(row.region_id).second)
      open.push_back(row.rest_id);
  return open;
}

void MiniGameHotelItem::InitData(int restId, UIConvertStoneMiniGame* popup) {
  restId_ = restId;
  txtName->SetText(RestaurantUtils::GetRestaurantNameI18n(restId));
  imgCoin->SetSprite(CommonResources::LoadIconCoin(RegionOf(restId)));
  Present(GetComponent<Button>()).AddListener({popup, [popup, restId] { popup->OnClickBtnHotel(restId); }});
}

void MiniGameHotelItem::OnEnable() {
  txtCoin->SetText(std::to_string(CurrencyManager::GetCoin(RegionOf(restId_))));
}

void UIConvertStoneMiniGame::InitEvents() {
  inputStone->numeric = true;
  inputStone->onChange.Add({this, [this](const std::string&) { Check(); }});
  inputStone->onEndEdit.Add({this, &UIConvertStoneMiniGame::OnEndEdit});
  btnOk->AddListener({this, &UIConvertStoneMiniGame::Convert});
  btnOkDisabled->AddListener({this, [this] {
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
  int found = CurrencyManager::GetEnoughCoinHotelId(CoinsPerStone());
  if (found != -1) hotelId = found;
  btnHotel->node().SetActive(OpenRestaurants().size() > 1);
  SetDataBuy();
}

int UIConvertStoneMiniGame::Coins() const { return CurrencyManager::GetCoin(RegionOf(hotelId)); }

int UIConvertStoneMiniGame::Stones() const {
  const std::string& text = inputStone->GetText();
  int count = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), count);
  return error == std::errc() && end == text.data() + text.size() ? std::max(0, count) : 0;
}

void UIConvertStoneMiniGame::SetDataBuy() {
  imgCoin->SetSprite(CommonResources::LoadIconCoin(RegionOf(hotelId)));
  SetStones(Coins() / CoinsPerStone());
  Check();
  txtCoin->SetText(std::to_string(Coins()));
}

// In whole coins: a typed number may be larger than any balance.
void UIConvertStoneMiniGame::Check() {
  int64_t ratio = CoinsPerStone(), stones = Stones(), coins = Coins();
  txtCoin->SetText(std::to_string(stones > 0 ? stones * ratio : coins));
  bool canConvert = stones > 0 && coins >= stones * ratio;
  btnOk->node().SetActive(canConvert);
  btnOkDisabled->node().SetActive(!canConvert);
  btnMinus->SetInteractable(stones > 0);
  btnAdd->SetInteractable(coins >= ratio * (stones + 1));
}

void UIConvertStoneMiniGame::OnEndEdit(std::string text) {
  std::erase_if(text, [](char letter) { return letter < '0' || letter > '9'; });
  inputStone->SetText(text);
  Check();
}

void UIConvertStoneMiniGame::Convert() {
  int stones = Stones();
  int64_t price = int64_t{stones} * CoinsPerStone();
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
  SetDataBuy();
}

// --- whose coins

void UIConvertStoneMiniGame::ShowHotels() {
  hotels->SetActive(true);
  btnClose->node().SetActive(false);  // the list has its own in that place
  Bounce(hotels.Get(), {{0.8f, 0}, {1.03f, 0.15f}, {0.99f, 0.15f}, {1, 0.15f}});
  if (std::exchange(hasHotels_, true)) return;
  for (int restId : OpenRestaurants()) {
    MiniGameHotelItem* cell = World::Instantiate(itemHotel.Get(), itemHotel->node().parent());
    cell->InitData(restId, this);
    cell->node().SetActive(true);
  }
}

void UIConvertStoneMiniGame::HideHotels() {
  hotels->SetActive(false);
  btnClose->node().SetActive(true);
}

void UIConvertStoneMiniGame::OnClickBtnHotel(int restId) {
  hotelId = restId;
  HideHotels();
  SetDataBuy();
}
