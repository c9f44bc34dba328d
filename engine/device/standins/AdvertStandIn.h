/*
 * Stands in for adverts and for the consent form, each on a Card of its own. A public outcome
 * steers each of them and starts as Ask. Whether something is open is asked of the card alone,
 * with no flag beside it, so closing the card is what ends that state.
 */
#pragma once

#include "engine/device/AdvertService.h"
#include "engine/device/standins/Card.h"

// Shows a card for some seconds in place of an advert.
class AdvertStandIn : public AdvertService {
 public:
  enum class Outcome { Ask, Ok, Fail, Broken, None };
  Outcome outcome = Outcome::Ask;

  void Start(const std::string& appKey) override;
  void SetConsent(bool given) override;
  void SetMetaData(const std::string& key, const std::string& value) override;
  std::string AdvertiserId() override;
  bool IsReady(AdvertKind kind) const override;
  void Load(AdvertKind kind) override;
  void Show(AdvertKind kind) override;
  bool IsOpen() const override { return card_.IsOpen(); }

 private:
  void Loaded(AdvertKind kind);
  void CountDown(AdvertKind kind);
  void Finished(AdvertKind kind);
  void Close(AdvertKind kind);
  // Returns a reference, so one call serves both to read and to set. Rewarded has its own flag;
  // any other kind shares isPictureReady_.
  bool& ReadyFlag(AdvertKind kind) { return kind == AdvertKind::Rewarded ? isVideoReady_ : isPictureReady_; }

  Card card_;
  bool isVideoReady_ = false, isPictureReady_ = false, isRewardDue_ = false;
};

// Asks on a card, and keeps the answer as a real form does.
class ConsentStandIn : public ConsentService {
 public:
  enum class Outcome { Ask, Ok, Fail };
  Outcome outcome = Outcome::Ask;

  void Reset() override;
  void RequestUpdate(Action<std::string> onEnd) override;
  void ShowFormIfRequired(Action<std::string> onEnd) override;
  bool IsFormOpen() const override { return card_.IsOpen(); }
  bool CanRequestAdverts() const override;
  std::string Text(const std::string& key, const std::string& otherwise) const override;

 private:
  void Answer(bool given, const Action<std::string>& onEnd);

  Card card_;
};
