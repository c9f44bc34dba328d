/*
 * Fills the body of a request: who is asking, if the asker is to be named, then the caller's own
 * fields.
 */
#include "game/server/APIBase.h"

#include "game/server/DataLoginUtils.h"

APIBase::APIBase(std::string path, Json::Map fields, Asker asker) : _protocol(std::move(path)) {
  if (asker == Asker::Named) {
    dictParams["device_id"] = DataLoginUtils::GetDeviceID();
    dictParams["user_id"] = DataLoginUtils::SyncUserId();
    dictParams["username"] = DataLoginUtils::GetUserName();
    dictParams["login_type"] = static_cast<int>(DataLoginUtils::SyncLoginType());
  }
  // Comes last, so a caller's field replaces an identity field of the same name.
  for (auto& [name, value] : fields) dictParams[name] = std::move(value);
}
