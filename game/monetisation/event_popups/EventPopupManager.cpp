/*
 * Turns the server's list of popups into what the map shows. A reply passes through TakeList,
 * which drops popups already taken and downloads screens; at each arrival CanAutoPopup picks the
 * due ones, and ShowLast notes them all and opens the last. The counts that NoteShown and
 * IncreateMapCount keep in memory decide when a popup may return, while EventPopupChoices keeps
 * its own record of displays. Beside this, FindSale picks the popup that drives the three-for-two
 * sale, and a repeating update tells its listeners the time left.
 */
#include "game/monetisation/event_popups/EventPopupManager.h"

#include <algorithm>

#include "engine/data/Files.h"
#include "engine/data/Unicode.h"
#include "engine/device/Device.h"
#include "game/core/Md5Utils.h"
#include "game/core/SceneName.h"
#include "game/core/TimerExtensions.h"
#include "game/core/download/DownloadManager.h"
#include "game/data/DataCommon.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataEventPopup.h"
#include "game/data/DataLoginUtils.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/OfPlayer.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableIAP.h"
#include "game/map/MapController.h"
#include "game/monetisation/event_popups/EventPopupChoices.h"
#include "game/monetisation/event_popups/EventPopupController.h"
#include "game/monetisation/offers/EventBuy2Get1Manager.h"
#include "game/monetisation/offers/OfferPopup.h"
#include "game/monetisation/store/IAPManager.h"
#include "game/server/account/APIServerManager.h"
#include "game/server/requests/APIHandler.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/resources/AssetbundleLoader.h"

COMPONENT(EventPopupManager);

static constexpr const char* kFolder = "event_popups";

MAP_ARRIVAL(AutoPopup::EventPopup, EventPopupManager::CanAutoPopup);
OF_PLAYER(&EventPopupManager::ResetAll);

// --- the list, and its files

struct APIEventPopupGetResult : APIResultBase {
  std::vector<EventPopupData> datas;
  FIELDS(APIEventPopupGetResult, datas)
};
struct APIEventPopupGet : APIRequest<APIEventPopupGetResult> {
  APIEventPopupGet()
      : APIRequest("event-popup/get_list", {{"os", "ANDROID"}, {"version", Device::Info().appVersion}}) {}
};

// The file name is the hash of the address, so a changed address counts as a new file. Checking,
// downloading, loading and discarding must all use this name.
static std::string FileOf(const std::string& url) { return Md5Utils::CreateMD5Hash(url); }
static bool IsHere(const std::string& url) {
  auto place = DownloadManager::PlaceOf(kFolder, FileOf(url));
  return place && Files::Exists(*place);
}
// onDone is passed on only when a download starts. With an empty address or a file already present
// it is never called, so a caller that depends on it must ask IsHere first.
static void Fetch(const std::string& url, Action<> onDone = {}) {
  if (!url.empty() && !IsHere(url)) DownloadManager::Download(url, kFolder, FileOf(url), {}, onDone, {});
}
// It will be fetched again.
static void Discard(const std::string& url) {
  if (auto place = DownloadManager::PlaceOf(kFolder, FileOf(url))) Files::Remove(*place);
}

void EventPopupManager::FetchEventPopupData() {
  // The list belongs to an account, so nothing is asked before there is a user id and a login.
  if (DataLoginUtils::SyncUserId() == 0 || !APIServerManager::Instance().IsLoggedIn()) return;
  APIHandler::Instance().Send(APIEventPopupGet(), {this, [this](const APIEventPopupGetResult& reply) {
                                                     if (reply.IsSucessRequest()) TakeList(reply.datas);
                                                   }});
}

void EventPopupManager::TakeList(const std::vector<EventPopupData>& list) {
  // A failed reply never gets here, so the former list stays. Taken popups leave before the
  // downloads, which spares their files, and FindSale comes last because it reads the finished
  // list. Counts are kept by id and outlive the change of list.
  listEventPopupDatas_ = list;
  std::erase_if(listEventPopupDatas_, [](const EventPopupData& popup) {
    if (!EventPopupChoices::IsTaken(popup.id)) return false;
    EventPopupController::TellTaken(popup.id);  // it hasn't heard
    return true;
  });
  for (const EventPopupData& popup : listEventPopupDatas_) {
    if (popup.type != EVENT_POPUP_TYPE::DOWNLOAD) continue;
    Fetch(popup.asset_url);
    if (popup.GetParams()) Fetch(popup.GetParams()->button_url);
  }
  FindSale();
}

void EventPopupManager::ResetAll() {
  listEventPopupDatas_.clear();
  listShowEventIds_.clear();
  listBuyEventIds_.clear();
  eventPopupMapCount_.clear();
  eventPopupShowIndex_.clear();
  buy2Get1EventData_ = {};
  cacheHasEventActive = false;
}

void EventPopupManager::IncreateMapCount(const std::string& scene) {
  if (scene != SCENE_NAME::GAMEPLAY) return;
  // Each popup in the list gets an entry here, even one that was never shown. CountsLevels looks
  // at whether that entry exists, not only at its number.
  for (const EventPopupData& popup : listEventPopupDatas_) ++eventPopupMapCount_[popup.id];
}

// --- which of them shows itself

static bool IsInSpendingWindow(const EventPopupDataParams& rules) {
  // A -1 in either bound lifts the whole rule, not just that side. Both bounds are included: from
  // 5 to 20, a player who spent exactly 5 or exactly 20 passes.
  if (rules.purchase_spent_min == -1 || rules.purchase_spent_max == -1) return true;
  float spent = DataManager::Get().currency.TotalMoneySpent();
  return spent >= rules.purchase_spent_min && spent <= rules.purchase_spent_max;
}

// Works on whole code points, as country names may hold letters of several bytes that a change
// byte by byte would miss.
static std::string Lower(const std::string& text) {
  std::vector<char32_t> letters = Unicode::Decode(text);
  std::ranges::transform(letters, letters.begin(), &Unicode::ToLower);
  return Unicode::Encode(letters);
}
static bool IsMeant(const std::vector<std::string>& places, const std::string& home) {
  return places.empty() ||
         std::ranges::any_of(places, [&](const std::string& one) { return Lower(one) == Lower(home); });
}

// With 0 the levels count from the start. With 1 they count once the popup has an entry, which a
// begun level or an earlier display makes. Any other value switches both level rules off.
bool EventPopupManager::CountsLevels(int eventId, const EventPopupDataParams& rules) const {
  int first = rules.show_map_count_first_open;
  return first == 0 || (first == 1 && eventPopupMapCount_.contains(eventId));
}

// The fixed number and the list must both be met. With a list of 2, 5, 9 the first display needs 2
// levels and the next 5 more, as NoteShown sets the count back to 0; from the third on, the index
// is held at the last entry, so 9 are needed each time.
bool EventPopupManager::HasLevelsBetween(int eventId, const EventPopupDataParams& rules) const {
  if (!CountsLevels(eventId, rules)) return true;
  auto counted = eventPopupMapCount_.find(eventId);
  int count = counted == eventPopupMapCount_.end() ? 0 : counted->second;
  if (rules.show_map_count >= 1 && count < rules.show_map_count) return false;
  const std::vector<int>& list = rules.show_map_count_list;
  if (list.empty()) return true;
  auto index = eventPopupShowIndex_.find(eventId);
  size_t at = index == eventPopupShowIndex_.end() ? 0 : static_cast<size_t>(index->second);
  return count >= list[std::min(at, list.size() - 1)];
}

// Some wait for what the player did in another, or for that one's end.
bool EventPopupManager::IsAllowedByKey(const EventPopupDataParams& rules) const {
  // No key, or a key with a stored value other than 0, lets the popup through at once. Otherwise
  // the other popup must have run out; one that is absent from the list counts as ended, and -1
  // means there is none to wait for.
  if (rules.show_if_has_key.empty() || DataManager::Get().evtPopup.GetInt(rules.show_if_has_key, 0) != 0)
    return true;
  if (rules.show_if_event_id_expried == -1) return false;
  auto other = std::ranges::find(listEventPopupDatas_, rules.show_if_event_id_expried, &EventPopupData::id);
  return other == listEventPopupDatas_.end() || other->GetTimeShowToRemaining() <= 0;
}

static bool IsForThisPlayer(const EventPopupDataParams& rules) {
  // The level rule holds only when hotel and level are both set; one of them alone is ignored.
  bool hasUnlock = rules.unlock_hotel_id != -1 && rules.unlock_lvl != -1;
  if (hasUnlock && !GameUtils::IsFeatureUnlocked({1, rules.unlock_hotel_id, rules.unlock_lvl})) return false;
  if (!rules.ab_test.empty() && rules.ab_test != TableGlobal::Get().evtPopupABTest) return false;
  return IsInSpendingWindow(rules) &&
         IsMeant(rules.target_contries_code, DataLoginUtils::PlayerCountryCode()) &&
         IsMeant(rules.target_contries, DataLoginUtils::PlayerCountry());
}

// False for a popup without packs, so MayShow must test for an empty list first, or popups that
// sell no packs would never come.
static bool HasFreePack(int eventId, const EventPopupDataParams& rules) {
  return std::ranges::any_of(rules.iap_pack_sale_ids,
                             [=](int pack) { return !EventBuy2Get1Manager::IsClaimReward(eventId, pack); });
}

// More than a question: a popup that passes the earlier rules has its product registered with the
// store, even if its end date or key then holds it back.
bool EventPopupManager::MayShow(const EventPopupData& popup, const EventPopupDataParams& rules) {
  if (!IsForThisPlayer(rules) || (!rules.iap_pack_sale_ids.empty() && !HasFreePack(popup.id, rules)))
    return false;
  if (!HasLevelsBetween(popup.id, rules) ||
      EventPopupChoices::IsTooSoon(popup.id, rules.show_after_seconds) ||
      EventPopupChoices::IsReachLimitShowTimesInDay(popup.id, rules.show_limit_per_day))
    return false;
  // So that its price is known when it opens.
  if (!rules.product_id.empty()) IAPManager::Instance().IntializeNewProduct(rules.product_id);
  return (rules.time_show_to.empty() || popup.GetTimeShowToRemaining() > 0) && IsAllowedByKey(rules);
}

// A popup with no limit by time, day or levels would otherwise return at every arrival.
static bool ComesOnceARun(const EventPopupDataParams* rules) {
  return !rules || (rules->show_after_seconds == 0 && rules->show_limit_per_day == 0 &&
                    rules->show_map_count == 0 && rules->show_map_count_list.empty());
}

// The pointers lead into listEventPopupDatas_ and hold only until that list changes, so
// CanAutoPopup copies what they point to.
std::vector<const EventPopupData*> EventPopupManager::FindDue() {
  std::vector<const EventPopupData*> due;
  for (const EventPopupData& popup : listEventPopupDatas_) {
    bool wasShown = listShowEventIds_.contains(popup.id);
    // A screen still on its way is passed over without being noted as shown, so the popup can come
    // at a later arrival.
    if (!IsHere(popup.asset_url)) continue;
    // The first forced popup not yet shown in this run comes alone: it skips its own rules and
    // drops those already collected. Once shown, it follows the rules like the others.
    if (popup.force_view == 1 && !wasShown) return {&popup};
    const EventPopupDataParams* rules = popup.GetParams();
    if (rules && !MayShow(popup, *rules)) continue;
    if (wasShown && ComesOnceARun(rules)) continue;
    if (popup.check_type == 2 ? EventPopupChoices::SameDayShown(popup.id)
                              : EventPopupChoices::IsDontShowEventId(popup.id))
      continue;
    due.push_back(&popup);
  }
  return due;
}

void EventPopupManager::NoteShown(const EventPopupData& popup) {
  const EventPopupDataParams* rules = popup.GetParams();
  // Must be read before the insert below, after which no popup looks forced. The first forced
  // display leaves the counts alone, so it uses up no step of the level list.
  bool isForced = popup.force_view == 1 && !listShowEventIds_.contains(popup.id);
  listShowEventIds_.insert(popup.id);
  if (isForced) return;
  // Must come before the count is set to 0: that makes an entry, and a first display that was free
  // of the level rule would then move the index as if it had used a step.
  if (rules && !rules->show_map_count_list.empty() && CountsLevels(popup.id, *rules))
    ++eventPopupShowIndex_[popup.id];
  eventPopupMapCount_[popup.id] = 0;
  // Popups without a daily limit or a waiting time don't need this record.
  if (rules && (rules->show_limit_per_day != 0 || rules->show_after_seconds != 0))
    EventPopupChoices::CountShown(popup.id);
}

// Its rules need not name what its screen sells.
static bool Sells(const EventPopupData& popup) {
  bool sells = popup.GetParams() && !popup.GetParams()->iap_pack_sale_ids.empty();
  // The callback writes to a local by reference, so it has to run before this call returns. If the
  // screen can't be loaded, the answer rests on the rules alone.
  AssetbundleLoader::Instance().LoadAssetBundleCustom(
      kFolder, FileOf(popup.asset_url), popup.bundle_name, [&](const Node* screen) {
        for (const auto* button : screen->GetInChildren<EventPopupAction>())
          sells |= !button->product_id.empty();
      });
  return sells;
}

Action<> EventPopupManager::CanAutoPopup() {
  Instance().FindSale();  // the player may have come to its level since
  // Copies, because the action may run after a new list has replaced the one that FindDue pointed
  // into.
  std::vector<EventPopupData> due;
  for (const EventPopupData* popup : Instance().FindDue()) due.push_back(*popup);
  if (due.empty()) return {};
  return [due] { Instance().ShowLast(due); };
}

// The last one opens; with it all count as shown, and get their buttons.
void EventPopupManager::ShowLast(std::vector<EventPopupData> due) {
  if (!IAPManager::Instance().IsInitialized()) std::erase_if(due, Sells);
  // When the store isn't ready and each due popup sells something, nothing opens, so the turn is
  // handed on here for the other popups of the arrival.
  if (due.empty()) return PopupManager::Instance().CheckShowMapAutoPopup();
  Action<> show = [&] {
    // Those that don't open are noted too, since GetListCanShowButton wants a popup shown in this
    // run before it gives it a button.
    for (const EventPopupData& popup : due) NoteShown(popup);
    Open(due.back());
  };
  OneOfAVisit(show, NeedsStore::No)();
}

void EventPopupManager::Open(const EventPopupData& popup) {
  // Whatever waits for this one goes on when its file is damaged.
  Action<> goOn = [popup] {
    // With the file gone, IsHere answers no, so the next list downloads it anew instead of meeting
    // the same damaged file.
    Discard(popup.asset_url);
    PopupManager::Instance().CheckShowMapAutoPopup();
  };
  Action<const Node*> open = [popup](const Node*) {
    PopupManager::Instance().OpenPopup(
        "",
        [&](UIPopup* opened) {
          if (auto* controller = opened->GetComponent<EventPopupController>()) controller->Init(popup);
        },
        {}, "", &popup);
  };
  AssetbundleLoader::Instance().LoadAssetBundleCustom(kFolder, FileOf(popup.asset_url), popup.bundle_name,
                                                      open, goOn);
}

// --- buttons on the map

std::vector<EventPopupData> EventPopupManager::GetListCanShowButton() const {
  std::vector<EventPopupData> found;
  for (const EventPopupData& popup : listEventPopupDatas_) {
    const EventPopupDataParams* rules = popup.GetParams();
    if (!listShowEventIds_.contains(popup.id) || !rules || !IsInSpendingWindow(*rules)) continue;
    // Buying the offer ends only this half. A popup with a pack whose free one is still unclaimed
    // keeps its button, even after its countdown.
    bool isOnSale = popup.GetTimeCountDownRemaining() > 0 && !listBuyEventIds_.contains(popup.id);
    if (isOnSale || HasFreePack(popup.id, *rules)) found.push_back(popup);
  }
  return found;
}

void EventPopupManager::LoadButtonBundle(const EventPopupData& popup, Action<const Node*> onLoaded) {
  const EventPopupDataParams* rules = popup.GetParams();
  // The callback still gets its answer, a null node, when the popup has no button file. A file
  // that fails to load is discarded and onLoaded isn't called.
  if (!rules || rules->button_url.empty()) return onLoaded(nullptr);
  Action<> load(this, [url = rules->button_url, name = rules->button_bundle_name, onLoaded] {
    AssetbundleLoader::Instance().LoadAssetBundleCustom(kFolder, FileOf(url), name, onLoaded,
                                                        [url] { Discard(url); });
  });
  // The check is needed because Fetch does nothing for a file that is present, and load would
  // never run.
  IsHere(rules->button_url) ? load() : Fetch(rules->button_url, load);
}

// --- three for two

// It is on whether or not its popup comes.
void EventPopupManager::FindSale() {
  // The loop doesn't stop at the first match: each one overwrites the last, so the final fitting
  // popup in the list becomes the sale.
  for (const EventPopupData& popup : listEventPopupDatas_) {
    const EventPopupDataParams* rules = popup.GetParams();
    if (rules && HasFreePack(popup.id, *rules) && IsForThisPlayer(*rules)) DoUpdateBuy2Get1Event(popup);
  }
}

void EventPopupManager::DoUpdateBuy2Get1Event(const EventPopupData& popup) {
  buy2Get1EventData_ = popup;
  // FindSale comes here at every arrival, so a running update is kept; it reads the new data at
  // its next turn.
  if (!buy2Get1EventUpdate_.IsRunning())
    buy2Get1EventUpdate_ =
        TimerExtensions::InvokeRepeatingSafe(this, {this, &EventPopupManager::UpdateBuy2Get1}, 0, 1);
}

void EventPopupManager::UpdateBuy2Get1() {
  int seconds = GetTimeEventBuy2Get1Remaining();
  cacheHasEventActive = seconds > 0;
  // Listeners are told before the update stops, so they hear the closing -1.
  EventDispatcher::onBuy2Get1Update(seconds);
  if (!cacheHasEventActive) buy2Get1EventUpdate_.Stop();
}

// The sale lives only while a pack in the shop's table belongs to it and has its free one
// unclaimed. With 40 seconds left and packs 3 and 7, claiming 3 still gives 40; claiming both
// gives -1.
int EventPopupManager::GetTimeEventBuy2Get1Remaining() const {
  int seconds = static_cast<int>(buy2Get1EventData_.GetTimeCountDownRemaining());
  const auto& packs = TableIAPItem::Get().configs;
  bool isLeft = std::ranges::any_of(packs, [&](const IAPItemData& pack) {
    return HasIAPPackSale(pack.id) != -1 &&
           !EventBuy2Get1Manager::IsClaimReward(buy2Get1EventData_.id, pack.id);
  });
  return seconds > 0 && isLeft ? seconds : -1;
}

int EventPopupManager::HasIAPPackSale(int packId) const {
  const EventPopupDataParams* rules = buy2Get1EventData_.GetParams();
  if (!rules || buy2Get1EventData_.GetTimeCountDownRemaining() < 1) return -1;
  return std::ranges::count(rules->iap_pack_sale_ids, packId) ? buy2Get1EventData_.id : -1;
}
