#include <algorithm>
#include <cstring>
#include <limits>

#include "engine/data/Fields.h"
#include "engine/data/Log.h"
#include "engine/data/SkipBadItems.h"
#include "engine/object/Object.h"

Object* CounterpartOf(Object* target);  // in the copy that is being made, if it is part of it

// How the values of fields are read and written, whatever they are; see FieldTypes.inc.

namespace detail {

// --- plain types

namespace {

template <class M>
M& As(void* place) {
  return *static_cast<M*>(place);
}
template <class M>
const M& As(const void* place) {
  return *static_cast<const M*>(place);
}

template <class M>
void CopyPlain(const FieldType&, void* to, const void* from) {
  As<M>(to) = As<M>(from);
}

template <class M>
M Clamped(int64_t value) {
  if constexpr (sizeof(M) == 8) return static_cast<M>(value);
  return static_cast<M>(
      std::clamp<int64_t>(value, std::numeric_limits<M>::min(), std::numeric_limits<M>::max()));
}

template <class M>
void ReadNumber(const FieldType&, void* place, const Json& from) {
  if (from.IsNull()) return;
  if constexpr (std::is_same_v<M, bool>)
    As<M>(place) = from.AsBool();
  else if constexpr (std::is_floating_point_v<M>)
    As<M>(place) = static_cast<M>(from.AsReal());
  else
    As<M>(place) = Clamped<M>(from.AsInt());
}
template <class M>
Json WriteNumber(const FieldType&, const void* place) {
  if constexpr (std::is_same_v<M, bool> || std::is_floating_point_v<M>) return Json(As<M>(place));
  return Json(static_cast<int64_t>(As<M>(place)));
}
void ParseAsText(const FieldType& type, void* place, std::string_view text) { type.Read(place, Json(text)); }

template <class M>
constexpr FieldType kNumberType{ReadNumber<M>, WriteNumber<M>, ParseAsText, CopyPlain<M>};

void ReadText(const FieldType&, void* place, const Json& from) { As<std::string>(place) = from.AsText(); }
Json WriteText(const FieldType&, const void* place) { return Json(As<std::string>(place)); }

void ReadJson(const FieldType&, void* place, const Json& from) { As<Json>(place) = from; }
Json WriteJson(const FieldType&, const void* place) { return As<Json>(place); }

void ReadPart(const Json& from, const char* name, float& part) {
  if (const Json* given = from.Find(name)) part = static_cast<float>(given->AsReal());
}
void ReadVec2(const FieldType&, void* place, const Json& from) {
  ReadPart(from, "x", As<Vec2>(place).x);
  ReadPart(from, "y", As<Vec2>(place).y);
}
Json WriteVec2(const FieldType&, const void* place) {
  const Vec2& value = As<Vec2>(place);
  return Json(Json::Map{{"x", value.x}, {"y", value.y}});
}
void ParseVec2(const FieldType&, void* place, std::string_view text) {
  auto numbers = ParseFloats(text, 1, 2);
  As<Vec2>(place) = {numbers[0], numbers.back()};
}

void ReadVec3(const FieldType&, void* place, const Json& from) {
  ReadPart(from, "x", As<Vec3>(place).x);
  ReadPart(from, "y", As<Vec3>(place).y);
  ReadPart(from, "z", As<Vec3>(place).z);
}
Json WriteVec3(const FieldType&, const void* place) {
  const Vec3& value = As<Vec3>(place);
  return Json(Json::Map{{"x", value.x}, {"y", value.y}, {"z", value.z}});
}
void ParseVec3(const FieldType&, void* place, std::string_view text) {
  auto numbers = ParseFloats(text, 2, 3);
  As<Vec3>(place) = {numbers[0], numbers[1], numbers.size() > 2 ? numbers[2] : 0};
}

void ReadColor(const FieldType&, void* place, const Json& from) {
  As<Color>(place) = ParseColor(from.AsText());
}
Json WriteColorText(const FieldType&, const void* place) { return Json(WriteColor(As<Color>(place))); }

}  // namespace

const FieldType kBoolType = kNumberType<bool>, kIntType = kNumberType<int>,
                kUnsignedType = kNumberType<unsigned>, kInt64Type = kNumberType<int64_t>,
                kUint64Type = kNumberType<uint64_t>, kUint8Type = kNumberType<uint8_t>,
                kFloatType = kNumberType<float>, kDoubleType = kNumberType<double>,
                kTextType{ReadText, WriteText, ParseAsText, CopyPlain<std::string>},
                kJsonType{ReadJson, WriteJson, ParseAsText, CopyPlain<Json>},
                kVec2Type{ReadVec2, WriteVec2, ParseVec2, CopyPlain<Vec2>},
                kVec3Type{ReadVec3, WriteVec3, ParseVec3, CopyPlain<Vec3>},
                kColorType{ReadColor, WriteColorText, ParseAsText, CopyPlain<Color>};

// --- enums

static const EnumKind& Enum(const FieldType& type) { return *static_cast<const EnumKind*>(type.kind); }

void ReadEnum(const FieldType& type, void* place, const Json& from) {
  if (from.IsNull()) return;
  const auto& [size, isSigned, names, nameCount] = Enum(type);
  int64_t value = from.AsInt();
  if (size < 8) {
    int64_t values = int64_t{1} << size * 8, least = isSigned ? -values / 2 : 0;
    value = std::clamp(value, least, least + values - 1);
  }
  std::memcpy(place, &value, size);  // the machines that this runs on keep the low bytes first
}
Json WriteEnum(const FieldType& type, const void* place) {
  const auto& [size, isSigned, names, nameCount] = Enum(type);
  uint64_t value = 0;
  std::memcpy(&value, place, size);
  int unused = 64 - static_cast<int>(size) * 8;
  if (isSigned) return Json(static_cast<int64_t>(value << unused) >> unused);
  return Json(static_cast<int64_t>(value));
}
void ParseEnum(const FieldType& type, void* place, std::string_view text) {
  const EnumKind& kind = Enum(type);
  auto named = std::find(kind.names, kind.names + kind.nameCount, text);
  bool isNamed = named != kind.names + kind.nameCount;
  type.Read(place, isNamed ? Json(static_cast<int64_t>(named - kind.names)) : Json(text));
}
void CopyEnum(const FieldType& type, void* to, const void* from) { std::memcpy(to, from, Enum(type).size); }

// --- records

static const RecordKind& Record(const FieldType& type) { return *static_cast<const RecordKind*>(type.kind); }

void ReadRecord(const FieldType& type, void* place, const Json& from) {
  ReadFields(Record(type).fields(), place, from);
}
Json WriteRecord(const FieldType& type, const void* place) {
  return WriteFields(Record(type).fields(), place);
}
void ParseRecord(const FieldType& type, void* place, std::string_view text) {
  if (Record(type).fromText) return Record(type).fromText(place, text);
  type.Read(place, Json::Parse(text));
}
void CopyRecord(const FieldType& type, void* to, const void* from) {
  CopyFields(Record(type).fields(), to, from);
}

// --- lists

static const ListKind& List(const FieldType& type) { return *static_cast<const ListKind*>(type.kind); }

// Makes room for more items and fills them; leaves none behind that could not be filled.
template <class Fill>
static void Append(const ListKind& kind, void* list, size_t count, const Fill& fill) {
  size_t before = kind.items(list).second, done = before;
  kind.resize(list, before + count);
  try {
    for (char* item = kind.items(list).first + before * kind.itemSize; done < before + count;
         ++done, item += kind.itemSize)
      fill(item, done - before);
  } catch (...) {
    kind.resize(list, done);
    throw;
  }
}

// An item that can't be read is left out if that is allowed (see SkipBadItems); else this throws.
template <class Read>
static void ReadItem(const Read& read) {
  if (!SkipBadItems::IsOn()) return read();
  try {
    read();
  } catch (const std::exception& error) {
    Log::Error(std::string("left out : ") + error.what());
  }
}

void ReadList(const FieldType& type, void* place, const Json& from) {
  const ListKind& kind = List(type);
  if (from.IsNull()) return kind.resize(place, 0);
  const Json::List& given = from.Items();
  if (!SkipBadItems::IsOn())
    return Append(kind, place, given.size(), [&](void* item, size_t i) { kind.item->Read(item, given[i]); });
  for (const Json& one : given)
    ReadItem([&] { Append(kind, place, 1, [&](void* item, size_t) { kind.item->Read(item, one); }); });
}
Json WriteList(const FieldType& type, const void* place) {
  const ListKind& kind = List(type);
  auto [first, count] = kind.items(place);
  Json::List written;
  written.reserve(count);
  for (size_t i = 0; i < count; ++i) written.push_back(kind.item->Write(first + i * kind.itemSize));
  return Json(std::move(written));
}
void ParseList(const FieldType& type, void* place, std::string_view text) {
  const ListKind& kind = List(type);
  std::vector<std::string> words = SplitWords(text);
  kind.resize(place, 0);
  Append(kind, place, words.size(), [&](void* item, size_t i) { kind.item->Parse(item, words[i]); });
}
void CopyList(const FieldType& type, void* to, const void* from) {
  const ListKind& kind = List(type);
  const char* source = kind.items(from).first;
  kind.resize(to, 0);
  Append(kind, to, kind.items(from).second,
         [&](void* item, size_t i) { kind.item->Copy(item, source + i * kind.itemSize); });
}

// --- maps

static const MapKind& Map(const FieldType& type) { return *static_cast<const MapKind*>(type.kind); }

template <class Visit>
static void Each(const MapKind& kind, const void* map, const Visit& visit) {
  kind.each(map, const_cast<Visit*>(&visit), [](void* context, const void* key, const void* value) {
    (*static_cast<const Visit*>(context))(key, value);
  });
}

void ReadMap(const FieldType& type, void* place, const Json& from) {
  const MapKind& kind = Map(type);
  if (from.IsNull()) return kind.clear(place);
  for (const auto& [key, value] : from.Members())
    ReadItem([&] { kind.value->Read(kind.place(place, key), value); });
}
Json WriteMap(const FieldType& type, const void* place) {
  const MapKind& kind = Map(type);
  Json::Map members;
  Each(kind, place, [&](const void* key, const void* value) {
    members.emplace_back(kind.key->Write(key).AsText(), kind.value->Write(value));
  });
  return Json(std::move(members));
}
void ParseMap(const FieldType& type, void* place, std::string_view text) {
  type.Read(place, Json::Parse(text));
}
void CopyMap(const FieldType& type, void* to, const void* from) {
  const MapKind& kind = Map(type);
  kind.clear(to);
  Each(kind, from, [&](const void* key, const void* value) {
    kind.value->Copy(kind.place(to, kind.key->Write(key).AsText()), value);
  });
}

// --- optional values and shared pointers

static const BoxKind& Box(const FieldType& type) { return *static_cast<const BoxKind*>(type.kind); }

void ReadBox(const FieldType& type, void* place, const Json& from) {
  if (from.IsNull()) return Box(type).clear(place);
  Box(type).content->Read(Box(type).fill(place), from);
}
Json WriteBox(const FieldType& type, const void* place) {
  const void* content = Box(type).find(place);
  return content ? Box(type).content->Write(content) : Json();
}
void ParseBox(const FieldType& type, void* place, std::string_view text) {
  Box(type).clear(place);
  Box(type).content->Parse(Box(type).fill(place), text);
}
void CopyBox(const FieldType& type, void* to, const void* from) {
  Box(type).clear(to);
  if (const void* content = Box(type).find(from)) Box(type).content->Copy(Box(type).fill(to), content);
}

// --- references

void ReadNothing(const FieldType&, void*, const Json&) {}
Json WriteNothing(const FieldType&, const void*) { return Json(); }
void ParseNothing(const FieldType&, void*, std::string_view) {}
// Every Ref holds an identity and nothing else, whatever its class.
void CopyRef(const FieldType&, void* to, const void* from) {
  static_assert(sizeof(Ref<Object>) == sizeof(ObjectId));
  As<ObjectId>(to) = IdOf(CounterpartOf(As<ObjectId>(from).Get()));
}

}  // namespace detail
