#pragma once

#include <vector>

// What was asked of the server and is not known to have come: the answer may be lost, or the game may end
// before it. The numbers are saved with the frame, so a later look at the server's state can settle them,
// once.
class OpenClaims {
 public:
  explicit constexpr OpenClaims(const char* savedKey) : savedKey_(savedKey) {}

  bool Add(int id) const;     // false if it was open already
  bool Settle(int id) const;  // false if it was not open: whoever gets true pays, in the same frame
  std::vector<int> All() const;

 private:
  void Save(const std::vector<int>& ids) const;
  const char* savedKey_;
};
