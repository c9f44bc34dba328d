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
#include "engine/draw/Sampler.h"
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
  bool isUpright = false;
  // A sprite at its very size is copied from here, beginning at this place.
  std::shared_ptr<const Scaled> scaled;
  int left = 0, top = 0;
  // All else is sampled, from the texture or from a smaller copy; a plain colour has neither.
  TexturePtr texture;
  std::shared_ptr<const Scaled> copy;
  const uint32_t* pixels = nullptr;
  int stride = 0;
  Rect source, held, filled;  // as in DrawQuad
  Matrix toUnit;              // from the screen to 0..1 across the quad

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

  boxes_.clear();
  for (const Job& job : jobs_) boxes_.push_back(job.box);
  FindChanges();
  // Small changes are drawn sooner than the other cores are awake.
  constexpr int kWorthSharing = 400'000;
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

// The sprite at another size, if it is worth keeping; else, or until it is ready, none.
std::shared_ptr<const Scaled> SoftRenderer::FindScaled(const DrawQuad& quad, int width, int height,
                                                       Vec2 exact) {
  bool comesLater = false;
  std::shared_ptr<Scaled> scaled =
      Scaled::Find(*quad.texture, quad.source, quad.held, width, height, exact, picture_, comesLater);
  // As many of its missing rows as this picture has time for.
  while (scaled && scaled->made < scaled->KeptHeight() && mayStillMake_ > 0) {
    quad.texture->Pixels();  // read here, not by several cores at once
    int bottom = std::min(scaled->made + kBandHeight, scaled->KeptHeight());
    toMake_.push_back({scaled, quad.texture, scaled->made, bottom});
    mayStillMake_ -= std::min(
        mayStillMake_, static_cast<size_t>(scaled->KeptWidth()) * static_cast<size_t>(bottom - scaled->made));
    scaled->made = bottom;
  }
  if (scaled && scaled->made < scaled->KeptHeight()) comesLater = true;
  if (comesLater) isSettled_ = false;
  return comesLater ? nullptr : scaled;
}

// How many times smaller a sprite is drawn, as a power of two.
static int Shrunk(const DrawQuad& quad) {
  const Matrix& m = quad.place;
  float across = quad.source.w / std::max(1.f, Vec2{m.a, m.b}.Length()),
        down = quad.source.h / std::max(1.f, Vec2{m.c, m.d}.Length());
  int times = 1;
  while (std::min(across, down) >= static_cast<float>(2 * times)) times *= 2;
  return times;
}

void SoftRenderer::Prepare(DrawQuad quad) {
  Matrix& m = quad.place;
  if (std::abs(m.Determinant()) < 1e-6f) return;
  Job job{.tint = PackColor(quad.color), .additive = quad.additive, .sweep = quad.sweep};
  job.isUpright = std::abs(m.b) < 1e-3f && std::abs(m.c) < 1e-3f && m.a > 0 && m.d > 0;
  if (job.isUpright) {
    // Edges lie on whole pixels, so that neighbours meet without a seam. Two that meet at half a pixel differ
    // a little in what they were computed from, and must still go the same way.
    auto toPixel = [](float edge) { return static_cast<int>(std::floor(edge + 0.51f)); };
    int left = toPixel(m.x), top = toPixel(m.y);
    int width = toPixel(m.x + m.a) - left, height = toPixel(m.y + m.d) - top;
    if (width <= 0 || height <= 0) return;
    // What lies mostly outside of the screen is not worth keeping whole.
    if (quad.texture && !quad.additive && quad.sweep >= 1 && width <= 2 * width_ && height <= 2 * height_)
      job.scaled = FindScaled(quad, width, height, {m.a, m.d});
    m = {static_cast<float>(width), 0, 0, static_cast<float>(height), static_cast<float>(left),
         static_cast<float>(top)};
    if (job.scaled) {
      job.left = left + job.scaled->across.from;
      job.top = top + job.scaled->down.from;
      job.box = {job.left, job.top, job.left + job.scaled->KeptWidth(), job.top + job.scaled->KeptHeight()};
    }
  }
  if (!job.scaled) {
    if (quad.texture) {
      job.pixels = quad.texture->Pixels().data();
      job.stride = quad.texture->width();
      job.texture = quad.texture;
    }
    // A turned sprite that is drawn much smaller is taken from a copy of about that size.
    int times = quad.texture && !job.isUpright ? Shrunk(quad) : 1;
    auto copy = times > 1
                    ? FindScaled(quad, static_cast<int>(std::ceil(quad.source.w / static_cast<float>(times))),
                                 static_cast<int>(std::ceil(quad.source.h / static_cast<float>(times))), {})
                    : nullptr;
    if (copy) {
      job.pixels = copy->pixels.get();
      job.stride = copy->KeptWidth();
      quad.source = {static_cast<float>(-copy->across.from), static_cast<float>(-copy->down.from),
                     static_cast<float>(copy->width), static_cast<float>(copy->height)};
      quad.held = {0, 0, static_cast<float>(copy->KeptWidth()), static_cast<float>(copy->KeptHeight())};
      job.copy = std::move(copy);
    }
    job.source = quad.source;
    job.held = quad.held;
    job.filled = quad.Filled();
    job.box = quad.Bounds();
    job.toUnit = m.Inverse();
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

// Whether nothing below the job can be seen in the area, which lies in its box.
bool SoftRenderer::Hides(const Job& job, const ScreenRect& area) {
  if (!job.scaled)
    return !job.pixels && job.isUpright && job.sweep >= 1 && !job.additive && job.tint >> 24 == 255;
  if (job.tint != 0xffffffff) return false;
  auto first = job.scaled->rows.begin() + (area.y0 - job.top);
  return std::all_of(first, first + (area.y1 - area.y0), [&](const Scaled::Row& row) {
    return row.opaqueFrom <= area.x0 - job.left && row.opaqueTo >= area.x1 - job.left;
  });
}

void SoftRenderer::DrawArea(const ScreenRect& area) {
  size_t lowest = jobs_.size() - 1;
  while (lowest > 0 && !(boxes_[lowest].Holds(area) && Hides(jobs_[lowest], area))) --lowest;
  for (size_t i = lowest; i < jobs_.size(); ++i) {
    if (!boxes_[i].Meets(area)) continue;
    const Job& job = jobs_[i];
    ScreenRect part = job.box.Cut(area);
    int count = part.x1 - part.x0;
    if (job.scaled)
      for (int y = part.y0; y < part.y1; ++y)
        DrawScaledRow(At(part.x0, y), *job.scaled, part.x0 - job.left, y - job.top, count, job.tint);
    else if (!job.pixels && job.isUpright && job.sweep >= 1 && !job.additive)
      for (int y = part.y0; y < part.y1; ++y) FillRow(At(part.x0, y), job.tint, count);
    else
      DrawSampled(job, part);
  }
}

namespace {

// std::ceil, which is a call where the processor's older half of instructions must do.
int Up(double value) {
  int whole = static_cast<int>(value);
  return whole + (value > whole);
}

// How one of a quad's two directions runs along the rows of the screen. Reckoned from the screen's edge, so
// that a pixel comes out the same whatever else is drawn with it.
struct Way {
  double first, perColumn, perRow;
  double perUnit = std::abs(perColumn) < 1e-9 ? 0 : 1 / perColumn;

  double At(int x, int y) const { return first + perColumn * x + perRow * y; }
  // Leaves of a row what lies between low and high.
  void Narrow(int y, double low, double high, int& left, int& right) const {
    double start = At(0, y);
    if (perUnit == 0) {
      if (start < low || start >= high) right = left;
      return;
    }
    double enter = (low - start) * perUnit, leave = (high - start) * perUnit;
    if (enter > leave) std::swap(enter, leave);
    if (enter > left) left = Up(std::min(enter, 1e6));
    if (leave < right) right = Up(std::max(leave, -1e6));
  }
};

}  // namespace

// Any place, turn and size: each pixel looks up its four neighbours in the texture.
void SoftRenderer::DrawSampled(const Job& job, const ScreenRect& part) {
  const Matrix& m = job.toUnit;
  const Rect &filled = job.filled, &source = job.source;
  const Way across{m.x + (m.a + m.c) * 0.5, m.a, m.c}, down{m.y + (m.b + m.d) * 0.5, m.b, m.d};
  const double perPixel = 1.0 / source.w;
  Sampler sampler(job.pixels, job.stride, source, job.held);
  auto stepU = static_cast<int64_t>(across.perColumn * source.w * Sampler::kFine),
       stepV = static_cast<int64_t>(down.perColumn * source.h * Sampler::kFine);
  constexpr int kAtOnce = 128;
  uint32_t colors[kAtOnce];
  for (int y = part.y0; y < part.y1; ++y) {
    int left = part.x0, right = part.x1;
    across.Narrow(y, filled.x, filled.x + filled.w, left, right);
    down.Narrow(y, filled.y, filled.y + filled.h, left, right);
    if (job.copy && left < right) {
      auto [upper, lower] = std::minmax({down.At(left, y), down.At(right - 1, y)});
      Scaled::Span seen = job.copy->Seen(static_cast<int>(source.y + upper * source.h - 0.5),
                                         static_cast<int>(source.y + lower * source.h + 0.5));
      if (seen.from >= seen.to) continue;
      across.Narrow(y, (seen.from - 0.5 - source.x) * perPixel, (seen.to + 0.5 - source.x) * perPixel, left,
                    right);
    }
    auto u = static_cast<int64_t>((source.x + across.At(0, y) * source.w - 0.5) * Sampler::kFine),
         v = static_cast<int64_t>((source.y + down.At(0, y) * source.h - 0.5) * Sampler::kFine);
    for (; left < right; left += kAtOnce) {
      int some = std::min(kAtOnce, right - left);
      if (job.pixels)
        sampler.Row(colors, some, u + stepU * left, v + stepV * left, stepU, stepV);
      else
        std::fill(colors, colors + some, 0xffffffff);
      for (int i = 0; job.sweep < 1 && i < some; ++i) {
        double turn = std::atan2(across.At(left + i, y) - 0.5, 0.5 - down.At(left + i, y)) / 6.283185307;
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
}

bool SoftRenderer::SavePng(const std::string& path) const {
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint32_t*>(pixels_.data()), width_,
                                                            height_, 32, width_ * 4, SDL_PIXELFORMAT_RGBA32);
  bool saved = surface && IMG_SavePNG(surface, path.c_str()) == 0;
  SDL_FreeSurface(surface);
  return saved;
}
