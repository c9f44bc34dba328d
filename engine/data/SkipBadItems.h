#pragma once

// While one of these lives, a list or map keeps its other items when one cannot be read. For what others have
// written: one player's record must not take everybody's list away.
class SkipBadItems {
 public:
  SkipBadItems() { ++depth; }
  ~SkipBadItems() { --depth; }
  SkipBadItems(const SkipBadItems&) = delete;
  SkipBadItems& operator=(const SkipBadItems&) = delete;
  static bool IsOn() { return depth > 0; }

 private:
  static inline int depth = 0;
};
