/*
 * Plays the parts of an advert network and of a consent form, with cards on the screen where these
 * can open and with timers where they cannot. An advert goes from Load to a ready flag, which Show
 * uses up, then through a countdown to Finished and Close. The steered outcome is read at each of
 * these steps, not fixed at the start. Consent answers are kept in DeviceMemory, and their mere
 * presence counts as having been asked.
 */
#include "engine/device/standins/AdvertStandIn.h"

#include <cmath>

#include "engine/canvas/Image.h"
#include "engine/device/Device.h"
#include "engine/device/DeviceLog.h"
#include "engine/device/standins/DeviceMemory.h"
#include "engine/time/Tween.h"

static const char* UnitOf(AdvertKind kind) {
  return kind == AdvertKind::Rewarded ? "rewarded_video" : "interstitial";
}
static float SecondsOf(AdvertKind kind) { return kind == AdvertKind::Rewarded ? 5 : 3; }

void AdvertStandIn::Start(const std::string&) {
  DeviceLog::Add("advert", "start");
  After(0.2, [this] { onStarted(); });
}
void AdvertStandIn::SetConsent(bool given) {
  DeviceLog::Add("advert", "consent", Json(Json::Map{{"given", given}}));
}
void AdvertStandIn::SetMetaData(const std::string& key, const std::string& value) {
  DeviceLog::Add("advert", "metadata", Json(Json::Map{{key, value}}));
}
std::string AdvertStandIn::AdvertiserId() { return Device::Info().id; }

// "none" hides adverts that were already loaded without clearing their flags, so they are ready
// again once another outcome is steered.
bool AdvertStandIn::IsReady(AdvertKind kind) const {
  return outcome != Outcome::None && (kind == AdvertKind::Rewarded ? isVideoReady_ : isPictureReady_);
}

void AdvertStandIn::Load(AdvertKind kind) {
  After(0.4, [this, kind] { Loaded(kind); });
}

// Connection and outcome are judged when the 0.4 seconds are over, so a change made after Load
// still counts.
void AdvertStandIn::Loaded(AdvertKind kind) {
  if (!Device::isOnline) return onLoadFailed(kind, 520, "no internet connection");
  if (outcome == Outcome::None) return onLoadFailed(kind, 509, "no adverts to show");
  ReadyFlag(kind) = true;
  onReady(kind);
}

void AdvertStandIn::Show(AdvertKind kind) {
  if (!IsReady(kind) || outcome == Outcome::Broken || card_.IsOpen()) {
    // A failed showing uses up the advert as well; the game has to load again before the next try.
    ReadyFlag(kind) = false;
    return After(0, [this, kind] { onShowFailed(kind); });
  }
  ReadyFlag(kind) = false;
  isRewardDue_ = false;
  DeviceLog::Add("advert", "show", Json(Json::Map{{"unit", UnitOf(kind)}}));
  card_ = Card("Advert", {});
  // A video can be closed from the start, at the cost of the reward. A picture gets its button
  // only in Finished.
  card_.Show("btnClose", kind == AdvertKind::Rewarded);
  card_.OnTap("btnClose", [this, kind] { Close(kind); });
  card_.OnTap("btnVisit", [this, kind] { onClicked(kind); });
  After(0, [this, kind] {
    onShown(kind);
    onImpression({UnitOf(kind), "stand-in", "Stand-in", "DefaultPlacement", "BID",
                  kind == AdvertKind::Rewarded ? 0.012 : 0.004});
  });
  // Closes after one second without passing through Finished, so no reward is due and only
  // onClosed comes.
  if (outcome == Outcome::Fail)
    After(1, [this, kind] { Close(kind); });
  else
    CountDown(kind);
}

void AdvertStandIn::CountDown(AdvertKind kind) {
  float seconds = SecondsOf(kind);
  // With no card to carry the tween, a plain timer of the same length leads to Finished.
  if (!card_.IsOpen()) return After(seconds, [this, kind] { Finished(kind); });
  Node* bar = card_.root()->Find("imgProgress");
  Ref<Image> fill = bar ? bar->GetComponent<Image>() : nullptr;
  Tween::Value(card_.root(), 0, seconds, seconds,
               [this, fill, seconds](float passed) {
                 // Rounded up, so 4.2 of 5 seconds passed still shows 1, and 0 appears only at the
                 // very end.
                 card_.SetText("txtLeft", std::to_string(static_cast<int>(std::ceil(seconds - passed))));
                 if (fill) fill->SetFill(passed / seconds);
               })
      .SetEase(Ease::Linear)
      .UseRealTime()
      .OnComplete([this, kind] { Finished(kind); });
}

// Seen to its end: from here on it may be closed without a loss.
void AdvertStandIn::Finished(AdvertKind kind) {
  isRewardDue_ = kind == AdvertKind::Rewarded;
  card_.SetText("txtLeft", "");
  card_.Show("btnClose", true);
  card_.Show("imgDone", isRewardDue_);
  // Otherwise the card waits for a tap on its button. Without a card nobody could tap, so it
  // closes by itself.
  if (outcome == Outcome::Ok || !card_.IsOpen()) Close(kind);
}

void AdvertStandIn::Close(AdvertKind kind) {
  // The card goes first, so that a listener may show the next advert.
  card_.Close();
  DeviceLog::Add("advert", "close", Json(Json::Map{{"unit", UnitOf(kind)}, {"rewarded", isRewardDue_}}));
  // The flag is cleared before the notice, so one showing cannot be rewarded twice. The log line
  // above still needs its old value.
  if (std::exchange(isRewardDue_, false)) onRewarded();
  onClosed(kind);
}

void ConsentStandIn::Reset() {
  DeviceMemory::Of("consent") = Json::MakeMap();
  DeviceMemory::Changed();
}

void ConsentStandIn::RequestUpdate(Action<std::string> onEnd) {
  After(0.1, [onEnd] { onEnd(Device::isOnline ? "" : "no internet connection"); });
}

void ConsentStandIn::ShowFormIfRequired(Action<std::string> onEnd) {
  // A stored refusal also ends here: the player is not asked again until Reset.
  if (CanRequestAdverts() || card_.IsOpen()) return After(0, [onEnd] { onEnd(""); });
  if (outcome == Outcome::Ask) card_ = Card("Consent", {});
  // Covers "ok" and "fail", and "ask" where the card did not open; all but "fail" count as
  // acceptance.
  if (!card_.IsOpen()) return After(0.1, [this, onEnd] { Answer(outcome != Outcome::Fail, onEnd); });
  card_.OnTap("btnAccept", [this, onEnd] { Answer(true, onEnd); });
  card_.OnTap("btnRefuse", [this, onEnd] { Answer(false, onEnd); });
}

void ConsentStandIn::Answer(bool given, const Action<std::string>& onEnd) {
  card_.Close();
  // A digit for each purpose, and for each vendor of the published list.
  char digit = given ? '1' : '0';
  std::string purposes(11, digit), vendors(1000, digit);
  DeviceMemory::Of("consent") = Json(Json::Map{{"IABTCF_PurposeConsents", purposes},
                                               {"IABTCF_VendorConsents", vendors},
                                               {"IABTCF_PurposeLegitimateInterests", purposes},
                                               {"IABTCF_VendorLegitimateInterests", vendors}});
  DeviceMemory::Changed();
  DeviceLog::Add("consent", given ? "given" : "refused");
  onEnd("");
}

// True after a refusal too, since Answer then stores the same four texts, only with zeros.
bool ConsentStandIn::CanRequestAdverts() const { return DeviceMemory::Of("consent").Size() > 0; }
std::string ConsentStandIn::Text(const std::string& key, const std::string& otherwise) const {
  const Json* found = DeviceMemory::Of("consent").Find(key);
  return found ? found->AsText() : otherwise;
}
