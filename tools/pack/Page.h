#pragma once

#include <vector>

// A rectangle that needs a place on a page.
struct Placed {
  int w = 0, h = 0, x = 0, y = 0;
};

struct PageSize {
  int width = 0, height = 0;
};

// Puts all of them on a page that is as small as it finds, with a free pixel between any two.
PageSize FillPage(std::vector<Placed>& all);
