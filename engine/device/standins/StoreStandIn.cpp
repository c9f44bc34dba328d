#include "engine/device/standins/StoreStandIn.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/device/Device.h"
#include "engine/device/DeviceLog.h"
#include "engine/device/standins/DeviceMemory.h"

static std::string PriceText(const StoreProduct& product) {
  double price = static_cast<double>(product.priceMicros) / 1e6;
  return product.currency == "USD" ? fmt::format("${:.2f}", price)
                                   : fmt::format("{:.2f} {}", price, product.currency);
}

// The store keeps no titles; a product's name tells as much.
static std::string TitleOf(std::string id) {
  std::ranges::replace(id, '_', ' ');
  if (!id.empty() && id[0] >= 'a' && id[0] <= 'z') id[0] = static_cast<char>(id[0] - 'a' + 'A');
  return id;
}

void StoreStandIn::ReadPrices(const std::string& file) {
  try {
    prices_ = Json::Parse(Files::Read(file).value_or("{}"));
  } catch (const JsonError& error) {
    Log::Error(file + ": " + error.what());
  }
}

void StoreStandIn::Add(const std::string& id, int type) {
  if (id.empty() || Own(id)) return;
  const Json* listed = prices_.Find("prices");
  const Json* price = listed ? listed->Find(id) : nullptr;
  if (!price) price = prices_.Find("default");
  const Json* currency = prices_.Find("currency");
  StoreProduct product{id, type};
  product.isAvailable = !price || !price->IsNull();
  product.priceMicros = std::llround((price && !price->IsNull() ? price->AsReal() : 0.99) * 1e6);
  product.currency = currency ? currency->AsText() : "USD";
  products_.push_back(std::move(product));
}

StoreProduct* StoreStandIn::Own(const std::string& id) { return const_cast<StoreProduct*>(Find(id)); }

void StoreStandIn::Start(std::vector<Wanted> products) {
  After(0.3, [this, products] {
    if (outcome == Outcome::Closed || !Device::isOnline) return onStartFailed("PurchasingUnavailable");
    products_.clear();
    for (const Wanted& wanted : products) Add(wanted.id, wanted.type);
    onStarted();
    ReportUnfinished();
  });
}

// Paid, and not known to be granted: bought in an earlier run that ended too early, or agreed to since.
void StoreStandIn::ReportUnfinished() {
  for (const auto& [transaction, id] : Json::Map(DeviceMemory::Of("purchases").Members()))
    if (StoreProduct* product = Own(id.AsText())) Report(*product, transaction);
}

void StoreStandIn::Report(StoreProduct& product, const std::string& transaction) {
  std::erase(deferred_, product.id);
  product.transactionId = transaction;
  onPurchased(StoreProduct(product));
}

void StoreStandIn::AgreeToDeferred() {
  for (const auto& [transaction, id] : Json::Map(DeviceMemory::Of("purchases").Members()))
    if (std::ranges::count(deferred_, id.AsText()) > 0) Report(*Own(id.AsText()), transaction);
}

void StoreStandIn::Fetch(std::vector<std::string> ids, Action<> onDone, Action<PurchaseFailure> onFailed) {
  After(0.2, [this, ids, onDone, onFailed] {
    if (outcome == Outcome::Closed || !Device::isOnline)
      return onFailed(PurchaseFailure::PurchasingUnavailable);
    for (const std::string& id : ids) Add(id, 0);
    onDone();
  });
}

void StoreStandIn::SetPromoted(const std::string& id, bool isShown) {
  DeviceLog::Add("store", "promote", Json(Json::Map{{"id", id}, {"shown", isShown}}));
}

void StoreStandIn::Buy(const std::string& id) {
  DeviceLog::Add("store", "buy", Json(Json::Map{{"id", id}}));
  const StoreProduct* product = Find(id);
  if (!product || !product->isAvailable)
    return After(0, [this, id] { Refuse(id, PurchaseFailure::ProductUnavailable); });
  if (!Device::isOnline)
    return After(0.2, [this, id] { Refuse(id, PurchaseFailure::PurchasingUnavailable); });
  if (card_.IsOpen() || std::ranges::count(deferred_, id) > 0)
    return After(0, [this, id] { Refuse(id, PurchaseFailure::ExistingPurchasePending); });
  switch (outcome) {
    case Outcome::Ask:
      break;
    case Outcome::Ok:
      return After(0.3, [this, id] { Sell(id); });
    case Outcome::Twice:
      return After(0.3, [this, id] {
        Sell(id);
        After(0.1, [this, product = *Own(id)] { onPurchased(product); });
      });
    case Outcome::Defer:
      return After(0.3, [this, id] {
        TakeMoney(id);
        deferred_.push_back(id);
        onDeferred(id);
      });
    default:
      return After(0.3, [this, id] { Refuse(id, failure); });
  }
  card_ = Card("Store", {{"txtPrice", PriceText(*product)}, {"txtProduct", TitleOf(id)}});
  if (!card_.IsOpen()) return After(0, [this, id] { Refuse(id, PurchaseFailure::PurchasingUnavailable); });
  card_.OnTap("btnBuy", [this, id] {
    card_.Close();
    Sell(id);
  });
  card_.OnTap("btnCancel", [this, id] {
    card_.Close();
    Refuse(id, PurchaseFailure::UserCancelled);
  });
}

void StoreStandIn::Sell(const std::string& id) {
  std::string transaction = TakeMoney(id);
  if (StoreProduct* product = Own(id)) Report(*product, transaction);
}

// Play money. From now on the phone knows of the purchase, whatever becomes of the game.
std::string StoreStandIn::TakeMoney(const std::string& id) {
  Json& counter = DeviceMemory::Of("store")["count"];
  counter = Json((counter.IsNull() ? 0 : counter.AsInt()) + 1);
  std::string transaction = fmt::format("order-{}-{}", Device::Info().id.substr(0, 8), counter.AsInt());
  DeviceMemory::Of("purchases")[transaction] = Json(id);
  DeviceMemory::Changed();
  DeviceMemory::Step();
  DeviceLog::Add("store", "sold", Json(Json::Map{{"id", id}, {"transaction", transaction}}));
  return transaction;
}

void StoreStandIn::Refuse(const std::string& id, PurchaseFailure reason) {
  DeviceLog::Add("store", "refused", Json(Json::Map{{"id", id}, {"reason", NameOf(reason)}}));
  onFailed(id, reason);
}

void StoreStandIn::Finish(const std::string& transactionId) {
  DeviceMemory::Of("purchases").Erase(transactionId);
  DeviceMemory::Changed();
}
