/*
 * Blends, tints, fills and converts rows of 32-bit pixels, and combines rows of 8-bit coverage.
 * The row functions take 4 or 16 pixels at a time where SSE2 is there, and a plain loop carries on
 * from the same index for the rest, or for the whole row without SSE2. Both ways round alike, so
 * it doesn't show where a row passes from one to the other. The blending counts on colours that
 * are no larger than their pixel's alpha.
 */
#pragma once

#include <algorithm>
#include <cstdint>
#include <cstring>

#include "engine/object/Vec.h"

#ifdef __SSE2__
#include <emmintrin.h>
#endif

// Arithmetic on pixels whose colours are already multiplied by alpha.

inline uint32_t PackColor(Color c) {
  // Adding a half rounds to the nearest step: 0.5 becomes 128, so red at half alpha packs to
  // 0x80000080, with red in the lowest byte and alpha in the highest.
  auto part = [](float v) { return static_cast<uint32_t>(std::clamp(v, 0.f, 1.f) * 255 + 0.5f); };
  return part(c.r * c.a) | part(c.g * c.a) << 8 | part(c.b * c.a) << 16 | part(c.a) << 24;
}

// Each of the four bytes times k/255, two at a time.
inline uint32_t Times(uint32_t c, uint32_t k) {
  // Every second byte is masked out, which leaves each product 16 bits of room: 255 * 255 + 128 =
  // 65153 still fits, so nothing carries into the neighbour. k must not exceed 255.
  uint32_t rb = (c & 0xff00ff) * k + 0x800080, ga = (c >> 8 & 0xff00ff) * k + 0x800080;
  // Adding the high byte before the shift makes this a rounded division by 255 instead of 256:
  // 65153 + 254 = 65407, and >> 8 gives 255, so full times full stays full.
  rb = (rb + (rb >> 8 & 0xff00ff)) >> 8 & 0xff00ff;
  // Green and alpha were moved down by 8 before the product, so their results already lie in the
  // right place and need only the mask.
  ga = (ga + (ga >> 8 & 0xff00ff)) & 0xff00ff00;
  return rb | ga;
}

inline uint32_t Tinted(uint32_t c, uint32_t tint) {
  uint32_t out = 0;
  for (int shift = 0; shift < 32; shift += 8) {
    // Each byte has its own factor here, so they go one by one, with the rounding of Times: 200 by
    // 128 gives 25728, then 25828 >> 8 = 100.
    uint32_t product = (c >> shift & 255) * (tint >> shift & 255) + 128;
    out |= ((product + (product >> 8)) >> 8) << shift;
  }
  return out;
}

// What is above hides its alpha's share of what is below. A plain sum is enough: no byte of above
// exceeds its alpha, and the rest is at most 255 - alpha. A value of 100 at alpha 128 over 200
// gives 100 + 100 = 200.
inline uint32_t Over(uint32_t below, uint32_t above) { return above + Times(below, 255 - (above >> 24)); }

// Here sums can pass 255, so each byte is capped by itself; otherwise it would carry into the next
// one.
inline uint32_t Plus(uint32_t below, uint32_t above) {
  uint32_t out = 0;
  for (int shift = 0; shift < 32; shift += 8)
    out |= std::min(255u, (below >> shift & 255) + (above >> shift & 255)) << shift;
  return out;
}

// From a to b; k runs to 256.
inline uint32_t Mix(uint32_t a, uint32_t b, uint32_t k) {
  // The weights add up to 256, so a shift divides exactly: k = 0 gives a and k = 256 gives b,
  // unchanged. The largest sum, 255 * 256 = 65280, fits in 16 bits.
  uint32_t rb = ((a & 0xff00ff) * (256 - k) + (b & 0xff00ff) * k) >> 8 & 0xff00ff;
  uint32_t ga = ((a >> 8 & 0xff00ff) * (256 - k) + (b >> 8 & 0xff00ff) * k) & 0xff00ff00;
  return rb | ga;
}

#ifdef __SSE2__
// Four pixels at once.
inline __m128i OverFour(__m128i below, __m128i above) {
  const __m128i zero = _mm_setzero_si128(), half = _mm_set1_epi16(128);
  __m128i rest = _mm_sub_epi32(_mm_set1_epi32(255), _mm_srli_epi32(above, 24));
  // The share left for below is copied into the upper half of each pixel's lane, and the unpacking
  // beside it doubles that again, so that all four channels of a pixel meet the same factor.
  rest = _mm_or_si128(rest, _mm_slli_epi32(rest, 16));
  __m128i low = _mm_mullo_epi16(_mm_unpacklo_epi8(below, zero), _mm_unpacklo_epi32(rest, rest));
  __m128i high = _mm_mullo_epi16(_mm_unpackhi_epi8(below, zero), _mm_unpackhi_epi32(rest, rest));
  low = _mm_add_epi16(low, half);
  high = _mm_add_epi16(high, half);
  // The same rounded division by 255 as in Times, on 16-bit numbers.
  low = _mm_srli_epi16(_mm_add_epi16(low, _mm_srli_epi16(low, 8)), 8);
  high = _mm_srli_epi16(_mm_add_epi16(high, _mm_srli_epi16(high, 8)), 8);
  return _mm_adds_epu8(above, _mm_packus_epi16(low, high));
}

// Four pixels times a colour that has been spread over eight numbers.
inline __m128i TintedFour(__m128i pixels, __m128i tint) {
  // The tint must hold its four channels as 16-bit numbers twice over, as each half unpacked here
  // has two pixels.
  const __m128i zero = _mm_setzero_si128(), half = _mm_set1_epi16(128);
  __m128i low = _mm_add_epi16(_mm_mullo_epi16(_mm_unpacklo_epi8(pixels, zero), tint), half);
  __m128i high = _mm_add_epi16(_mm_mullo_epi16(_mm_unpackhi_epi8(pixels, zero), tint), half);
  low = _mm_srli_epi16(_mm_add_epi16(low, _mm_srli_epi16(low, 8)), 8);
  high = _mm_srli_epi16(_mm_add_epi16(high, _mm_srli_epi16(high, 8)), 8);
  return _mm_packus_epi16(low, high);
}

// Compares whole pixels and not just alpha, since colour with zero alpha would still add to what
// is below.
inline bool IsNothing(__m128i pixels) {
  return _mm_movemask_epi8(_mm_cmpeq_epi32(pixels, _mm_setzero_si128())) == 0xffff;
}

// Most of a sprite either hides what is below it or leaves it alone.
inline void BlendFour(uint32_t* below, __m128i above) {
  auto* to = reinterpret_cast<__m128i*>(below);
  // The shortcuts give what OverFour would: at alpha 255 nothing of below is left, and pixels of
  // zero leave it as it was. Four that are mixed take the full way.
  int alphas = _mm_movemask_epi8(_mm_cmpeq_epi32(_mm_srli_epi32(above, 24), _mm_set1_epi32(255)));
  if (alphas == 0xffff) return _mm_storeu_si128(to, above);
  if (IsNothing(above)) return;
  _mm_storeu_si128(to, OverFour(_mm_loadu_si128(to), above));
}
#endif

inline void BlendRow(uint32_t* below, const uint32_t* above, int count) {
  int i = 0;
#ifdef __SSE2__
  for (; i + 4 <= count; i += 4)
    BlendFour(below + i, _mm_loadu_si128(reinterpret_cast<const __m128i*>(above + i)));
#endif
  for (; i < count; ++i) below[i] = Over(below[i], above[i]);
}

inline void FillRow(uint32_t* below, uint32_t color, int count) {
  // An opaque colour replaces what is below, so nothing needs to be read.
  if (color >> 24 == 255) {
    std::fill(below, below + count, color);
    return;
  }
  int i = 0;
#ifdef __SSE2__
  __m128i above = _mm_set1_epi32(static_cast<int>(color));
  for (; i + 4 <= count; i += 4) {
    auto* to = reinterpret_cast<__m128i*>(below + i);
    _mm_storeu_si128(to, OverFour(_mm_loadu_si128(to), above));
  }
#endif
  for (; i < count; ++i) below[i] = Over(below[i], color);
}

inline void BlendTintedRow(uint32_t* below, const uint32_t* above, int count, uint32_t tint) {
  // White at full alpha changes no pixel, so the tinting can be spared.
  if (tint == 0xffffffff) return BlendRow(below, above, count);
  int i = 0;
#ifdef __SSE2__
  // All four pixels of the tint are equal, so unpacking the lower two gives the eight numbers that
  // TintedFour expects.
  __m128i spread = _mm_unpacklo_epi8(_mm_set1_epi32(static_cast<int>(tint)), _mm_setzero_si128());
  for (; i + 4 <= count; i += 4) {
    __m128i from = _mm_loadu_si128(reinterpret_cast<const __m128i*>(above + i));
    if (IsNothing(from)) continue;
    auto* to = reinterpret_cast<__m128i*>(below + i);
    _mm_storeu_si128(to, OverFour(_mm_loadu_si128(to), TintedFour(from, spread)));
  }
#endif
  for (; i < count; ++i) below[i] = Over(below[i], Tinted(above[i], tint));
}

// Red and blue change places, as most windows want them.
inline void SwapRow(uint32_t* to, const uint32_t* from, int count) {
  int i = 0;
#ifdef __SSE2__
  // With only red and blue kept, a shift by 16 either way puts one in the other's place and pushes
  // the other out or down to zero.
  const __m128i outer = _mm_set1_epi32(0x00ff00ff);
  for (; i + 4 <= count; i += 4) {
    __m128i pixels = _mm_loadu_si128(reinterpret_cast<const __m128i*>(from + i));
    __m128i redBlue = _mm_and_si128(pixels, outer);
    _mm_storeu_si128(reinterpret_cast<__m128i*>(to + i),
                     _mm_or_si128(_mm_andnot_si128(outer, pixels),
                                  _mm_or_si128(_mm_slli_epi32(redBlue, 16), _mm_srli_epi32(redBlue, 16))));
  }
#endif
  // 0xff0000c8 becomes 0xffc80000. Pixels are read before they are written, so to and from may be
  // the same row.
  for (; i < count; ++i) to[i] = (from[i] & 0xff00ff00) | (from[i] & 0xff) << 16 | (from[i] >> 16 & 0xff);
}

// A colour, as far as it covers each pixel.
inline void CoverRow(uint32_t* below, const uint8_t* covered, int count, uint32_t color) {
  int i = 0;
#ifdef __SSE2__
  const __m128i zero = _mm_setzero_si128(),
                spread = _mm_unpacklo_epi8(_mm_set1_epi32(static_cast<int>(color)), zero);
  for (; i + 16 <= count; i += 16) {
    __m128i shares = _mm_loadu_si128(reinterpret_cast<const __m128i*>(covered + i));
    if (_mm_movemask_epi8(_mm_cmpeq_epi8(shares, zero)) == 0xffff) continue;
    // Doubling each byte here and each pair below repeats a pixel's coverage four times, once for
    // each channel, so TintedFour scales the whole colour by it.
    __m128i low = _mm_unpacklo_epi8(shares, shares), high = _mm_unpackhi_epi8(shares, shares);
    BlendFour(below + i, TintedFour(_mm_unpacklo_epi16(low, low), spread));
    BlendFour(below + i + 4, TintedFour(_mm_unpackhi_epi16(low, low), spread));
    BlendFour(below + i + 8, TintedFour(_mm_unpacklo_epi16(high, high), spread));
    BlendFour(below + i + 12, TintedFour(_mm_unpackhi_epi16(high, high), spread));
  }
#endif
  for (; i < count; ++i)
    if (covered[i]) below[i] = Over(below[i], Times(color, covered[i]));
}

// to = max(to, from * weight / 256)
inline void RaiseRow(uint8_t* to, const uint8_t* from, int count, int weight = 256) {
  int i = 0;
#ifdef __SSE2__
  // Weights run from 0 to 256, and 256 takes the bytes as they are. The larger value wins instead
  // of a sum, so raising a row twice by the same source changes nothing: 200 at weight 128 is 100,
  // which lifts 80 to 100 but leaves 120.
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
