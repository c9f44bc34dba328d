#pragma once

#include <string>

#include "engine/draw/Sprite.h"
#include "engine/object/Action.h"

// Pictures that are known by their address: faces, photos, restaurants. Each is fetched once and kept on the
// device, in a folder of the data folder; nothing larger than a picture is.
class WebPicture {
 public:
  // None when it cannot be had. A picture that is here comes within the call.
  static void Load(const std::string& url, const std::string& folder, Action<SpritePtr> onLoaded);
};
