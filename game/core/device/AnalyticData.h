#pragma once

#include <initializer_list>
#include <memory>
#include <string_view>

#include "engine/data/Json.h"

// The parameters of an analytics event, in the order in which they are added. Copies share one set: an
// operation that is given one adds its own entries to it, and the caller may pass the same on to the next.
//
//   CurrencyManager::CostGem(price, {{"change_type", "BUY_HEART"}});
class AnalyticData {
 public:
  AnalyticData() = default;  // none
  AnalyticData(std::initializer_list<Json::Map::value_type> entries)
      : entries_(std::make_shared<Json>(Json::Map(entries))) {}

  Json& operator[](std::string_view key) {
    if (!entries_) entries_ = std::make_shared<Json>(Json::Map());
    return (*entries_)[key];
  }
  const Json* Find(std::string_view key) const { return entries_ ? entries_->Find(key) : nullptr; }
  bool IsEmpty() const { return !entries_ || entries_->Size() == 0; }
  const Json::Map& Entries() const {
    static const Json::Map none;
    return entries_ ? entries_->Members() : none;
  }

 private:
  std::shared_ptr<Json> entries_;
};
