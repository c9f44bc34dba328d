#include "engine/draw/Scaled.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <set>
#include <tuple>
#include <utility>

namespace {

constexpr size_t kMostPixels = 12'000'000;  // of all that is kept, about 48 MB
size_t keptPixels = 0;

struct Kept;
std::set<Kept*>& All() {
  static auto* all = new std::set<Kept*>;  // never destroyed: the last textures may go after everything else
  return *all;
}

struct Kept {
  struct Part {
    std::shared_ptr<Scaled> scaled;
    Vec2 exact;  // as it was last asked for, and for which picture
    int picture = 0;
    bool isAtRest = false;

    size_t Pixels() const {
      return scaled ? static_cast<size_t>(scaled->width) * static_cast<size_t>(scaled->height) : 0;
    }
  };
  std::map<std::tuple<float, float, float, float, int, int>, Part> parts;
  size_t tidyAt = 1000;

  Kept() { All().insert(this); }
  ~Kept() {
    All().erase(this);
    for (const auto& [key, part] : parts) keptPixels -= part.Pixels();
  }
  // Drops what was asked for neither for this picture nor for the last one, and fits the description.
  template <class Match>
  void Drop(int picture, const Match& match) {
    std::erase_if(parts, [&](const auto& entry) {
      const Part& part = entry.second;
      if (part.picture >= picture - 1 || !match(part)) return false;
      keptPixels -= part.Pixels();
      return true;
    });
  }
  // What grows or shrinks leaves a trace of each size it had.
  void Tidy(int picture) {
    if (parts.size() < tidyAt) return;
    Drop(picture, [](const Part& part) { return !part.scaled; });
    tidyAt = std::max<size_t>(1000, parts.size() * 2);
  }
};

void MakeRoom(int picture) {
  static int last = 0;
  if (std::exchange(last, picture) == picture) return;  // once is enough for a picture
  for (Kept* kept : All()) kept->Drop(picture, [](const Kept::Part&) { return true; });
}

// The four parts of a colour, worked on at once.
using Four = float __attribute__((vector_size(16)));
using FourInts = int __attribute__((vector_size(16)));

Four Parts(uint32_t c) {
  return __builtin_convertvector(FourInts{static_cast<int>(c & 255), static_cast<int>(c >> 8 & 255),
                                          static_cast<int>(c >> 16 & 255), static_cast<int>(c >> 24)},
                                 Four);
}
uint32_t Together(Four parts) {
  FourInts c = __builtin_convertvector(parts + 0.5f, FourInts);
  return static_cast<uint32_t>(c[0] | c[1] << 8 | c[2] << 16) | static_cast<uint32_t>(c[3]) << 24;
}

// Which source pixels go into each target pixel, and with what weight (1 in all): from `from[i]` on, counted
// from the source's first pixel, as many as `each`.
struct Taps {
  size_t each = 0;
  std::vector<size_t> from;
  std::vector<float> weights;

  const float* WeightsOf(size_t i) const { return &weights[i * each]; }
};

Taps MakeTaps(float start, float length, int count) {
  float step = length / static_cast<float>(count), reach = std::max(1.f, step);
  int lowest = static_cast<int>(start), size = static_cast<int>(std::ceil(start + length)) - lowest;
  int each = std::min(size, static_cast<int>(std::floor(2 * reach)) + 1);
  Taps taps{static_cast<size_t>(each), {}, std::vector<float>(static_cast<size_t>(count * each))};
  for (int i = 0; i < count; ++i) {
    // A triangle as wide as a target pixel, and never narrower than a source pixel.
    float center = start - static_cast<float>(lowest) + (static_cast<float>(i) + 0.5f) * step, sum = 0;
    int from = static_cast<int>(std::ceil(center - 0.5f - reach)),
        to = static_cast<int>(std::floor(center - 0.5f + reach));
    int first = std::clamp(from, 0, size - each);
    float* weights = &taps.weights[static_cast<size_t>(i * each)];
    for (int at = from; at <= to; ++at) {
      // Beyond the edge the last pixel counts on.
      float weight = std::max(0.f, 1 - std::abs(static_cast<float>(at) + 0.5f - center) / reach);
      weights[std::clamp(at - first, 0, each - 1)] += weight;
      sum += weight;
    }
    for (int at = 0; at < each; ++at) weights[at] /= sum;
    taps.from.push_back(static_cast<size_t>(first));
  }
  return taps;
}

// What of a row needs no blending: its first long run of opaque pixels.
Scaled::Row Measure(const uint32_t* line, int width) {
  Scaled::Row row{0, 0, 0, width};
  while (row.to > 0 && !line[row.to - 1]) --row.to;
  while (row.from < row.to && !line[row.from]) ++row.from;
  row.opaqueFrom = row.from;
  while (row.opaqueFrom < row.to && line[row.opaqueFrom] >> 24 != 255) ++row.opaqueFrom;
  row.opaqueTo = row.opaqueFrom;
  while (row.opaqueTo < row.to && line[row.opaqueTo] >> 24 == 255) ++row.opaqueTo;
  return row;
}

}  // namespace

void Scaled::MakeRows(const Texture& texture, int top, int bottom) {
  auto w = static_cast<size_t>(width);
  Taps across = MakeTaps(source.x, source.w, width), down = MakeTaps(source.y, source.h, height);
  size_t sourceWidth = across.from.back() + across.each, stride = static_cast<size_t>(texture.width());
  const uint32_t* given =
      texture.Pixels().data() + static_cast<size_t>(source.y) * stride + static_cast<size_t>(source.x);

  // Each source row is brought to the target's width once; the last few are kept for the target rows that
  // they share.
  std::vector<Four> parts(sourceWidth), narrowed(down.each * w);
  std::vector<const Four*> lines(down.each);
  size_t done = 0;
  for (auto y = static_cast<size_t>(top); y < static_cast<size_t>(bottom); ++y) {
    for (done = std::max(done, down.from[y]); done < down.from[y] + down.each; ++done) {
      const uint32_t* line = given + done * stride;
      for (size_t x = 0; x < sourceWidth; ++x) parts[x] = Parts(line[x]);
      Four* to = &narrowed[done % down.each * w];
      for (size_t x = 0; x < w; ++x) {
        const Four* from = &parts[across.from[x]];
        const float* weights = across.WeightsOf(x);
        Four sum = from[0] * weights[0];
        for (size_t i = 1; i < across.each; ++i) sum += from[i] * weights[i];
        to[x] = sum;
      }
    }
    for (size_t i = 0; i < down.each; ++i) lines[i] = &narrowed[(down.from[y] + i) % down.each * w];
    const float* weights = down.WeightsOf(y);
    uint32_t* line = &pixels[y * w];
    for (size_t x = 0; x < w; ++x) {
      Four sum = lines[0][x] * weights[0];
      for (size_t i = 1; i < down.each; ++i) sum += lines[i][x] * weights[i];
      line[x] = Together(sum);
    }
    rows[y] = Measure(line, width);
  }
}

std::shared_ptr<Scaled> Scaled::Find(const Texture& texture, Rect source, int width, int height, Vec2 exact,
                                     int picture, bool& comesLater) {
  if (!texture.inMemory) texture.inMemory = std::make_shared<Kept>();
  auto& kept = *static_cast<Kept*>(texture.inMemory.get());
  std::tuple key{source.x, source.y, source.w, source.h, width, height};
  kept.Tidy(picture);
  Kept::Part& part = kept.parts[key];
  bool isFirst = std::exchange(part.picture, picture) != picture;
  if (part.scaled) return part.scaled;
  size_t pixels = static_cast<size_t>(width) * static_cast<size_t>(height);
  if (isFirst) part.isAtRest = (std::exchange(part.exact, exact) - exact).Length() < 1e-3f;
  comesLater = !part.isAtRest;
  if (comesLater) return nullptr;
  if (keptPixels + pixels > kMostPixels) MakeRoom(picture);
  if (keptPixels + pixels > kMostPixels) return nullptr;
  keptPixels += pixels;
  return part.scaled = std::make_shared<Scaled>(Scaled{width, height, source,
                                                       std::make_unique_for_overwrite<uint32_t[]>(pixels),
                                                       std::vector<Row>(static_cast<size_t>(height))});
}
