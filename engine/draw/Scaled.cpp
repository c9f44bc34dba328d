#include "engine/draw/Scaled.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <set>
#include <tuple>
#include <utility>

namespace {

constexpr size_t kMostPixels = 12'000'000;  // of all that is kept, about 48 MB
constexpr int kOften = 12;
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
    int pictures = 0;  // in which it was asked for
    bool isWorthIt = false;

    size_t Pixels() const {
      return scaled ? scaled->rows.size() * static_cast<size_t>(scaled->KeptWidth()) : 0;
    }
  };
  std::map<std::tuple<float, float, float, float, float, float, int, int>, Part> parts;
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

Taps MakeTaps(float start, float length, int count, Scaled::Span wanted) {
  float step = length / static_cast<float>(count), reach = std::max(1.f, step);
  int lowest = Scaled::FirstPixel(start), size = std::max(1, Scaled::EndPixel(start + length) - lowest);
  int each = std::min(size, static_cast<int>(std::floor(2 * reach)) + 1);
  Taps taps{static_cast<size_t>(each),
            {},
            std::vector<float>(static_cast<size_t>((wanted.to - wanted.from) * each))};
  for (int i = wanted.from; i < wanted.to; ++i) {
    // A triangle as wide as a target pixel, and never narrower than a source pixel.
    float center = start - static_cast<float>(lowest) + (static_cast<float>(i) + 0.5f) * step, sum = 0;
    int from = static_cast<int>(std::ceil(center - 0.5f - reach)),
        to = static_cast<int>(std::floor(center - 0.5f + reach));
    int first = std::clamp(from, 0, size - each);
    float* weights = &taps.weights[static_cast<size_t>((i - wanted.from) * each)];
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

// Which of the target's pixels may show something of what the texture holds, and a transparent one beside
// them.
Scaled::Span Touched(float start, float length, int count, float heldStart, float heldLength) {
  float step = length / static_cast<float>(count), reach = std::max(1.f, step);
  int from = static_cast<int>(std::floor((heldStart - reach - start) / step)),
      to = static_cast<int>(std::ceil((heldStart + heldLength + reach - start) / step));
  from = std::clamp(from - 1, 0, count - 1);
  return {from, std::clamp(to + 1, from + 1, count)};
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

Scaled::Span Scaled::Seen(int fromRow, int toRow) const {
  int last = KeptHeight() - 1;
  Span seen{KeptWidth(), 0};
  for (int y = std::clamp(fromRow, 0, last); y <= std::clamp(toRow, 0, last); ++y) {
    const Row& row = rows[static_cast<size_t>(y)];
    if (row.from < row.to) seen = {std::min(seen.from, row.from), std::max(seen.to, row.to)};
  }
  return seen;
}

// Parts are reckoned in fractions, which may miss a whole pixel by a hair.
static constexpr float kHair = 0.01f;
int Scaled::FirstPixel(float start) { return static_cast<int>(std::floor(start + kHair)); }
int Scaled::EndPixel(float end) { return static_cast<int>(std::ceil(end - kHair)); }

void Scaled::MakeRows(const Texture& texture, int top, int bottom) {
  auto w = static_cast<size_t>(KeptWidth());
  Taps columns = MakeTaps(source.x, source.w, width, across),
       lines = MakeTaps(source.y, source.h, height, down);
  int left = FirstPixel(source.x), above = FirstPixel(source.y);
  auto heldLeft = static_cast<int>(held.x), heldTop = static_cast<int>(held.y),
       heldBottom = heldTop + static_cast<int>(held.h);
  // Counted from the source's first pixel; what the texture does not hold stays transparent.
  std::vector<Four> parts(columns.from.back() + columns.each);
  int from = std::max(heldLeft - left, 0),
      to = std::min(heldLeft + static_cast<int>(held.w) - left, static_cast<int>(parts.size()));

  // Each source row is brought to the target's width once; the last few are kept for the target rows that
  // they share.
  std::vector<Four> narrowed(lines.each * w);
  std::vector<const Four*> sources(lines.each);
  size_t done = 0;
  for (auto y = static_cast<size_t>(top); y < static_cast<size_t>(bottom); ++y) {
    for (done = std::max(done, lines.from[y]); done < lines.from[y] + lines.each; ++done) {
      Four* target = &narrowed[done % lines.each * w];
      int row = above + static_cast<int>(done);
      if (row < heldTop || row >= heldBottom) {
        std::fill(target, target + w, Four{});
        continue;
      }
      const uint32_t* line = texture.Pixels().data() + static_cast<ptrdiff_t>(row) * texture.width();
      for (int x = from; x < to; ++x) parts[static_cast<size_t>(x)] = Parts(line[left + x]);
      for (size_t x = 0; x < w; ++x) {
        const Four* first = &parts[columns.from[x]];
        const float* weights = columns.WeightsOf(x);
        Four sum = first[0] * weights[0];
        for (size_t i = 1; i < columns.each; ++i) sum += first[i] * weights[i];
        target[x] = sum;
      }
    }
    for (size_t i = 0; i < lines.each; ++i) sources[i] = &narrowed[(lines.from[y] + i) % lines.each * w];
    const float* weights = lines.WeightsOf(y);
    uint32_t* line = &pixels[y * w];
    for (size_t x = 0; x < w; ++x) {
      Four sum = sources[0][x] * weights[0];
      for (size_t i = 1; i < lines.each; ++i) sum += sources[i][x] * weights[i];
      line[x] = Together(sum);
    }
    rows[y] = Measure(line, KeptWidth());
  }
}

std::shared_ptr<Scaled> Scaled::Find(const Texture& texture, Rect source, Rect held, int width, int height,
                                     Vec2 exact, int picture, bool& comesLater) {
  if (!texture.inMemory) texture.inMemory = std::make_shared<Kept>();
  auto& kept = *static_cast<Kept*>(texture.inMemory.get());
  std::tuple key{source.x, source.y, source.w, source.h, held.x, held.y, width, height};
  kept.Tidy(picture);
  Kept::Part& part = kept.parts[key];
  bool isFirst = std::exchange(part.picture, picture) != picture;
  if (part.scaled) return part.scaled;
  Span across = Touched(source.x, source.w, width, held.x, held.w),
       down = Touched(source.y, source.h, height, held.y, held.h);
  auto rows = static_cast<size_t>(down.to - down.from);
  size_t pixels = static_cast<size_t>(across.to - across.from) * rows;
  if (isFirst) {
    bool isAtRest = (std::exchange(part.exact, exact) - exact).Length() < 1e-3f;
    part.isWorthIt = isAtRest || ++part.pictures >= kOften;
  }
  comesLater = !part.isWorthIt;
  if (comesLater) return nullptr;
  if (keptPixels + pixels > kMostPixels) MakeRoom(picture);
  if (keptPixels + pixels > kMostPixels) return nullptr;
  keptPixels += pixels;
  return part.scaled = std::make_shared<Scaled>(Scaled{width, height, across, down, source, held,
                                                       std::make_unique_for_overwrite<uint32_t[]>(pixels),
                                                       std::vector<Row>(rows)});
}
