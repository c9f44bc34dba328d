// Sends what has changed in the saved game.
#include <algorithm>

#include "engine/data/Log.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataKeyConst.h"
#include "game/data/DataLoginUtils.h"
#include "game/data/DataManager.h"
#include "game/data/DataSyncUtils.h"
#include "game/data/GameUtils.h"
#include "game/events/leaderboard/boards/BoardScores.h"
#include "game/server/account/APIServerManager.h"
#include "game/server/account/APISync.h"
#include "game/server/requests/APIConstants.h"
#include "game/server/requests/APIHandler.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/MessageBoxData.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/UIConstants.h"

void APIServerManager::DoSyncAfterSeconds() {
  if (isRetryPushData_ || IsInvoking(&APIServerManager::DoSyncData)) return;
  InvokeRepeating(&APIServerManager::DoSyncData, 0, static_cast<float>(APIConstants::DEFAULT_TIME_SCHEDULE));
}

void APIServerManager::StopSyncAfterSeconds() {
  CancelInvoke(&APIServerManager::DoSyncData);
  isRetryPushData_ = false;
  pushDataRetryTimes_ = 0;
}

// What was played last goes with its account, not with the device.
void APIServerManager::SendAll(Action<> then) {
  bool needsLogin = !isSettled_ && BoardScores::IsAnyWaiting();  // they are sent after this
  if (!HasServer() || (!HasUnsent() && !needsLogin)) return then();
  whenSent_ = std::move(then);
  // Without an answer it isn't known what to send.
  if (chooseData_) return ChooseIfReady();
  ShowSending();
  isSettled_ ? DoSyncData() : DoLogin();
}

// A connection may hang for long, and whoever waits for it may think again.
void APIServerManager::ShowSending() {
  constexpr float kPatience = 5;
  UIUtils::ShowLoadIndicator(60, {}, kSendingIndicator);
  offerToStay_.Kill();
  offerToStay_ = Tween::Delay(this, kPatience, [this] {
                   MessageBoxData box;
                   box.title = "notice";
                   box.message = "sending_slowly";
                   box.yesText = "later";
                   box.hideCloseBtn = box.disableClickOutSide = box.uiTopLayer = true;
                   box.chooseYes = {this, [this] {
                                      TakeWhenSent();
                                      isLeaving_ = false;
                                      HideSending();
                                    }};
                   UIUtils::ShowMsgBox(box, kSendingIndicator);
                 }).UseRealTime();
}

void APIServerManager::HideSending() {
  offerToStay_.Kill();
  UIUtils::HideLoadIndicator(kSendingIndicator);
  std::string box = std::string(UIConstants::UIMsgBox) + kSendingIndicator;
  if (PopupManager::Instance().IsActivePopup(box)) PopupManager::Instance().ClosePopups(box);
}

Action<> APIServerManager::TakeWhenSent() {
  if (whenSent_) HideSending();
  return std::exchange(whenSent_, {});
}

void APIServerManager::GiveUpSending() {
  if (TakeWhenSent()) UIUtils::UnExpectedErrorNotice();
}

bool APIServerManager::HasUnsent() { return MustSendWhole() || DataSyncUtils::IsNeedSync(); }

void APIServerManager::NeedAnswer() { DataManager::Get().currency.AddInt("push", 1); }

void APIServerManager::CheckCopy() {
  if (!isSettled_) return;
  NeedAnswer();
  DoSyncData();
}

void APIServerManager::DoSyncData() {
  // Pushes may overtake each other on their way, and an older value must not come last. Who settles the one
  // under way sees to what comes next.
  if (isPushing_) return;
  if (!HasUnsent()) {
    EndRetry();
    return TakeWhenSent()();
  }
  bool isOnline = GameUtils::HasInternet();
  if (isOnline) {
    DataManager::Get().currency.AddInt("push", 1);
    sentPush_ = DataManager::Get().currency.PushCount();
    pushedStanding_ = DataSyncUtils::GetStanding();
  }
  // What belongs to one moment goes in one request: of two, one may be lost.
  if (!isOnline || !DataSyncUtils::GetListCategoryForceSet().empty()) DataSyncUtils::SendChangesWhole();
  isOnline ? SendAPIPushData() : DoRetryPushData();
}

void APIServerManager::SendAPIPushData() {
  std::vector<std::string> forced = DataSyncUtils::TakeCategoryForceSet();
  Json journal = DataSyncUtils::TakeSyncDatas();
  std::vector<std::string> changed = DataSyncUtils::GetAllKeysFromDict(journal);
  if (MustSendWhole()) {
    forced.insert(forced.end(), changed.begin(), changed.end());
    Json save = DataSyncUtils::GetAllPlayerDataDict();
    return Push(APISetClientDataForce(std::move(save.Members())), Parcel::All, forced);
  }
  if (forced.empty()) return Push(APIMergeClientData(std::move(journal.Members())), Parcel::Changes, changed);
  Json contents = DataSyncUtils::GetPlayerDataForce(forced);
  Push(APISetClientData(std::move(contents.Members())), Parcel::Categories, forced);
}

template <class Request>
void APIServerManager::Push(const Request& request, Parcel parcel, std::vector<std::string> categories) {
  isPushing_ = true;
  auto onReply = [=, this](const APIPushResult& reply) { OnPushed(reply, parcel, categories); };
  auto onFailed = [=, this] { OnPushFailed(categories); };
  APIHandler::Instance().Send(request, IfStill<APIPushResult>(onReply),
                              {.onFailed = IfStillFailed(onFailed)});
}

void APIServerManager::OnPushed(const APIPushResult& reply, Parcel parcel,
                                const std::vector<std::string>& categories) {
  if (!reply.IsSucessRequest()) {
    // A push that was held up must not undo a newer one, so the server refuses all with a number that it has
    // had already, and says which was the newest.
    DataCurrency& counts = DataManager::Get().currency;
    counts.SetPushCount(std::max(counts.PushCount(), reply.push));
    // The server is there. What it did not take in this form comes in another, and soon.
    if (parcel == Parcel::Changes) pushDataRetryTimes_ = 0;
    return OnPushFailed(categories);
  }
  isPushing_ = false;
  // The server is back with an older copy, into which this push was mixed.
  bool isWhole = parcel == Parcel::All || reply.push_before >= arrivedPush_;
  arrivedPush_ = sentPush_;
  DataSyncUtils::SettlePush(categories, true);
  if (!reply.last_time_sync.empty()) DataLoginUtils::SetSyncLastTime(reply.last_time_sync);
  DataLoginUtils::SetSyncAllDatas(reply.all_data);
  if (parcel == Parcel::All) SetMustSendWhole(false);
  if (!isWhole) SetMustSendWhole(true);
  if (parcel == Parcel::All || std::ranges::count(categories, DataKeyConst::DATA_CURRENCY_INT))
    DataLoginUtils::SetSyncStanding(pushedStanding_);
  EndRetry();
  if (whenSent_ || !isWhole) DoSyncData();
}

void APIServerManager::OnPushFailed(const std::vector<std::string>& categories) {
  isPushing_ = false;
  DataSyncUtils::SettlePush(categories, false);
  DoRetryPushData();
}

void APIServerManager::DoRetryPushData() {
  if (!isRetryPushData_) CancelInvoke(&APIServerManager::DoSyncData);
  isRetryPushData_ = true;
  const std::vector<float>& pauses = APIConstants::DEFAULT_TIME_RETRY;
  float pause = pauses[std::min(static_cast<size_t>(pushDataRetryTimes_++), pauses.size() - 1)];
  Invoke(&APIServerManager::DoSyncData, pause);
  GiveUpSending();
  Log::Info("DoRetryPushData : " + std::to_string(pause));
}

// Back to the usual pace, once something has got through or there is nothing left to send.
void APIServerManager::EndRetry() {
  if (isRetryPushData_) StopSyncAfterSeconds();
  DoSyncAfterSeconds();
}
