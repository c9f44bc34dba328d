#pragma once

#include <algorithm>
#include <array>
#include <cstdint>

#include "engine/draw/Pixels.h"
#include "engine/draw/Scaled.h"

// Looks up what lies between the pixels of a part of a texture.
class Sampler {
 public:
  static constexpr int kFine = 1 << 24;  // places count in such parts of a pixel

  // Beyond the part's edge its last pixels go on. What of it the texture does not hold is transparent, and so
  // are the last ones that it does hold there.
  Sampler(const uint32_t* pixels, int stride, const Rect& part, const Rect& held)
      : pixels_(pixels),
        stride_(stride),
        minX_(std::max(Scaled::FirstPixel(part.x), static_cast<int>(held.x))),
        minY_(std::max(Scaled::FirstPixel(part.y), static_cast<int>(held.y))),
        maxX_(std::min(Scaled::EndPixel(part.x + part.w), static_cast<int>(held.x + held.w)) - 1),
        maxY_(std::min(Scaled::EndPixel(part.y + part.h), static_cast<int>(held.y + held.h)) - 1) {}

  // So many along a line through the texture.
  void Row(uint32_t* to, int count, int64_t u, int64_t v, int64_t stepU, int64_t stepV) const {
    int i = 0;
#ifdef __SSE2__
    // At its ends the line may leave the part.
    for (; i < count && !IsInside(u, v); ++i, u += stepU, v += stepV) to[i] = At(u, v);
    int inside = count - i;
    while (inside > 0 && !IsInside(u + stepU * (inside - 1), v + stepV * (inside - 1))) --inside;
    auto pairs = [&](auto down) {
      for (; inside >= 2; inside -= 2, i += 2, u += 2 * stepU, v += 2 * stepV) {
        __m128i two = Across(down(u, v), down(u + stepU, v + stepV), u, u + stepU);
        _mm_storel_epi64(reinterpret_cast<__m128i*>(to + i), two);
      }
    };
    const uint32_t* upper = pixels_ + Whole(v) * stride_;
    __m128i weight = Weight(Fraction(v));
    if (stepV == 0)  // an upright one: all from the same two rows
      pairs([=, this](int64_t at, int64_t) { return Down(upper + Whole(at), weight); });
    else
      pairs([this](int64_t at, int64_t row) {
        return Down(pixels_ + Whole(row) * stride_ + Whole(at), Weight(Fraction(row)));
      });
#endif
    for (; i < count; ++i, u += stepU, v += stepV) to[i] = At(u, v);
  }

 private:
  static int Whole(int64_t place) { return static_cast<int>(place >> 24); }
  static uint32_t Fraction(int64_t place) { return static_cast<uint32_t>(place >> 16) & 255; }

  uint32_t At(int64_t u, int64_t v) const {
    int x = Whole(u), y = Whole(v), x0 = std::clamp(x, minX_, maxX_), x1 = std::clamp(x + 1, minX_, maxX_);
    const uint32_t* upper = pixels_ + std::clamp(y, minY_, maxY_) * stride_;
    const uint32_t* lower = pixels_ + std::clamp(y + 1, minY_, maxY_) * stride_;
    uint32_t down = Fraction(v);
    return Mix(Mix(upper[x0], lower[x0], down), Mix(upper[x1], lower[x1], down), Fraction(u));
  }

#ifdef __SSE2__
  // Whether all four neighbours are there.
  bool IsInside(int64_t u, int64_t v) const {
    int x = Whole(u), y = Whole(v);
    return x >= minX_ && x < maxX_ && y >= minY_ && y < maxY_;
  }

  // Each of 256 weights, eight times.
  static __m128i Weight(uint32_t part) {
    struct alignas(16) Eight {
      uint16_t values[8];
    };
    static constexpr auto kAll = [] {
      std::array<Eight, 256> all{};
      for (size_t i = 0; i < 256; ++i)
        for (uint16_t& value : all[i].values) value = static_cast<uint16_t>(i);
      return all;
    }();
    return _mm_load_si128(reinterpret_cast<const __m128i*>(kAll[part].values));
  }
  // From a to b, as Mix does it: a * 256 + (b - a) * weight, of which the upper byte counts.
  static __m128i MixEight(__m128i a, __m128i b, __m128i weight) {
    return _mm_srli_epi16(_mm_add_epi16(_mm_slli_epi16(a, 8), _mm_mullo_epi16(_mm_sub_epi16(b, a), weight)),
                          8);
  }
  // The two pixels beside each other, each between the upper and the lower row.
  __m128i Down(const uint32_t* upper, __m128i weight) const {
    const __m128i zero = _mm_setzero_si128();
    return MixEight(
        _mm_unpacklo_epi8(_mm_loadl_epi64(reinterpret_cast<const __m128i*>(upper)), zero),
        _mm_unpacklo_epi8(_mm_loadl_epi64(reinterpret_cast<const __m128i*>(upper + stride_)), zero), weight);
  }
  static __m128i Across(__m128i first, __m128i second, int64_t u, int64_t nextU) {
    __m128i weights = _mm_unpacklo_epi64(Weight(Fraction(u)), Weight(Fraction(nextU)));
    __m128i both = MixEight(_mm_unpacklo_epi64(first, second), _mm_unpackhi_epi64(first, second), weights);
    return _mm_packus_epi16(both, both);
  }
#endif

  const uint32_t* pixels_;
  ptrdiff_t stride_;
  int minX_, minY_, maxX_, maxY_;
};
