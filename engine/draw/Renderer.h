#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/draw/Painter.h"

// Turns a painter's list into pixels: in memory, for pictures and machines without a GPU, or through the window's own
// renderer.
class Renderer {
 public:
  virtual ~Renderer() = default;
  virtual void Render(const Painter& painter, Color background) = 0;

  static std::unique_ptr<Renderer> MakeForMemory();
};

// Draws into memory.
class SoftRenderer : public Renderer {
 public:
  void Render(const Painter& painter, Color background) override;
  const std::vector<uint32_t>& Pixels() const { return pixels_; }
  int width() const { return width_; }
  int height() const { return height_; }
  bool SavePng(const std::string& path) const;

 private:
  void DrawQuadSoft(const DrawQuad& quad);

  std::vector<uint32_t> pixels_;
  int width_ = 0, height_ = 0;
};
