#pragma once

#include "engine/canvas/Image.h"

// A player's picture: one of the game's own, or a photo cut to the same shape.
class UserAvatarItem : public Component {
 public:
  Ref<Image> normalAvatar, fbAvatar;
  Ref<Node> normalAvatarRoot, fbAvatarRoot;

  void SetAvatar(SpritePtr sprite) { Show(*normalAvatar, sprite, false); }
  void SetFbAvatar(SpritePtr sprite, bool isFacebookAvatar) { Show(*fbAvatar, sprite, isFacebookAvatar); }
  // Both kinds by the player's profile; the default one until it is known.
  void ShowPlayer(int userId);

  FIELDS(UserAvatarItem, normalAvatar, fbAvatar, normalAvatarRoot, fbAvatarRoot)

 private:
  void Show(Image& image, const SpritePtr& sprite, bool isPhoto);
  int userId_ = 0;
};
