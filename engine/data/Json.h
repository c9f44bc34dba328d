#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

// Thrown for text that is no JSON; says where.
struct JsonError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// A JSON value of any kind. Objects keep the order in which their keys were added; replacing a value keeps
// its place.
class Json {
 public:
  using List = std::vector<Json>;
  using Map = std::vector<std::pair<std::string, Json>>;

  Json() = default;
  Json(std::nullptr_t) {}
  Json(bool value) : value_(value) {}
  Json(int value) : value_(static_cast<int64_t>(value)) {}
  Json(int64_t value) : value_(value) {}
  Json(float value) : value_(value) {}
  Json(double value) : value_(value) {}
  Json(const char* text) : value_(std::string(text)) {}
  Json(std::string text) : value_(std::move(text)) {}
  Json(std::string_view text) : value_(std::string(text)) {}
  Json(List list) : value_(std::move(list)) {}
  Json(Map map) : value_(std::move(map)) {}
  static Json MakeMap() { return Json(Map()); }
  static Json MakeList() { return Json(List()); }

  static Json Parse(std::string_view text);
  std::string Write() const;  // compact
  void WriteTo(std::string& out) const;
  // The same values as bytes, as the realtime socket sends them.
  static Json ParseMsgPack(std::string_view bytes);
  std::string WriteMsgPack() const;

  bool IsNull() const { return value_.index() == 0; }
  bool IsBool() const { return std::holds_alternative<bool>(value_); }
  bool IsInt() const { return std::holds_alternative<int64_t>(value_); }
  bool IsReal() const {
    return std::holds_alternative<double>(value_) || std::holds_alternative<float>(value_);
  }
  bool IsText() const { return std::holds_alternative<std::string>(value_); }
  bool IsList() const { return std::holds_alternative<List>(value_); }
  bool IsMap() const { return std::holds_alternative<Map>(value_); }

  // Conversions: numbers from numeric texts too, reals rounded half to even. What cannot be converted throws.
  bool AsBool() const;
  int64_t AsInt() const;
  double AsReal() const;
  std::string AsText() const;  // numbers and truth values as they are written

  const std::string& Text() const { return std::get<std::string>(value_); }
  const List& Items() const;
  List& Items();
  const Map& Members() const;
  Map& Members();

  size_t Size() const;
  const Json* Find(std::string_view key) const;  // none for an absent key or another kind of value
  Json* Find(std::string_view key);
  Json& operator[](std::string_view key);  // made if absent; a null becomes an object
  bool Erase(std::string_view key);
  void Add(Json item);

  bool operator==(const Json&) const = default;

 private:
  // A float stays one, so that it is written with no more digits than it has.
  std::variant<std::monostate, bool, int64_t, double, float, std::string, List, Map> value_;
};

int ClampToInt(int64_t value);
