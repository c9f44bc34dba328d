/*
 * Talks to the device's store: it fetches prices, asks for purchases and hands over what was paid.
 * BuyProduct saves a request before the store is asked; the answer comes later, perhaps in another
 * run, to OnPurchased or OnFailed, which find the request by its product. Deliver gives the goods
 * to the saved game they are for, or keeps them in paid_ until OnAnotherGame finds that game in
 * use. A purchase is finished at the store only after its goods are on the disk, and transaction
 * ids keep a repeated report from giving them twice.
 */
#include "game/monetisation/store/IAPManager.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/canvas/Button.h"
#include "engine/data/Log.h"
#include "engine/device/AnalyticsService.h"
#include "engine/device/Device.h"
#include "engine/device/StoreService.h"
#include "game/core/EventManager.h"
#include "game/core/IAPUtils.h"
#include "game/core/OfDevice.h"
#include "game/core/device/InternetManager.h"
#include "game/core/events/GoalEvents.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataLoginUtils.h"
#include "game/data/DataManager.h"
#include "game/data/DataSyncUtils.h"
#include "game/data/GameUtils.h"
#include "game/data/SavedText.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableIAP.h"
#include "game/events/OwedGoods.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/monetisation/store/Purchase.h"
#include "game/monetisation/store/UserSegmentManager.h"
#include "game/server/requests/APIHandler.h"
#include "game/server/requests/APIPlayer.h"
#include "game/tester/CheatManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/MessageBoxData.h"

COMPONENT(IAPManager);

// Showing and hiding use the same name, so this takes down the store's indicator and not somebody
// else's.
static constexpr const char* kIndicator = "store";

namespace {

// What outlives the run. It belongs to the device, whose store was asked, and not to the saved game.
constexpr const char* kKey = "iap_requests";
OF_DEVICE(kKey);
// Requests without an answer, the transactions already handled, and the purchases with their
// goods, from which another saved game can still get what it is owed.
struct SavedRequests {
  std::vector<PurchaseData> open;
  std::vector<std::string> delivered;
  std::vector<PaidPurchase> paid;
  FIELDS(SavedRequests, open, delivered, paid)
};
// Sheets that were left open when the game ended are never answered, so the oldest go at some time.
constexpr size_t kMostOpen = 30, kMostPaid = 30, kMostDelivered = 100;

// Account 0 fits any account of the same game: a request noted with 0 still matches when account 7
// is in use, while one noted with 5 does not.
bool IsFor(const PurchaseData& product, const std::string& game, int account) {
  return product.game == game && (product.account == 0 || product.account == account);
}
bool IsHere(const PurchaseData& product) {
  return IsFor(product, UserSegmentManager::GetFirstTimeOpen(), DataLoginUtils::SaveOwner());
}
// Ties a product to the game and account in use now, which makes IsHere true for it.
void BringHere(PurchaseData& product) {
  product.game = UserSegmentManager::GetFirstTimeOpen();
  product.account = DataLoginUtils::SaveOwner();
}

// Beside the balances, so that no copy of the saved game has one without the other.
std::string NoteOf(const PaidPurchase& paid) { return "paid_" + paid.transaction; }

// New entries are added at the end, so the oldest are cut from the front: 32 entries with a limit
// of 30 lose the first two.
template <class T>
void KeepLatest(std::vector<T>& list, size_t most) {
  if (list.size() > most) list.erase(list.begin(), list.end() - static_cast<std::ptrdiff_t>(most));
}

constexpr int64_t kOne = 1'000'000;  // a unit of the currency
bool IsWhole(int64_t millionths) { return millionths % kOne == 0; }

// "$0.99", "₫25,000", and "$05": a whole price has two digits at least.
std::string PriceText(const std::string& currency, int64_t millionths, bool isWhole) {
  // Adding half a part before dividing rounds to the nearest: 4,990,000 in hundredths gives 499,
  // which becomes 4 and .99 below.
  int64_t part = isWhole ? kOne : kOne / 100;
  int64_t rounded = (millionths + part / 2) / part;
  std::string digits = isWhole ? fmt::format("{:02}", rounded) : std::to_string(rounded / 100);
  // Commas are set from the right, so the places still to come do not shift: 1234567 gets one at 4
  // and then at 1, which makes 1,234,567.
  for (int at = static_cast<int>(digits.size()) - 3; at > 0; at -= 3) digits.insert(at, ",");
  if (!isWhole) digits += fmt::format(".{:02}", rounded % 100);
  return IAPUtils::GetCurrencySymbol(currency) + digits;
}

// Anything that is not a map gives empty data.
AnalyticData ToAnalytic(const Json& values) {
  AnalyticData data;
  if (values.IsMap())
    for (const auto& [key, value] : values.Members()) data[key] = value;
  return data;
}

void TellFailure(const PurchaseData& product, PurchaseFailure reason) {
  GameAnalytics::TrackEvent("BUY_IAP_FAILED", {{"product_id", product.productId},
                                               {"product_name", product.name},
                                               {"product_code", product.code},
                                               {"price", product.price},
                                               {"reason", NameOf(reason)}});
}

void Tell(const char* message) {
  MessageBoxData box;
  box.title = "notice";
  box.message = message;
  box.yesText = "OK";
  box.uiTopLayer = true;  // something may just have opened
  UIUtils::ShowMsgBox(box);
}
// Somebody else has to agree first, which may take days.
void TellItWaits() { Tell("purchase_waits"); }

}  // namespace

// --- prices

std::string IAPData::GetPrice() {
  if (!IsKnown()) return "";
  // The text is also kept in price, so later readers of the field see it.
  return price = PriceText(isoCurrencyCode, localizedPrice, IsWhole(localizedPrice));
}

// Works back from the reduced price to the one before the sale: 4,990,000 at 50 percent off gives
// 9,980,000, shown as 9.98. At 100 or more there is no such price, and the division would fail or
// turn negative, so the text stays empty.
IAPData IAPManager::GetIAPDataSale(const IAPData& originaData, int sale) {
  IAPData before = originaData;
  before.price = sale >= 100 || !before.IsKnown()
                     ? ""
                     : PriceText(before.isoCurrencyCode, before.localizedPrice * 100 / (100 - sale),
                                 IsWhole(before.localizedPrice));
  return before;
}

void IAPManager::InitProductPrice() {
  if (isStarted_) return;
  // The requests have to be there before the store starts, as it may report purchases from earlier
  // runs and their products belong on the list sent to it.
  Load();
  StoreService& store = Device::Store();
  // All handlers are set before StartStore, so no early answer is missed.
  store.onStarted = {this, &IAPManager::OnStarted};
  store.onStartFailed = {this, [this](const std::string& reason) {
                           // Lets the next verified connection try again; while this is set,
                           // StartStore returns at once.
                           isStarting_ = false;
                           Log::Error("OnInitializeFailed : " + reason);
                         }};
  store.onPurchased = {this, &IAPManager::OnPurchased};
  store.onFailed = {this, &IAPManager::OnFailed};
  // The request stays on the list, because the purchase may still be approved and then needs its
  // goods.
  store.onDeferred = {this, [](const std::string& id) {
                        Log::Error("Purchase deferred: " + id);
                        UIUtils::HideLoadIndicator(kIndicator);
                        TellItWaits();
                      }};
  InternetManager::Instance().SubscribeNetWorkEvent({this, &IAPManager::OnNetStatusChanged});
  StartStore();
}

void IAPManager::StartStore() {
  // The exchange marks the start as under way in the same step, so a second call before the answer
  // does nothing.
  if (isStarted_ || std::exchange(isStarting_, true)) return;
  std::vector<StoreService::Wanted> products;
  for (const auto& row : TableIAP::Get().configs) products.push_back({row.id, row.type});
  // What is still open may have been an offer of the server's.
  for (const IAPQueueItemData& request : listIAPQueue_) products.push_back({request.product.productId, 0});
  Device::Store().Start(std::move(products));
}

// A game that was started without a connection gets its prices as soon as there is one.
void IAPManager::OnNetStatusChanged(NetStatus status) {
  if (status == NetStatus::NetVerified) StartStore();
}

void IAPManager::OnStarted() {
  isStarted_ = true;
  RetryInitIAP();
}

void IAPManager::RetryInitIAP() {
  // Whoever hears of new prices asks for them, which may lead here again.
  if (!isStarted_ || isApplying_) return;
  // Listeners such as IAPItem::ShowPrice call GetIAPData, which comes back here while no price is
  // known. Without the flag that would go on without end.
  isApplying_ = true;
  // Prices are rebuilt from what the store has now, so a product that is no longer available loses
  // its old one.
  dictIAPDatas_.Clear();
  for (const StoreProduct& product : Device::Store().Products()) KeepPrice(product);
  // The list is emptied before the loop, so that a call which notes a product again does not
  // change the list being walked.
  for (const std::string& id : std::exchange(listProductNeedInit_, {}))
    IntializeNewProduct(id, [] { onIAPEvent(); });
  // Set before the event, so that those who ask for prices in answer to it find the manager ready.
  isInited_ = true;
  onIAPEvent();
  isApplying_ = false;
}

void IAPManager::KeepPrice(const StoreProduct& product) {
  // Without an entry the product counts as unknown, and GetIAPData gives the text for that.
  if (!product.isAvailable) return;
  Device::Store().SetPromoted(product.id, true);
  IAPData data{product.id, product.priceMicros, product.currency, ""};
  data.price = PriceText(data.isoCurrencyCode, data.localizedPrice, IsWhole(data.localizedPrice));
  dictIAPDatas_[product.id] = std::move(data);
}

IAPData IAPManager::GetIAPData(const std::string& productId) {
  if (!isInited_ || dictIAPDatas_.IsEmpty()) RetryInitIAP();
  if (const IAPData* known = dictIAPDatas_.Find(productId)) return *known;
  IAPData unknown;
  // The substitute is not stored, so a later call finds the real price once there is one. An empty
  // id, as on a card without a pack, gives no text at all.
  if (!productId.empty()) unknown.price = I18nExtension::GetTextI18n("price_unknown");
  return unknown;
}

void IAPManager::IntializeNewProduct(const std::string& productId, Action<> successCallBack,
                                     Action<PurchaseFailure> failedCallBack) {
  if (dictIAPDatas_.Has(productId)) return;
  if (!isStarted_) {
    // Before the start the id is just noted, once however often it is asked for. RetryInitIAP
    // fetches it later with a callback of its own.
    if (std::ranges::count(listProductNeedInit_, productId) == 0) listProductNeedInit_.push_back(productId);
    return;
  }
  Device::Store().Fetch({productId},
                        {this,
                         [this, productId, successCallBack] {
                           const StoreProduct* product = Device::Store().Find(productId);
                           if (product && product->isAvailable) {
                             KeepPrice(*product);
                             onIAPEvent();
                           }
                           // Called even if the store does not sell the product, so the caller has
                           // to look up whether there is a price now.
                           successCallBack();
                         }},
                        std::move(failedCallBack));
}

// --- requests

void IAPManager::Load() {
  auto saved = ReadSaved<SavedRequests>(kKey, "load purchases : ");
  delivered_ = std::move(saved.delivered);
  paid_ = std::move(saved.paid);
  listIAPQueue_.clear();
  // The false marks a request from an earlier run. Its callbacks are empty, since they cannot be
  // saved.
  for (PurchaseData& product : saved.open) listIAPQueue_.push_back({std::move(product), {}, false});
}

void IAPManager::Save() {
  // The limits hold for the lists in memory too, not just for the saved copy. Pointers into them
  // are not valid after this.
  KeepLatest(listIAPQueue_, kMostOpen);
  KeepLatest(delivered_, kMostDelivered);
  KeepLatest(paid_, kMostPaid);
  SavedRequests saved{{}, delivered_, paid_};
  // Only the product is written; whoever waited for the answer is gone with the run.
  for (const IAPQueueItemData& request : listIAPQueue_) saved.open.push_back(request.product);
  StoredSettingsManager::SetString(kKey, ToJson(saved).Write());
}

// True means that the store was asked, not that anything was bought; the result comes to
// OnPurchased or OnFailed. The click is tracked in any case, before the reasons to refuse are
// checked.
bool IAPManager::BuyProduct(PurchaseData product, PurchaseThen then) {
  GameAnalytics::TrackEvent("BUY_IAP_CLICK", {{"product_id", product.productId},
                                              {"product_code", product.code},
                                              {"product_name", product.name},
                                              {"price", product.price}});
  if (product.productId.empty()) return false;
  // What is paid for would be gone with the game's end.
  if (SettingsStore::IsFailing()) {
    Tell(SettingsStore::isCopyFailing ? "save_refused" : "save_failing");
    TellFailure(product, PurchaseFailure::PurchasingUnavailable);
    return false;
  }
  if (!isStarted_) {
    UIUtils::NoInternetConnection();  // it starts as soon as there is one
    TellFailure(product, PurchaseFailure::Unknown);
    return false;
  }
  GameAnalytics::SetFireBaseProperty("LAST_IAP_BUYING", product.name);
  const StoreProduct* sold = Device::Store().Find(product.productId);
  if (!sold || !sold->isAvailable) {
    // A product that the store knows but does not sell has failed; one it has not heard of is put
    // down to the connection.
    sold ? UIUtils::FailedToPurchase() : UIUtils::NoInternetConnection();
    Guarded("purchase failed", [&] { then.onFail(PurchaseFailure::ProductUnavailable); });
    TellFailure(product, PurchaseFailure::ProductUnavailable);
    return false;
  }
  Button::RestAfterTap();
  UIUtils::ShowLoadIndicator(5, {}, kIndicator);
  // Copied first, as the product is moved into the list before the store is asked.
  std::string id = product.productId;
  BringHere(product);
  listIAPQueue_.push_back({std::move(product), std::move(then)});
  // Written before the store is asked: if the game ends while the sheet is open, the next run
  // still knows what the payment was for.
  Save();
  Device::Store().Buy(id);
  return true;
}

// The first that waits in this run. Of those from earlier runs the last: the ones before it were left.
IAPQueueItemData* IAPManager::FindRequest(const std::string& productId, bool isHere) {
  // With two requests from earlier runs followed by two of this run, the third is found; with only
  // the first two, the second. The pointer holds until the list changes.
  IAPQueueItemData* found = nullptr;
  for (IAPQueueItemData& request : listIAPQueue_) {
    if (request.product.productId != productId || (isHere && !IsHere(request.product))) continue;
    found = &request;
    if (request.isOfThisRun) break;
  }
  return found;
}

void IAPManager::OnFailed(const std::string& productId, PurchaseFailure reason) {
  if (reason == PurchaseFailure::UserCancelled) UIUtils::FailedToPurchase();
  if (reason == PurchaseFailure::ExistingPurchasePending) TellItWaits();
  UIUtils::HideLoadIndicator(kIndicator);
  // Who plays now has just asked. What another player asked for may still be approved.
  IAPQueueItemData* found = FindRequest(productId, true);
  if (!found || !found->isOfThisRun) found = FindRequest(productId);
  // One of an earlier run may be paid yet, whatever is said of a later one.
  if (!found || !found->isOfThisRun) return;
  // Moved out before the erase, which would leave the pointer on another entry or past the end.
  IAPQueueItemData request = std::move(*found);
  listIAPQueue_.erase(listIAPQueue_.begin() + (found - listIAPQueue_.data()));
  // The request is off the list and saved before the callback runs, so a purchase started from
  // there does not meet it.
  Save();
  Guarded("purchase failed", [&] { request.then.onFail(reason); });
  TellFailure(request.product, reason);
}

// --- delivery

void IAPManager::OnPurchased(const StoreProduct& sold) {
  UIUtils::HideLoadIndicator(kIndicator);
  // The store reports a purchase again until it is finished. One that was delivered gives nothing
  // more, but is still finished below.
  bool isNew = std::ranges::count(delivered_, sold.transactionId) == 0;
  // Goods are no progress: after a purchase nobody is asked which of two devices' saved games to keep, as all
  // of them get it.
  if (IAPQueueItemData* found = isNew ? FindRequest(sold.id) : nullptr)
    DataSyncUtils::WithoutWin([&] { Deliver(*found, sold); });
  // The store forgets what it is told of as done, so the rewards have to be on the disk by then. If they are
  // not, it reports the purchase again in the next run.
  SettingsStore::Flush();
  if (!SettingsStore::IsFailing()) Device::Store().Finish(sold.transactionId);
}

void IAPManager::Deliver(IAPQueueItemData& found, const StoreProduct& sold) {
  // The argument lies in the list itself, so it is moved out before the erase and not read
  // afterwards.
  IAPQueueItemData request = std::move(found);
  listIAPQueue_.erase(listIAPQueue_.begin() + (&found - listIAPQueue_.data()));
  // The store sells nothing twice at a time: what earlier runs asked of this product was never paid.
  if (request.isOfThisRun)
    std::erase_if(listIAPQueue_, [&](const IAPQueueItemData& old) {
      return !old.isOfThisRun && old.product.productId == sold.id;
    });
  delivered_.push_back(sold.transactionId);
  // A request that names no game is taken to belong to the one in use. This has to come before the
  // copy below, which keeps the owner.
  if (request.product.game.empty()) BringHere(request.product);
  paid_.push_back({sold.transactionId, request.product});

  // If the purchase was for another game or account, it is only recorded and reported here;
  // OnAnotherGame hands it over when that one is in use.
  bool isHere = IsHere(request.product);
  UIRewardBoxData box;
  box.rewards = request.product.rewards;
  if (isHere) {
    // The bonus is added before the grant, so that what is saved and what the box shows are the
    // same.
    if (!box.rewards.empty()) box.GetBonusBuyIAP(sold.id);
    Grant(paid_.back(), box.rewards);
  }
  // Goods and records are stored before any callback or popup runs, so that trouble there cannot
  // undo them.
  Save();

  if (isHere) {
    Guarded("purchase", [&] { request.then.onSucess(); });
    Guarded("purchase rewards", [&] {
      // With no rewards there is no box to show, and the event tells listeners of the purchase
      // instead.
      if (box.rewards.empty()) return EventManager::Fire(BuyIAPSuccessEvent{sold.id});
      RewardLook look = request.then.look;
      look.showLoyaltyReward = box.showLoyaltyReward;
      PurchaseArrival::Show(box.rewards, std::move(look), request.isOfThisRun);
    });
  }
  // The money was paid whoever gets the goods, so the report does not depend on isHere.
  Guarded("purchase report", [&] { Report(request.product, sold); });
  // For another game this is left to OnAnotherGame, which counts the purchase when it grants it.
  if (isHere) Count(request.product);
}

// --- the saved game that it is for

void IAPManager::Grant(const PaidPurchase& paid, const std::vector<GameRewardItem>& rewards) {
  // Marks the purchase as received in the same saved game that gets the goods. OnAnotherGame goes
  // by this mark and not by delivered_, which belongs to the device.
  DataManager::Get().currency.SetInt(NoteOf(paid), 1);
  if (!rewards.empty())
    GameUtils::SaveListGameRewardItem(OwedGoods::KeepBack(rewards), false, ToAnalytic(paid.product.analytic),
                                      GATrackingItemType::IAP);
  PurchaseArrival::Note(paid.product);
}

void IAPManager::Count(const PurchaseData& product) {
  UserSegmentManager::Instance().CountIAPBuy(product.price);
  AchievementManager::CountPurchase();
}

void IAPManager::OnAnotherGame(const std::string& before, int account, bool isSamePlayer) {
  // Requests without an answer move from the game that was left to the one in use, whoever plays
  // it.
  for (IAPQueueItemData& request : listIAPQueue_)
    if (IsFor(request.product, before, account)) BringHere(request.product);
  for (PaidPurchase& paid : paid_) {
    // What is already paid moves along for the same player only; otherwise a second player would
    // receive the first one's goods.
    if (isSamePlayer && IsFor(paid.product, before, account)) BringHere(paid.product);
    // An older copy of the saved game from before the purchase lacks the mark and gets the goods
    // again, while a copy that has it is passed over.
    if (!IsHere(paid.product) || DataManager::Get().currency.GetInt(NoteOf(paid)) == 1) continue;
    UIRewardBoxData box;
    box.rewards = paid.product.rewards;
    box.GetBonusBuyIAP(paid.product.productId);
    DataSyncUtils::WithoutWin([&] {
      Grant(paid, box.rewards);
      Count(paid.product);
      // Handed over to be kept, where Deliver shows a box: this runs at a change of the saved game
      // and not after a tap on a price.
      PurchaseArrival::Keep(box.rewards);
    });
  }
  // Also needed if nothing was granted, since owners may have changed above.
  Save();
}

void IAPManager::Report(const PurchaseData& product, const StoreProduct& sold) {
  DataCurrency& totals = DataManager::Get().currency;
  // With cheats enabled nothing is sent, so test purchases do not count as income.
  if (!CheatManager::Instance().IsEnableCheat()) {
    // Millionths become hundredths: 4,990,000 is sent as 499. Without a smaller unit in use it is
    // still a hundredfold, so 25,000 is sent as 2,500,000.
    int localPrice = ClampToInt(sold.priceMicros / (kOne / 100));
    Device::Attribution().TrackEvent({.token = EVT_KEY_PURCHASE,
                                      .revenue = product.price,
                                      .currency = "USD",
                                      .transactionId = sold.transactionId,
                                      .callbackParameters = {{"product_id", product.productId}},
                                      .partnerParameters = {{"product_id", product.productId}}});
    GameAnalytics::TrackEvent("BUY_IAP_SUCCESS", {{"product_id", product.productId},
                                                  {"product_code", product.code},
                                                  {"product_name", product.name},
                                                  {"product_price", product.price},
                                                  {"local_price", localPrice},
                                                  {"currency", sold.currency},
                                                  {"total_spent", totals.TotalMoneySpent()},
                                                  {"total_iap", totals.TotalBuyIAP()}});
    APIHandler::Instance().Send(APILog("iap", {{"product_id", product.productId},
                                               {"product_code", product.code},
                                               {"product_price", product.price},
                                               {"transactionID", sold.transactionId},
                                               {"product_name", product.name},
                                               {"local_price", localPrice},
                                               {"currency", sold.currency}}));
    // The number is part of the event's name, so it is limited: TOTAL_IAP_4 is the last, and later
    // purchases send just the events above.
    if (totals.TotalBuyIAP() <= 4)
      GameAnalytics::TrackEvent("TOTAL_IAP_" + std::to_string(totals.TotalBuyIAP()),
                                {{"total_spent", totals.TotalMoneySpent()},
                                 {"total_iap", totals.TotalBuyIAP()},
                                 {"product_code", product.code},
                                 {"product_name", product.name},
                                 {"local_price", localPrice},
                                 {"currency", sold.currency}});
  }
}
