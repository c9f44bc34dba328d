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
  int top, bottom;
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
  int left, top;  // of the upright rectangle, before cutting
  bool isUpright;
  Matrix toUnit;  // from the screen to 0..1 across the quad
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
  jobs_.push_back({{0, 0, width_, height_},
                   PackColor(background),
                   false,
                   1,
                   nullptr,
                   nullptr,
                   nullptr,
                   {},
                   0,
                   0,
                   true,
                   {}});
  ++picture_;
  isSettled_ = true;
  mayStillMake_ = mayMake;
  for (const DrawQuad& quad : painter.quads()) Prepare(quad);
  if (!workers_) workers_ = std::make_unique<Workers>();
  if (!toMake_.empty())
    workers_->Share(static_cast<int>(toMake_.size()), [this](int i) {
      const Unmade& part = toMake_[static_cast<size_t>(i)];
      part.scaled->MakeRows(*part.texture, part.top, part.bottom);
    });
  toMake_.clear();
  workers_->Share((height_ + kBandHeight - 1) / kBandHeight, [this](int band) {
    DrawBand(band * kBandHeight, std::min((band + 1) * kBandHeight, height_));
  });
}

// Plans as many of its missing rows as this picture has time for.
void SoftRenderer::MakeSome(const std::shared_ptr<Scaled>& scaled, const TexturePtr& texture) {
  auto width = static_cast<size_t>(scaled->width);
  while (scaled->made < scaled->height && mayStillMake_ > 0) {
    texture->Pixels();  // read here, not by several cores at once
    int bottom = std::min(scaled->made + kBandHeight, scaled->height);
    toMake_.push_back({scaled, texture, scaled->made, bottom});
    mayStillMake_ -= std::min(mayStillMake_, width * static_cast<size_t>(bottom - scaled->made));
    scaled->made = bottom;
  }
}

// A part reckoned in fractions may reach a hair over the edge, where there is no next pixel.
static Rect Inside(Rect part, const Texture* texture) {
  if (!texture) return part;
  part.w = std::min(part.w, static_cast<float>(texture->width()) - part.x);
  part.h = std::min(part.h, static_cast<float>(texture->height()) - part.y);
  return part;
}

void SoftRenderer::Prepare(const DrawQuad& quad) {
  Matrix m = quad.place;
  Rect source = Inside(quad.source, quad.texture.get());
  Job job{{},
          PackColor(quad.color),
          quad.additive,
          quad.sweep,
          nullptr,
          nullptr,
          quad.texture,
          source,
          0,
          0,
          false,
          {}};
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
    m = {static_cast<float>(right - left), 0, 0, static_cast<float>(bottom - top), static_cast<float>(left),
         static_cast<float>(top)};
    // What lies mostly outside of the screen is not worth keeping whole.
    if (quad.texture && !quad.additive && quad.sweep >= 1 && right - left <= 2 * width_ &&
        bottom - top <= 2 * height_) {
      bool comesLater = false;
      std::shared_ptr<Scaled> scaled = Scaled::Find(*quad.texture, source, right - left, bottom - top,
                                                    {quad.place.a, quad.place.d}, picture_, comesLater);
      if (scaled) {
        MakeSome(scaled, quad.texture);
        comesLater = scaled->made < scaled->height;
        if (!comesLater) job.scaled = std::move(scaled);
      }
      isSettled_ = isSettled_ && !comesLater;
    }
  } else {
    auto [x0, x1] = std::minmax({m.x, m.x + m.a, m.x + m.c, m.x + m.a + m.c});
    auto [y0, y1] = std::minmax({m.y, m.y + m.b, m.y + m.d, m.y + m.b + m.d});
    job.box = ScreenRect{static_cast<int>(std::floor(x0)), static_cast<int>(std::floor(y0)),
                         static_cast<int>(std::ceil(x1)), static_cast<int>(std::ceil(y1))}
                  .Cut(quad.clip);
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
    int opaqueFrom = std::clamp(line.opaqueFrom, start, end),
        opaqueTo = std::clamp(line.opaqueTo, start, end);
    BlendRow(to + start, source + start, opaqueFrom - start);
    std::copy(source + opaqueFrom, source + opaqueTo, to + opaqueFrom);
    BlendRow(to + opaqueTo, source + opaqueTo, end - opaqueTo);
    return;
  }
  BlendTintedRow(to + start, source + start, end - start, tint);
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

namespace {

// Looks up what lies between the pixels of a part of a texture; places count in 1/256 of a pixel.
struct Sampler {
  const uint32_t* pixels;
  size_t stride;
  int minX, minY, maxX, maxY;

  Sampler(const uint32_t* pixels, size_t stride, const Rect& part)
      : pixels(pixels),
        stride(stride),
        minX(static_cast<int>(part.x)),
        minY(static_cast<int>(part.y)),
        maxX(static_cast<int>(std::ceil(part.x + part.w)) - 1),
        maxY(static_cast<int>(std::ceil(part.y + part.h)) - 1) {}

  uint32_t At(int u, int v) const {
    int x = u >> 8, y = v >> 8;
    const uint32_t* upper = pixels + static_cast<size_t>(std::clamp(y, minY, maxY)) * stride;
    const uint32_t* lower = pixels + static_cast<size_t>(std::clamp(y + 1, minY, maxY)) * stride;
#ifdef __SSE2__
    if (x >= minX && x < maxX) {
      const __m128i zero = _mm_setzero_si128();
      __m128i above = _mm_unpacklo_epi8(_mm_loadl_epi64(reinterpret_cast<const __m128i*>(upper + x)), zero);
      __m128i below = _mm_unpacklo_epi8(_mm_loadl_epi64(reinterpret_cast<const __m128i*>(lower + x)), zero);
      auto down = static_cast<short>(v & 255), across = static_cast<short>(u & 255);
      __m128i both =
          _mm_srli_epi16(_mm_add_epi16(_mm_mullo_epi16(above, _mm_set1_epi16(static_cast<short>(256 - down))),
                                       _mm_mullo_epi16(below, _mm_set1_epi16(down))),
                         8);
      __m128i left = _mm_mullo_epi16(both, _mm_set1_epi16(static_cast<short>(256 - across)));
      __m128i right = _mm_mullo_epi16(_mm_srli_si128(both, 8), _mm_set1_epi16(across));
      return static_cast<uint32_t>(
          _mm_cvtsi128_si32(_mm_packus_epi16(_mm_srli_epi16(_mm_add_epi16(left, right), 8), zero)));
    }
#endif
    int x0 = std::clamp(x, minX, maxX), x1 = std::clamp(x + 1, minX, maxX);
    auto across = static_cast<uint32_t>(u & 255), down = static_cast<uint32_t>(v & 255);
    return Mix(Mix(upper[x0], upper[x1], across), Mix(lower[x0], lower[x1], across), down);
  }
};

}  // namespace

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
  const Rect& source = job.source;
  Sampler sampler(job.pixels, job.texture ? static_cast<size_t>(job.texture->width()) : 0, source);
  float stepU = m.a * source.w * 256, stepV = m.b * source.h * 256;
  constexpr int kAtOnce = 128;
  uint32_t colors[kAtOnce];
  for (; from < to; from += kAtOnce) {
    int some = std::min(kAtOnce, to - from);
    auto offset = static_cast<float>(from);
    if (job.pixels) {
      // In 1/256 of a texture's pixel, and 1/65536 of one for the steps.
      auto u = static_cast<int64_t>(((source.x + at.x * source.w - 0.5f) * 256 + stepU * offset) * 256);
      auto v = static_cast<int64_t>(((source.y + at.y * source.h - 0.5f) * 256 + stepV * offset) * 256);
      auto acrossU = static_cast<int64_t>(stepU * 256), acrossV = static_cast<int64_t>(stepV * 256);
      for (int i = 0; i < some; ++i, u += acrossU, v += acrossV)
        colors[i] = sampler.At(static_cast<int>(u >> 8), static_cast<int>(v >> 8));
    } else {
      std::fill(colors, colors + some, 0xffffffff);
    }
    for (int i = 0; job.sweep < 1 && i < some; ++i) {
      float x = offset + static_cast<float>(i),
            turn = std::atan2(at.x + m.a * x - 0.5f, 0.5f - at.y - m.b * x) / 6.2831853f;
      if ((turn < 0 ? turn + 1 : turn) > job.sweep) colors[i] = 0;
    }
    if (!job.additive) {
      BlendTintedRow(row + from, colors, some, job.tint);
      continue;
    }
    for (int i = 0; i < some; ++i)
      if (colors[i]) row[from + i] = Plus(row[from + i], Tinted(colors[i], job.tint));
  }
}

bool SoftRenderer::SavePng(const std::string& path) const {
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint32_t*>(pixels_.data()), width_,
                                                            height_, 32, width_ * 4, SDL_PIXELFORMAT_RGBA32);
  bool saved = surface && IMG_SavePNG(surface, path.c_str()) == 0;
  SDL_FreeSurface(surface);
  return saved;
}
