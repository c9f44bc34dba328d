/*
 * Watches a running game for states that must not last and hands a sentence about them to tell_.
 * LookAtLevel follows the level's clock and the guests' patience frame by frame and speaks at
 * once. Look goes through popups, balances, the map, texts and sound; its findings pass through
 * Wrong, which waits until they have lasted, except those about balances, which are told directly.
 * The checks share state: LookAtLevel leaves clock_ and isCovered_ for the sound check, and the
 * balance check leaves a purchase in toShow_ for the map check.
 */
#include "tools/robot/Always.h"

#include <fmt/format.h>

#include <algorithm>
#include <cctype>
#include <regex>
#include <set>

#include "engine/canvas/InputField.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/Screen.h"
#include "engine/canvas/Stage.h"
#include "engine/canvas/Text.h"
#include "engine/device/DeviceLog.h"
#include "engine/object/Scenes.h"
#include "engine/object/World.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"
#include "game/core/device/AudioConstant.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/DataMiniGame.h"
#include "game/data/DataOcean.h"
#include "game/data/HeartManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/customers/CustomerManager.h"
#include "game/level_screens/hud/UiTopbarGameplay.h"
#include "game/level_screens/lessons/TutorialController.h"
#include "game/map/UIMap.h"
#include "game/map/UITopbarMap.h"
#include "game/monetisation/wheels/PrizeWheel.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/Foreground.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/UIPopup.h"
#include "game/ui/top_bar/TopBarController.h"
#include "tools/robot/hands/Lessons.h"
#include "tools/robot/hands/MiniGameHands.h"

using GamePlay::GamePlayManager;

static constexpr double kToSettle = 1.5;  // seconds, until what opens or closes has done so

// Makes names comparable: a run of digits shrinks to one '#' and "(Clone)" is dropped wherever it
// stands, so "Slot_12(Clone)" and "Slot_7" both become "Slot_#". Faults are keyed by their text,
// so copies that differ in number share one entry.
std::string Always::Plain(std::string_view name) {
  static constexpr std::string_view kCopy = "(Clone)";
  std::string plain;
  for (size_t i = 0; i < name.size(); ++i) {
    bool isDigit = std::isdigit(static_cast<unsigned char>(name[i])) != 0;
    if (name.substr(i).starts_with(kCopy))
      i += kCopy.size() - 1;
    else if (!isDigit || !plain.ends_with('#'))
      plain += isDigit ? '#' : name[i];
  }
  return plain;
}

// A popup gives its own name, its direct child "Popup/child", and what lies deeper
// "Popup/../parent/node", even when nothing was left out between. Without a popup it is
// "parent/node", or the bare name at the root.
std::string Always::NameOf(const Node& node) {
  const auto* popup = node.GetInParents<UIPopup>();
  const Node *top = popup ? &popup->node() : nullptr, *above = node.parent();
  std::string name = Plain(node.name);
  if (above && &node != top) name = Plain(above->name) + "/" + name;
  return top && top != above && top != &node ? Plain(top->name) + "/../" + name : name;
}

// The empty balances_ makes the next LookAtBalances take what it finds as its start and skip the
// log up to there. Otherwise the other saved game would look like an unexplained change.
void Always::Forget() {
  faults_.clear();
  balances_.clear();
  toShow_.clear();
}

// The text is the key, and try_emplace keeps the time of the first look. Both limits must be
// passed: with forSeconds 3, looks at 0, 2 and 4 seconds tell at the third, while looks at 0 and
// 10 seconds tell nothing yet. From then on it tells at each further look. A text that changes,
// say in a number it quotes, starts a new wait.
void Always::Wrong(const std::string& what, double forSeconds) {
  Fault& fault = faults_.try_emplace(what, Time::RealNow()).first->second;
  fault.isSeen = true;
  if (++fault.looks >= 3 && Time::RealNow() - fault.began > forSeconds) tell_(what);
}

// The marks are cleared first, the checks set them again through Wrong, and what stayed unmarked
// is erased. So a fault has to be there at consecutive looks, and one that goes away and returns
// starts from nothing. Balances come before the map because toShow_ is filled there.
void Always::Look() {
  for (auto& [what, fault] : faults_) fault.isSeen = false;
  LookAtPopups();
  LookAtBalances();
  LookAtMap();
  LookAtTexts();
  LookAtSound();
  std::erase_if(faults_, [](const auto& fault) { return !fault.second.isSeen; });
}

// --- the level

std::string Always::OverLevel() {
  // These may be open while the level goes on, so they do not count as covering it.
  static const std::set<std::string> kBeside{"UILoadIndicator", "UIAchievementUnlock", "UIDailyQuestUnlock",
                                             "Banner"};
  std::string names;
  for (const auto& [key, popup] : PopupManager::Instance().uiPool) {
    // A popup whose root is switched off counts as closed here; LookAtPopups complains if it stays
    // that way.
    if (!popup || !popup->node().IsActive() || (popup->root && !popup->root->activeSelf())) continue;
    if (std::string name = Plain(popup->node().name); !kBeside.contains(name)) names += " " + name;
  }
  for (const char* card : {"Advert", "Store", "Social"})
    if (World::FindActive(card)) names += std::string(" ") + card;
  // A space precedes each name, as in " Advert Store", so callers can append the result straight
  // to a message, and empty means bare.
  return names;
}

// The level's clock runs, and its guests lose patience, exactly when nothing lies over it.
void Always::LookAtLevel() {
  auto* level = GamePlayManager::Instance();
  auto* bar = UiTopbarGameplay::Instance();
  double now = Time::RealNow();
  // Outside a running level clock_ is -1. That makes the next level start its measurements anew,
  // and LookAtSound reads it as no level being played.
  if (!level || !bar || !level->inGame || GamePlayManager::hasGameResult) {
    clock_ = -1;
    return;
  }
  std::string over = OverLevel();
  // The first frame of a level and each change between covered and bare restart both timers. The
  // patience noted under an earlier cover is dropped, since guests may rightly have lost some in
  // between.
  if (clock_ < 0 || isCovered_ != !over.empty()) {
    isCovered_ = !over.empty();
    coveredOrBare_ = clockMoved_ = now;
    patience_.clear();
  }
  bool hasSettled = now - coveredOrBare_ > kToSettle;
  if (bar->countTime != clock_) {
    // With clock_ at -1 there is no earlier value to compare with, so the first reading is just
    // stored. Movement within the first 1.5 seconds of a cover is allowed while things settle.
    if (clock_ >= 0 && isCovered_ && hasSettled) tell_("the level's clock runs below" + over);
    clock_ = bar->countTime;
    clockMoved_ = now;
  }
  // Reasons for which the clock may stand in a bare level. While one holds, clockMoved_ is pushed
  // along, so the six seconds count from its end: if the last one ends at second 20, a standing
  // clock is told after second 26.
  bool isClockOff = GamePlayManager::IsEndless() || GamePlayManager::isPuddingActive || Lessons::IsShown() ||
                    GamePlay::TutorialController::pauseTopBarTime || GamePlay::TutorialController::hasTut ||
                    bar->GetTimeRemain() < 1 || Foreground::Has(Foreground::Indicator);
  if (isClockOff) clockMoved_ = now;
  if (!isCovered_ && now - clockMoved_ > 6) tell_("the level's clock stands, though nothing lies over it");
  if (!isCovered_ || !hasSettled || !CustomerManager::Instance()) return;
  for (const auto& guest : CustomerManager::Instance()->listCustomer) {
    if (!guest || !guest->node().activeSelf() || !guest->bubble->CanServe()) continue;
    float left = guest->bubble->Patience();
    // The first value seen after settling is kept and later ones are measured against it, not
    // against the previous frame, so a slow drain adds up. From 0.80 down to 0.76 is 0.04 and is
    // told; 0.78 is still within the tolerance.
    if (patience_.try_emplace(guest.Get(), left).first->second - left > 0.03f)
      tell_("guests lose patience below" + over);
  }
}

// --- popups and the map

void Always::LookAtPopups() {
  std::map<std::string, int> count;
  for (const UIPopup* popup : World::FindComponents<UIPopup>()) {
    if (!popup->node().IsActive() || popup->node().IsDestroying()) continue;
    std::string name = Plain(popup->node().name);
    if (name == "UILoadIndicator") Wrong("the game waits for ever", 40);
    // Both may come and go during loading, so they are left out of the checks for doubles,
    // leftovers and dead crosses.
    if (name == "UILoadIndicator" || name == "UILoading") continue;
    // Compared with exactly 2, so that three of a kind still count as one look in Wrong and not as
    // two.
    if (++count[name] == 2) Wrong("two at once of " + name, 3);
    if (popup->root && !popup->root->activeSelf()) Wrong("closed and still there: " + name, 3);
    const auto& cross = popup->btnClose;
    if (cross && cross->node().IsActive() && !cross->enabled()) Wrong("the cross is dead in " + name, 15);
  }
}

void Always::LookAtMap() {
  const UIMap* map = UIMap::Instance();
  // A reward on show settles the last purchase. This has to come before the return below, which
  // leaves the method for that same reward.
  if (UIUtils::gameReward || World::FindActive("UIRewardLoyalty")) toShow_.clear();
  if (!map || !map->node().IsActive() || UIUtils::gameReward || Lessons::IsShown()) return;
  // The strict checks hold for a bare map only; the balances on the bars are compared even with a
  // popup open.
  if (PopupManager::Instance().IsNoActivePopup()) {
    if (!map->IsShown()) Wrong("a bare map hides its buttons", 15);
    if (map->preventTouch->IsActive()) Wrong("a bare map takes no taps", 15);
    if (Time::Scale() != 1) Wrong("time runs at another pace on the map", 6);
    if (!toShow_.empty()) Wrong("bought, and never shown: " + toShow_, 10);
  }
  LookAtTopBars();
}

// The map's bar waits above the screen while a popup is open.
static bool IsOnScreen(const Node& node) {
  Vec2 center = Stage::ToScreen(node) * node.LocalRect().Center();
  return Rect{0, 0, static_cast<float>(Screen::width), static_cast<float>(Screen::height)}.Contains(center);
}

void Always::LookAtTopBars() {
  // A prize that waits to be claimed has yet to fly to its balance.
  for (const PrizeWheel* wheel : World::FindComponents<PrizeWheel>())
    if (wheel->isSpining() && wheel->node().IsActive()) return;
  // Labels count only if they are drawn visibly and their centre is on the screen; a hidden bar
  // may hold old numbers.
  std::set<const Node*> seen;
  for (const Stage::Item& item : Stage::Items())
    if (item.alpha > 0.1f && IsOnScreen(item.graphic->node())) seen.insert(&item.graphic->node());
  // The label must show the plain decimal number. It may lag behind for 8 seconds, and since the
  // message holds both numbers, a label that keeps moving starts the wait again with each new
  // text.
  auto compare = [&](const Ref<Text>& label, int saved) {
    if (label && seen.contains(&label->node()) && label->Shown() != std::to_string(saved))
      Wrong(fmt::format("{} says {}, not {}", NameOf(label->node()), label->Shown(), saved), 8);
  };
  auto compareHearts = [&](const HeartCounter& bar) {
    compare(bar.txtHeart, HeartManager::GetHeart());
    compare(bar.txtHeart2, HeartManager::GetHeart());
  };
  for (const TopBarController* bar : World::FindComponents<TopBarController>()) {
    if (!bar->node().IsActive() || (bar->touchBlock && bar->touchBlock->IsActive())) continue;
    compare(bar->txtGem, CurrencyManager::GetGem());
    compare(bar->txtCoin, CurrencyManager::GetCoin(bar->GetRegionId()));
    compare(bar->txtCardDeco, CurrencyManager::GetCardDeco());
    compare(bar->txtCard, CurrencyManager::GetFashionCard());
    compare(bar->txtRuby, DataMiniGame::GetNumRuby());
    compare(bar->txtStone, DataMiniGame::GetNumStone());
    compare(bar->txtFishCard, DataOcean::GetNumFishCard());
    compare(bar->txtSeashell, DataOcean::GetNumSeashell());
    compare(bar->txtNumSilverLoyalty, CurrencyManager::GetLoyaltyCard(RewardType::SilverLoyaltyCard));
    compare(bar->txtNumGoldLoyalty, CurrencyManager::GetLoyaltyCard(RewardType::GoldLoyaltyCard));
    compareHearts(*bar);
  }
  if (const UITopbarMap* bar = UITopbarMap::Instance()) {
    compare(bar->txtGem, CurrencyManager::GetGem());
    // This bar has no region of its own to ask, so its coins are compared with those of the
    // current region.
    compare(bar->txtCoin, CurrencyManager::GetCoin(GamePlayManager::currentRegion));
    compareHearts(*bar);
  }
}

// --- what the player has

// None is negative, and none changes but by an event that the analytics hear of.
void Always::LookAtBalances() {
  static const std::set<std::string> kWithoutBox{"NO_ADS_PACK", "GOLDEN_TICKET",
                                                 "PUZZLE_BUY_TIME_BUNDLE_IAP"};
  // A team's price is set aside until the server has answered.
  int held = DataManager::Get().common.GetInt("team_held");
  // The held gems are added back, so setting a price aside changes nothing here: 500 gems become
  // 400 plus 100 held. Without that it would look like a loss with no event.
  std::map<std::string, int64_t> now{{"gems", CurrencyManager::GetGem() + held},
                                     {"coins 1", CurrencyManager::GetCoin(1)},
                                     {"coins 2", CurrencyManager::GetCoin(2)}};
  const auto& log = DeviceLog::Entries();
  // The first look has nothing to compare with: it takes the balances as they are and passes over
  // the entries logged until now.
  if (balances_.empty()) {
    balances_ = now;
    logged_ = log.size();
  }
  for (; logged_ < log.size(); ++logged_) {
    const auto& [service, event, values] = log[logged_];
    if (event == "BUY_IAP_SUCCESS") {
      std::string code = values.Find("product_code")->AsText();
      if (!kWithoutBox.contains(code)) toShow_ = code;
    }
    const Json *before = values.Find("value_before"), *after = values.Find("value_after"),
               *region = values.Find("rest_id");
    if (service != "analytics" || !before || !after) continue;
    // Gem events belong to "gems", and a coin event with rest_id 2 to "coins 2". Others get an
    // empty name, which is no key in balances_, and are skipped below.
    std::string name = event.starts_with("Gem")              ? "gems"
                       : event.starts_with("Coin") && region ? "coins " + region->AsText()
                                                             : "";
    if (!balances_.contains(name)) continue;
    // Events must join up: from 50, an event 50 to 30 and then one 30 to 45 are fine, but one that
    // begins at 40 shows that something changed unheard.
    if (before->AsInt() != balances_[name])
      tell_(fmt::format("{} were {} and are {} before {}", name, balances_[name], before->AsInt(),
                        values.Write()));
    balances_[name] = after->AsInt();
  }
  for (const auto& [name, value] : now) {
    if (value < 0) tell_(fmt::format("{} are {}", name, value));
    // After the events are replayed, balances_ holds what they explain. If they end at 45 and the
    // game has 40, the difference of 5 came without an event.
    if (balances_[name] != value) tell_(fmt::format("{} were {} and are {}", name, balances_[name], value));
  }
  // Going on from the real values means that one unexplained change is told once and not at each
  // later look.
  balances_ = now;
}

// --- what is read and heard

void Always::LookAtTexts() {
  // Both must match the whole text. The first finds keys left untranslated, such as "Shop/title"
  // or "daily_bonus_2". The second finds "-5" and "-12 x" but lets a discount such as "-20%" pass.
  static const std::regex kTerm("[A-Za-z]{3,}/\\w+|[a-z]+(_[a-z0-9]+)+"), kBelowZero("-\\d.*[^%]|-\\d");
  // Brings the layout up to date before places are measured below.
  Layout::Update();
  auto width = static_cast<float>(Screen::width), height = static_cast<float>(Screen::height);
  for (const Stage::Item& item : Stage::Items()) {
    const auto* text = dynamic_cast<const Text*>(item.graphic);
    if (!text || item.alpha * text->color.a <= 0.05f || text->Shown().empty() ||
        text->node().GetInParents<InputField>())
      continue;
    const std::string& shown = text->Shown();
    if (shown.find("{[NUM]} x") != shown.npos) continue;  // the random player wrote that, in the chat say
    Rect place = text->node().LocalRect();
    Vec2 middle = item.toScreen * place.Center();
    if (middle.x < 0 || middle.y < 0 || middle.x > width || middle.y > height) continue;
    std::string where = fmt::format("\"{}\" in {}", shown.substr(0, 80), NameOf(text->node()));
    if (shown.find("{[") != shown.npos || std::regex_match(shown, kTerm))
      Wrong("no text for players: " + where, 1);
    if (shown != "-1" && std::regex_match(shown, kBelowZero)) Wrong("less than nothing: " + where, 1);
    // Matches "00:00" and "00:00:00" but not "00:00:05". A countdown may rest at zero for a while
    // until something follows it.
    if (shown.starts_with("00:00") && shown.find_first_not_of("0:") == shown.npos)
      Wrong("time is up for good: " + where, 20);
    // A text with a minSize may shrink, so it is measured at the smallest size allowed: fontSize
    // 30 with minSize 12 is measured at 12, with minSize 0 at 30. It is too long only if even that
    // does not fit.
    TextLook smallest{
        std::max(1.f, text->minSize > 0 ? std::min(text->minSize, text->fontSize) : text->fontSize),
        text->bold,
        text->outline,
        text->outlineWidth,
        text->shadow,
        text->shadowOffset,
        text->lineSpacing,
        static_cast<int>(text->align)};
    Vec2 needs = Fonts::Measure(smallest, shown, text->wrap ? place.w : 0);
    // Some overhang is tolerated: a place 100 wide and 40 high takes up to 112 by 56. Places
    // without width or height are not judged.
    if (place.w > 0 && place.h > 0 && (needs.x > place.w * 1.08f + 4 || needs.y > place.h * 1.25f + 6))
      Wrong("too long for its place: " + where, 1);
  }
}

// Where somebody is, its music plays, and no other.
void Always::LookAtSound() {
  bool map = false, level = false;
  for (const std::string& name : Sound::Playing()) {
    map = map || name.starts_with("Bg_Map");
    level = level || name.starts_with("Bg_Gameplay");
  }
  // Stands before the return below, so it also holds during an advert or while loading, when
  // silence is allowed.
  if (map && level) Wrong("the music of the map and of a level at once", 3);
  if (AudioConstant::GetMusicVolume() <= 0 || World::FindActive("Advert") || World::FindActive("UILoading"))
    return;
  if (!map && Scenes::Active() == "Map" && !MiniGameHands::Level()) Wrong("the map is silent", 6);
  // clock_ and isCovered_ are those of the last LookAtLevel, so this relies on that being called
  // after each frame.
  if (!level && clock_ >= 0 && !isCovered_ && !Lessons::IsShown()) Wrong("the level is silent", 6);
}
