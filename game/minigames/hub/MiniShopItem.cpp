/*
 * Sells one pack of the mini-games' shop and drives the arrows that scroll the row of packs.
 * InitData fills a pack from its table row and must come first, since the later steps read that
 * row and the hub. A tap on buy goes straight to Pay when the rubies suffice; otherwise
 * UIConvertRuby asks first, and its callback takes the gems and then joins the same Pay. Pay takes
 * the rubies, counts them for the achievements and ends in AddRewardBuy, which saves the reward
 * and refreshes the hub.
 */
#include "game/minigames/hub/MiniShopItem.h"

#include <algorithm>

#include "engine/object/World.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataMiniGame.h"
#include "game/data/GameUtils.h"
#include "game/data/Whereabouts.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/goals/chapters/ChapterManager.h"
#include "game/minigames/hub/UIConvertRuby.h"
#include "game/minigames/hub/UIMiniGame.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/resources/CommonResources.h"

COMPONENT(MiniShopItem);
COMPONENT(MiniGameScrollShop);

static int Owned(RewardType type) {
  switch (type) {
    case RewardType::TICKET_MINI_GAME:
      return DataMiniGame::GetTicket();
    case RewardType::MINI_GAME_RESET:
      return DataMiniGame::GetMiniGameBoosterQuantity(BoostType::MiniGameReset);
    case RewardType::MINI_GAME_UNDO:
      return DataMiniGame::GetMiniGameBoosterQuantity(BoostType::MiniGameUndo);
    case RewardType::MINI_GAME_ADD_TUBE:
      return DataMiniGame::GetMiniGameBoosterQuantity(BoostType::MiniGameAddTube);
    case RewardType::MINI_GAME_HINT:
      return DataMiniGame::GetMiniGameBoosterQuantity(BoostType::MiniGameHint);
    default:
      return CurrencyManager::GetGameRewardQuantity(type, -1);
  }
}

void MiniShopItem::OnStart() { btnBuy->AddListener({this, &MiniShopItem::OnClickBtnBuy}); }

void MiniShopItem::InitData(const ShopMiniGameModel& row, UIMiniGame* hub) {
  row_ = row;
  // The node is named after the last part of the key: "a/b" gives "b". Without a slash, rfind
  // returns npos, npos + 1 wraps to 0, and the whole key is kept.
  node().name = row.key_name.substr(row.key_name.rfind('/') + 1);
  hub_ = hub;
  txtPrice->SetText(std::to_string(row.cost));
  for (const auto& label : {txtNumber, txtNumberAnim}) label->SetText("x" + std::to_string(row.number));
  txtName->SetTerm(row.key_name);
  // The second icon is the template that AddRewardBuy copies, so it must carry this pack's picture
  // before the first purchase.
  for (const auto& icon : {imgIcon, imgIconAnim})
    icon->SetSprite(CommonResources::GetSpriteCommonAtlas(GameRewardItem::GetIconName2(row.type, -1)));
  ShowOwned();
}

void MiniShopItem::ShowOwned() {
  I18nExtension::SetTextI18n(txtOwned.Get(), "MiniGame/you_have",
                             {{"NUM", std::to_string(Owned(row_.type))}});
}

AnalyticData MiniShopItem::Parameters() const {
  return {
      {"change_type", "BUY_MINIGAME_BOOST_SHOP"},        {"location", GameAnalytics::GetTrackingLocation()},
      {"reward_type", static_cast<int>(row_.type)},      {"hotel", GamePlay::Whereabouts::currentRes},
      {"level_format", GameAnalytics::GetLevelFormat()}, {"is_convert", "1"}};
}

void MiniShopItem::OnClickBtnBuy() {
  int rubies = DataMiniGame::GetNumRuby();
  // Nothing is taken yet on this path; the gems and rubies go only once the player agrees in the
  // popup.
  if (rubies < row_.cost) return PayWithGems(rubies);
  Pay(row_.cost);
  ChapterManager::CountMinigameBuyItemShop(row_.number);
}

void MiniShopItem::PayWithGems(int rubies) {
  // At least 1, so that a zero in the table cannot cause a division by zero.
  int ratio = std::max(1, TableShopMiniGame::Get().convert_ratio);
  int missing = row_.cost - rubies;
  // Rounds up, so a started gem counts whole: 25 missing rubies at a ratio of 10 give (25 + 9) /
  // 10 = 3 gems, and 20 give 2.
  int gems = (missing + ratio - 1) / ratio;
  // The amounts are copied when the popup opens, but the gem balance is read again on the tap.
  // With a cost of 50, 30 rubies held and a ratio of 10, it takes 2 gems and then the 30 rubies.
  Action<> buy(this, [=, this] {
    if (CurrencyManager::GetGem() < gems) return UIUtils::OfferGems(gems);
    CurrencyManager::CostGem(gems, Parameters(), GATrackingItemType::MiniShop);
    Pay(rubies);
  });
  Popups::Open<UIConvertRuby>([&](auto& popup) { popup.Init(missing, gems, rubies, buy); });
}

// Takes what is really paid in rubies: the full cost, or just the held part when gems cover the
// rest.
void MiniShopItem::Pay(int rubies) {
  DataMiniGame::CostRuby(rubies, Parameters());
  AchievementManager::CountSpendRuby(rubies);
  AddRewardBuy();
}

void MiniShopItem::AddRewardBuy() {
  GameUtils::SaveGameRewardItem({row_.type, row_.number}, true, {{"change_type", "BUY_BOOST_MINI_SHOP"}},
                                GATrackingItemType::MiniShop);
  // After the reward is saved, because InitUI also makes the listed packs show anew how many the
  // player owns.
  if (hub_) hub_->InitUI();
  // A copy flies up and is destroyed at the end, so the template stays in place for the next
  // purchase.
  Node* flying = World::Instantiate(imgIconAnim->node(), imgIconAnim->node().parent());
  flying->SetActive(true);
  Tween::AnchoredMoveY(flying, flying->AnchoredPosition().y + 80, 0.7f).OnComplete({flying, [flying] {
                                                                                      World::Destroy(flying);
                                                                                    }});
  AudioManager::Instance().PlayAudio(AudioConstant::Clean_Done);
}

// --- the arrows

void MiniGameScrollShop::OnStart() {
  btnBack->AddListener({this, [this] { Move(-0.5f); }});
  btnNext->AddListener({this, [this] { Move(0.5f); }});
  scroll->onScroll.Add({this, &MiniGameScrollShop::OnScroll});
  // Sets both arrows once before any scrolling has reported a position.
  OnScroll({});
}
void MiniGameScrollShop::Move(float by) {
  // Positions run from 0 to 1, so a step is cut off at the end: from 0.7, a step of 0.5 goes to 1.
  scroll->MoveTo({std::clamp(scroll->HorizontalPosition() + by, 0.f, 1.f), 0}, 0.15f);
}
void MiniGameScrollShop::OnScroll(Vec2 position) {
  // An arrow goes shortly before its end is reached: at 0.5 both show, at 0.9 only back, at 0.1
  // only next.
  btnNext->node().SetActive(position.x <= 0.85f);
  btnBack->node().SetActive(position.x >= 0.25f);
}
