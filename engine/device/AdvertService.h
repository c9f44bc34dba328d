#pragma once

#include <optional>
#include <string>

#include "engine/object/Action.h"

enum class AdvertKind { Rewarded, Interstitial };

// One showing that somebody pays for.
struct AdvertImpression {
  std::string unit;  // "rewarded_video" or "interstitial"
  std::string network, instance, placement, precision;
  std::optional<double> revenue;  // US dollars
};

// Videos and full-screen pictures of an advert network. The game sets the notices before it starts the
// service.
class AdvertService {
 public:
  virtual ~AdvertService() = default;

  virtual void Start(const std::string& appKey) = 0;
  virtual void SetConsent(bool given) = 0;
  virtual void SetMetaData(const std::string& key, const std::string& value) = 0;
  virtual std::string AdvertiserId() = 0;

  virtual bool IsReady(AdvertKind kind) const = 0;
  virtual void Load(AdvertKind kind) = 0;  // onReady or onLoadFailed follows
  virtual void Show(AdvertKind kind) = 0;  // onShown and later onClosed, or onShowFailed
  virtual bool IsOpen() const = 0;         // one lies over the game

  Action<> onStarted;
  Action<AdvertKind> onReady;
  Action<AdvertKind, int, std::string> onLoadFailed;  // code and description
  Action<AdvertKind> onShown;
  Action<AdvertKind> onShowFailed;
  Action<> onRewarded;  // the video was watched to its end; comes before onClosed
  Action<AdvertKind> onClosed;
  Action<AdvertKind> onClicked;
  Action<const AdvertImpression&> onImpression;
};

// Asks whether adverts may be chosen for the player. The answers stand under the keys of the published
// Transparency and Consent Framework, such as "IABTCF_PurposeConsents".
class ConsentService {
 public:
  virtual ~ConsentService() = default;

  virtual void Reset() = 0;
  virtual void RequestUpdate(Action<std::string> onEnd) = 0;       // an error, or an empty text
  virtual void ShowFormIfRequired(Action<std::string> onEnd) = 0;  // the same, once the form is gone
  virtual bool IsFormOpen() const = 0;
  virtual bool CanRequestAdverts() const = 0;
  virtual std::string Text(const std::string& key, const std::string& otherwise = "") const = 0;
};
