/*
 * Plays a level's short effects on pooled nodes: pictures that fly to the goal's icon or to a
 * customer, served dishes and combo banners. Take finds a switched-off node or makes one, and the
 * Creat methods place it and switch it on. The node is switched off when its animation ends, which
 * is what hands it back. Being inactive therefore means being free, and a node left on would not
 * be used again. The tweens started here run on real time.
 */
#include "game/level_screens/hud/EffectManager.h"

#include "engine/data/Log.h"
#include "game/core/device/AudioConstant.h"
#include "game/data/tables/TableLevels.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/level_screens/hud/BoostGameplayController.h"
#include "game/level_screens/hud/UiTopbarGameplay.h"
#include "game/ui/resources/AudioManager.h"

COMPONENT(EffectItem);
COMPONENT(ComboAnim);
COMPONENT(EffectManager);

using GamePlay::GamePlayManager;
using GamePlay::ResourceManager;

static Tween After(const Object* owner, float seconds, Action<> action) {
  return Tween::Delay(owner, seconds, std::move(action)).UseRealTime();
}

// The loader is asked only when no node kept under this name is switched off. Several nodes may
// share a name, hence the multimap: three coins in flight at once are three nodes. A new node
// comes back switched off, just like a reused one, so the caller must switch it on. Effects and
// dishes share the pool, so a dish must not bear an effect's name. Gives null when the resource is
// missing.
Node* EffectManager::Take(const std::string& name, const Node* (*load)(const std::string&)) {
  auto [from, to] = pool_.equal_range(name);
  for (; from != to; ++from)
    if (from->second && !from->second->activeSelf()) return from->second.Get();
  const Node* source = load(name);
  if (!source) {
    Log::Error("fx null resource");
    return nullptr;
  }
  Node* made = World::Instantiate(*source, nullptr);
  made->name = name;
  made->SetActive(false);
  made->SetParent(&node());
  pool_.emplace(name, made);
  return made;
}

// The enum's value is the index into kEffectNames, so the two must keep the same order.
void EffectManager::CreatAnim(EffectType type, Vec3 position) {
  Node* effect = Take(kEffectNames[static_cast<int>(type)], [](const std::string& name) {
    return ResourceManager::Instance().LoadEffectByName(name);
  });
  if (!effect) return;
  effect->SetActive(true);
  Present(effect->GetComponent<EffectItem>()).ShowAnim(position);
}

void EffectManager::CreatFoodServe(const std::string& foodName, Vec3 from, Vec3 to) {
  Node* food = Take(foodName,
                    [](const std::string& name) { return ResourceManager::Instance().LoadFoodObject(name); });
  if (!food) return;
  food->SetActive(true);
  // A reused dish still lies at its last bubble at 52 percent of its size, so place and scale are
  // set anew. With scaleFood at 0.01 it shrinks to 0.0052 on the way.
  food->SetWorldPosition({from.x, from.y, 0});
  food->SetScale(scaleFood);
  Tween::Scale(food, scaleFood * 0.52f, timeMoveFoodToBubble).UseRealTime();
  Tween::Move(food, to, timeMoveFoodToBubble)
      .SetEase(Ease::Linear)
      .UseRealTime()
      .OnComplete({food, [food] { food->SetActive(false); }});
}

void EffectManager::CreatAnimCombo(int comboNum, Vec3 position) {
  Node* banner = Take("Combo" + std::to_string(comboNum), [](const std::string& name) {
    return ResourceManager::Instance().LoadEffectByName(name);
  });
  if (!banner) return;
  banner->SetActive(false);
  // Placed before it is switched on, because ComboAnim::OnEnable starts the animation and works
  // out its rise from where the banner stands.
  banner->SetWorldPosition({position.x, position.y, 0});
  banner->SetActive(true);
}

void EffectItem::ShowAnim(Vec3 place) {
  // A reused item carries leftovers: FlyToGoal leaves the icon at the top bar and Rise leaves it
  // 120 higher. Tweens are killed for the item and for the icon's node, since both serve as
  // owners.
  Tween::KillAllOf(this);
  Tween::KillAllOf(&iconFly->node());
  iconFly->node().SetLocalPosition({});
  iconFly->node().SetScale(1);
  iconFly->node().SetActive(false);
  if (flare) flare->SetActive(false);
  node().SetWorldPosition({place.x, place.y, 0});
  auto& sounds = AudioManager::Instance();
  // May be null; a booster's picture then starts at the customer's own place.
  BoostGameplayController* buttons = BoostGameplayController::Instance();
  switch (fxType) {
    case EffectType::AddCoin:
      iconFly->SetSprite(UiTopbarGameplay::CoinPicture());
      After(this, 0.25f, {this, &EffectItem::FlyToGoal});
      return;
    case EffectType::AddSmile:
      After(this, 0.1f, {this, [this, &sounds] {
                           Node* icon = &iconFly->node();
                           icon->SetActive(true);
                           sounds.PlayAudio(AudioConstant::CollectSmile);
                           Sequence(this)
                               .Append(Tween::Scale(icon, 2, 0.15f))
                               .Append(Tween::Scale(icon, 1.7f, 0.15f))
                               .Call({this, &EffectItem::FlyToGoal})
                               .AsTween()
                               .UseRealTime();
                         }});
      return;
    case EffectType::AddDish:
      After(this, 0.25f, {this, [this, &sounds] {
                            sounds.PlayAudio(AudioConstant::CollectDish);
                            FlyToGoal();
                          }});
      return;
    case EffectType::Pudding:
      return FlyToCustomer(buttons ? buttons->GetPosBtnPudding() : place, place, 0.5f);
    case EffectType::Cupcake:
      // With flyCupcake off there is no flight: the icon appears over the customer at its final
      // 0.7 scale and only rises.
      if (EffectManager::flyCupcake)
        return FlyToCustomer(buttons ? buttons->GetPosBtnCupcake() : place, place, 0.7f);
      iconFly->node().SetActive(true);
      iconFly->node().SetScale(0.7f);
      return Rise();
    case EffectType::Groceries:
      return FlyToCustomer(buttons ? buttons->GetPosBtnGroceries() : place, place, 1);
    default:
      return Finish();
  }
}

// Moves the icon and not the item. A smile arrives here at scale 1.7 and shrinks to 1 in flight.
// Without a top bar there is no goal to reach, so the item ends at once.
void EffectItem::FlyToGoal() {
  UiTopbarGameplay* bar = UiTopbarGameplay::Instance();
  if (!bar) return Finish();
  iconFly->node().SetActive(true);
  Tween::Scale(&iconFly->node(), 1, timeFlyToTopbar).UseRealTime();
  Tween::Move(&iconFly->node(), bar->GetPosIconGoal(), timeFlyToTopbar)
      .UseRealTime()
      .OnComplete({this, [this] {
                     // Asked again, because the bar may have gone during the flight of
                     // timeFlyToTopbar seconds.
                     if (UiTopbarGameplay::Instance()) UiTopbarGameplay::Instance()->ZoomIconTopbar();
                     Finish();
                   }});
}

// Here the whole item travels, so it is first taken from the customer, where ShowAnim put it, to
// the button. The icon stays at the item's centre until Rise lifts it.
void EffectItem::FlyToCustomer(Vec3 from, Vec3 to, float scale) {
  Node* icon = &iconFly->node();
  auto* line = node().GetOrAddComponent<MoveLine>();
  line->arcHeight = 2;  // the screen is only some eleven units high
  node().SetWorldPosition({from.x, from.y, 0});
  icon->SetActive(true);
  Tween::Scale(icon, scale, 0.25f).UseRealTime();
  line->SetUpMove(to, {});
  // The flare and the rise wait 0.2 seconds beyond the flight's own time.
  After(this, line->GetTimeMove() + 0.2f, {this, [this, line] {
                                             line->SetMoveFinish();
                                             if (flare) flare->SetActive(true);
                                             Rise();
                                           }});
}

void EffectItem::Rise() {
  Node* icon = &iconFly->node();
  Tween::LocalMoveY(icon, icon->LocalPosition().y + 120, 0.3f)
      .UseRealTime()
      .OnComplete({this, &EffectItem::Finish});
}

// Being switched on is what plays the banner, so it must be off before each showing. The amount
// shown is doubled as in UiTopbarGameplay::AddCoinCombo: a combo3 of 5 reads "+10" with
// doubleIncome.
void ComboAnim::OnEnable() {
  GamePlayGeneralData pay = TableGamePlayData::Get().GetData(GamePlayManager::currentRes);
  int coins = effectType == EffectType::Combo3   ? pay.combo3
              : effectType == EffectType::Combo4 ? pay.combo4
                                                 : pay.combo5;
  txtNumCoin->SetText("+" + std::to_string(GamePlayManager::boostData.doubleIncome ? 2 * coins : coins));
  Node *icon = &imgIcon->node(), *flash = &imgFlash->node();
  icon->SetScale(0);
  imgIcon->SetAlpha(0);
  groupCoin->SetActive(false);
  float top = node().LocalPosition().y + 0.3f;
  Sequence(this)
      .Wait(0.3f)
      .Append(Tween::Scale(icon, 1.4f, 0.2f))
      .Join(Tween::Fade(imgIcon.Get(), 1, 0.3f))
      .Append(Tween::Scale(icon, 0.85f, 0.2f))
      .Call({this, [this] { groupCoin->SetActive(true); }})
      .Append(Tween::Scale(icon, 1, 0.2f))
      .Append(Tween::LocalMoveY(&node(), top, 0.3f).SetEase(Ease::Linear))
      .Call({this, [this] { node().SetActive(false); }})
      .AsTween()
      .UseRealTime();
  // The flash runs beside the first sequence and takes 0.7 seconds in all. The first lasts at
  // least 1.2, so switching the node off at its end does not cut the flash short.
  imgFlash->SetAlpha(0);
  flash->SetScale(1);
  Sequence(this)
      .Append(Tween::Fade(imgFlash.Get(), 1, 0.15f))
      .Append(Tween::Scale(flash, {1.5f, 1, 1}, 0.15f))
      .Append(Tween::Scale(flash, 1, 0.2f))
      .Append(Tween::Fade(imgFlash.Get(), 0, 0.2f))
      .AsTween()
      .UseRealTime();
}
