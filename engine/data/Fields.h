#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/data/Json.h"
#include "engine/object/Ref.h"
#include "engine/object/Vec.h"

// One FIELDS line describes a record. From it come its JSON form, the attributes of screen files, copies of
// components and what tests look at; no other code names the fields again.
//
//   struct UnlockData {
//     int region = 1, restId = 1, level = 0;
//     FIELDS(UnlockData, region, restId, level)
//   };
//
// Reading fills a constructed record in place: missing keys keep their values, lists get the text's items
// after their own, maps and nested records are filled key by key, unknown keys are passed over, enums are
// numbers. In screen files an enum may be written by name if a function EnumNames(E), found beside it,
// returns the names in order.

struct FieldTable;
class Component;
class Node;

// What can be done with a value of one type without knowing it.
struct FieldType {
  void (*read)(const FieldType& type, void* place, const Json& from);
  Json (*write)(const FieldType& type, const void* place);
  void (*parse)(const FieldType& type, void* place, std::string_view text);  // from an attribute
  void (*copy)(const FieldType& type, void* to, const void* from);
  const void* kind = nullptr;  // what these need to know of a record, a list, an enum
  // For references to nodes and components: points the place at a node, or at its component of the right
  // class. False when the node has none.
  bool (*bind)(void* place, Node* target) = nullptr;
  bool isRefList = false;
  bool isOptional = false;  // a reference that need not be bound

  void Read(void* place, const Json& from) const { read(*this, place, from); }
  Json Write(const void* place) const { return write(*this, place); }
  void Parse(void* place, std::string_view text) const { parse(*this, place, text); }
  void Copy(void* to, const void* from) const { copy(*this, to, from); }
};

template <class M>
constexpr const FieldType* FieldTypeOf();

struct Field {
  const char* name;
  size_t offset;
  const FieldType* type;

  void* In(void* record) const { return static_cast<char*>(record) + offset; }
  const void* In(const void* record) const { return static_cast<const char*>(record) + offset; }
};

struct FieldTable {
  const char* record;
  const Field* fields;
  size_t count;
  const FieldTable* base;

  const Field* begin() const { return fields; }
  const Field* end() const { return fields + count; }
  const Field* Find(std::string_view name) const;
};

void ReadFields(const FieldTable& table, void* record, const Json& from);
// Told of keys that no field takes. The game passes over them; checks of the content do not.
inline void (*onUnknownKey)(const FieldTable& table, const std::string& key) = nullptr;
Json WriteFields(const FieldTable& table, const void* record);
void CopyFields(const FieldTable& table, void* to, const void* from);

namespace detail {
template <class T>
struct Of {};
template <class U>
const FieldTable* FieldsAbove(const void*, Of<U>) {
  return nullptr;
}
}  // namespace detail

template <class T>
concept Record = requires {
  T::OwnFields();
};

template <class T>
const FieldTable* FieldTableOf() {
  if constexpr (Record<T>) return &T::OwnFields();
  return nullptr;
}

template <class T>
constexpr std::string_view TypeName() {
  constexpr std::string_view text = __PRETTY_FUNCTION__;
  constexpr size_t start = text.find("T = ") + 4;
  return text.substr(start, text.find_first_of(";]", start) - start);
}
// Without the namespace.
template <class T>
constexpr std::string_view ShortTypeName() {
  constexpr std::string_view full = TypeName<T>();
  return full.substr(full.rfind(':') == full.npos ? 0 : full.rfind(':') + 1);
}

// --- reading and writing whole values

template <class T>
void ReadInto(T& value, const Json& from) {
  FieldTypeOf<T>()->Read(&value, from);
}
template <class T, class J>
requires std::is_same_v<J, Json> T FromJson(const J& from) {
  T value{};
  ReadInto(value, from);
  return value;
}
template <class T>
T FromJson(std::string_view text) {
  return FromJson<T>(Json::Parse(text));
}
template <class T>
Json ToJson(const T& value) {
  return FieldTypeOf<T>()->Write(&value);
}
// As an attribute of a screen file gives it.
template <class T>
T ParseValue(std::string_view text) {
  T value{};
  FieldTypeOf<T>()->Parse(&value, text);
  return value;
}
// Numbers of an attribute such as "120 40"; throws on anything else.
std::vector<float> ParseFloats(std::string_view text, size_t least, size_t most);
Color ParseColor(std::string_view text);  // "#ffcc00", "#ffcc0080" or a name of the palette
std::string WriteColor(Color color);
std::vector<std::string> SplitWords(std::string_view text);

#include "engine/data/FieldTypes.inc"

// --- the FIELDS line

#define FIELDS_PARENS ()
#define FIELDS_EXPAND(...) FIELDS_EXPAND3(FIELDS_EXPAND3(FIELDS_EXPAND3(FIELDS_EXPAND3(__VA_ARGS__))))
#define FIELDS_EXPAND3(...) FIELDS_EXPAND2(FIELDS_EXPAND2(FIELDS_EXPAND2(FIELDS_EXPAND2(__VA_ARGS__))))
#define FIELDS_EXPAND2(...) FIELDS_EXPAND1(FIELDS_EXPAND1(FIELDS_EXPAND1(FIELDS_EXPAND1(__VA_ARGS__))))
#define FIELDS_EXPAND1(...) FIELDS_EXPAND0(FIELDS_EXPAND0(FIELDS_EXPAND0(FIELDS_EXPAND0(__VA_ARGS__))))
#define FIELDS_EXPAND0(...) __VA_ARGS__
#define FIELDS_EACH(Type, ...) __VA_OPT__(FIELDS_EXPAND(FIELDS_NEXT(Type, __VA_ARGS__)))
#define FIELDS_NEXT(Type, field, ...)                                    \
  {#field, offsetof(Type, field), FieldTypeOf<decltype(Type::field)>()}, \
      __VA_OPT__(FIELDS_AGAIN FIELDS_PARENS(Type, __VA_ARGS__))
#define FIELDS_AGAIN() FIELDS_NEXT

// Fields of a base class that has a FIELDS line of its own are found without naming it.
#define FIELDS(Type, ...)                                                                                 \
  static const FieldTable& OwnFields() {                                                                  \
    _Pragma("GCC diagnostic push")                                                                        \
        _Pragma("GCC diagnostic ignored \"-Winvalid-offsetof\"") static const Field fields[] = {          \
            FIELDS_EACH(Type, __VA_ARGS__){nullptr, 0, nullptr}};                                         \
    static const FieldTable table{#Type, fields, sizeof(fields) / sizeof(Field) - 1,                      \
                                  FieldsAbove(static_cast<const Type*>(nullptr), ::detail::Of<Type>())};  \
    _Pragma("GCC diagnostic pop") return table;                                                           \
  }                                                                                                       \
  template <class U>                                                                                      \
  requires(!std::is_same_v<U, Type>) friend const FieldTable* FieldsAbove(const Type*, ::detail::Of<U>) { \
    return &Type::OwnFields();                                                                            \
  }
