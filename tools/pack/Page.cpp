/*
 * Packs rectangles onto one page by trial. FillPage runs Fill with two orders and many widths and
 * keeps the best result. Fill places each item at the highest free spot, then the leftmost, and
 * Take updates the list of free rectangles after each placement. The gap is added to an item's
 * right and lower side while packing, and is not part of the sizes returned.
 */
#include "tools/pack/Page.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <numeric>

namespace {

constexpr int kGap = 1;
constexpr int kLongestSide = 4096;  // no GPU takes less

struct Free {
  int x0, y0, x1, y1;
  bool Contains(const Free& o) const { return x0 <= o.x0 && y0 <= o.y0 && x1 >= o.x1 && y1 >= o.y1; }
  bool Meets(const Free& o) const { return x0 < o.x1 && o.x0 < x1 && y0 < o.y1 && o.y0 < y1; }
};

// What is left of the free rectangles, which overlap each other, when one place is taken.
void Take(std::vector<Free>& free, const Free& taken) {
  std::vector<Free> cut;
  for (const Free& f : free) {
    if (!f.Meets(taken)) continue;
    // Left, right, above and below, each as long as the free rectangle allows, so they overlap.
    // Taking 0,0 to 11,11 out of a corner at 0,0 leaves only the right and the lower one; the
    // other two are empty.
    for (const Free& rest : {Free{f.x0, f.y0, taken.x0, f.y1}, Free{taken.x1, f.y0, f.x1, f.y1},
                             Free{f.x0, f.y0, f.x1, taken.y0}, Free{f.x0, taken.y1, f.x1, f.y1}})
      if (rest.x0 < rest.x1 && rest.y0 < rest.y1) cut.push_back(rest);
  }
  std::erase_if(free, [&](const Free& f) { return f.Meets(taken); });
  for (size_t i = 0; i < cut.size(); ++i) {
    auto holds = [&](const Free& f) { return f.Contains(cut[i]); };
    // Of two that are alike the later one stays.
    bool isSpare = std::any_of(free.begin(), free.end(), holds) ||
                   std::any_of(cut.begin() + static_cast<long>(i) + 1, cut.end(), holds);
    for (size_t j = 0; j < i && !isSpare; ++j) isSpare = cut[j].Contains(cut[i]) && !cut[i].Contains(cut[j]);
    if (!isSpare) free.push_back(cut[i]);
  }
}

// Each as high up as it fits. Returns the page's height.
int Fill(std::vector<Placed>& all, const std::vector<size_t>& order, int width) {
  // One gap wider than the page, since the last item of a row needs none beside it: widths 49 and
  // 50 take 50 + 51 = 101 and fit a page of 100.
  std::vector<Free> free{{0, 0, width + kGap, 1 << 24}};
  int height = 0;
  for (size_t i : order) {
    Placed& item = all[i];
    int w = item.w + kGap, h = item.h + kGap;
    const Free* best = nullptr;
    for (const Free& f : free)
      if (f.x1 - f.x0 >= w && f.y1 - f.y0 >= h &&
          (!best || f.y0 < best->y0 || (f.y0 == best->y0 && f.x0 < best->x0)))
        best = &f;
    // The place is copied before Take, which changes the list that best points into.
    item.x = best->x0;
    item.y = best->y0;
    height = std::max(height, item.y + item.h);
    Take(free, {item.x, item.y, item.x + w, item.y + h});
  }
  return height;
}

}  // namespace

PageSize FillPage(std::vector<Placed>& all) {
  double area = 0;
  int widest = 1;
  for (const Placed& item : all) {
    area += static_cast<double>(item.w + kGap) * (item.h + kGap);
    widest = std::max(widest, item.w);
  }
  std::vector<size_t> order(all.size());
  std::iota(order.begin(), order.end(), size_t{0});
  auto bySize = [&](auto measure) {
    return [&all, measure](size_t a, size_t b) { return measure(all[a]) > measure(all[b]); };
  };
  std::vector<Placed> best;
  PageSize size;
  auto pixels = [](PageSize s) { return static_cast<int64_t>(s.width) * s.height; };
  for (int round = 0; round < 2; ++round) {
    if (round == 0) std::stable_sort(order.begin(), order.end(), bySize([](const Placed& p) { return p.h; }));
    if (round == 1)
      std::stable_sort(order.begin(), order.end(), bySize([](const Placed& p) { return p.w * p.h; }));
    // From a tall page to a wide one.
    for (double shape = 0.5; shape <= 2; shape *= 1.03) {
      // For an area of 10,000 the widths run from 50 to about 195. The upper limit is never below
      // widest, as clamp demands.
      int width =
          std::clamp(static_cast<int>(std::sqrt(area) * shape), widest, std::max(widest, kLongestSide));
      PageSize tried{width, Fill(all, order, width)};
      bool fits = tried.height <= kLongestSide, fitted = size.height <= kLongestSide;
      // A page within the height limit beats one beyond it; otherwise fewer pixels win, and the
      // earlier page stays on a tie. If none fits, the result is still higher than kLongestSide.
      if (!best.empty() && (fits != fitted ? fitted : pixels(tried) >= pixels(size))) continue;
      size = tried;
      best = all;
    }
  }
  all = std::move(best);
  return size;
}
