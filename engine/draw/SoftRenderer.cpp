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
  uint32_t tint = 0;
  bool additive = false;
  float sweep = 1;
  // A plain colour has neither; a sprite at its drawn size has `scaled`; all else is sampled.
  std::shared_ptr<const Scaled> scaled;
  const uint32_t* pixels = nullptr;
  TexturePtr texture;
  Rect source, held;
  Rect filled;            // where in 0..1 it shows anything
  int left = 0, top = 0;  // of what `scaled` keeps, before cutting
  bool isUpright = false;
  Matrix toUnit;  // from the screen to 0..1 across the quad

  bool operator==(const Job&) const = default;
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
void SoftRenderer::Forget() { drawn_.clear(); }

void SoftRenderer::Render(const Painter& painter, Color background) {
  if (width_ != painter.width() || height_ != painter.height()) Forget();
  width_ = painter.width();
  height_ = painter.height();
  pixels_.resize(static_cast<size_t>(width_) * static_cast<size_t>(height_));
  jobs_.clear();
  Job ground{.box = {0, 0, width_, height_}, .tint = PackColor(background)};
  ground.isUpright = true;
  jobs_.push_back(std::move(ground));
  ++picture_;
  isSettled_ = true;
  mayStillMake_ = mayMake;
  for (const DrawQuad& quad : painter.quads()) Prepare(quad);
  Share(toMake_.size(), [this](int i) {
    const Unmade& part = toMake_[static_cast<size_t>(i)];
    part.scaled->MakeRows(*part.texture, part.top, part.bottom);
  });
  toMake_.clear();

  FindChanges();
  // Small changes are drawn sooner than the other cores are awake.
  constexpr int kWorthSharing = 150'000;
  int pixels = 0;
  std::vector<ScreenRect> bands;
  for (const ScreenRect& area : changed_) {
    pixels += (area.x1 - area.x0) * (area.y1 - area.y0);
    for (int y = area.y0; y < area.y1; y += kBandHeight)
      bands.push_back({area.x0, y, area.x1, std::min(y + kBandHeight, area.y1)});
  }
  if (pixels < kWorthSharing)
    for (const ScreenRect& area : changed_) DrawArea(area);
  else
    Share(bands.size(), [&](int i) { DrawArea(bands[static_cast<size_t>(i)]); });
  std::swap(jobs_, drawn_);
}

void SoftRenderer::Share(size_t pieces, const std::function<void(int)>& work) {
  if (pieces == 0) return;
  if (!workers_) workers_ = std::make_unique<Workers>();
  workers_->Share(static_cast<int>(pieces), work);
}

// Looks through this picture's list and the last one's side by side. Where neither of two entries has its
// like, the places of both have changed; what is left stands in the same order in both, and looks the same.
void SoftRenderer::FindChanges() {
  constexpr size_t kLookAhead = 48;
  damage_.Begin(width_, height_);
  size_t before = 0, now = 0;
  // The nearest entries that are alike again: so many further on in either list.
  auto toNextPair = [&]() -> std::pair<size_t, size_t> {
    for (size_t both = 1; both <= kLookAhead; ++both)
      for (size_t i = 0; i <= both; ++i)
        if (before + i < drawn_.size() && now + both - i < jobs_.size() &&
            drawn_[before + i] == jobs_[now + both - i])
          return {i, both - i};
    return {kLookAhead / 2, kLookAhead / 2};
  };
  while (before < drawn_.size() || now < jobs_.size()) {
    if (before < drawn_.size() && now < jobs_.size() && drawn_[before] == jobs_[now]) {
      ++before;
      ++now;
      continue;
    }
    auto [older, newer] = toNextPair();
    for (; older > 0 && before < drawn_.size(); --older) damage_.Add(drawn_[before++].box);
    for (; newer > 0 && now < jobs_.size(); --newer) damage_.Add(jobs_[now++].box);
  }
  changed_ = damage_.Areas();
}

// Plans as many of its missing rows as this picture has time for.
void SoftRenderer::MakeSome(const std::shared_ptr<Scaled>& scaled, const TexturePtr& texture) {
  auto width = static_cast<size_t>(scaled->KeptWidth());
  int height = scaled->KeptHeight();
  while (scaled->made < height && mayStillMake_ > 0) {
    texture->Pixels();  // read here, not by several cores at once
    int bottom = std::min(scaled->made + kBandHeight, height);
    toMake_.push_back({scaled, texture, scaled->made, bottom});
    mayStillMake_ -= std::min(mayStillMake_, width * static_cast<size_t>(bottom - scaled->made));
    scaled->made = bottom;
  }
}

void SoftRenderer::Prepare(const DrawQuad& quad) {
  Matrix m = quad.place;
  if (std::abs(m.Determinant()) < 1e-6f) return;
  Job job{.tint = PackColor(quad.color),
          .additive = quad.additive,
          .sweep = quad.sweep,
          .texture = quad.texture,
          .source = quad.source,
          .held = quad.held,
          .filled = quad.Filled()};
  job.isUpright = std::abs(m.b) < 1e-3f && std::abs(m.c) < 1e-3f && m.a > 0 && m.d > 0;
  if (job.isUpright) {
    // Edges lie on whole pixels, so that neighbours meet without a seam.
    int left = static_cast<int>(std::lround(m.x)), top = static_cast<int>(std::lround(m.y));
    int width = static_cast<int>(std::lround(m.x + m.a)) - left,
        height = static_cast<int>(std::lround(m.y + m.d)) - top;
    if (width <= 0 || height <= 0) return;
    m = {static_cast<float>(width), 0, 0, static_cast<float>(height), static_cast<float>(left),
         static_cast<float>(top)};
    // What lies mostly outside of the screen is not worth keeping whole.
    if (quad.texture && !quad.additive && quad.sweep >= 1 && width <= 2 * width_ && height <= 2 * height_) {
      bool comesLater = false;
      std::shared_ptr<Scaled> scaled = Scaled::Find(*quad.texture, quad.source, quad.held, width, height,
                                                    {quad.place.a, quad.place.d}, picture_, comesLater);
      if (scaled) {
        MakeSome(scaled, quad.texture);
        comesLater = scaled->made < scaled->KeptHeight();
        job.left = left + scaled->across.from;
        job.top = top + scaled->down.from;
        job.box = {job.left, job.top, job.left + scaled->KeptWidth(), job.top + scaled->KeptHeight()};
        if (!comesLater) job.scaled = std::move(scaled);
      }
      isSettled_ = isSettled_ && !comesLater;
    }
  }
  if (!job.scaled) {
    DrawQuad exact = quad;
    exact.place = m;
    job.box = exact.Bounds();
    job.toUnit = m.Inverse();
    if (quad.texture) job.pixels = quad.texture->Pixels().data();
  }
  job.box = job.box.Cut(quad.clip);
  if (!job.box.IsEmpty()) jobs_.push_back(std::move(job));
}

// A stretch of a row of the screen; `x` and `y` count from the corner of what is kept.
static void DrawScaledRow(uint32_t* to, const Scaled& scaled, int x, int y, int count, uint32_t tint) {
  const Scaled::Row& line = scaled.rows[static_cast<size_t>(y)];
  int start = std::max(x, line.from), end = std::min(x + count, line.to);
  if (start >= end) return;
  const uint32_t* source = &scaled.pixels[static_cast<size_t>(y) * static_cast<size_t>(scaled.KeptWidth())];
  to -= x;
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

void SoftRenderer::DrawArea(const ScreenRect& area) {
  for (const Job& job : jobs_) {
    ScreenRect part = job.box.Cut(area);
    int count = part.x1 - part.x0;
    if (count <= 0) continue;
    for (int y = part.y0; y < part.y1; ++y) {
      if (job.scaled)
        DrawScaledRow(At(part.x0, y), *job.scaled, part.x0 - job.left, y - job.top, count, job.tint);
      else if (!job.pixels && job.isUpright && job.sweep >= 1 && !job.additive)
        FillRow(At(part.x0, y), job.tint, count);
      else
        DrawSampledRow(job, y, part.x0, part.x1);
    }
  }
}

namespace {

// Looks up what lies between the pixels of a part of a texture; places count in 1/256 of a pixel.
struct Sampler {
  const uint32_t* pixels;
  size_t stride;
  int minX, minY, maxX, maxY;

  // Beyond the part's edge its last pixels go on. What of it the texture does not hold is transparent, and so
  // are the last ones that it does hold there.
  Sampler(const uint32_t* pixels, size_t stride, const Rect& part, const Rect& held)
      : pixels(pixels),
        stride(stride),
        minX(std::max(Scaled::FirstPixel(part.x), static_cast<int>(held.x))),
        minY(std::max(Scaled::FirstPixel(part.y), static_cast<int>(held.y))),
        maxX(std::min(Scaled::EndPixel(part.x + part.w), static_cast<int>(held.x + held.w)) - 1),
        maxY(std::min(Scaled::EndPixel(part.y + part.h), static_cast<int>(held.y + held.h)) - 1) {}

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

// Any place, turn and size: each pixel looks up its four neighbours in the texture. Reckoned from the
// screen's edge, so that a pixel comes out the same whatever else is drawn with it.
void SoftRenderer::DrawSampledRow(const Job& job, int y, int left, int right) {
  struct Way {
    double start, step;  // at the screen's edge, and for each pixel to the right
    float low, high;     // between these it shows anything
    double At(int x) const { return start + step * x; }
  };
  const Matrix& m = job.toUnit;
  const Rect &filled = job.filled, &source = job.source;
  double middle = y + 0.5;
  const Way across{m.x + m.c * middle + m.a * 0.5, m.a, filled.x, filled.x + filled.w},
      down{m.y + m.d * middle + m.b * 0.5, m.b, filled.y, filled.y + filled.h};
  for (const Way& way : {across, down}) {
    if (std::abs(way.step) < 1e-9) {
      if (way.start < way.low || way.start >= way.high) return;
      continue;
    }
    double enter = (way.low - way.start) / way.step, leave = (way.high - way.start) / way.step;
    if (enter > leave) std::swap(enter, leave);
    left = std::max(left, static_cast<int>(std::ceil(std::clamp(enter, -1e6, 1e6))));
    right = std::min(right, static_cast<int>(std::ceil(std::clamp(leave, -1e6, 1e6))));
  }
  Sampler sampler(job.pixels, job.texture ? static_cast<size_t>(job.texture->width()) : 0, source, job.held);
  constexpr double kFine = 1 << 24;  // parts of a texture's pixel
  auto u = static_cast<int64_t>((source.x + across.start * source.w - 0.5) * kFine),
       v = static_cast<int64_t>((source.y + down.start * source.h - 0.5) * kFine),
       stepU = static_cast<int64_t>(across.step * source.w * kFine),
       stepV = static_cast<int64_t>(down.step * source.h * kFine);
  constexpr int kAtOnce = 128;
  uint32_t colors[kAtOnce];
  for (; left < right; left += kAtOnce) {
    int some = std::min(kAtOnce, right - left);
    if (job.pixels)
      for (int i = 0; i < some; ++i)
        colors[i] = sampler.At(static_cast<int>((u + stepU * (left + i)) >> 16),
                               static_cast<int>((v + stepV * (left + i)) >> 16));
    else
      std::fill(colors, colors + some, 0xffffffff);
    for (int i = 0; job.sweep < 1 && i < some; ++i) {
      double turn = std::atan2(across.At(left + i) - 0.5, 0.5 - down.At(left + i)) / 6.283185307;
      if ((turn < 0 ? turn + 1 : turn) > job.sweep) colors[i] = 0;
    }
    uint32_t* row = At(left, y);
    if (!job.additive) {
      BlendTintedRow(row, colors, some, job.tint);
      continue;
    }
    for (int i = 0; i < some; ++i)
      if (colors[i]) row[i] = Plus(row[i], Tinted(colors[i], job.tint));
  }
}

bool SoftRenderer::SavePng(const std::string& path) const {
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint32_t*>(pixels_.data()), width_,
                                                            height_, 32, width_ * 4, SDL_PIXELFORMAT_RGBA32);
  bool saved = surface && IMG_SavePNG(surface, path.c_str()) == 0;
  SDL_FreeSurface(surface);
  return saved;
}
