#pragma once

#include "engine/data/Json.h"
#include "engine/device/StoreService.h"
#include "engine/device/standins/Card.h"

// A store that asks "Buy for $4.99?" and takes no money. Prices come from content/device/store.json:
//   {"currency": "USD", "default": 0.99, "prices": {"gem_pack_1": 4.99, "sold_out": null}}
class StoreStandIn : public StoreService {
 public:
  // Twice: one purchase is reported two times. Defer: somebody else has to agree first, which happens when
  // AgreeToDeferred is called, or before the next run.
  enum class Outcome { Ask, Ok, Twice, Fail, Defer, Closed };
  Outcome outcome = Outcome::Ask;
  PurchaseFailure failure = PurchaseFailure::UserCancelled;

  void AgreeToDeferred();
  void ReadPrices(const std::string& file);

  void Start(std::vector<Wanted> products) override;
  const std::vector<StoreProduct>& Products() const override { return products_; }
  void Fetch(std::vector<std::string> ids, Action<> onDone, Action<PurchaseFailure> onFailed) override;
  void SetPromoted(const std::string& id, bool isShown) override;
  void Buy(const std::string& id) override;
  void Finish(const std::string& transactionId) override;

 private:
  StoreProduct* Own(const std::string& id);
  void Add(const std::string& id, int type);
  void ReportUnfinished();
  void Report(StoreProduct& product, const std::string& transaction);
  void Sell(const std::string& id);
  std::string TakeMoney(const std::string& id);  // answers the transaction
  void Refuse(const std::string& id, PurchaseFailure reason);

  std::vector<StoreProduct> products_;
  std::vector<std::string> deferred_;  // products, in this run
  Json prices_ = Json::MakeMap();
  Card card_;
};
