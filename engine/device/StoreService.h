#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/object/Action.h"

enum class PurchaseFailure {
  PurchasingUnavailable,
  ExistingPurchasePending,
  ProductUnavailable,
  SignatureInvalid,
  UserCancelled,
  PaymentDeclined,
  DuplicateTransaction,
  Unknown
};
const char* NameOf(PurchaseFailure failure);

struct StoreProduct {
  std::string id;
  int type = 0;  // 0: used up, and can be bought again
  bool isAvailable = true;
  int64_t priceMicros = 0;    // millionths of the currency's unit, so that prices are exact
  std::string currency;       // ISO 4217
  std::string transactionId;  // of its latest purchase
};

// The phone's app store. The game sets the notices before it starts the service.
class StoreService {
 public:
  virtual ~StoreService() = default;

  struct Wanted {
    std::string id;
    int type = 0;
  };
  virtual void Start(std::vector<Wanted> products) = 0;  // onStarted or onStartFailed follows
  virtual const std::vector<StoreProduct>& Products() const = 0;
  const StoreProduct* Find(const std::string& id) const;  // or none
  // Adds products that were not named at the start.
  virtual void Fetch(std::vector<std::string> ids, Action<> onDone, Action<PurchaseFailure> onFailed) = 0;
  virtual void SetPromoted(const std::string& id, bool isShown) = 0;

  virtual void Buy(const std::string& id) = 0;  // onPurchased or onFailed follows
  // The goods are granted. A purchase never finished so is reported again in the next run.
  virtual void Finish(const std::string& transactionId) = 0;

  Action<> onStarted;
  Action<std::string> onStartFailed;
  Action<const StoreProduct&> onPurchased;
  Action<std::string, PurchaseFailure> onFailed;  // the product's id
  Action<std::string> onDeferred;                 // somebody else has to agree first
};
