#pragma once

#include <memory>
#include <string>

#include "engine/canvas/Graphic.h"
#include "engine/effects/PuppetData.h"

// A figure that moves. Its file says of what parts it is made and what it can do.
class Puppet : public Graphic {
 public:
  std::string puppet;     // the file's name
  std::string animation;  // with which it starts
  bool loop = true;
  bool flip = false;   // looks the other way
  bool world = false;  // on a node measured in world units instead of canvas units
  bool realTime = false;
  bool offbeat = false;  // its loops begin anywhere, so that a crowd does not blink in step
  bool calm = false;     // in the background: see Calm.h
  float timeScale = 1;   // 0 holds it still
  int order = 0;
  Action<> onEnd;  // when an animation that does not loop is over

  void SetPuppet(const std::string& name);
  // An animation that it already plays goes on, unless told to restart.
  void Play(const std::string& name, bool loop = true, bool restart = true);
  // Back to the first pose of the animation with which it starts.
  void Initialize();

  const std::string& CurrentAnimation() const { return current_; }
  bool IsPlaying() const { return playing_; }
  bool Has(const std::string& name) const;
  float Duration(const std::string& name) const;
  // Where a bone is now, in the node's units.
  Vec2 BonePoint(const std::string& bone, Vec2 offset = {}) const;
  float BoneAlpha(const std::string& bone) const;

  void OnCreate() override;
  void OnUpdate() override;
  void Draw(Painter& painter) override;
  int SortingOffset() const override { return order; }

  FIELDS(Puppet, puppet, animation, loop, flip, world, realTime, offbeat, calm, timeScale, order)

 private:
  struct Pose {
    Matrix place;
    float alpha = 1;
    const std::string* swapped = nullptr;
  };
  const PuppetData* Data() const;
  const std::vector<Pose>& Posed() const;
  const SpritePtr& SpriteOf(size_t piece, const std::string& name);
  float Unit() const { return world ? 0.01f : 1.f; }

  mutable std::shared_ptr<const PuppetData> data_;
  mutable std::string dataOf_;
  mutable std::vector<Pose> pose_;
  mutable bool posed_ = false;
  struct Dress {
    const std::string* name = nullptr;
    SpritePtr sprite;
  };
  std::vector<Dress> dress_;  // what each piece showed last
  std::shared_ptr<const PuppetData> dressOf_;
  std::string current_;
  float time_ = 0;
  bool looping_ = true, playing_ = false;
};

// Keeps its node at a bone of a puppet; what the node shows fades with the bone.
class BoneFollower : public Component {
 public:
  Ref<Puppet> target;
  std::string bone;
  Vec2 offset;

  void OnEnable() override { OnUpdate(); }
  void OnUpdate() override;

  FIELDS(BoneFollower, target, bone, offset)
};
