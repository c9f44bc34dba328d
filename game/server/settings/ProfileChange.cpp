/*
 * Applies a new name and picture on this device, and keeps a change as JSON under one key until
 * the server has taken it. SendKept reads that entry back, checks whose it is, applies it again
 * and sends it. The entry goes only when the server agrees or when it is of no use.
 */
#include "game/server/settings/ProfileChange.h"

#include "engine/data/Fields.h"
#include "engine/data/Random.h"
#include "game/core/EventManager.h"
#include "game/core/JsonUtils.h"
#include "game/core/events/ServerEvents.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataLoginUtils.h"
#include "game/data/DataManager.h"
#include "game/data/DataUtils.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableUser.h"
#include "game/server/requests/APIHandler.h"
#include "game/server/settings/APIProfile.h"
#include "game/social/UserResourceManager.h"

static constexpr const char* kKept = "name_cache";

struct NameObject {
  std::string name;
  int avatarIndex = 0;
  std::string avatarUrl;
  int userId = 0;  // whose name it is; 0 before the first login
  FIELDS(NameObject, name, avatarIndex, avatarUrl, userId)
};

// The new values are stored first, so that the profile's update and the listeners of the event
// find them.
void ProfileChange::Apply(const std::string& name, int avatarIndex) {
  DataLoginUtils::SetSyncFullName(name);
  DataLoginUtils::SetAvatarId(avatarIndex);
  UserResourceManager::UpdateMyProfile();
  SetNameChosen();
  EventManager::Fire(ProfileChangeEvent{});
}

void ProfileChange::SetNameChosen() { DataManager::Get().currency.SetInt("change_name", 1); }

// There is one entry, so a later change replaces an earlier one. The player's id is kept with it,
// for SendKept to compare.
void ProfileChange::KeepForLater(const std::string& name, int avatarIndex) {
  NameObject change{name, avatarIndex, DataLoginUtils::FaceBookAvatarUrl(), DataLoginUtils::SyncUserId()};
  DataUtils::SetString(kKept, JsonUtils::SerializeObject(change));
}

void ProfileChange::ForgetKept() { DataUtils::DeleteKey(kKept); }

void ProfileChange::SendKept() {
  std::string kept = DataUtils::GetString(kKept);
  if (kept.empty()) return;
  NameObject change;
  try {
    change = JsonUtils::DeserializeObject<NameObject>(kept);
  } catch (const std::exception&) {
    return ForgetKept();  // whoever is called after a login must not miss it for this
  }
  // A change kept under id 0 goes to whoever has logged in. One kept by player 7 is dropped when
  // player 9 is here.
  if (change.userId != 0 && change.userId != DataLoginUtils::SyncUserId()) return ForgetKept();
  Apply(change.name, change.avatarIndex);  // a login has brought the older one back
  APIUserChangeProfile request(change.name, change.avatarIndex, change.avatarUrl);
  // The text sent is compared with the text kept now: if another change was stored meanwhile they
  // differ, and the newer one stays. After a failure the entry stays too, for the next call.
  APIHandler::Instance().Send(request, [kept](const APIResultBase& reply) {
    // The player may have thought again meanwhile.
    if (reply.IsSucessRequest() && DataUtils::GetString(kKept) == kept) ForgetKept();
  });
}

void GameUtils::CheckChangeNameDisconnect() { ProfileChange::SendKept(); }
void GameUtils::DeleteKeyCacheChangeName() { ProfileChange::ForgetKept(); }

void GameUtils::RandomAvatar() {
  // The last picture is for players with a social account.
  int count = static_cast<int>(TableUserAvatar::Get().data.size()) - 1;
  // With one picture in the table, or none, count is 0 or -1 and picture 0 is taken without a
  // draw.
  DataLoginUtils::SetAvatarId(count > 0 ? Random::Range(0, count) : 0);
  SetKeyRandomAvatar();
  UserResourceManager::UpdateMyProfile();
}
