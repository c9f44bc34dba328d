/*
 * Renders pictures in memory and examines their pixels, the memory they take and the files they
 * leave open. Pictures keeps one SoftRenderer over many pictures, because what it has kept from
 * earlier ones decides how later ones are drawn. A texture is sampled at first and kept at its
 * drawn size later, so the tests draw the same thing repeatedly before or while they compare.
 */
#include <gtest/gtest.h>
#include <malloc.h>
#include <sys/mman.h>

#include <algorithm>
#include <filesystem>

#include "engine/draw/Fonts.h"
#include "engine/draw/Renderer.h"
#include "tests/Play.h"

// Under the address sanitizer the library's own count stays at 0.
extern "C" [[gnu::weak]] size_t __sanitizer_get_current_allocated_bytes();

namespace {

size_t TakenBytes() {
  // The function is declared weak, so its address is null when no sanitizer is linked in; then the
  // C library is asked for the bytes in use.
  return __sanitizer_get_current_allocated_bytes ? __sanitizer_get_current_allocated_bytes()
                                                 : mallinfo2().uordblks;
}

// Stripes that turn into an even grey only when every one of them counts.
TexturePtr Stripes() {
  constexpr int kSide = 512;
  std::vector<uint32_t> pixels(kSide * kSide);
  // One column in four is white, and 512 is a multiple of 4, so the stripes run straight down.
  // Their mean is about 64 of 255, while picking single columns would give pure black or pure
  // white.
  for (size_t i = 0; i < pixels.size(); ++i) pixels[i] = i % 4 == 1 ? 0xffffffff : 0xff000000;
  return std::make_shared<const Texture>(kSide, kSide, std::move(pixels));
}

class Pictures {
 public:
  // The largest picture here, 2400 by 1666, has 3,998,400 pixels, just under this number.
  Pictures(int width, int height) : width_(width), height_(height) { renderer.mayMake = 4'000'000; }

  // Draws until the picture is as sharp as it will be; false when it never is.
  bool Settle(const std::function<void(Painter&)>& draw) {
    for (int picture = 0; picture < 12; ++picture) {
      Draw(draw);
      if (renderer.IsSettled()) return true;
    }
    return false;
  }
  void Draw(const std::function<void(Painter&)>& draw) {
    // The painter is new for each picture, the renderer is not: what it keeps carries over.
    Painter painter;
    painter.Begin(width_, height_);
    // Turns the picture upside down, y becoming height - y: drawing coordinates count from the
    // bottom, rows of pixels from the top.
    painter.SetPlace({1, 0, 0, -1, 0, static_cast<float>(height_)}, 1, {0, 0, width_, height_});
    draw(painter);
    renderer.Render(painter, {});
  }
  SoftRenderer renderer;

 private:
  int width_, height_;
};

}  // namespace

TEST(SoftRenderer, ComesToRestWhenAScreenShowsMoreThanIsKept) {
  Pictures pictures(2400, 1600);
  TexturePtr texture = Stripes();
  EXPECT_TRUE(pictures.Settle([&](Painter& painter) {
    // The source heights run from 500 to 504, so these are five different parts of the texture,
    // and a scaled copy of one cannot serve another. The renderer must not go on replacing one by
    // the next for ever.
    for (int i = 0; i < 5; ++i)
      painter.DrawTexture(texture, {0, 0, 512, 500.f + static_cast<float>(i)}, {0, 0, 2400, 1600},
                          {1, 1, 1, 1});
  }));
}

TEST(SoftRenderer, WhatIsNoLongerShownMakesRoom) {
  Pictures pictures(2400, 1666);
  TexturePtr before = Stripes(), now = Stripes();
  pictures.Settle([&](Painter& painter) {
    for (int i = 0; i < 3; ++i)
      painter.DrawTexture(before, {0, 0, 512, 500.f + static_cast<float>(i)}, {0, 0, 2400, 1666},
                          {1, 1, 1, 1});
  });
  pictures.Settle([&](Painter& painter) {
    painter.DrawTexture(now, {0, 0, 512, 512}, {0, 0, 2400, 1666}, {1, 1, 1, 1});
    // Drawn last, on top of the large one, and it is this small drawing whose pixels are examined.
    painter.DrawTexture(now, {0, 0, 512, 512}, {0, 0, 100, 100}, {1, 1, 1, 1});
  });
  // Height 50 of the drawing is row 1666 - 50 = 1616 from the top, the middle of the small
  // picture.
  auto row = pictures.renderer.Pixels().begin() + (1666 - 50) * 2400;
  auto [darkest, brightest] = std::minmax_element(row + 2, row + 98);
  // At 512 / 100 = 5.12 columns a pixel, one pixel spans more than a whole stripe of 4, so a
  // proper reduction is nearly even. One byte is enough to compare, as grey has the same value in
  // all colors.
  EXPECT_LT((*brightest & 255) - (*darkest & 255), 30u);
}

TEST(SoftRenderer, ABarThatFillsLeavesNothingBehind) {
  Pictures pictures(200, 20);
  TexturePtr texture = Stripes();
  auto fill = [&](int from, int to) {
    for (int i = from; i < to; ++i) {
      // The bar grows by 200 / 12,000, a sixtieth of a pixel, so each picture asks for a part that
      // was not drawn before.
      float part = static_cast<float>(i) / 12'000;
      pictures.Draw([&](Painter& painter) {
        painter.DrawTexture(texture, {0, 0, 512 * part, 512}, {0, 0, 200 * part, 20}, {1, 1, 1, 1});
      });
    }
  };
  // These first 3900 pictures let the renderer's stores fill up before the memory is measured.
  fill(100, 4000);
  size_t before = TakenBytes();
  // A counter that stays at 0 would let the comparison below pass without having measured
  // anything.
  ASSERT_GT(before, 0u);
  fill(4000, 12'000);
  // One picture of 200 by 20 takes 16,000 bytes, so keeping 13 of the 8000 would already be too
  // much.
  EXPECT_LT(TakenBytes(), before + 200'000);
}

// Parts are reckoned in fractions, which may add up to a little more than the whole.
TEST(SoftRenderer, ReadsNothingBeyondAPicturesLastRow) {
  constexpr int kWidth = 1024;  // so that a row fills a page of memory
  constexpr size_t kRow = kWidth * sizeof(uint32_t);
  int most = 0;
  for (int height = 1; height < 60; ++height) {
    size_t bytes = kRow * static_cast<size_t>(height);
    void* mapped = mmap(nullptr, bytes + kRow, PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS, -1, 0);
    ASSERT_NE(mapped, MAP_FAILED);
    // The extra row behind the picture may not be read, so a single step beyond the last row ends
    // the test program at once. A row is 1024 * 4 = 4096 bytes, since protection works on whole
    // pages.
    ASSERT_EQ(mprotect(static_cast<char*>(mapped) + bytes, kRow, PROT_NONE), 0);
    {
      HeldPixels held({static_cast<const uint32_t*>(mapped), bytes / sizeof(uint32_t)}, nullptr);
      Sprite sprite;
      sprite.texture = std::make_shared<const Texture>(kWidth, height, [=] { return held; });
      sprite.source = {0, 0, kWidth, static_cast<float>(height)};
      sprite.size = {kWidth, static_cast<float>(height)};
      Pictures pictures(64, 64);
      for (int i = 1; i < 100; ++i) {
        float part = static_cast<float>(i) / 100;
        for (int picture = 0; picture < 3; ++picture)
          pictures.Draw([&](Painter& painter) {
            painter.DrawPart(sprite, {0, 0, 1, part}, {0, 0, 64, 64 * part}, {1, 1, 1, 1});
          });
        ++most;
      }
    }
    // Stands after the inner block, so that the texture and the renderers that point into this
    // memory are gone before it is given back.
    munmap(mapped, bytes + kRow);
  }
  EXPECT_EQ(most, 59 * 99);
}

// Slices of a button are placed one by one, so the same edge comes out a little different for each.
TEST(SoftRenderer, WhatMeetsAtHalfAPixelLeavesNoLine) {
  // With -1e-5 the two areas overlap by a hair, with 1e-5 a gap of the same size lies between
  // them. Both times the row that holds 10.5 has to come out fully black, which makes 20 * 20 =
  // 400 pixels.
  for (float off : {-1e-5f, 1e-5f}) {
    Pictures pictures(20, 20);
    pictures.Draw([&](Painter& painter) {  // on white
      painter.Fill({0, 0, 20, 10.5f - off}, {0, 0, 0, 1});
      painter.Fill({0, 10.5f + off, 20, 9.5f - off}, {0, 0, 0, 1});
    });
    EXPECT_EQ(std::ranges::count(pictures.renderer.Pixels(), 0xff000000u), 400);
  }
}

// The pack tool leaves out transparent edges; where they were, other drawings lie.
TEST(SoftRenderer, ATrimmedSpriteLooksLikeTheWholeOne) {
  constexpr int kSide = 40;
  auto isShape = [](int x, int y) { return x >= 22 && x < 31 && y >= 5 && y < 17; };
  // What is not copied below stays opaque red, like a neighbour on a packed sheet, and would show
  // up if it were read.
  std::vector<uint32_t> whole(kSide * kSide), packed(kSide * kSide, 0xff0000ff);
  for (int y = 0; y < kSide; ++y)
    for (int x = 0; x < kSide; ++x) {
      auto at = static_cast<size_t>(y * kSide + x);
      // One pixel more than the shape on each side, so that blending at its edge meets transparent
      // pixels and not the red ones.
      bool isHeld = x >= 21 && x < 32 && y >= 4 && y < 18;
      if (isShape(x, y)) whole[at] = x % 3 ? 0xff00ff00 : 0x80800000;
      if (isHeld) packed[at] = whole[at];
    }
  Sprite plain;
  plain.texture = std::make_shared<const Texture>(kSide, kSide, whole);
  plain.source = {0, 0, kSide, kSide};
  plain.size = {kSide, kSide};
  Sprite trimmed = plain;
  trimmed.texture = std::make_shared<const Texture>(kSide, kSide, packed);
  // The margins around the held part: 21 columns before x = 21, 40 - 18 = 22 rows after y = 17, 40
  // - 32 = 8 columns after x = 31 and 4 rows before y = 4.
  trimmed.trimmed = {21, 22, 8, 4};
  // At its own size, reduced, enlarged and half transparent, mirrored by a negative width, turned,
  // in part and as a sector.
  const std::function<void(Painter&, const Sprite&)> ways[] = {
      [](Painter& painter, const Sprite& sprite) {
        painter.Draw(sprite, {20, 20, 40, 40}, {});
      },
      [](Painter& painter, const Sprite& sprite) {
        painter.Draw(sprite, {20, 20, 27, 25}, {});
      },
      [](Painter& painter, const Sprite& sprite) {
        painter.Draw(sprite, {5, 5, 83, 91}, {1, 1, 1, 0.5f});
      },
      [](Painter& painter, const Sprite& sprite) {
        painter.Draw(sprite, {60, 20, -40, 40}, {});
      },
      [](Painter& painter, const Sprite& sprite) {
        painter.Move({0.8f, 0.9f, -0.9f, 0.8f, 50, 5});
        painter.Draw(sprite, {0, 0, 60, 40}, {});
      },
      [](Painter& painter, const Sprite& sprite) {
        painter.DrawPart(sprite, {0.3f, 0.4f, 0.4f, 0.5f}, {10, 10, 50, 60}, {});
      },
      [](Painter& painter, const Sprite& sprite) {
        painter.DrawRadial(sprite, 0.2f, {10, 10, 80, 80}, {});
      },
  };
  for (const auto& draw : ways) {
    SCOPED_TRACE(&draw - ways);
    Pictures expected(100, 100), given(100, 100);
    // Sampled at first, kept at its drawn size later.
    for (int picture = 0; picture < 4; ++picture) {
      expected.Draw([&](Painter& painter) { draw(painter, plain); });
      given.Draw([&](Painter& painter) { draw(painter, trimmed); });
      EXPECT_EQ(expected.renderer.Pixels(), given.renderer.Pixels());
    }
    // Two empty pictures would be equal too, so at least one pixel must differ from the white
    // ground.
    EXPECT_NE(std::ranges::count(given.renderer.Pixels(), 0xffffffffu), 100 * 100) << "nothing was drawn";
  }
}

TEST(Fonts, ManySizesDoNotUseUpTheFilesThatMayBeOpen) {
  EngineTest engine;
  auto openFiles = [] {
    // On Linux this folder has one entry for each open file. The one opened for the listing itself
    // is in both counts and cancels out.
    return std::distance(std::filesystem::directory_iterator("/proc/self/fd"),
                         std::filesystem::directory_iterator());
  };
  auto before = openFiles();
  // 100 sizes: a file left open for each would go far beyond the 10 that are allowed.
  for (int size = 10; size < 110; ++size) Fonts::Draw({static_cast<float>(size)}, "OK", 0, {1, 1, 1, 1}, 1);
  EXPECT_LT(openFiles(), before + 10);
}
