/*
 * Builds the body of a request and times it: a named one begins with who asks, and the caller's
 * fields are written after that, so one with the same name replaces the value put there first.
 */
#include "game/server/requests/APIBase.h"

#include "engine/time/Time.h"
#include "game/data/DataLoginUtils.h"

APIBase::APIBase(std::string path, Json::Map fields, Asker asker) : protocol_(std::move(path)) {
  if (asker == Asker::Named) {
    dictParams["device_id"] = DataLoginUtils::GetDeviceID();
    dictParams["user_id"] = DataLoginUtils::SyncUserId();
    dictParams["username"] = DataLoginUtils::GetUserName();
    dictParams["login_type"] = static_cast<int>(DataLoginUtils::SyncLoginType());
  }
  for (auto& [name, value] : fields) dictParams[name] = std::move(value);
}

void APIBase::SetTimeStart() const { time_start = static_cast<float>(Time::RealNow()); }
float APIBase::GetTimeElapsed() const { return static_cast<float>(Time::RealNow()) - time_start; }
