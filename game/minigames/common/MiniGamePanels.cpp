/*
 * Runs the panels that cover a mini-game: pause, help and the offers to continue a lost level.
 * Enabling one pops it in and hides the run's header, which returns once no panel is left. A
 * choice that closes a panel hides it first and then hands control back to MiniGameRun, which
 * resumes the clock, opens the next panel or goes on with the level. Prices and advert limits
 * depend on what the run has already taken.
 */
#include "game/minigames/common/MiniGamePanels.h"

#include "engine/canvas/DoubleTap.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataManager.h"
#include "game/data/DataMiniGame.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/minigames/common/MiniGameRun.h"
#include "game/monetisation/adverts/AllAdsManager.h"
#include "game/monetisation/adverts/RewardedAdvert.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/Foreground.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/top_bar/ShowsTopBar.h"
#include "game/ui/widgets/Bounce.h"

COMPONENT(MiniGamePause);
COMPONENT(MiniGameHelp);
COMPONENT(MiniGameOffer);

MiniGameRun& MiniGamePanel::Run() { return Present(MiniGameRun::Instance()); }

void MiniGamePanel::OnEnable() {
  Foreground::LetPlayerLook(node());
  // Grows from 0.8 past full size to 1.03, dips to 0.99 and settles at 1, in 0.45 seconds
  // altogether.
  root->SetScale(0.8f);
  Bounce(root.Get(), {{1.03f, 0.15f}, {0.99f, 0.15f}, {1, 0.15f}});
  AudioManager::Instance().PlayAudio(AudioConstant::Open_Popup);
  Run().header->SetAlpha(0);
}
void MiniGamePanel::OnDisable() {
  // Asks for the run without Present, so a run or header that is already gone is passed over.
  MiniGameRun* run = MiniGameRun::Instance();
  if (run && run->header) run->header->SetAlpha(run->HasPanel() ? 0.f : 1.f);
}

// --- pause

void MiniGamePause::OnStart() {
  btnContinue->AddListener({this, [this] {
                              Hide();
                              Run().UnPauseTimer();
                            }});
  btnQuit->AddListener({this, [this] {
                          Hide();
                          Run().ShowGameFinish();
                        }});
}

// --- help

void MiniGameHelp::OnStart() { btnNext->AddListener({this, &MiniGameHelp::OnClickNext}); }

bool MiniGameHelp::CheckHasTut() {
  DataMiniGame& saved = DataManager::Get().minigame;
  const char* seen = Run().Names().tutorialKey;
  if (saved.GetInt(seen) == 1) return false;
  // The help counts as seen once it opens, not once it is read to the end.
  saved.SetInt(seen, 1);
  isFirst_ = true;
  Open();
  return true;
}

void MiniGameHelp::Open() {
  Run().PauseTimer();
  ShowPage(1);
  Show();
}
void MiniGameHelp::OnClickNext() { page_ == 1 ? ShowPage(2) : HideTut(); }

void MiniGameHelp::ShowPage(int page) {
  page_ = page;
  page1->SetActive(page == 1);
  page2->SetActive(page == 2);
}

void MiniGameHelp::HideTut() {
  Hide();
  Run().UnPauseTimer();
  // Clears the flag as it reads it, so help opened later through Open alone only restarts the
  // clock.
  if (std::exchange(isFirst_, false)) Run().OnFirstHelpClosed();
}

// --- offers to go on

const OfferNames& MiniGameOffer::Names() const {
  return kind == OfferKind::MoreTime ? Run().Names().moreTime : Run().Names().secondChance;
}
const OfferTerms& MiniGameOffer::Terms() const {
  return kind == OfferKind::MoreTime ? Run().Rules().moreTime : Run().Rules().secondChance;
}
// The price follows how often this kind of offer was bought, so it must be read before bought goes
// up.
int MiniGameOffer::Price() const { return Terms().PriceAfter(Run().TakenOf(kind).bought); }

void MiniGameOffer::OnStart() {
  btnGem->AddListener({this, &MiniGameOffer::OnClickBtnGem});
  btnAds->AddListener({this, &MiniGameOffer::OnClickBtnAds});
  btnClose->AddListener({this, &MiniGameOffer::OnClickBtnClose});
}

void MiniGameOffer::OnEnable() {
  MiniGamePanel::OnEnable();
  DoubleTap::ShowPrice();
  ShowsTopBar::On(node(), &TopBarManager::ShowTopBarGem, false);
  txtPrice->SetText(std::to_string(Price()));
  if (kind == OfferKind::MoreTime)
    I18nExtension::SetTextI18n(txtWhy.Get(), "MiniGame/more_time",
                               {{"TIME", std::to_string(Run().MoreSeconds())}});
  // With a limit of 2 the video is offered at 0 and 1 watched, and no more at 2.
  btnAds->node().SetActive(Run().TakenOf(kind).watched < Terms().adverts &&
                           AllAdsManager::Instance().IsCanShowRewardedVideo());
}

void MiniGameOffer::OnClickBtnGem() {
  int price = Price();
  if (CurrencyManager::GetGem() < price) return UIUtils::OfferGems(price);
  CurrencyManager::CostGem(
      price, {{"location", ToText(TrackingLocation::MiniGame)}, {"change_type", Names().changeType}});
  ++Run().TakenOf(kind).bought;
  Accept();
}

void MiniGameOffer::OnClickBtnAds() {
  GameAnalytics::TrackEvent(Names().clickEvent);
  RewardedAdvert::Watch(*btnAds, Names().advertPlace, {this, [this] {
                                                         // An offer that is no longer shown when the advert
                                                         // ends must not revive a run that has moved on.
                                                         if (!IsShown()) return;
                                                         AchievementManager::CountWatchAds();
                                                         ++Run().TakenOf(kind).watched;
                                                         Accept();
                                                       }});
}

void MiniGameOffer::OnClickBtnClose() {
  Hide();
  kind == OfferKind::MoreTime ? Run().ShowNSC() : Run().ShowGameFinish();
}

void MiniGameOffer::Accept() {
  Hide();
  AudioManager::Instance().PlayAudio(AudioConstant::Second_Chance);
  kind == OfferKind::MoreTime ? Run().OnMoreTime() : Run().OnSecondChance();
}
