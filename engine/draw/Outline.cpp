#include "engine/draw/Outline.h"

#include <algorithm>
#include <cmath>

#ifdef __SSE2__
#include <emmintrin.h>
#endif

// to = max(to, from * weight / 256)
static void Raise(uint8_t* to, const uint8_t* from, int count, int weight) {
  int i = 0;
#ifdef __SSE2__
  const __m128i zero = _mm_setzero_si128(), factor = _mm_set1_epi16(static_cast<short>(weight));
  for (; i + 16 <= count; i += 16) {
    __m128i given = _mm_loadu_si128(reinterpret_cast<const __m128i*>(from + i));
    if (weight < 256) {
      __m128i low = _mm_srli_epi16(_mm_mullo_epi16(_mm_unpacklo_epi8(given, zero), factor), 8);
      __m128i high = _mm_srli_epi16(_mm_mullo_epi16(_mm_unpackhi_epi8(given, zero), factor), 8);
      given = _mm_packus_epi16(low, high);
    }
    auto* place = reinterpret_cast<__m128i*>(to + i);
    _mm_storeu_si128(place, _mm_max_epu8(_mm_loadu_si128(place), given));
  }
#endif
  for (; i < count; ++i) to[i] = std::max(to[i], static_cast<uint8_t>(from[i] * weight >> 8));
}

Shape Shape::Grown(float radius) const {
  Shape grown{width, height, alpha};
  int reach = static_cast<int>(std::ceil(radius));
  for (int dy = -reach; dy <= reach; ++dy)
    for (int dx = -reach; dx <= reach; ++dx) {
      // A round brush whose edge is a pixel soft.
      float inside = radius + 0.5f - std::hypot(static_cast<float>(dx), static_cast<float>(dy));
      int weight = static_cast<int>(std::clamp(inside, 0.f, 1.f) * 256), count = width - std::abs(dx);
      if (weight == 0 || count <= 0) continue;
      for (int y = std::max(0, dy); y < std::min(height, height + dy); ++y) {
        size_t to = static_cast<size_t>(y) * static_cast<size_t>(width),
               from = static_cast<size_t>(y - dy) * static_cast<size_t>(width);
        Raise(&grown.alpha[to + static_cast<size_t>(std::max(0, dx))],
              &alpha[from + static_cast<size_t>(std::max(0, -dx))], count, weight);
      }
    }
  return grown;
}
