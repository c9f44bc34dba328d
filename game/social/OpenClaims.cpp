/*
 * Keeps a list of open numbers as JSON under one saved key, which is read anew for each call and
 * written back after each change, so objects with the same key agree.
 */
#include "game/social/OpenClaims.h"

#include <algorithm>

#include "engine/data/Fields.h"
#include "engine/data/Log.h"
#include "game/data/DataUtils.h"

std::vector<int> OpenClaims::All() const {
  std::string saved = DataUtils::GetString(savedKey_);
  if (saved.empty()) return {};
  try {
    return FromJson<std::vector<int>>(saved);
  } catch (const std::exception& error) {
    Log::Error(std::string(savedKey_) + " : " + error.what());
    // Unreadable text counts as no claims, and the next Add writes over it.
    return {};
  }
}

void OpenClaims::Save(const std::vector<int>& ids) const {
  if (ids.empty()) return DataUtils::DeleteKey(savedKey_);
  DataUtils::SetString(savedKey_, ToJson(ids).Write());
}

bool OpenClaims::Add(int id) const {
  constexpr size_t kMost = 100;  // those that nothing has ever settled go
  std::vector<int> ids = All();
  if (std::ranges::count(ids, id) > 0) return false;
  ids.push_back(id);
  // New numbers go to the back, so the 101st pushes out the oldest.
  if (ids.size() > kMost) ids.erase(ids.begin());
  Save(ids);
  return true;
}

bool OpenClaims::Settle(int id) const {
  std::vector<int> ids = All();
  if (std::erase(ids, id) == 0) return false;
  Save(ids);
  return true;
}
