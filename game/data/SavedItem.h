#pragma once

#include <memory>

#include "game/data/DataItemBase.h"

// A part of the saved game that stands by itself: it belongs to it as soon as somebody uses it, and nobody
// else need know.
//
//   struct DataPicnic : SavedItem<DataPicnic> {
//     static constexpr const char* KEY = "picnic";
//     SAVED_INT(Baskets, "baskets", 0)
//   };
//   DataPicnic::Get().SetBaskets(3);
//
// With records by number it is a SavedItem<DataPicnic, RecordItem<Basket>>.
class SavedItems {
 public:
  using Make = std::unique_ptr<DataItemBase> (*)();
  static size_t Add(Make make);
  static std::vector<std::unique_ptr<DataItemBase>> MakeAll();
  static DataItemBase& At(size_t number);  // of the saved game that is played
};

template <class Item, class Base = DataItemBase>
class SavedItem : public Base {
 public:
  SavedItem() : Base(Item::KEY) {}
  static Item& Get() { return static_cast<Item&>(SavedItems::At(number)); }

 private:
  static inline const size_t number =
      SavedItems::Add([]() -> std::unique_ptr<DataItemBase> { return std::make_unique<Item>(); });
};
