#include "engine/effects/Puppet.h"

#include <algorithm>
#include <cmath>
#include <random>

#include "engine/draw/Atlas.h"
#include "engine/object/World.h"
#include "engine/time/Calm.h"
#include "engine/time/Time.h"

COMPONENT(Puppet);
COMPONENT(BoneFollower);

namespace {

Matrix PlaceOf(Vec2 at, float turn, Vec2 scale) {
  float angle = turn * 3.14159265f / 180, cos = std::cos(angle), sin = std::sin(angle);
  return {cos * scale.x, sin * scale.x, -sin * scale.y, cos * scale.y, at.x, at.y};
}

// Mere looks must not use up the game's own chances.
float AnyPart() {
  static std::minstd_rand chance;
  return static_cast<float>(chance() % 1024) / 1024;
}

// The two keys around a moment, and how far it lies between them.
const PuppetData::Key& Before(const PuppetData::Track& track, float time, const PuppetData::Key*& next,
                              float& part) {
  auto after = std::upper_bound(track.keys.begin(), track.keys.end(), time,
                                [](float t, const PuppetData::Key& key) { return t < key.time; });
  const PuppetData::Key& before = after == track.keys.begin() ? *after : *(after - 1);
  next = after == track.keys.end() ? &before : &*after;
  part =
      next->time > before.time ? std::clamp((time - before.time) / (next->time - before.time), 0.f, 1.f) : 0;
  if (!track.linear) part = part * part * (3 - 2 * part);
  return before;
}

}  // namespace

const PuppetData* Puppet::Data() const {
  if (dataOf_ != puppet) {
    dataOf_ = puppet;
    data_ = puppet.empty() ? nullptr : PuppetData::Find(puppet);
    posed_ = false;
  }
  return data_.get();
}

void Puppet::OnCreate() {
  if (current_.empty()) Initialize();
}

void Puppet::Initialize() {
  current_.clear();
  if (!animation.empty()) Play(animation, loop);
}

void Puppet::SetPuppet(const std::string& name) {
  puppet = name;
  posed_ = false;
  World::changed = true;
}

void Puppet::Play(const std::string& name, bool loopIt, bool restart) {
  looping_ = loopIt;
  if (!restart && current_ == name && playing_) return;
  current_ = name;
  time_ = offbeat && loopIt ? Duration(name) * AnyPart() : 0;
  playing_ = Has(name);
  posed_ = false;
  World::changed = true;
}

bool Puppet::Has(const std::string& name) const { return Data() && Data()->animations.count(name); }

float Puppet::Duration(const std::string& name) const {
  if (!Has(name)) return 0;
  return Data()->animations.find(name)->second.length;
}

void Puppet::OnUpdate() {
  float step = (realTime ? Time::RealDelta() : Time::Delta()) * timeScale;
  if (!playing_ || step == 0) return;
  float length = Duration(current_);
  time_ += step;
  if (calm && time_ < length && !IsCalmFrame()) return;
  posed_ = false;
  World::changed = true;
  if (time_ < length) return;
  if (looping_ && length > 0) {
    time_ = std::fmod(time_, length);
    return;
  }
  time_ = length;
  playing_ = false;
  onEnd();
}

const std::vector<Puppet::Pose>& Puppet::Posed() const {
  const PuppetData* data = Data();
  if (posed_ || !data) return pose_;
  posed_ = true;
  size_t count = data->bones.size();
  struct Local {
    Vec2 at, scale;
    float turn, alpha = 1;
    const std::string* swapped = nullptr;
  };
  static std::vector<Local> locals;  // kept for its memory
  locals.clear();
  for (const PuppetData::Bone& bone : data->bones) locals.push_back({bone.at, bone.scale, bone.turn});
  auto playing = data->animations.find(current_);
  if (playing != data->animations.end()) {
    for (const PuppetData::Track& track : playing->second.tracks) {
      Local& local = locals[static_cast<size_t>(track.bone)];
      const PuppetData::Key* next;
      float part;
      const PuppetData::Key& before = Before(track, time_, next, part);
      Vec2 value = before.value + (next->value - before.value) * part;
      switch (track.kind) {
        case PuppetData::Kind::Move:
          local.at = local.at + value;
          break;
        case PuppetData::Kind::Turn:
          local.turn += value.x;
          break;
        case PuppetData::Kind::Scale:
          local.scale = local.scale * value;
          break;
        case PuppetData::Kind::Fade:
          local.alpha = value.x;
          break;
        case PuppetData::Kind::Swap:
          local.swapped = &before.sprite;
          break;
      }
    }
  }
  pose_.resize(count);
  Matrix root{flip ? -Unit() : Unit(), 0, 0, Unit(), 0, 0};
  for (size_t i = 0; i < count; ++i) {
    int parent = data->bones[i].parent;
    const Local& local = locals[i];
    pose_[i].place = (parent < 0 ? root : pose_[static_cast<size_t>(parent)].place) *
                     PlaceOf(local.at, local.turn, local.scale);
    pose_[i].alpha = local.alpha * (parent < 0 ? 1 : pose_[static_cast<size_t>(parent)].alpha);
    pose_[i].swapped = local.swapped;
  }
  return pose_;
}

const SpritePtr& Puppet::SpriteOf(size_t piece, const std::string& name) {
  Dress& worn = dress_[piece];
  if (worn.name != &name || !worn.sprite) worn = {&name, Sprites::Find(name)};
  return worn.sprite;
}

void Puppet::Draw(Painter& painter) {
  const PuppetData* data = Data();
  if (!data) return;
  if (std::exchange(dressOf_, data_) != data_) dress_.assign(data->pieces.size(), {});
  const std::vector<Pose>& pose = Posed();
  Matrix node = painter.place();
  for (size_t i = 0; i < data->pieces.size(); ++i) {
    const auto& [index, part] = data->pieces[i];
    const Pose& bone = pose[index];
    const SpritePtr& sprite = SpriteOf(i, bone.swapped ? *bone.swapped : part.sprite);
    if (!sprite || bone.alpha <= 0) continue;
    painter.Move(node * bone.place * PlaceOf(part.at, part.turn, part.scale));
    Rect rect{-sprite->pivot.x * sprite->size.x, -sprite->pivot.y * sprite->size.y, sprite->size.x,
              sprite->size.y};
    Color tint = color * part.color;
    painter.Draw(*sprite, rect, tint.WithAlpha(tint.a * bone.alpha));
  }
  painter.Move(node);
}

Vec2 Puppet::BonePoint(const std::string& bone, Vec2 offset) const {
  int index = Data() ? Data()->FindBone(bone) : -1;
  if (index < 0) return offset * Unit();
  return Posed()[static_cast<size_t>(index)].place * offset;
}

float Puppet::BoneAlpha(const std::string& bone) const {
  int index = Data() ? Data()->FindBone(bone) : -1;
  return index < 0 ? 1 : Posed()[static_cast<size_t>(index)].alpha;
}

void BoneFollower::OnUpdate() {
  if (!target) return;
  if (auto* shown = node().GetComponent<Graphic>()) shown->SetAlpha(target->BoneAlpha(bone));
  Vec2 world = target->node().WorldMatrix() * target->BonePoint(bone, offset);
  if (!(Vec2(node().WorldPosition()) == world))
    node().SetWorldPosition({world.x, world.y, node().WorldPosition().z});
}
