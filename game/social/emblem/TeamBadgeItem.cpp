/*
 * Draws a team's emblem from three sprites, each found by its kind and id, and switches off an
 * image whose sprite is missing.
 */
#include "game/social/emblem/TeamBadgeItem.h"

#include "game/social/emblem/TeamAvatarManager.h"
#include "game/ui/resources/CommonResources.h"

namespace Social {

COMPONENT(TeamBadgeItem);

static void Show(Image& image, const char* kind, int id) {
  SpritePtr sprite = CommonResources::GetTeamEmblemAtlasSprite(kind + std::to_string(id));
  image.SetEnabled(sprite != nullptr);  // a newer game may have emblems that this one lacks
  if (sprite) image.SetSprite(sprite);
}

// Tints the icon but leaves the frame's colour alone; UITeamEmblem tints the frame after this
// call.
void TeamBadgeItem::SetTeamBadge(const TeamAvatarData& avatar, int league) {
  Show(*imgFrame, "frame_", avatar.frame);
  Show(*imgIcon, "icon_", avatar.icon);
  imgIcon->SetColor(TeamAvatarManager::ColorOf(avatar.icon_color));
  Show(*imgLeagueBorder, "league_", league);
}

}  // namespace Social
