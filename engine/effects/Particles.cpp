#include "engine/effects/Particles.h"

#include <algorithm>
#include <cmath>
#include <random>
#include <utility>

#include "engine/draw/Atlas.h"
#include "engine/object/World.h"
#include "engine/time/Calm.h"

COMPONENT(Particles);

namespace {
constexpr float kRadians = 3.14159265f / 180;
constexpr int kMost = 2000;  // in the air at once; a screen from outside may ask for any number

// Mere looks must not use up the game's own chances, or a picture would change who comes next.
float Between(Vec2 range) {
  static std::minstd_rand chance;
  return range.x + (range.y - range.x) * static_cast<float>(chance() % 65536) / 65535;
}
size_t Pick(size_t count) {
  return std::min(count - 1, static_cast<size_t>(Between({0, static_cast<float>(count)})));
}
}  // namespace

void Particles::Restart() {
  flying_.clear();
  age_ = owed_ = 0;
  emitting_ = rate > 0;
  for (int i = 0; i < std::min(burst, kMost); ++i) Throw();
  World::changed = true;
}

void Particles::Throw() {
  Rect area = node().LocalRect();
  float unit = world ? 0.01f : 1, direction = Between(angle) * kRadians, fast = Between(speed) * unit;
  Particle particle;
  particle.at = {Between({area.x, area.x + area.w}), Between({area.y, area.y + area.h})};
  particle.speed = {std::cos(direction) * fast, std::sin(direction) * fast};
  particle.life = std::max(0.01f, Between(life));
  particle.spin = Between(spin);
  particle.turn = spin == Vec2() ? 0 : Between({0, 360});
  particle.scale = Between(zoom) * unit;
  if (!sprites.empty()) particle.sprite = Sprites::Find(sprites[Pick(sprites.size())]);
  if (!colors.empty()) particle.color = colors[Pick(colors.size())];
  flying_.push_back(std::move(particle));
}

void Particles::OnUpdate() {
  if (!IsAlive()) {
    if (destroyAtEnd) World::Destroy(&node());
    return;
  }
  float seconds = realTime ? Time::RealDelta() : Time::Delta(), unit = world ? 0.01f : 1;
  if (seconds <= 0) return;
  passed_ += seconds;
  if (calm && !IsCalmFrame()) return;
  seconds = std::exchange(passed_, 0.f);
  age_ += seconds;
  if (emitting_) {
    owed_ = std::min(owed_ + rate * seconds, static_cast<float>(kMost));
    for (; owed_ >= 1; owed_ -= 1)
      if (static_cast<int>(flying_.size()) < kMost) Throw();
    if (duration > 0 && age_ >= duration) emitting_ = false;
  }
  for (Particle& particle : flying_) {
    particle.age += seconds;
    particle.speed = (particle.speed + gravity * (seconds * unit)) * std::max(0.f, 1 - drag * seconds);
    particle.at = particle.at + particle.speed * seconds;
    particle.turn += particle.spin * seconds;
  }
  std::erase_if(flying_, [](const Particle& particle) { return particle.age >= particle.life; });
  World::changed = true;
}

void Particles::Draw(Painter& painter) {
  Matrix place = painter.place();
  for (const Particle& particle : flying_) {
    if (!particle.sprite) continue;
    float t = particle.age / particle.life, size = particle.scale * (1 + (grow - 1) * t);
    float alpha = std::min({1.f, fadeIn > 0 ? t / fadeIn : 1.f, fadeOut > 0 ? (1 - t) / fadeOut : 1.f});
    float angle = particle.turn * kRadians, cos = std::cos(angle) * size, sin = std::sin(angle) * size;
    painter.Move(place * Matrix{cos, sin, -sin, cos, particle.at.x, particle.at.y});
    Vec2 extent = particle.sprite->size;
    Color tint = color * particle.color;
    painter.SetAdditive(additive);
    painter.Draw(*particle.sprite, {-extent.x / 2, -extent.y / 2, extent.x, extent.y},
                 tint.WithAlpha(tint.a * alpha));
  }
  painter.SetAdditive(false);
  painter.Move(place);
}
