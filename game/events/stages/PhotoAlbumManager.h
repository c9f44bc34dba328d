#pragma once

#include "engine/object/Action.h"

namespace PhotoAlbum {

// The album of uncovered photos. It is closed yet.
class PhotoAlbumManager {
 public:
  static bool IsFeatureUnlocked() { return false; }
  static int GetRemainingTime() { return 0; }  // of the active photo, in seconds
  static Action<> CanAutoShowNextPhotoEvent() { return {}; }
  static Action<> CanAutoShowTimeBundle() { return {}; }
};

}  // namespace PhotoAlbum
