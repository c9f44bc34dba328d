#include "game/ui/rewards/Rewards.h"

#include "engine/object/Scenes.h"
#include "game/core/EventManager.h"
#include "game/core/events/BalanceEvents.h"
#include "game/core/events/OceanEvents.h"
#include "game/data/GameUtils.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/Foreground.h"
#include "game/ui/popups/MapBehind.h"

void Rewards::Claim(const std::vector<GameRewardItem>& rewards, const AnalyticData& analytic,
                    const Action<>& mark, RewardLook look) {
  GameUtils::SaveListGameRewardItem(rewards, false, analytic, GATrackingItemType::REWARD);
  mark();
  Show(rewards, std::move(look));
}

// Over a screen of the map at once, and else when the map is quiet again.
static void WhenOnMap(const Action<>& show) {
  constexpr unsigned kBusy =
      Foreground::Loading | Foreground::Elsewhere | Foreground::MiniGame | Foreground::Lesson;
  Foreground::WhenFree(show, Foreground::Has(kBusy) ? Foreground::All : kBusy);
}

// The box has a bar of balances of its own, in the place of the map's.
static void OpenBox(const UIRewardBoxData& box) {
  MapBehind* map = MapBehind::Instance();
  if (map) map->HideUI();
  UIUtils::CreatRewardBox(box);
  if (map) Foreground::WhenFree({map, &MapBehind::ShowUI}, Foreground::Popup | Foreground::Gift);
}

void Rewards::Show(const std::vector<GameRewardItem>& rewards, RewardLook look) {
  UIRewardBoxData box;
  box.rewards = rewards;
  box.addReward = false;
  box.onClaim = std::move(look.onClaim);
  box.headerText1 = std::move(look.headerText1);
  box.headerText2 = std::move(look.headerText2);
  box.restId = look.restId;
  box.showLoyaltyReward = look.showLoyaltyReward;
  box.customizeTopBar = std::move(look.topBar);
  if (!look.from) return OpenBox(box);
  // Taps would open other things below the box until it is there.
  if (MapBehind* map = MapBehind::Instance()) map->ShowPreventTouch();
  UIUtils::CreatBoxAuto({0.5f, 0.5f, 1}, *look.from, {0, -1.24f, 1}, 1.5f, [box, scene = Scenes::Active()] {
    if (MapBehind* map = MapBehind::Instance()) map->HidePreventTouch();
    // The player may have gone into a level meanwhile.
    scene == Scenes::Active() ? OpenBox(box) : WhenOnMap([box] { OpenBox(box); });
  });
}

void Rewards::ShowOnMap(const std::vector<GameRewardItem>& rewards, RewardLook look) {
  EventManager::Fire(BoostChangeEvent{});  // they can be used in the running level already
  WhenOnMap([=] { Show(rewards, look); });
}

void Rewards::TellBalances() {
  EventManager::Fire(GemChangeEvent{});
  EventManager::Fire(BoostChangeEvent{});
  EventManager::Fire(HeartChangeEvent{});
  EventManager::Fire(CoinChangeEvent{});
  EventManager::Fire(UnLimitHeartEvent{});
  EventManager::Fire(BoostUnlimitChangeEvent{});
  EventManager::Fire(RubyChangeEvent{});
  EventManager::Fire(StoneChangeEvent{});
  EventManager::Fire(EventOcean::FishCardChangeEvent{});
  EventManager::Fire(EventOcean::SeashellChangeEvent{});
  EventManager::Fire(LoyaltyCardChangeEvent{});
}
