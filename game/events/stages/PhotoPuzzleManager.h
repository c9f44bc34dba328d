#pragma once

namespace EventPhotoPuzzle {

// Photos that are uncovered piece by piece. There are none yet.
class PhotoPuzzleManager {
 public:
  static void DownloadPhotoAlbum() {}
  static bool CanShowPhotoPuzzleDropDown() { return false; }
};

}  // namespace EventPhotoPuzzle
