#pragma once

#include "engine/effects/Puppet.h"

// Keeps another node's follower at a fixed distance from its bone.
class BoneFollowerForce : public Component {
 public:
  Vec2 offet;
  Ref<BoneFollower> bone;

  void OnStart() override;

  FIELDS(BoneFollowerForce, offet, bone)
};
