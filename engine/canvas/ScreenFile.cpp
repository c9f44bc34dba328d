/*
 * Builds trees of nodes from XML files and keeps them as templates to be copied. Create asks Find,
 * which returns a kept tree or has Read make one; the styles are loaded first if there are none. A
 * Builder then makes the nodes from the top down, laying each element's attributes over those of
 * its styles. References between nodes are only noted on the way and bound by name once the whole
 * tree stands. The loaded styles and templates are shared by all calls until Forget, which also
 * ends the life of the pointers that Find has returned.
 */
#include "engine/canvas/ScreenFile.h"

#include <fmt/format.h>

#include <algorithm>
#include <filesystem>
#include <map>
#include <memory>
#include <pugixml.hpp>

#include "engine/data/DamagedFile.h"
#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/data/Names.h"
#include "engine/object/World.h"

namespace {

// The text is kept next to the parsed document because the parser reports places as offsets into
// it, which LineAt turns into line numbers.
struct Source {
  std::string file, text;
  pugi::xml_document document;

  int LineAt(ptrdiff_t offset) const {
    return 1 +
           static_cast<int>(std::count(
               text.begin(),
               text.begin() + std::clamp<ptrdiff_t>(offset, 0, static_cast<ptrdiff_t>(text.size())), '\n'));
  }
  [[noreturn]] void Fail(pugi::xml_node element, const std::string& what) const {
    throw ScreenError(file, LineAt(element.offset_debug()), what);
  }
};

std::string folder;
std::map<std::string, std::unique_ptr<Source>> styleFiles;
// Only points into a document that styleFiles owns, so it must not outlive that entry.
struct Definition {
  const Source* source;
  pugi::xml_node element;
};
std::map<std::string, Definition> definitions;  // "Popup", or "Button.green"
std::map<std::string, std::unique_ptr<Node>> templates;

// The result lives on the heap, so its address stays the same while definitions, layers and
// pending references point to it.
std::unique_ptr<Source> Parse(const std::string& file, std::string text) {
  auto source = std::make_unique<Source>();
  source->file = file;
  source->text = std::move(text);
  auto result = source->document.load_string(source->text.c_str());
  if (!result) throw ScreenError(file, source->LineAt(result.offset), result.description());
  return source;
}

void ReadStyles() {
  std::error_code error;
  std::vector<std::string> files;
  // A missing folder sets the error code instead of throwing, and the loop then finds nothing: a
  // game without styles is allowed.
  for (const auto& entry : std::filesystem::directory_iterator(folder + "/styles", error))
    if (entry.path().extension() == ".xml") files.push_back(entry.path().string());
  // The order of a directory is not specified; sorted, a style defined twice is reported the same
  // way everywhere.
  std::sort(files.begin(), files.end());
  for (const std::string& file : files) {
    // A file that can't be read counts as empty text, which the parser refuses, so it fails under
    // its own name instead of being passed over.
    const Source* source = (styleFiles[file] = Parse(file, Files::Read(file).value_or(""))).get();
    for (pugi::xml_node element : source->document.document_element()) {
      std::string name = element.attribute("define").value();
      if (name.empty()) source->Fail(element, "a style needs define=\"name\"");
      std::string tag = element.name();
      Definition style{source, element};
      // A Button with define="green" gets the key "Button.green", a Node with define="Popup" just
      // "Popup". On a clash emplace keeps the first entry, so the message can name the earlier
      // file.
      auto [place, isNew] = definitions.emplace(tag == "Node" ? name : tag + "." + name, style);
      if (!isNew) source->Fail(element, "this style is defined in " + place->second.source->file + " too");
    }
  }
}

// An element with everything that its style adds, layer by layer.
struct Layered {
  const Source* source;
  pugi::xml_node element;
};
struct Attribute {
  std::string value;
  Layered from;
  // Also set when a field takes the value; what is still unset at the end of Make is reported. It
  // is mutable because the parameters are handed down as const.
  mutable bool isUsed = false;  // named by what stands below, as "$name"
};
using Parameters = std::map<std::string, Attribute>;

class Builder {
 public:
  explicit Builder(const Source& source) : source_(source) {}

  Node* Build() {
    // Held by a smart pointer, so that a throw in BindAll frees the whole tree. Binding waits
    // until here because a name may belong to a node that comes later in the file.
    std::unique_ptr<Node> root(Make(source_, source_.document.document_element(), {}, nullptr));
    BindAll();
    return root.release();
  }

 private:
  struct Pending {
    Component* component;
    const Field* field;
    std::string names;  // empty: the field's own name
    const Source* source;
    pugi::xml_node element;
  };

  // What the pack tool refuses, a game that has downloaded the screen may be able to pass over.
  static void Mistake(const Layered& place, const std::string& what, bool isHarmless) {
    // With onMistake set, every mistake is told and the build goes on. Without it, a harmless one
    // passes silently and any other throws.
    if (ScreenFile::onMistake)
      ScreenFile::onMistake(place.source->file, place.source->LineAt(place.element.offset_debug()), what);
    else if (!isHarmless)
      place.source->Fail(place.element, what);
  }

  static const Definition* StyleOf(const Source& source, pugi::xml_node element) {
    std::string base = element.attribute("base").value(), style = element.attribute("style").value();
    if (base.empty() && style.empty()) return nullptr;
    // "base" holds the whole key and wins over "style", which is completed by the tag: a Button
    // with style="green" looks for "Button.green".
    auto found = definitions.find(!base.empty() ? base : std::string(element.name()) + "." + style);
    if (found == definitions.end())
      source.Fail(element,
                  "no such style: " + (base.empty() ? std::string(element.name()) + " " + style : base));
    return &found->second;
  }

  static std::string Filled(std::string_view text, const Parameters& parameters) {
    if (text.find('$') == text.npos) return std::string(text);
    return FillNames(text, [&](const std::string& name, size_t) {
      auto found = parameters.find(name);
      // An unknown name becomes empty text rather than a mistake.
      if (found == parameters.end()) return std::string();
      found->second.isUsed = true;
      return found->second.value;
    });
  }

  // Makes one element's node and everything below it. Later layers override the attributes of earlier ones.
  Node* Make(const Source& source, pugi::xml_node element, const Parameters& outer, Node* parent,
             int depth = 0) {
    // Both limits also stop a style whose children use that same style: the loop over the layers
    // doesn't see such a circle, as each child starts its own.
    if (depth > kDeepest) source.Fail(element, "nested too deeply");
    if (++count_ > kMostNodes) source.Fail(element, "too many nodes");
    std::vector<Layered> layers{{&source, element}};
    // Follows the chain from the element to its style, that style's style and so on; up to 16
    // styles are accepted. The reversal then puts the deepest style first and the element itself
    // last, so that the later layer wins.
    while (const Definition* style = StyleOf(*layers.back().source, layers.back().element)) {
      if (layers.size() > 16) source.Fail(element, "styles that use each other in a circle");
      layers.push_back({style->source, style->element});
    }
    std::reverse(layers.begin(), layers.end());

    // The user's attributes are seen by the style's own children, never the other way round.
    Parameters attributes;
    std::string tag = "Node", with;
    for (const Layered& layer : layers) {
      // A plain Node names no component and so leaves the one that a style has chosen.
      if (std::string_view(layer.element.name()) != "Node") tag = layer.element.name();
      for (pugi::xml_attribute attribute : layer.element.attributes()) {
        // The element's own values are filled from the parameters around it right away. Those of
        // its styles wait until all layers are merged.
        std::string name = attribute.name(),
                    value = layer.element == element ? Filled(attribute.value(), outer) : attribute.value();
        // Component names add up over the layers, whereas any other attribute is replaced.
        if (name == "with")
          with += " " + value;
        else
          attributes[name] = {value, layer};
      }
    }
    // If a style says sprite="$icon" and the element says icon="star", sprite becomes "star" here
    // and icon counts as used.
    for (auto& [name, attribute] : attributes) attribute.value = Filled(attribute.value, attributes);

    auto owned = std::make_unique<Node>();
    Node* node = owned.get();
    // The components have to be there before SetFields, which looks for each field in those that
    // the node has.
    if (tag != "Node") AddComponent(*node, tag, source, element);
    for (const std::string& name : SplitWords(with)) AddComponent(*node, name, source, element);
    SetNode(*node, attributes, source, element);
    SetFields(*node, attributes, source, element);
    // From here the parent owns the node, and a later throw frees it with the root. A root stays
    // in `owned` until the return.
    if (parent) {
      node->SetParent(parent);
      owned.release();
    }
    if (ScreenFile::onNode) ScreenFile::onNode(*node, source.file, source.LineAt(element.offset_debug()));

    // A slot made by one layer takes the children of the next; one that is left over belongs to the style
    // around.
    Node* earlierSlot = std::exchange(slot_, nullptr);
    Node* into = node;
    // For example, a style holds a frame with a node "body" marked as slot. Its layer leaves body
    // in slot_, the next layer takes it as `into`, and the user's children end up in body instead
    // of beside the frame.
    for (const Layered& layer : layers) {
      if (slot_) into = std::exchange(slot_, nullptr);
      // Children written by the user see the parameters around the element; those of a style see
      // the attributes merged here.
      bool isUser = layer.element == element;
      for (pugi::xml_node child : layer.element.children())
        if (child.type() == pugi::node_element)
          Make(*layer.source, child, isUser ? outer : attributes, into, depth + 1);
    }
    // This has to follow the children, since they mark the attributes that they name. With a style
    // involved, a leftover counts as harmless.
    for (const auto& [name, attribute] : attributes)
      if (!attribute.isUsed && !IsNodeAttribute(name))
        Mistake(attribute.from, "no such field: " + name, layers.size() > 1);

    // Read from the element alone, not from its styles. A slot marked here replaces one left over
    // inside; without either, the slot found on entry is put back.
    if (element.attribute("slot").as_bool())
      slot_ = node;
    else if (!slot_)
      slot_ = earlierSlot;
    return parent ? node : owned.release();
  }

  static void AddComponent(Node& node, const std::string& name, const Source& source,
                           pugi::xml_node element) {
    const ComponentType* type = ComponentRegistry::Find(name);
    if (!type) source.Fail(element, "no such component: " + name);
    node.AddComponent(*type);
  }

  // Takes "fill", words joined by hyphens, or numbers. "top-left" gives (0, 1) and "left" gives
  // (0, 0.5), as the middle is the default; words also move the pivot to that point. Two numbers
  // are a single point, four are the lower and the upper corner, and the pivot stays as it was.
  static void SetAnchor(Node& node, const std::string& anchor) {
    if (anchor == "fill") return node.SetAnchors({0, 0}, {1, 1});
    if (!anchor.empty() && std::isalpha(static_cast<unsigned char>(anchor[0]))) {
      Vec2 at{0.5f, 0.5f};
      for (size_t i = 0; i < anchor.size();) {
        // Without another hyphen, find returns npos; the minimum turns it into the length, so the
        // last word is read and the loop ends.
        size_t end = std::min(anchor.find('-', i), anchor.size());
        std::string word = anchor.substr(i, end - i);
        if (word == "left")
          at.x = 0;
        else if (word == "right")
          at.x = 1;
        else if (word == "top")
          at.y = 1;
        else if (word == "bottom")
          at.y = 0;
        else if (word != "center")
          throw JsonError("no such anchor: " + anchor);
        i = end + 1;
      }
      node.SetAnchors(at, at);
      return node.SetPivot(at);
    }
    auto n = ParseFloats(anchor, 2, 4);
    if (n.size() == 3) throw JsonError("an anchor takes 2 or 4 numbers");
    node.SetAnchors({n[0], n[1]}, n.size() == 4 ? Vec2{n[2], n[3]} : Vec2{n[0], n[1]});
  }

  // Without a dot, rfind gives npos, and adding 1 wraps it to 0, which keeps the whole tag.
  static std::string_view Unqualified(std::string_view tag) { return tag.substr(tag.rfind('.') + 1); }

  // The order of the calls counts, not that in the file: "pivot" follows "anchor" because an
  // anchor in words sets the pivot too, and "margin" comes last of the placing ones, as it
  // overwrites anchors, pivot, place and size.
  static void SetNode(Node& node, Parameters& attributes, const Source& source, pugi::xml_node element) {
    auto take = [&](const char* name, auto set) {
      auto found = attributes.find(name);
      if (found == attributes.end()) return;
      try {
        set(found->second.value);
      } catch (const std::exception& error) {
        // Adds the file and line that a parsing error lacks.
        source.Fail(element, fmt::format("{}: {}", name, error.what()));
      }
    };
    take("name", [&](const std::string& value) { node.name = value; });
    take("anchor", [&](const std::string& value) { SetAnchor(node, value); });
    take("pivot", [&](const std::string& value) { node.SetPivot(ParseValue<Vec2>(value)); });
    take("at", [&](const std::string& value) { node.SetAnchoredPosition(ParseValue<Vec3>(value)); });
    take("size", [&](const std::string& value) { node.SetSizeDelta(ParseValue<Vec2>(value)); });
    take("margin", [&](const std::string& value) {
      // The order is left, top, right, bottom: "10 20 30 40" gives a size delta of (-40, -60) and
      // a place of (-10, 10), y pointing up. With fewer than four numbers, the first one serves
      // all sides.
      auto m = ParseFloats(value, 1, 4);
      if (m.size() != 4) m = std::vector(4, m[0]);  // to assign its own first one would read what is freed
      node.SetAnchors({0, 0}, {1, 1});
      node.SetPivot({0.5f, 0.5f});
      node.SetSizeDelta({-m[0] - m[2], -m[1] - m[3]});
      node.SetAnchoredPosition({(m[0] - m[2]) / 2, (m[1] - m[3]) / 2});
    });
    take("scale",
         [&](const std::string& value) { node.SetScale(Vec3(ParseValue<Vec2>(value)) + Vec3(0, 0, 1)); });
    take("turn", [&](const std::string& value) { node.SetRotation({0, 0, ParseValue<float>(value)}); });
    take("active", [&](const std::string& value) { node.SetActive(ParseValue<bool>(value)); });
    if (node.name.empty()) node.name = Unqualified(element.name());
  }

  // Names that SetFields must not look for among the components, and that Make doesn't report when
  // they are left over.
  static bool IsNodeAttribute(const std::string& name) {
    static constexpr const char* kNames[] = {"name", "anchor", "pivot", "at",   "size",   "margin", "scale",
                                             "turn", "active", "style", "base", "define", "slot"};
    return std::find(std::begin(kNames), std::end(kNames), name) != std::end(kNames);
  }
  void SetFields(Node& node, const Parameters& attributes, const Source& source, pugi::xml_node element) {
    // References that an attribute has given a node, as "field" or "Component.field".
    std::vector<std::pair<const Component*, const Field*>> named;
    for (const auto& [name, attribute] : attributes) {
      const std::string& value = attribute.value;
      if (IsNodeAttribute(name)) continue;
      size_t dot = name.rfind('.');
      std::string_view fieldName = std::string_view(name).substr(dot + 1);  // the whole without a dot
      const ComponentType* wanted =
          dot == name.npos ? nullptr : ComponentRegistry::Find(std::string_view(name).substr(0, dot));
      // The first component with such a field takes the value. An attribute that another one has
      // already named with "$" is a parameter and goes to no field.
      for (Component* component : node.components()) {
        if (attribute.isUsed) break;
        if (dot != name.npos && wanted != &component->type()) continue;
        const FieldTable* fields = component->type().fields();
        const Field* field = fields ? fields->Find(fieldName) : nullptr;
        if (!field) continue;
        attribute.isUsed = true;
        // The node it names may not exist yet, so the reference waits for BindAll.
        if (field->type->bind) {
          pending_.push_back({component, field, value, &source, element});
          named.emplace_back(component, field);
          continue;
        }
        try {
          field->type->Parse(field->In(dynamic_cast<void*>(component)), value);
        } catch (const std::exception& error) {
          source.Fail(element, fmt::format("{}: {}", name, error.what()));
        }
      }
    }
    // Reference fields without an attribute are noted as well, with no names: BindAll then looks
    // for a node called like the field. The inner loop climbs the tables of the base classes.
    for (Component* component : node.components())
      for (const FieldTable* fields = component->type().fields(); fields; fields = fields->base)
        for (const Field& field : *fields)
          if (field.type->bind && !attributes.count(field.name) &&
              !std::ranges::count(named, std::pair<const Component*, const Field*>(component, &field)))
            pending_.push_back({component, &field, "", &source, element});
  }

  // The first node of a name may lie in a part that has fields of its own, such as a row's template. When
  // there is another of that name outside the part, that one was meant.
  void CheckIsOwn(const Pending& item, const Node& scope, const Node& target) const {
    if (!ScreenFile::onMistake || &target == &scope) return;
    // Climbs from the target to the scope. A node on the way counts as a part if one of its own
    // components has references to bind.
    for (const Node* part = target.parent(); part != &scope; part = part->parent()) {
      auto isOfPart = [&](const Pending& other) { return &other.component->node() == part; };
      if (std::ranges::none_of(pending_, isOfPart) || !HasOutside(scope, *part, target.name)) continue;
      return Mistake({item.source, item.element},
                     fmt::format("{} of {} is bound to the {} inside {}; name the two apart",
                                 item.field->name, item.component->type().name, target.name, part->name),
                     true);
    }
  }

  static bool HasOutside(const Node& scope, const Node& part, const std::string& name) {
    return std::ranges::any_of(scope.children(), [&](const Node* child) {
      return child != &part && (child->name == name || HasOutside(*child, part, name));
    });
  }

  void BindAll() {
    for (const Pending& item : pending_) {
      // The cast gives the start of the whole object, which need not be where its Component part
      // lies.
      void* place = item.field->In(dynamic_cast<void*>(item.component));
      Node& scope = item.component->node();
      // Without given names the search stays below the component's node, and a node not found is
      // only a harmless mistake. A name given in the file has to be found, or the build fails.
      if (item.names.empty()) {
        if (item.field->type->isRefList) continue;
        Node* target = scope.Find(item.field->name);
        if (!target && !item.field->type->isOptional)
          Mistake({item.source, item.element},
                  fmt::format("{} asks for a node named {}", item.component->type().name, item.field->name),
                  true);
        if (target) CheckIsOwn(item, scope, *target);
        if (target && !item.field->type->bind(place, target))
          item.source->Fail(item.element, fmt::format("{} has not the component that the field asks for",
                                                      item.field->name));
        continue;
      }
      for (const std::string& name : SplitWords(item.names)) {
        Node* target = name == "this" ? &scope : scope.Find(name);
        // Checked before the search goes upwards, because CheckIsOwn climbs from the target until
        // it meets the scope, which must therefore lie above it.
        if (target) CheckIsOwn(item, scope, *target);
        // Each step searches below the next ancestor, so the match in the closest surroundings
        // wins.
        for (Node* above = &scope; !target && above; above = above->parent()) target = above->Find(name);
        if (!target)
          item.source->Fail(item.element,
                            fmt::format("{}: there is no node named {}", item.field->name, name));
        if (!item.field->type->bind(place, target))
          item.source->Fail(item.element,
                            fmt::format("{}: {} has not the right component", item.field->name, name));
      }
    }
  }

  // Far more than any screen needs; one from outside may ask for any number, as may styles that use each
  // other.
  static constexpr int kDeepest = 100, kMostNodes = 20'000;

  const Source& source_;
  int count_ = 0;
  std::vector<Pending> pending_;
  Node* slot_ = nullptr;
};

}  // namespace

ScreenError::ScreenError(const std::string& file, int line, const std::string& what)
    : std::runtime_error(fmt::format("{}:{}: {}", file, line, what)), file(file), line(line) {}

void ScreenFile::SetFolder(const std::string& path) {
  // Templates and styles kept so far come from the old folder.
  Forget();
  folder = path;
}

void ScreenFile::Forget() {
  templates.clear();
  // Cleared before styleFiles, whose documents the definitions point into.
  definitions.clear();
  styleFiles.clear();
}

// Returns null if there is no such file, but throws if it or a style is damaged. Neither outcome
// is kept, so the next call tries again. The map owns the tree; callers only copy it.
const Node* ScreenFile::Find(const std::string& path) {
  if (auto found = templates.find(path); found != templates.end()) return found->second.get();
  std::unique_ptr<Node> made;
  try {
    if (styleFiles.empty()) ReadStyles();
    std::string file = folder + "/" + path + ".xml";
    auto text = Files::Read(file);
    if (!text) return nullptr;
    made.reset(Read(*text, file));
  } catch (const std::exception& error) {
    DamagedFile::Tell(error.what());
    throw;
  }
  // The root is named after the file, whatever its own "name" says: "popups/shop" becomes "shop".
  made->name = path.substr(path.rfind('/') + 1);
  return templates.emplace(path, std::move(made)).first->second.get();
}

// A missing folder gives an empty list. The names come sorted, without folder or extension, and
// subfolders are not entered.
std::vector<std::string> ScreenFile::List(const std::string& path) {
  std::error_code error;
  std::vector<std::string> names;
  for (const auto& entry : std::filesystem::directory_iterator(folder + "/" + path, error))
    if (entry.path().extension() == ".xml") names.push_back(entry.path().stem().string());
  std::sort(names.begin(), names.end());
  return names;
}

// Copies the template, which stays unchanged for later calls. Both a missing and a damaged file
// end in the log and a null result.
Node* ScreenFile::Create(const std::string& path, Node* parent) {
  try {
    if (const Node* found = Find(path)) return World::Instantiate(*found, parent);
    Log::Error("template is missing: " + path);
  } catch (const std::exception& error) {
    Log::Error(error.what());
  }
  return nullptr;
}

Node* ScreenFile::Read(const std::string& text, const std::string& file) {
  if (styleFiles.empty()) ReadStyles();
  // The parsed document lives only until the end of this statement, so Build has to finish with it
  // here. The caller owns the returned tree.
  return Builder(*Parse(file, text)).Build();
}
