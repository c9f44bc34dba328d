#include "engine/effects/PuppetData.h"

#include <fmt/format.h>

#include <algorithm>
#include <pugixml.hpp>
#include <stdexcept>

#include "engine/data/Fields.h"
#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/data/Names.h"

namespace {

std::string folder;
std::map<std::string, std::shared_ptr<const PuppetData>> known;

using Values = std::map<std::string, std::string>;

// Reads one file after the files that it is based on.
class Reader {
 public:
  std::shared_ptr<PuppetData> data = std::make_shared<PuppetData>();

  void Read(const std::string& text, const std::string& file, Values given, int depth) {
    file_ = &file;
    text_ = &text;
    pugi::xml_document document;
    if (auto read = document.load_string(text.c_str()); !read) Fail(read.offset, read.description());
    pugi::xml_node root = document.document_element();
    for (pugi::xml_attribute attribute : root.attributes())
      given.emplace(attribute.name(), attribute.value());
    if (pugi::xml_attribute base = root.attribute("base")) {
      std::string baseFile = folder + "/" + base.value() + ".xml";
      auto baseText = Files::Read(baseFile);
      if (!baseText) Fail(root.offset_debug(), fmt::format("no such puppet: {}", base.value()));
      if (depth > 8) Fail(root.offset_debug(), "puppets based on each other in a circle");
      Values handed = given;
      handed.erase("base");
      Read(*baseText, baseFile, std::move(handed), depth + 1);
      file_ = &file;
      text_ = &text;
    }
    values_ = std::move(given);
    for (pugi::xml_node element : root.children()) {
      if (std::string_view(element.name()) == "bone") ReadBone(element, -1);
      if (std::string_view(element.name()) == "animation") ReadAnimation(element);
    }
  }

 private:
  [[noreturn]] void Fail(ptrdiff_t offset, const std::string& what) const {
    auto line = 1 + std::count(text_->begin(),
                               text_->begin() +
                                   std::clamp<ptrdiff_t>(offset, 0, static_cast<ptrdiff_t>(text_->size())),
                               '\n');
    throw std::runtime_error(fmt::format("{}:{}: {}", *file_, line, what));
  }

  std::string Value(pugi::xml_node element, const char* name, const char* otherwise = "") const {
    return FillNames(element.attribute(name).as_string(otherwise), [&](const std::string& wanted, size_t) {
      auto found = values_.find(wanted);
      if (found == values_.end()) Fail(element.offset_debug(), "no value for $" + wanted);
      return found->second;
    });
  }

  template <class T>
  T Parsed(pugi::xml_node element, const char* name, const char* otherwise) const {
    try {
      return ParseValue<T>(Value(element, name, otherwise));
    } catch (const JsonError& error) {
      Fail(element.offset_debug(), fmt::format("{}: {}", name, error.what()));
    }
  }

  void ReadBone(pugi::xml_node element, int parent, int depth = 0) {
    if (depth > 50 || data->bones.size() > 500) Fail(element.offset_debug(), "too many bones");
    std::string name = Value(element, "name");
    int index = data->FindBone(name);
    if (index < 0) {
      index = static_cast<int>(data->bones.size());
      data->bones.push_back({name, parent, Parsed<Vec2>(element, "at", "0 0"),
                             Parsed<Vec2>(element, "scale", "1"), Parsed<float>(element, "turn", "0")});
    }
    for (pugi::xml_node child : element.children()) {
      std::string_view tag = child.name();
      if (tag == "bone") ReadBone(child, index, depth + 1);
      if (tag != "sprite") continue;
      std::string sprite = Value(child, "name");
      if (sprite.empty() || sprite.back() == '/') continue;  // a variation without this part
      data->pieces.push_back({static_cast<size_t>(index),
                              {sprite, Parsed<Vec2>(child, "at", "0 0"), Parsed<Vec2>(child, "scale", "1"),
                               Parsed<float>(child, "turn", "0"), Parsed<int>(child, "order", "0"),
                               Parsed<Color>(child, "color", "white")}});
    }
  }

  void ReadAnimation(pugi::xml_node element) {
    PuppetData::Animation animation;
    animation.length = Parsed<float>(element, "length", "1");
    for (pugi::xml_node child : element.children()) {
      if (child.type() != pugi::node_element) continue;
      static constexpr const char* kKinds[] = {"move", "turn", "scale", "fade", "swap"};
      auto kind = std::find(std::begin(kKinds), std::end(kKinds), std::string_view(child.name()));
      if (kind == std::end(kKinds))
        Fail(child.offset_debug(), fmt::format("no such movement: {}", child.name()));
      PuppetData::Track track{data->FindBone(Value(child, "bone")),
                              static_cast<PuppetData::Kind>(kind - std::begin(kKinds)),
                              Value(child, "ease") == "linear",
                              {}};
      if (track.bone < 0) Fail(child.offset_debug(), "no such bone: " + Value(child, "bone"));
      std::string keys = Value(child, "keys");
      for (size_t at = 0; (at = keys.find_first_not_of(" \n\t", at)) != keys.npos;) {
        size_t end = std::min(keys.find_first_of(" \n\t", at), keys.size()), colon = keys.find(':', at);
        if (colon >= end) Fail(child.offset_debug(), "a key is time:value");
        PuppetData::Key key{ParseValue<float>(keys.substr(at, colon - at)), {}, ""};
        std::string value = keys.substr(colon + 1, end - colon - 1);
        if (track.kind == PuppetData::Kind::Swap)
          key.sprite = value;
        else
          key.value = ParseValue<Vec2>(value);
        track.keys.push_back(std::move(key));
        at = end;
      }
      if (track.keys.empty()) Fail(child.offset_debug(), "a movement needs keys");
      animation.tracks.push_back(std::move(track));
    }
    data->animations[Value(element, "name")] = std::move(animation);
  }

  const std::string *file_ = nullptr, *text_ = nullptr;
  Values values_;
};

}  // namespace

int PuppetData::FindBone(std::string_view name) const {
  for (size_t i = 0; i < bones.size(); ++i)
    if (bones[i].name == name) return static_cast<int>(i);
  return -1;
}

void PuppetData::SetFolder(const std::string& path) {
  folder = path;
  known.clear();
}

std::shared_ptr<const PuppetData> PuppetData::Read(const std::string& text, const std::string& file) {
  Reader reader;
  reader.Read(text, file, {}, 0);
  std::ranges::stable_sort(reader.data->pieces, {},
                           [](const Piece& piece) { return std::pair(piece.part.order, piece.bone); });
  return reader.data;
}

std::shared_ptr<const PuppetData> PuppetData::Find(const std::string& name) {
  auto [place, isNew] = known.try_emplace(name);
  if (!isNew) return place->second;
  std::string file = folder + "/" + name + ".xml";
  try {
    if (auto text = Files::Read(file))
      place->second = Read(*text, file);
    else
      Log::Error("no such puppet: " + name);
  } catch (const std::exception& error) {
    Log::Error(error.what());
  }
  return place->second;
}
