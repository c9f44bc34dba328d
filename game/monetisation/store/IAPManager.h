#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/data/OrderedMap.h"
#include "engine/object/Listeners.h"
#include "engine/object/Singleton.h"
#include "game/monetisation/store/Purchase.h"

enum class NetStatus;
struct StoreProduct;

// What a product costs.
struct IAPData {
  std::string productId;
  int64_t localizedPrice = 0;  // in millionths of the currency, so that it is exact
  std::string isoCurrencyCode;
  std::string price;  // as it is shown: "$4.99", or that it is not known yet

  bool IsKnown() const { return !isoCurrencyCode.empty(); }

  // Writes the shown price anew.
  std::string GetPrice();
};

// One request to the store, until it is answered.
struct IAPQueueItemData {
  PurchaseData product;
  PurchaseThen then;
  bool isOfThisRun = true;  // else nobody waits for the answer
};

// One that was paid on this device.
struct PaidPurchase {
  std::string transaction;
  PurchaseData product;
  FIELDS(PaidPurchase, transaction, product)
};

// The way to the store: prices, requests, and what becomes of the answers. Features buy through Purchase.
class IAPManager : public SingletonPersistent<IAPManager> {
 public:
  // The attribution service's name for a purchase.
  static inline std::string EVT_KEY_PURCHASE = "aaaaa4";
  // Prices are there, or have changed: whoever shows some reads them anew.
  static inline Listeners<> onIAPEvent;

  void InitProductPrice();
  bool IsInitialized() const { return isStarted_; }
  void RetryInitIAP();

  // Without a known price a record that only says so.
  IAPData GetIAPData(const std::string& productId);
  // With the price that it would have without a sale of so many percent.
  static IAPData GetIAPDataSale(const IAPData& originaData, int sale);
  // For products that are in no table.
  void IntializeNewProduct(const std::string& productId, Action<> successCallBack = {},
                           Action<PurchaseFailure> failedCallBack = {});

  // Answers whether the store was asked.
  bool BuyProduct(PurchaseData product, PurchaseThen then = {});

  // Another saved game has taken the place of the one from `before`, which was that account's, or the same is
  // another account's now. It is handed what was paid for it here and isn't in it. What is still to come goes
  // to whoever plays on; what was granted stays with its player.
  void OnAnotherGame(const std::string& before, int account, bool isSamePlayer);

 private:
  void StartStore();
  void OnStarted();
  void OnNetStatusChanged(NetStatus status);
  void OnPurchased(const StoreProduct& sold);
  void OnFailed(const std::string& productId, PurchaseFailure reason);
  void KeepPrice(const StoreProduct& product);
  IAPQueueItemData* FindRequest(const std::string& productId, bool isHere = false);
  void Deliver(IAPQueueItemData& request, const StoreProduct& sold);
  void Grant(const PaidPurchase& paid, const std::vector<GameRewardItem>& rewards);
  void Count(const PurchaseData& product);
  void Report(const PurchaseData& product, const StoreProduct& sold);
  void Load();
  void Save();

  std::vector<IAPQueueItemData> listIAPQueue_;
  std::vector<std::string> delivered_;  // the latest transactions that the store need not tell again
  std::vector<PaidPurchase> paid_;      // the latest of them, with what they gave
  OrderedMap<std::string, IAPData> dictIAPDatas_;
  std::vector<std::string> listProductNeedInit_;
  bool isStarting_ = false, isStarted_ = false, isInited_ = false, isApplying_ = false;
};
