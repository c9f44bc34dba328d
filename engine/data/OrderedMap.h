#pragma once

#include <cstddef>
#include <map>
#include <utility>
#include <vector>

// A map that keeps the order in which its keys were added; replacing a value keeps its place. Searches one by
// one, and is meant for the few dozen entries that a player or a table has.
template <class K, class V>
class OrderedMap {
 public:
  using Entry = std::pair<K, V>;
  using key_type = K;
  using mapped_type = V;

  V& operator[](const K& key) {
    if (V* found = Find(key)) return *found;
    return entries_.emplace_back(key, V()).second;
  }
  V* Find(const K& key) {
    for (Entry& entry : entries_)
      if (entry.first == key) return &entry.second;
    return nullptr;
  }
  const V* Find(const K& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
  bool Has(const K& key) const { return Find(key) != nullptr; }
  bool Remove(const K& key) {
    return std::erase_if(entries_, [&](const Entry& entry) { return entry.first == key; }) > 0;
  }
  void Clear() { entries_.clear(); }
  int Count() const { return static_cast<int>(entries_.size()); }
  bool IsEmpty() const { return entries_.empty(); }

  auto begin() { return entries_.begin(); }
  auto end() { return entries_.end(); }
  auto begin() const { return entries_.begin(); }
  auto end() const { return entries_.end(); }
  bool operator==(const OrderedMap&) const = default;

 private:
  std::vector<Entry> entries_;
};
