/*
 * Keeps one cache of player profiles and turns a profile into a picture. Fetched ids go out
 * through SendRequest and come back as an Answer or a Fail, with MemberDataLoaded as the cache's
 * event. Pictures are chosen by avatar id: -1 means the photo at the profile's address, any other
 * id one from the game's atlas, and the default stands in when either can't be found.
 */
#include "game/social/UserResourceManager.h"

#include <optional>

#include "engine/data/Log.h"
#include "engine/data/SkipBadItems.h"
#include "engine/draw/Atlas.h"
#include "game/core/EventManager.h"
#include "game/core/download/WebPicture.h"
#include "game/core/events/ChatEvents.h"
#include "game/data/DataLoginUtils.h"
#include "game/data/tables/TableUser.h"
#include "game/server/account/SocialPlatformManager.h"
#include "game/server/requests/APIHandler.h"
#include "game/server/requests/APIPlayer.h"
#include "game/social/RecordCache.h"
#include "game/ui/resources/AssetbundleLoader.h"
#include "game/ui/resources/CommonResources.h"

// The cache needs this name before the body can be written, since the body uses the cache.
static void SendRequest(const std::vector<int>& ids);
static RecordCache<MemberData> members{SendRequest, [] { EventManager::Fire(MemberDataLoaded{}); }};

static void SendRequest(const std::vector<int>& ids) {
  APIHandler::Instance().Send(APIUserInfoGetList(ids),
                              [](const APIResultBase& reply) {
                                if (!reply.IsSucessRequest()) return members.Fail();
                                std::map<int, MemberData> found;
                                SkipBadItems others;
                                // Reading may throw. The error is logged and Answer is still
                                // reached, with an empty map, so a garbled reply counts as one
                                // that found nobody rather than as a failure.
                                try {
                                  if (reply.data.IsMap())
                                    found = FromJson<std::map<int, MemberData>>(reply.data);
                                } catch (const std::exception& error) {
                                  Log::Error(std::string("APIUserInfoGetListResult : ") + error.what());
                                }
                                members.Answer(found);
                              },
                              {.onFailed = [](int64_t, const std::string&) { members.Fail(); }});
}

void UserResourceManager::FetchListMemberIds(const std::vector<int>& ids) { members.Fetch(ids); }
const std::map<int, MemberData>& UserResourceManager::GetDictMemberData() { return members.records; }
const MemberData* UserResourceManager::Find(int id) { return members.Find(id); }

void UserResourceManager::AddToDictMemberData(const std::vector<MemberData>& data) {
  // Goes before the others: Add leaves known ids alone, so an entry for the player in the given
  // list can't take precedence over the local profile.
  AddMeToDictMemberData();
  for (const MemberData& member : data) members.Add(member.id, member);
}

void UserResourceManager::AddMeToDictMemberData() {
  int me = DataLoginUtils::SyncUserId();
  // The values are matched by position: id, picture id, photo address, name.
  members.Add(me, {me, DataLoginUtils::AvatarId(), DataLoginUtils::FaceBookAvatarUrl(),
                   DataLoginUtils::SyncFullName()});
}

void UserResourceManager::UpdateMyProfile() {
  auto me = members.records.find(DataLoginUtils::SyncUserId());
  // Nothing is created here; the profile must have been added or fetched before. The change itself
  // fires no event.
  if (me == members.records.end()) return;
  me->second.avatar_id = DataLoginUtils::AvatarId();
  me->second.fullname = DataLoginUtils::SyncFullName();
}

void UserResourceManager::Update(const MemberData& member) {
  auto known = members.records.find(member.id);
  // Compared as JSON, so all written fields count. An equal record stops here, which spares the
  // listeners a needless redraw; an unknown player is not added.
  if (known == members.records.end() || ToJson(known->second) == ToJson(member)) return;
  known->second = member;
  EventManager::Fire(MemberDataLoaded{});
}

SpritePtr UserResourceManager::DefaultAvatar() {
  return CommonResources::GetSpriteCommonAtlas("avatar_default");
}

void UserResourceManager::GetMemberAvatar(const MemberData* member, Action<SpritePtr> onLoaded) {
  member ? GetMemberAvatar(member->avatar_id, member->avatar_url, onLoaded) : onLoaded(DefaultAvatar());
}

void UserResourceManager::GetMemberAvatar(int avatarId, const std::string& avatarUrl,
                                          Action<SpritePtr> onLoaded) {
  // Id 3 gives the game's own picture even if there is an address. With -1 the address decides,
  // and an empty one gives the default at once.
  if (avatarId != -1) return LoadLocalAvatar(avatarId, onLoaded);
  avatarUrl.empty() ? onLoaded(DefaultAvatar()) : LoadFacebookAvatar(avatarUrl, onLoaded);
}

void UserResourceManager::LoadLocalAvatar(int avatarId, Action<SpritePtr> onLoaded) {
  SpritePtr found;
  // The callback writes to a local variable by reference and the result is read right after the
  // call, so this relies on LoadAvtBundle calling back before it returns.
  AssetbundleLoader::Instance().LoadAvtBundle([&](AtlasPtr atlas) {
    const auto& rows = TableUserAvatar::Get().data;
    auto row = std::ranges::find(rows, avatarId, &UserAvatarData::id);
    // Without an atlas or a table row for the id, found stays empty and the default is delivered.
    if (atlas && row != rows.end()) found = atlas->Find(row->img);
  });
  onLoaded(found ? found : DefaultAvatar());
}

// Another player chose the address: only the social network is asked.
void UserResourceManager::LoadFacebookAvatar(const std::string& url, Action<SpritePtr> onLoaded) {
  if (!FacebookManager::IsAvatarUrl(url)) return onLoaded(DefaultAvatar());
  // onLoaded is captured by copy, as the picture may arrive after this method has returned.
  WebPicture::Load(url, "UserData",
                   [=](SpritePtr picture) { onLoaded(picture ? picture : DefaultAvatar()); });
}

void UserResourceManager::GetAvatarProfileSetting(int avatarId, Action<SpritePtr> onLoaded) {
  // Joins any picture id with the player's own photo address, so a choice can be shown before it
  // is saved.
  GetMemberAvatar(avatarId, DataLoginUtils::FaceBookAvatarUrl(), onLoaded);
}

void UserResourceManager::LoadMyAvatar(Action<SpritePtr> onLoaded) {
  std::string url = DataLoginUtils::FaceBookAvatarUrl();
  // Looks only at the photo address, not at the chosen picture id. Without an address it delivers
  // null instead of the default, so the caller must be ready for that.
  url.empty() ? onLoaded(nullptr) : LoadFacebookAvatar(url, onLoaded);
}
