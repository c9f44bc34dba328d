/*
 * Shows a picture in one of two frames, normal or photo, and switches the other off. ShowPlayer
 * looks up the profile and lets UserResourceManager deliver the sprite.
 */
#include "game/social/UserAvatarItem.h"

#include "game/social/UserResourceManager.h"

COMPONENT(UserAvatarItem);

void UserAvatarItem::Show(Image& image, const SpritePtr& sprite, bool isPhoto) {
  // Without a sprite the old image stays, but the frames still switch.
  if (sprite) image.SetSprite(sprite);
  normalAvatarRoot->SetActive(!isPhoto);
  fbAvatarRoot->SetActive(isPhoto);
}

void UserAvatarItem::ShowPlayer(int userId) {
  userId_ = userId;
  const MemberData* member = UserResourceManager::Find(userId);
  // With avatar_id 5 the web address is ignored; only -1 with an address means a photo.
  bool isPhoto = member && member->avatar_id == -1 && !member->avatar_url.empty();
  if (isPhoto) SetAvatar(UserResourceManager::DefaultAvatar());  // while it comes from afar
  UserResourceManager::GetMemberAvatar(member, {this, [=, this](SpritePtr sprite) {
                                                  // The row may show somebody else by then.
                                                  if (!sprite || userId_ != userId) return;
                                                  // A photo that can't be loaded arrives as the
                                                  // default sprite, which belongs in the normal frame.
                                                  bool isOwn = sprite == UserResourceManager::DefaultAvatar();
                                                  isPhoto && !isOwn ? SetFbAvatar(sprite, true)
                                                                    : SetAvatar(sprite);
                                                }});
}
