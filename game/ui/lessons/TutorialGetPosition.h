#pragma once

#include <string>

#include "engine/object/ComponentType.h"
#include "engine/object/Vec.h"

// Marks a place on the screen by the name under which the map's tutorials point at it.
class TutorialGetPosition : public Component {
 public:
  std::string objectName;

  // The middle of what is seen there, wherever its pivot lies.
  Vec3 GetWorldPos() const;
  // False while it is slid out of the picture.
  bool IsOnScreen() const;
  // The first one of that name that is shown, or none.
  static const TutorialGetPosition* Find(const std::string& objectName);
  // Gives a place a name while the game runs.
  static void Mark(Node& node, const std::string& objectName);

  FIELDS(TutorialGetPosition, objectName)
};
