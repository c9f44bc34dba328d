// Sends what has changed in the saved game.
#include <algorithm>

#include "engine/data/Log.h"
#include "game/core/GameUtils.h"
#include "game/core/UIUtils.h"
#include "game/server/APIConstants.h"
#include "game/server/APIHandler.h"
#include "game/server/APIServerManager.h"
#include "game/server/APISync.h"
#include "game/server/DataLoginUtils.h"
#include "game/server/DataSyncUtils.h"

void APIServerManager::DoSyncAfterSeconds() {
  if (isRetryPushData_ || IsInvoking(&APIServerManager::DoSyncData)) return;
  InvokeRepeating(&APIServerManager::DoSyncData, 0, static_cast<float>(APIConstants::DEFAULT_TIME_SCHEDULE));
}

void APIServerManager::StopSyncAfterSeconds() {
  CancelInvoke(&APIServerManager::DoSyncData);
  isRetryPushData_ = false;
  pushDataRetryTimes_ = 0;
}

bool APIServerManager::HasUnsent() {
  return DataLoginUtils::SyncForceLastDeviceId() == 1 || DataSyncUtils::IsNeedSync();
}

void APIServerManager::DoSyncData() {
  // Pushes may overtake each other on their way, and an older value must not come last. Who settles those
  // under way sees to what comes next.
  if (pushesUnderWay_ > 0) return;
  if (!HasUnsent()) return EndRetry();
  if (!GameUtils::HasInternet()) {
    DataSyncUtils::AddKeysCategoryForceSetCheckDuplicate(
        DataSyncUtils::GetAllKeysFromDict(DataSyncUtils::SyncDatas()));
    DataSyncUtils::ClearSyncDatas();
    return OnPushFailed({});
  }
  SendAPIPushData();
}

void APIServerManager::SendAPIPushData() {
  std::vector<std::string> forced = DataSyncUtils::TakeCategoryForceSet();
  Json journal = DataSyncUtils::TakeSyncDatas();
  std::vector<std::string> changed = DataSyncUtils::GetAllKeysFromDict(journal);
  if (DataLoginUtils::SyncForceLastDeviceId() == 1) {
    forced.insert(forced.end(), changed.begin(), changed.end());
    return Push(APISetClientDataForce(std::move(DataSyncUtils::GetAllPlayerDataDict().Members())), forced);
  }
  // Both are built from the same moment: which of them comes first makes no difference.
  if (!forced.empty())
    Push(APISetClientData(std::move(DataSyncUtils::GetPlayerDataForce(forced).Members())), forced);
  if (!changed.empty()) Push(APIMergeClientData(std::move(journal.Members())), changed);
}

template <class Request>
void APIServerManager::Push(const Request& request, std::vector<std::string> categories) {
  ++pushesUnderWay_;
  APIHandler::Instance().Send(request, IfStill<APIPushResult>([=, this](const APIPushResult& reply) {
                                --pushesUnderWay_;
                                if (!reply.IsSucessRequest()) {
                                  // The server is there; what it did not take so comes whole, and soon.
                                  if (std::is_same_v<Request, APIMergeClientData>) pushDataRetryTimes_ = 0;
                                  return OnPushFailed(categories);
                                }
                                // The only push under way: nobody has asked for another whole one since.
                                if (std::is_same_v<Request, APISetClientDataForce>)
                                  DataLoginUtils::SetSyncForceLastDeviceId(0);
                                OnPushed(reply.last_time_sync, categories);
                              }),
                              {.onFailed = IfStillFailed([=, this] {
                                 --pushesUnderWay_;
                                 OnPushFailed(categories);
                               })});
}

void APIServerManager::OnPushed(const std::string& syncTime, const std::vector<std::string>& categories) {
  DataSyncUtils::SettlePush(categories, true);
  if (!syncTime.empty()) DataLoginUtils::SetSyncLastTime(syncTime);
  EndRetry();
  if (isLeaving_ && pushesUnderWay_ == 0) DoLogOut();
}

void APIServerManager::OnPushFailed(const std::vector<std::string>& categories) {
  DataSyncUtils::SettlePush(categories, false);
  DoRetryPushData();
  if (!std::exchange(isLeaving_, false)) return;
  UIUtils::HideLoadIndicator(kLeavingIndicator);
  UIUtils::UnExpectedErrorNotice();
}

void APIServerManager::DoRetryPushData() {
  if (!isRetryPushData_) CancelInvoke(&APIServerManager::DoSyncData);
  isRetryPushData_ = true;
  const std::vector<float>& pauses = APIConstants::DEFAULT_TIME_RETRY;
  float pause = pauses[std::min(static_cast<size_t>(pushDataRetryTimes_++), pauses.size() - 1)];
  Invoke(&APIServerManager::DoSyncData, pause);
  Log::Info("DoRetryPushData : " + std::to_string(pause));
}

// Back to the usual pace, once something has got through or there is nothing left to send.
void APIServerManager::EndRetry() {
  if (isRetryPushData_) StopSyncAfterSeconds();
  DoSyncAfterSeconds();
}
