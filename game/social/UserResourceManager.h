#pragma once

#include <map>
#include <vector>

#include "engine/draw/Sprite.h"
#include "engine/object/Action.h"
#include "game/social/MemberData.h"

// The names and pictures of players, by their ids. A list asks for all that it will show at once; each row
// shows what is there, and looks again when MemberDataLoaded is fired. PersonRow does all that by itself.
class UserResourceManager {
 public:
  static void FetchListMemberIds(const std::vector<int>& ids);
  static const std::map<int, MemberData>& GetDictMemberData();
  static const MemberData* Find(int id);  // none until it has arrived

  static void AddToDictMemberData(const std::vector<MemberData>& members);  // those that are not known yet
  static void AddMeToDictMemberData();
  static void Update(
      const MemberData& member);  // as the server has just told; not if nobody has asked for it
  static void UpdateMyProfile();  // after the player has changed name or picture

  // The picture comes at once or later; never none, as long as the game's own pictures are there.
  static void GetMemberAvatar(const MemberData* member, Action<SpritePtr> onLoaded);
  static void GetMemberAvatar(int avatarId, const std::string& avatarUrl, Action<SpritePtr> onLoaded);
  static void LoadLocalAvatar(int avatarId, Action<SpritePtr> onLoaded);
  static void LoadFacebookAvatar(const std::string& url, Action<SpritePtr> onLoaded);
  // The player's own.
  static void GetAvatarProfileSetting(int avatarId, Action<SpritePtr> onLoaded);
  static void LoadMyAvatar(Action<SpritePtr> onLoaded);
  static SpritePtr DefaultAvatar();
};
