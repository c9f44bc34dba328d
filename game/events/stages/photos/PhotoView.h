#pragma once

#include "engine/canvas/Image.h"
#include "engine/time/Tween.h"
#include "game/core/events/OceanEvents.h"

namespace EventPhotoPuzzle {

struct PhotoModel;

// What covers a piece of a photo. It turns away when the clovers for it arrive.
class PhotoPiece : public Component {
 public:
  int id = 0;
  bool isRevealed = false;

  void OnCreate() override;
  void Init(bool revealed);
  FIELDS(PhotoPiece, id)

 private:
  void OnCloverUsed(CloverUsed used);
};

// A photo below its covers, which are made here: rows of `columns` pieces, numbered from 1.
class PhotoView : public Component {
 public:
  Ref<Image> picture;
  Ref<PhotoPiece> piece;  // copied for each place
  OptionalRef<Node> loading;
  int columns = 5;

  // `isOpen`: without any cover, whatever was revealed.
  void Show(const PhotoModel& photo, bool isOpen = false);
  bool HasPicture() const { return hasPicture_; }
  const std::vector<Ref<PhotoPiece>>& Pieces() const { return pieces_; }

  FIELDS(PhotoView, picture, piece, loading, columns)

 private:
  void MakePieces();

  std::vector<Ref<PhotoPiece>> pieces_;
  std::string shown_;  // the address of the photo that is wanted now
  bool hasPicture_ = false;
};

}  // namespace EventPhotoPuzzle
