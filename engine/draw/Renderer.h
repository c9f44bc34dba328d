#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/draw/Damage.h"
#include "engine/draw/LargePages.h"
#include "engine/draw/Painter.h"

struct SDL_Window;
struct Scaled;

// Turns a painter's list into pixels.
class Renderer {
 public:
  virtual ~Renderer() = default;
  virtual void Render(const Painter& painter, Color background) = 0;
  // False when the same picture drawn again would be sharper.
  virtual bool IsSettled() const { return true; }
  // The screen has lost what was drawn on it.
  virtual void Forget() {}

  // The window's own renderer where there is a GPU; else one that draws in memory and copies the result
  // there.
  static std::unique_ptr<Renderer> MakeForWindow(SDL_Window* window);
};

// Draws into memory, for pictures and for machines without a GPU. Only what differs from the last picture is
// drawn again. A sprite that is drawn at the same size again and again is kept at that size.
class SoftRenderer : public Renderer {
 public:
  using ScreenPixels = std::vector<uint32_t, LargePages<uint32_t>>;

  SoftRenderer();
  ~SoftRenderer() override;

  void Render(const Painter& painter, Color background) override;
  bool IsSettled() const override { return isSettled_; }
  void Forget() override;
  const ScreenPixels& Pixels() const { return pixels_; }
  // Where the last picture differs from the one before.
  const std::vector<ScreenRect>& Changed() const { return changed_; }
  int width() const { return width_; }
  int height() const { return height_; }
  bool SavePng(const std::string& path) const;

  // So many pixels of sprites are brought to their drawn size in one picture; the others follow in the next
  // ones.
  size_t mayMake = 300'000;

 private:
  struct Job;
  struct Unmade;
  struct Workers;

  std::shared_ptr<const Scaled> FindScaled(const DrawQuad& quad, int width, int height, Vec2 exact);
  void Prepare(DrawQuad quad);
  void FindChanges();
  void Share(size_t pieces, const std::function<void(int)>& work);
  static bool Hides(const Job& job, const ScreenRect& area);
  void DrawArea(const ScreenRect& area);
  void DrawSampled(const Job& job, const ScreenRect& part);
  uint32_t* At(int x, int y) {
    return pixels_.data() + static_cast<size_t>(y) * static_cast<size_t>(width_) + x;
  }

  ScreenPixels pixels_;
  int width_ = 0, height_ = 0;
  std::vector<Job> jobs_, drawn_;  // for this picture, and for the last one
  std::vector<ScreenRect> boxes_;  // those of the jobs, close together to be looked through
  Damage damage_;
  std::vector<ScreenRect> changed_;
  std::vector<Unmade> toMake_;
  int picture_ = 0;
  bool isSettled_ = true;
  size_t mayStillMake_ = 0;
  std::unique_ptr<Workers> workers_;
};
