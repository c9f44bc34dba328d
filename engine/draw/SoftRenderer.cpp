#include <SDL_image.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <condition_variable>
#include <functional>
#include <mutex>
#include <thread>

#include "engine/draw/Pixels.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Scaled.h"

static constexpr int kBandHeight = 48;

// Rows of a sprite at its drawn size that are still to be made.
struct SoftRenderer::Unmade {
  std::shared_ptr<Scaled> scaled;
  TexturePtr texture;
  int top;
};

// One quad, made ready: everything that must not be done by several cores at once has been.
struct SoftRenderer::Job {
  ScreenRect box;
  uint32_t tint;
  bool additive;
  float sweep;
  // A plain colour has neither; a sprite at its drawn size has `scaled`; all else is sampled.
  std::shared_ptr<const Scaled> scaled;
  const uint32_t* pixels;
  TexturePtr texture;
  Rect source;
  int left, top;   // of the upright rectangle, before cutting
  bool isUpright;
  Matrix toUnit;   // from the screen to 0..1 across the quad
};

// Threads that share out numbered pieces of work.
struct SoftRenderer::Workers {
  std::vector<std::jthread> threads;
  std::mutex lock;
  std::condition_variable wake, done;
  std::atomic<int> next{0};
  int count = 0, busy = 0, round = 0;
  bool ending = false;
  const std::function<void(int)>* work = nullptr;

  Workers() {
    int helpers = std::clamp(static_cast<int>(std::thread::hardware_concurrency()) - 1, 0, 3);
    for (int i = 0; i < helpers; ++i) threads.emplace_back([this] { Work(); });
  }
  ~Workers() {
    {
      std::lock_guard guard(lock);
      ending = true;
    }
    wake.notify_all();
  }

  void TakePart() {
    for (int piece; (piece = next++) < count;) (*work)(piece);
  }
  void Work() {
    int seen = 0;
    while (true) {
      {
        std::unique_lock guard(lock);
        wake.wait(guard, [&] { return ending || round != seen; });
        if (ending) return;
        seen = round;
      }
      TakePart();
      std::lock_guard guard(lock);
      if (--busy == 0) done.notify_one();
    }
  }
  void Share(int pieces, const std::function<void(int)>& what) {
    {
      std::lock_guard guard(lock);
      next = 0;
      count = pieces;
      work = &what;
      busy = static_cast<int>(threads.size());
      ++round;
    }
    wake.notify_all();
    TakePart();
    std::unique_lock guard(lock);
    done.wait(guard, [&] { return busy == 0; });
  }
};

SoftRenderer::SoftRenderer() = default;
SoftRenderer::~SoftRenderer() = default;

void SoftRenderer::Render(const Painter& painter, Color background) {
  width_ = painter.width();
  height_ = painter.height();
  pixels_.resize(static_cast<size_t>(width_) * static_cast<size_t>(height_));
  jobs_.clear();
  jobs_.push_back({{0, 0, width_, height_}, PackColor(background), false, 1, nullptr, nullptr, nullptr, {}, 0, 0, true, {}});
  for (const DrawQuad& quad : painter.quads()) Prepare(quad);
  if (!workers_) workers_ = std::make_unique<Workers>();
  if (!toMake_.empty()) workers_->Share(static_cast<int>(toMake_.size()), [this](int i) {
    const Unmade& part = toMake_[static_cast<size_t>(i)];
    part.scaled->MakeRows(*part.texture, part.top, std::min(part.top + kBandHeight, part.scaled->height));
  });
  toMake_.clear();
  workers_->Share((height_ + kBandHeight - 1) / kBandHeight, [this](int band) { DrawBand(band * kBandHeight, std::min((band + 1) * kBandHeight, height_)); });
}

void SoftRenderer::Prepare(const DrawQuad& quad) {
  Matrix m = quad.place;
  Job job{{}, PackColor(quad.color), quad.additive, quad.sweep, nullptr, nullptr, quad.texture, quad.source, 0, 0, false, {}};
  bool isUpright = std::abs(m.b) < 1e-3f && std::abs(m.c) < 1e-3f && m.a > 0 && m.d > 0;
  if (isUpright) {
    // Edges lie on whole pixels, so that neighbours meet without a seam.
    int left = static_cast<int>(std::lround(m.x)), top = static_cast<int>(std::lround(m.y));
    int right = static_cast<int>(std::lround(m.x + m.a)), bottom = static_cast<int>(std::lround(m.y + m.d));
    job.box = ScreenRect{left, top, right, bottom}.Cut(quad.clip);
    if (job.box.IsEmpty()) return;
    job.left = left;
    job.top = top;
    job.isUpright = true;
    m = {static_cast<float>(right - left), 0, 0, static_cast<float>(bottom - top), static_cast<float>(left), static_cast<float>(top)};
    // What lies mostly outside of the screen is not worth keeping whole.
    if (quad.texture && !quad.additive && quad.sweep >= 1 && right - left <= 2 * width_ && bottom - top <= 2 * height_) {
      bool isNew;
      std::shared_ptr<Scaled> scaled = Scaled::Find(*quad.texture, quad.source, right - left, bottom - top, isNew);
      if (isNew) quad.texture->Pixels();  // read here, not by several cores at once
      for (int row = 0; isNew && row < scaled->height; row += kBandHeight) toMake_.push_back({scaled, quad.texture, row});
      job.scaled = std::move(scaled);
    }
  } else {
    auto [x0, x1] = std::minmax({m.x, m.x + m.a, m.x + m.c, m.x + m.a + m.c});
    auto [y0, y1] = std::minmax({m.y, m.y + m.b, m.y + m.d, m.y + m.b + m.d});
    job.box = ScreenRect{static_cast<int>(std::floor(x0)), static_cast<int>(std::floor(y0)), static_cast<int>(std::ceil(x1)), static_cast<int>(std::ceil(y1))}.Cut(quad.clip);
    if (job.box.IsEmpty() || std::abs(m.Determinant()) < 1e-6f) return;
  }
  job.toUnit = m.Inverse();
  if (quad.texture && !job.scaled) job.pixels = quad.texture->Pixels().data();
  jobs_.push_back(std::move(job));
}

namespace {

void DrawScaledRow(uint32_t* to, const Scaled& scaled, int row, int from, int count, uint32_t tint) {
  const Scaled::Row& line = scaled.rows[static_cast<size_t>(row)];
  int start = std::max(from, line.from), end = std::min(from + count, line.to);
  if (start >= end) return;
  const uint32_t* source = &scaled.pixels[static_cast<size_t>(row) * static_cast<size_t>(scaled.width)];
  to -= from;
  if (tint == 0xffffffff) {
    int opaqueFrom = std::clamp(line.opaqueFrom, start, end), opaqueTo = std::clamp(line.opaqueTo, start, end);
    BlendRow(to + start, source + start, opaqueFrom - start);
    std::copy(source + opaqueFrom, source + opaqueTo, to + opaqueFrom);
    BlendRow(to + opaqueTo, source + opaqueTo, end - opaqueTo);
    return;
  }
  // An even fade needs one factor for all parts of a colour.
  bool isFade = (tint & 0xffffff) == (tint >> 24) * 0x010101u;
  uint32_t fade = tint >> 24;
  for (int x = start; x < end; ++x)
    if (uint32_t color = source[x]) to[x] = Over(to[x], isFade ? Times(color, fade) : Tinted(color, tint));
}

}  // namespace

void SoftRenderer::DrawBand(int top, int bottom) {
  for (const Job& job : jobs_) {
    int y0 = std::max(job.box.y0, top), y1 = std::min(job.box.y1, bottom), count = job.box.x1 - job.box.x0;
    for (int y = y0; y < y1; ++y) {
      uint32_t* row = pixels_.data() + static_cast<size_t>(y) * static_cast<size_t>(width_) + job.box.x0;
      if (job.scaled) {
        DrawScaledRow(row, *job.scaled, y - job.top, job.box.x0 - job.left, count, job.tint);
        continue;
      }
      if (!job.pixels && job.isUpright && job.sweep >= 1 && !job.additive) {
        FillRow(row, job.tint, count);
        continue;
      }
      DrawSampledRow(job, row, y, count);
    }
  }
}

// Any place, turn and size: each pixel looks up its four neighbours in the texture.
void SoftRenderer::DrawSampledRow(const Job& job, uint32_t* row, int y, int count) {
  const Matrix& m = job.toUnit;
  Vec2 at = m * Vec2{static_cast<float>(job.box.x0) + 0.5f, static_cast<float>(y) + 0.5f};
  // The stretch of this row that lies inside the quad.
  int from = 0, to = count;
  for (auto [start, step] : {std::pair{at.x, m.a}, std::pair{at.y, m.b}}) {
    if (std::abs(step) < 1e-9f) {
      if (start < 0 || start >= 1) return;
      continue;
    }
    float enter = -start / step, leave = (1 - start) / step;
    if (enter > leave) std::swap(enter, leave);
    from = std::max(from, static_cast<int>(std::ceil(std::clamp(enter, 0.f, 1e6f))));
    to = std::min(to, static_cast<int>(std::ceil(std::clamp(leave, 0.f, 1e6f))));
  }
  if (from >= to) return;
  const Rect& source = job.source;
  int minX = static_cast<int>(source.x), minY = static_cast<int>(source.y);
  int maxX = static_cast<int>(std::ceil(source.x + source.w)) - 1, maxY = static_cast<int>(std::ceil(source.y + source.h)) - 1;
  size_t stride = job.texture ? static_cast<size_t>(job.texture->width()) : 0;
  // In 1/256 of a texture's pixel.
  float startU = (source.x + (at.x + m.a * static_cast<float>(from)) * source.w - 0.5f) * 256, stepU = m.a * source.w * 256;
  float startV = (source.y + (at.y + m.b * static_cast<float>(from)) * source.h - 0.5f) * 256, stepV = m.b * source.h * 256;
  for (int x = from; x < to; ++x) {
    auto offset = static_cast<float>(x - from);
    if (job.sweep < 1) {
      float turn = std::atan2(at.x + m.a * static_cast<float>(x) - 0.5f, 0.5f - at.y - m.b * static_cast<float>(x)) / 6.2831853f;
      if ((turn < 0 ? turn + 1 : turn) > job.sweep) continue;
    }
    uint32_t color = job.tint;
    if (job.pixels) {
      int u = static_cast<int>(startU + stepU * offset + 65536) - 65536, v = static_cast<int>(startV + stepV * offset + 65536) - 65536;
      int iu = u >> 8, iv = v >> 8;
      int u0 = std::clamp(iu, minX, maxX), u1 = std::clamp(iu + 1, minX, maxX);
      const uint32_t* upper = job.pixels + static_cast<size_t>(std::clamp(iv, minY, maxY)) * stride;
      const uint32_t* lower = job.pixels + static_cast<size_t>(std::clamp(iv + 1, minY, maxY)) * stride;
      color = Mix(Mix(upper[u0], upper[u1], static_cast<uint32_t>(u & 255)), Mix(lower[u0], lower[u1], static_cast<uint32_t>(u & 255)), static_cast<uint32_t>(v & 255));
      if (color && job.tint != 0xffffffff) color = Tinted(color, job.tint);
    }
    if (color) row[x] = job.additive ? Plus(row[x], color) : Over(row[x], color);
  }
}

bool SoftRenderer::SavePng(const std::string& path) const {
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint32_t*>(pixels_.data()), width_, height_, 32, width_ * 4, SDL_PIXELFORMAT_RGBA32);
  bool saved = surface && IMG_SavePNG(surface, path.c_str()) == 0;
  SDL_FreeSurface(surface);
  return saved;
}
