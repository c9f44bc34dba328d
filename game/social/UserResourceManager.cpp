#include "game/social/UserResourceManager.h"

#include <optional>

#include "engine/app/App.h"
#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/draw/Atlas.h"
#include "engine/net/Http.h"
#include "game/core/EventManager.h"
#include "game/core/Md5Utils.h"
#include "game/core/download/AssetbundleLoader.h"
#include "game/core/download/CommonResources.h"
#include "game/core/download/DownloadManager.h"
#include "game/core/download/IOUtils.h"
#include "game/core/events/ChatEvents.h"
#include "game/data/tables/TableManager.h"
#include "game/data/tables/TableUser.h"
#include "game/server/APIHandler.h"
#include "game/server/APIPlayer.h"
#include "game/server/DataLoginUtils.h"
#include "game/social/RecordCache.h"

static constexpr const char* kPictureFolder = "UserData";
static constexpr size_t kMostPictures = 50;
static constexpr int64_t kMostPictureBytes = 2 << 20;

static void SendRequest(const std::vector<int>& ids);
static RecordCache<MemberData> members{SendRequest, [] { EventManager::Fire(MemberDataLoaded{}); }};
static std::map<std::string, SpritePtr> pictures;  // that were downloaded, by the names of their files
static std::map<std::string, std::vector<Action<SpritePtr>>> awaited;  // and who waits for those on their way

static void SendRequest(const std::vector<int>& ids) {
  APIHandler::Instance().Send(APIUserInfoGetList(ids),
                              [](const APIResultBase& reply) {
                                if (!reply.IsSucessRequest()) return members.Fail();
                                std::map<int, MemberData> found;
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
  AddMeToDictMemberData();
  for (const MemberData& member : data) members.Add(member.id, member);
}

void UserResourceManager::AddMeToDictMemberData() {
  int me = DataLoginUtils::SyncUserId();
  members.Add(me, {me, DataLoginUtils::AvatarId(), DataLoginUtils::FaceBookAvatarUrl(),
                   DataLoginUtils::SyncFullName()});
}

void UserResourceManager::UpdateMyProfile() {
  auto me = members.records.find(DataLoginUtils::SyncUserId());
  if (me == members.records.end()) return;
  me->second.avatar_id = DataLoginUtils::AvatarId();
  me->second.fullname = DataLoginUtils::SyncFullName();
}

SpritePtr UserResourceManager::DefaultAvatar() {
  return CommonResources::GetSpriteCommonAtlas("avatar_default");
}

void UserResourceManager::GetMemberAvatar(const MemberData* member, Action<SpritePtr> onLoaded) {
  member ? GetMemberAvatar(member->avatar_id, member->avatar_url, onLoaded) : onLoaded(DefaultAvatar());
}

void UserResourceManager::GetMemberAvatar(int avatarId, const std::string& avatarUrl,
                                          Action<SpritePtr> onLoaded) {
  if (avatarId != -1) return LoadLocalAvatar(avatarId, onLoaded);
  avatarUrl.empty() ? onLoaded(DefaultAvatar()) : LoadFacebookAvatar(avatarUrl, onLoaded);
}

void UserResourceManager::LoadLocalAvatar(int avatarId, Action<SpritePtr> onLoaded) {
  SpritePtr found;
  AssetbundleLoader::Instance().LoadAvtBundle([&](AtlasPtr atlas) {
    const auto& rows = TableManager::Instance().tableUserAvatar->data;
    auto row = std::ranges::find(rows, avatarId, &UserAvatarData::id);
    if (atlas && row != rows.end()) found = atlas->Find(row->img);
  });
  onLoaded(found ? found : DefaultAvatar());
}

static void KeepPicture(const std::string& name, const SpritePtr& picture) {
  if (pictures.size() >= kMostPictures) pictures.clear();
  pictures[name] = picture;
}

// None if the file is no picture; it is deleted then.
static SpritePtr ReadPicture(const std::string& path) {
  try {
    return Files::Exists(path) ? IOUtils::LoadSpriteFromCache(path) : nullptr;
  } catch (const std::exception& error) {
    Log::Error(std::string("a player's picture : ") + error.what());
    return nullptr;
  }
}

// Another player chose the address, so nothing but the web is asked, and for no more than a picture.
void UserResourceManager::LoadFacebookAvatar(const std::string& url, Action<SpritePtr> onLoaded) {
  std::string name = Md5Utils::CreateMD5Hash(url);
  if (auto kept = pictures.find(name); kept != pictures.end()) return onLoaded(kept->second);
  auto place = DownloadManager::PlaceOf(kPictureFolder, name);
  bool isAddress = url.starts_with("https://") || url.starts_with("http://") || url.starts_with('/');
  if (!place || !isAddress) return onLoaded(DefaultAvatar());
  if (SpritePtr picture = ReadPicture(*place)) {
    KeepPicture(name, picture);
    return onLoaded(picture);
  }
  // A list may show the same player many times.
  awaited[name].push_back(onLoaded);
  if (awaited[name].size() > 1) return;
  Http::Send({.url = url, .saveTo = *place, .maxBytes = kMostPictureBytes}, [=](const HttpReply& reply) {
    SpritePtr picture = reply.IsOk() ? ReadPicture(*place) : nullptr;
    if (picture) KeepPicture(name, picture);
    auto waiting = awaited.extract(name);  // lives as long as the loop
    for (const auto& tell : waiting.mapped()) tell(picture ? picture : DefaultAvatar());
  });
}

void UserResourceManager::GetAvatarProfileSetting(int avatarId, Action<SpritePtr> onLoaded) {
  GetMemberAvatar(avatarId, DataLoginUtils::FaceBookAvatarUrl(), onLoaded);
}

void UserResourceManager::LoadMyAvatar(Action<SpritePtr> onLoaded) {
  std::string url = DataLoginUtils::FaceBookAvatarUrl();
  url.empty() ? onLoaded(nullptr) : LoadFacebookAvatar(url, onLoaded);
}
