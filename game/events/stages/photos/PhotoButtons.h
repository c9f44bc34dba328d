#pragma once

#include "engine/object/Singleton.h"
#include "game/core/events/OceanEvents.h"
#include "game/map/MapButton.h"

namespace EventPhotoPuzzle {

// The map's way to the photo that is being uncovered. Its red dot: there are clovers for a piece.
class PhotoPuzzleButton : public SingletonOnce<PhotoPuzzleButton, MapButton> {
 public:
  void OnCreate() override;

 protected:
  bool CanShow() override;
  int SecondsLeft() override;
  bool HasNews() override;
  void Open() override;

 private:
  void OnTimeExtended(TimeExtended) { Refresh(); }
  void OnCloverChanged(CloverChanged) { Refresh(); }
};

}  // namespace EventPhotoPuzzle

namespace PhotoAlbum {

// The map's way to the album.
class PhotoAlbumButton : public MapButton {
 public:
  void OnCreate() override;

 protected:
  bool CanShow() override;
  bool HasNews() override;
  void Open() override;

 private:
  void OnAlbumClosed(EventPhotoPuzzle::PhotoAlbumPopupClosed) { Refresh(); }
};

}  // namespace PhotoAlbum
