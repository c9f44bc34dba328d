#include "engine/data/Json.h"

#include <fmt/format.h>
#include <utf8proc.h>

#include <algorithm>
#include <charconv>
#include <climits>
#include <cmath>
#include <nlohmann/json.hpp>
#include <numeric>

#include "engine/data/Reals.h"

namespace {

// Of several values of one key the last counts, in the place of the first.
void SettleRepeatedKeys(Json::Map& members) {
  auto isRepeated = [&](size_t i) {
    return std::any_of(members.begin(), members.begin() + static_cast<long>(i),
                       [&](const auto& earlier) { return earlier.first == members[i].first; });
  };
  if (members.size() <= 32) {  // nearly all are so small, and have none
    size_t i = 0;
    while (i < members.size() && !isRepeated(i)) ++i;
    if (i == members.size()) return;
  }
  std::vector<size_t> order(members.size());
  std::iota(order.begin(), order.end(), 0);
  std::stable_sort(order.begin(), order.end(),
                   [&](size_t a, size_t b) { return members[a].first < members[b].first; });
  std::vector<bool> isOver(members.size());
  for (size_t i = 0, first = 0; i < order.size(); ++i) {
    if (members[order[i]].first != members[order[first]].first) first = i;
    if (i == first) continue;
    members[order[first]].second = std::move(members[order[i]].second);
    isOver[order[i]] = true;
  }
  size_t at = 0;
  std::erase_if(members, [&](const auto&) { return isOver[at++]; });
}

// Builds our values while the library reads the text.
class Builder : public nlohmann::json_sax<nlohmann::json> {
 public:
  explicit Builder(Json& root) : root_(root) {}
  bool null() override { return Put(Json()); }
  bool boolean(bool value) override { return Put(Json(value)); }
  bool number_integer(number_integer_t value) override { return Put(Json(static_cast<int64_t>(value))); }
  bool number_unsigned(number_unsigned_t value) override {
    return value > INT64_MAX ? Put(Json(static_cast<double>(value))) : Put(Json(static_cast<int64_t>(value)));
  }
  bool number_float(number_float_t value, const string_t&) override { return Put(Json(value)); }
  bool string(string_t& text) override { return Put(Json(std::move(text))); }
  bool binary(binary_t& bytes) override { return Put(Json(std::string(bytes.begin(), bytes.end()))); }
  bool start_object(std::size_t) override { return Open(Json::MakeMap()); }
  bool start_array(std::size_t) override { return Open(Json::MakeList()); }
  bool key(string_t& key) override {
    key_ = std::move(key);
    return true;
  }
  bool end_object() override {
    SettleRepeatedKeys(open_.back()->Members());
    return Close();
  }
  bool end_array() override { return Close(); }
  bool parse_error(std::size_t, const std::string&, const nlohmann::detail::exception& error) override {
    throw JsonError(error.what());
  }

 private:
  Json* Place(Json value) {
    if (open_.empty()) {
      root_ = std::move(value);
      return &root_;
    }
    Json& parent = *open_.back();
    if (parent.IsList()) {
      parent.Items().push_back(std::move(value));
      return &parent.Items().back();
    }
    return &parent.Members().emplace_back(std::move(key_), std::move(value)).second;
  }
  bool Put(Json value) {
    Place(std::move(value));
    return true;
  }
  bool Open(Json value) {
    if (open_.size() >= 256) throw JsonError("nested too deeply");
    open_.push_back(Place(std::move(value)));
    return true;
  }
  bool Close() {
    open_.pop_back();
    return true;
  }

  Json& root_;
  std::vector<Json*> open_;
  std::string key_;
};

// The length of the well-formed character at a place, or 0.
size_t CharacterLength(const std::string& text, size_t at) {
  utf8proc_int32_t code;
  auto length = utf8proc_iterate(reinterpret_cast<const utf8proc_uint8_t*>(text.data()) + at,
                                 static_cast<utf8proc_ssize_t>(text.size() - at), &code);
  return length > 0 ? static_cast<size_t>(length) : 0;
}

// A text cut in the middle of a character must not make the whole document unreadable: broken bytes become
// U+FFFD.
void WriteText(const std::string& text, std::string& out) {
  out += '"';
  for (size_t at = 0; at < text.size(); ++at) {
    char c = text[at];
    if (static_cast<unsigned char>(c) >= 0x80) {
      size_t length = CharacterLength(text, at);
      out += length ? std::string_view(text).substr(at, length) : "\xEF\xBF\xBD";
      at += length ? length - 1 : 0;
      continue;
    }
    switch (c) {
      case '"':
        out += "\\\"";
        break;
      case '\\':
        out += "\\\\";
        break;
      case '\n':
        out += "\\n";
        break;
      case '\r':
        out += "\\r";
        break;
      case '\t':
        out += "\\t";
        break;
      case '\b':
        out += "\\b";
        break;
      case '\f':
        out += "\\f";
        break;
      default:
        if (static_cast<unsigned char>(c) < 0x20)
          fmt::format_to(std::back_inserter(out), "\\u{:04x}", static_cast<int>(c));
        else
          out += c;
    }
  }
  out += '"';
}

// Whole reals keep a ".0", so that they are read back as reals.
template <class Real>
void WriteReal(Real value, std::string& out) {
  if (!std::isfinite(value)) {
    out += "null";
    return;
  }
  size_t start = out.size();
  fmt::format_to(std::back_inserter(out), "{}", value);
  if (out.find_first_of(".e", start) == std::string::npos) out += ".0";
}

double ParseReal(const std::string& text) {
  double value = 0;
  if (!ReadReal(text, value) || !std::isfinite(value)) throw JsonError("not a number: " + text);
  return value;
}

nlohmann::ordered_json ToLibrary(const Json& value) {
  if (value.IsBool()) return value.AsBool();
  if (value.IsInt()) return value.AsInt();
  if (value.IsReal()) return value.AsReal();
  if (value.IsText()) return value.Text();
  if (value.IsList()) {
    auto list = nlohmann::ordered_json::array();
    for (const Json& item : value.Items()) list.push_back(ToLibrary(item));
    return list;
  }
  if (value.IsMap()) {
    // Added at the end one by one; looking for each key first would make large objects slow.
    nlohmann::ordered_json::object_t map;
    for (const auto& [key, item] : value.Members()) map.emplace_back(key, ToLibrary(item));
    return nlohmann::ordered_json(std::move(map));
  }
  return nullptr;
}

int64_t RoundToEven(double value) {
  if (!(std::abs(value) < 9.2e18)) throw JsonError("number out of range");
  return static_cast<int64_t>(std::nearbyint(value));
}

}  // namespace

Json Json::Parse(std::string_view text) {
  Json root;
  Builder builder(root);
  nlohmann::json::sax_parse(text.begin(), text.end(), &builder);
  return root;
}

Json Json::ParseMsgPack(std::string_view bytes) {
  Json root;
  Builder builder(root);
  nlohmann::json::sax_parse(bytes.begin(), bytes.end(), &builder, nlohmann::json::input_format_t::msgpack);
  return root;
}

std::string Json::WriteMsgPack() const {
  std::vector<uint8_t> bytes = nlohmann::ordered_json::to_msgpack(ToLibrary(*this));
  return {bytes.begin(), bytes.end()};
}

std::string Json::Write() const {
  std::string out;
  WriteTo(out);
  return out;
}

void Json::WriteTo(std::string& out) const {
  switch (value_.index()) {
    case 0:
      out += "null";
      break;
    case 1:
      out += std::get<bool>(value_) ? "true" : "false";
      break;
    case 2:
      fmt::format_to(std::back_inserter(out), "{}", std::get<int64_t>(value_));
      break;
    case 3:
      WriteReal(std::get<double>(value_), out);
      break;
    case 4:
      WriteReal(std::get<float>(value_), out);
      break;
    case 5:
      WriteText(std::get<std::string>(value_), out);
      break;
    case 6: {
      out += '[';
      bool first = true;
      for (const Json& item : Items()) {
        if (!std::exchange(first, false)) out += ',';
        item.WriteTo(out);
      }
      out += ']';
      break;
    }
    case 7: {
      out += '{';
      bool first = true;
      for (const auto& [key, value] : Members()) {
        if (!std::exchange(first, false)) out += ',';
        WriteText(key, out);
        out += ':';
        value.WriteTo(out);
      }
      out += '}';
      break;
    }
  }
}

bool Json::AsBool() const {
  if (IsBool()) return std::get<bool>(value_);
  if (IsText()) {
    if (Text() == "true" || Text() == "True") return true;
    if (Text() == "false" || Text() == "False") return false;
  }
  return AsInt() != 0;
}

int64_t Json::AsInt() const {
  if (IsInt()) return std::get<int64_t>(value_);
  if (IsBool()) return std::get<bool>(value_);
  if (IsText()) {
    int64_t whole = 0;
    const std::string& text = Text();
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), whole);
    if (error == std::errc() && end == text.data() + text.size()) return whole;
  }
  return RoundToEven(AsReal());
}

double Json::AsReal() const {
  if (std::holds_alternative<double>(value_)) return std::get<double>(value_);
  if (std::holds_alternative<float>(value_)) return std::get<float>(value_);
  if (IsInt()) return static_cast<double>(std::get<int64_t>(value_));
  if (IsBool()) return std::get<bool>(value_);
  if (IsText()) return ParseReal(Text());
  throw JsonError("not a number");
}

std::string Json::AsText() const {
  if (IsText()) return Text();
  return IsNull() ? std::string() : Write();
}

const Json::List& Json::Items() const {
  if (!IsList()) throw JsonError("not a list");
  return std::get<List>(value_);
}
Json::List& Json::Items() {
  if (IsNull()) value_ = List();
  if (!IsList()) throw JsonError("not a list");
  return std::get<List>(value_);
}
const Json::Map& Json::Members() const {
  if (!IsMap()) throw JsonError("not an object");
  return std::get<Map>(value_);
}
Json::Map& Json::Members() {
  if (IsNull()) value_ = Map();
  if (!IsMap()) throw JsonError("not an object");
  return std::get<Map>(value_);
}

size_t Json::Size() const { return IsList() ? Items().size() : IsMap() ? Members().size() : 0; }

const Json* Json::Find(std::string_view key) const {
  if (!IsMap()) return nullptr;
  for (const auto& [name, value] : Members())
    if (name == key) return &value;
  return nullptr;
}
Json* Json::Find(std::string_view key) { return const_cast<Json*>(std::as_const(*this).Find(key)); }

Json& Json::operator[](std::string_view key) {
  if (Json* found = Find(key)) return *found;
  return Members().emplace_back(std::string(key), Json()).second;
}

bool Json::Erase(std::string_view key) {
  return IsMap() && std::erase_if(Members(), [&](const auto& member) { return member.first == key; }) > 0;
}

void Json::Add(Json item) { Items().push_back(std::move(item)); }

int ClampToInt(int64_t value) { return static_cast<int>(std::clamp<int64_t>(value, INT_MIN, INT_MAX)); }
