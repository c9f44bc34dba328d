#include "engine/draw/Pixels.h"

#include <gtest/gtest.h>

#include <vector>

// Sixteen pixels are covered at once, the rest one by one; both must come out alike.
TEST(Pixels, ARowIsCoveredAsEachOfItsPixelsWouldBe) {
  constexpr int kCount = 53;
  std::vector<uint32_t> below(kCount);
  std::vector<uint8_t> covered(kCount);
  for (uint32_t color : {0xff3080f0u, 0x80402010u, 0x00000000u}) {
    for (size_t i = 0; i < kCount; ++i) {
      below[i] = i % 3 ? Times(0xffc08040, static_cast<uint32_t>(i * 5 % 256)) : 0;
      covered[i] = static_cast<uint8_t>(i < 16 ? 0 : i % 5 ? i * 37 : 255);
    }
    std::vector<uint32_t> expected = below;
    for (size_t i = 0; i < kCount; ++i) expected[i] = Over(below[i], Times(color, covered[i]));
    CoverRow(below.data(), covered.data(), kCount, color);
    EXPECT_EQ(below, expected);
  }
}
