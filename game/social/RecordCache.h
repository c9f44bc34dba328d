#pragma once

#include <algorithm>
#include <map>
#include <vector>

// Records that the server knows by number, fetched in one request at a time; whoever asks meanwhile waits for
// the next one.
template <class T>
class RecordCache {
 public:
  using Records = std::map<int, T>;
  // Sends a request for some ids, and ends in Answer or Fail.
  using Send = void (*)(const std::vector<int>& ids);

  // `tell` says that a request has ended, well or not.
  RecordCache(Send send, void (*tell)()) : send_(send), tell_(tell) {}

  void Fetch(const std::vector<int>& ids) {
    if (isFetching_) {
      waiting_.insert(waiting_.end(), ids.begin(), ids.end());
      return;
    }
    if (ids.empty()) return;
    std::vector<int> wanted;
    for (int id : ids)
      if (!records.count(id) && std::ranges::find(wanted, id) == wanted.end()) wanted.push_back(id);
    isFetching_ = !wanted.empty();
    isFetching_ ? send_(wanted) : waiting_.clear();
  }

  void Answer(const Records& found) {
    isFetching_ = false;
    if (found.empty()) return tell_();
    for (const auto& [id, record] : found) records[id] = record;
    GoOn();
  }

  void Fail() {
    isFetching_ = false;
    GoOn();
  }

  // Those that are known keep what they have.
  void Add(int id, const T& record) { records.emplace(id, record); }
  const T* Find(int id) const {
    auto found = records.find(id);
    return found == records.end() ? nullptr : &found->second;
  }

  Records records;

 private:
  void GoOn() {
    // Emptied first: the request may end within its call.
    std::vector<int> next = std::move(waiting_);
    waiting_.clear();
    Fetch(next);
    tell_();
  }

  Send send_;
  void (*tell_)();
  std::vector<int> waiting_;
  bool isFetching_ = false;
};
