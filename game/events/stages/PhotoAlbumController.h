#pragma once

#include "engine/object/Singleton.h"

namespace PhotoAlbum {

// The album of photos. Not built yet, so it is never open.
class PhotoAlbumController : public SingletonOnce<PhotoAlbumController> {
 public:
  void OnClickBtNext() {}
  void ClosePopup() {}
};

}  // namespace PhotoAlbum
