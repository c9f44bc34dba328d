#pragma once

#include "engine/object/Singleton.h"

// Where the screen is free of notches, read once.
class SafeAreaUtil : public SingletonPersistent<SafeAreaUtil> {
 public:
  bool ConformX = true;  // elements move right by half the left inset; otherwise down by half the lower one

  void OnCreate() override;
  void SetNewPos(Node& element) const;

  FIELDS(SafeAreaUtil, ConformX)

 private:
  Rect LastSafeArea_;
};

// Moves its element out of the notch when it starts.
class SafeAreaUI : public Component {
 public:
  void OnStart() override;
};
