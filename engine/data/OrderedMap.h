#pragma once

#include <cstddef>
#include <map>
#include <utility>
#include <vector>

// A map that keeps the order in which its keys were added; replacing a value keeps its place.
template <class K, class V>
class OrderedMap {
 public:
  using Entry = std::pair<K, V>;
  using key_type = K;
  using mapped_type = V;

  V& operator[](const K& key) {
    if (V* found = Find(key)) return *found;
    if (!places_.empty()) places_.emplace(key, entries_.size());
    return entries_.emplace_back(key, V()).second;
  }
  V* Find(const K& key) {
    if (entries_.size() > kFew) {
      if (places_.empty())
        for (const Entry& entry : entries_) places_.emplace(entry.first, places_.size());
      auto found = places_.find(key);
      return found == places_.end() ? nullptr : &entries_[found->second].second;
    }
    for (Entry& entry : entries_)
      if (entry.first == key) return &entry.second;
    return nullptr;
  }
  const V* Find(const K& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
  bool Has(const K& key) const { return Find(key) != nullptr; }
  bool Remove(const K& key) {
    places_.clear();
    return std::erase_if(entries_, [&](const Entry& entry) { return entry.first == key; }) > 0;
  }
  void Clear() {
    places_.clear();
    entries_.clear();
  }
  int Count() const { return static_cast<int>(entries_.size()); }
  bool IsEmpty() const { return entries_.empty(); }

  auto begin() { return entries_.begin(); }
  auto end() { return entries_.end(); }
  auto begin() const { return entries_.begin(); }
  auto end() const { return entries_.end(); }
  bool operator==(const OrderedMap& other) const { return entries_ == other.entries_; }

 private:
  static constexpr size_t kFew = 64;  // so many entries are searched one by one: an index is no faster
  std::vector<Entry> entries_;
  mutable std::map<K, size_t> places_;  // the index of larger maps; made at the first search
};
