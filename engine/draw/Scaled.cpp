#include "engine/draw/Scaled.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <tuple>
#include <utility>

namespace {

constexpr size_t kMostPixels = 12'000'000;  // of all that is kept, about 48 MB
size_t keptPixels = 0;

struct Kept {
  std::map<std::tuple<float, float, float, float, int, int>, std::shared_ptr<const Scaled>> parts;
  size_t pixels = 0;
  ~Kept() { keptPixels -= pixels; }
};

// Which source pixels go into one target pixel, and with what weight (256 in all).
struct Taps {
  int from;
  std::vector<int> weights;
};

std::vector<Taps> MakeTaps(float start, float length, int count) {
  std::vector<Taps> all(static_cast<size_t>(count));
  float step = length / static_cast<float>(count);
  int lowest = static_cast<int>(start), highest = static_cast<int>(std::ceil(start + length)) - 1;
  for (int i = 0; i < count; ++i) {
    // A triangle as wide as a target pixel, and never narrower than a source pixel.
    float center = start + (static_cast<float>(i) + 0.5f) * step, reach = std::max(1.f, step);
    int from = static_cast<int>(std::ceil(center - 0.5f - reach)), to = static_cast<int>(std::floor(center - 0.5f + reach));
    std::vector<float> weights;
    float sum = 0;
    for (int at = from; at <= to; ++at) {
      weights.push_back(std::max(0.f, 1 - std::abs(static_cast<float>(at) + 0.5f - center) / reach));
      sum += weights.back();
    }
    // Beyond the edge the last pixel counts on.
    Taps& taps = all[static_cast<size_t>(i)];
    taps.from = std::clamp(from, lowest, highest);
    int last = std::clamp(to, lowest, highest), left = 256;
    taps.weights.assign(static_cast<size_t>(last - taps.from + 1), 0);
    for (int at = from; at <= to; ++at) {
      int weight = static_cast<int>(std::lround(weights[static_cast<size_t>(at - from)] / sum * 256));
      taps.weights[static_cast<size_t>(std::clamp(at, taps.from, last) - taps.from)] += weight;
      left -= weight;
    }
    *std::max_element(taps.weights.begin(), taps.weights.end()) += left;
  }
  return all;
}

std::shared_ptr<const Scaled> Make(const Texture& texture, Rect source, int width, int height) {
  auto scaled = std::make_shared<Scaled>();
  scaled->width = width;
  scaled->height = height;
  scaled->pixels.resize(static_cast<size_t>(width) * static_cast<size_t>(height));
  std::vector<Taps> across = MakeTaps(source.x, source.w, width), down = MakeTaps(source.y, source.h, height);
  const uint32_t* pixels = texture.Pixels().data();
  for (int y = 0; y < height; ++y) {
    const Taps& rows = down[static_cast<size_t>(y)];
    Scaled::Row row{width, width, width, 0};
    for (int x = 0; x < width; ++x) {
      const Taps& columns = across[static_cast<size_t>(x)];
      uint32_t sum[4] = {};
      for (size_t i = 0; i < rows.weights.size(); ++i) {
        const uint32_t* from = pixels + (static_cast<size_t>(rows.from) + i) * static_cast<size_t>(texture.width()) + columns.from;
        for (size_t j = 0; j < columns.weights.size(); ++j) {
          auto weight = static_cast<uint32_t>(rows.weights[i] * columns.weights[j]);
          for (int part = 0; part < 4; ++part) sum[part] += (from[j] >> (8 * part) & 255) * weight;
        }
      }
      uint32_t color = 0;
      for (int part = 0; part < 4; ++part) color |= std::min(255u, (sum[part] + 32768) >> 16) << (8 * part);
      scaled->pixels[static_cast<size_t>(y) * static_cast<size_t>(width) + static_cast<size_t>(x)] = color;
      if (!color) continue;
      row.from = std::min(row.from, x);
      row.to = x + 1;
    }
    // The first long run of opaque pixels.
    const uint32_t* line = &scaled->pixels[static_cast<size_t>(y) * static_cast<size_t>(width)];
    row.from = std::min(row.from, row.to);
    int x = row.from;
    while (x < row.to && line[x] >> 24 != 255) ++x;
    row.opaqueFrom = x;
    while (x < row.to && line[x] >> 24 == 255) ++x;
    row.opaqueTo = x;
    scaled->rows.push_back(row);
  }
  return scaled;
}

}  // namespace

std::shared_ptr<const Scaled> Scaled::Find(const Texture& texture, Rect source, int width, int height) {
  if (!texture.inMemory) texture.inMemory = std::make_shared<Kept>();
  auto& kept = *static_cast<Kept*>(texture.inMemory.get());
  auto [place, isNew] = kept.parts.try_emplace({source.x, source.y, source.w, source.h, width, height});
  if (isNew || place->second) return place->second;
  size_t pixels = static_cast<size_t>(width) * static_cast<size_t>(height);
  if (keptPixels + pixels > kMostPixels) {
    // Begins anew with what is drawn now.
    keptPixels -= std::exchange(kept.pixels, 0);
    kept.parts.clear();
    if (keptPixels + pixels > kMostPixels) return nullptr;
    place = kept.parts.try_emplace({source.x, source.y, source.w, source.h, width, height}).first;
  }
  kept.pixels += pixels;
  keptPixels += pixels;
  return place->second = Make(texture, source, width, height);
}
