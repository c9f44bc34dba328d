/*
 * Gives the shapes of an SVG drawing volume by gradients and soft edges. Fall leads: Collect picks
 * the shapes and thins their ink lines, Measure finds their sizes, and Paints makes the gradients
 * and filters. Each shape then becomes two, a filled one and a copy above it that keeps only the
 * outline. Sizes must be known before Edges is called, and the definitions go into the drawing
 * last, when Paints has gathered them all.
 */
#include "tools/pack/Light.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <sstream>
#include <vector>

#include "engine/data/Fields.h"
#include "tools/pack/Vector.h"

namespace {

// How a shape is turned to the light: where the gradient runs, and how far it reaches into light and shade.
struct Tone {
  const char *kind, *run;
  // Strengths for Lit at the first stop and for Shaded at the last one.
  float light, shade;
  // Between these two offsets the fill keeps its own colour.
  float lightEnd = 0.42f, shadeStart = 0.5f;
};

const std::map<std::string, Tone> kTones = {
    // A round thing lit from the upper left.
    {"ball", {"radialGradient", R"(cx="34%" cy="26%" r="82%")", 0.42f, 0.9f, 0.4f, 0.45f}},
    // A thing whose lower part turns away, and one that turns away early.
    {"low", {"linearGradient", R"(x1="20%" y1="0%" x2="32%" y2="100%")", 0.3f, 0.75f}},
    {"half", {"linearGradient", R"(x1="20%" y1="0%" x2="32%" y2="100%")", 0.3f, 0.75f, 0.32f, 0.36f}},
    {"side", {"linearGradient", R"(x1="0%" y1="20%" x2="100%" y2="34%")", 0.26f, 0.75f}},
    {"slant", {"linearGradient", R"(x1="0%" y1="0%" x2="100%" y2="100%")", 0.34f, 0.8f}},
    // A large face with light from above.
    {"soft", {"linearGradient", R"(x1="0%" y1="0%" x2="0%" y2="100%")", 0.3f, 0.4f}}};

constexpr const char* kFlat = "flat";

// Moves each channel towards the sun's by the given part: red 0.5 with 0.42 becomes 0.71. The
// comparison counts as 0 or 1, so a channel already brighter than the sun's, such as blue 0.9,
// stays and is not dulled.
Color Lit(Color c, float much) {
  constexpr Color kSun{1, 0.97f, 0.84f, 1};
  return {c.r + (kSun.r - c.r) * much * (c.r < kSun.r), c.g + (kSun.g - c.g) * much * (c.g < kSun.g),
          c.b + (kSun.b - c.b) * much * (c.b < kSun.b), 1};
}

// A strength of 0 changes nothing, and 2 applies the factors twice: white becomes about 0.58,
// 0.34, 0.46. Green falls fastest, which is what turns shade redder.
Color Shaded(Color c, float much) {
  return {c.r * std::pow(0.76f, much), c.g * std::pow(0.58f, much), c.b * std::pow(0.68f, much), 1};
}

// Six tenths of the deeply shaded fill and four tenths of the ink: a dark channel of 0.5 with ink
// at 0 gives 0.3.
Color Outline(Color fill, Color ink) {
  constexpr float kOwn = 0.6f;
  Color dark = Shaded(fill, 2.3f);
  return {ink.r + (dark.r - ink.r) * kOwn, ink.g + (dark.g - ink.g) * kOwn, ink.b + (dark.b - ink.b) * kOwn,
          1};
}

std::string Hex(Color color) { return WriteColor(color).substr(0, 7); }

// Looks first, because append_attribute would add a second attribute of the same name.
void Set(pugi::xml_node node, const char* name, const std::string& value) {
  if (!node.attribute(name)) node.append_attribute(name);
  node.attribute(name).set_value(value.c_str());
}

// As the shape or a group around it says.
std::string Inherited(pugi::xml_node node, const char* name) {
  // The nearest attribute wins, even an empty one; above the root the node is null and ends the
  // walk.
  for (; node; node = node.parent())
    if (pugi::xml_attribute found = node.attribute(name)) return found.value();
  return "";
}

bool IsShape(pugi::xml_node node) {
  static constexpr std::array kShapes = {"path", "rect", "circle", "ellipse", "polygon"};
  return std::ranges::find(kShapes, std::string_view(node.name())) != kShapes.end();
}

constexpr float kThinner = 0.8f;  // than they are written: a line in its own colour needs less width

struct Lighted {
  pugi::xml_node shape;
  std::string tone;
  Color fill;
  bool inInk = false;  // outlined so
  float line = 0;      // how wide its outline is
  // Empty until Measure has run.
  Extent extent{};
};

// A shape that others repeat by its name takes its outline along.
pugi::xml_node WithGroup(pugi::xml_node shape) {
  // The id goes to a new group, which will hold both the filled shape and its outline. Left on the
  // shape, it would be doubled by the copy in Fall and lost in Measure.
  pugi::xml_attribute id = shape.attribute("id");
  if (!id) return shape;
  pugi::xml_node group = shape.parent().insert_child_before("g", shape);
  group.append_attribute("id") = id.value();
  shape.remove_attribute("id");
  return group.append_move(shape);
}

// Gathers the shapes that take light, and draws all lines in ink finer.
void Collect(pugi::xml_node parent, const std::string& ink, std::vector<Lighted>& out) {
  for (pugi::xml_node next, node = parent.first_child(); node; node = next) {
    // Taken before WithGroup can move the node: inside its new group it has no next sibling, and
    // the walk would stop there.
    next = node.next_sibling();
    std::string_view name = node.name();
    if (name == "defs" || name == "pattern" || name == "clipPath" || name == "mask") continue;
    if (!IsShape(node)) {
      Collect(node, ink, out);
      continue;
    }
    std::string tone = Inherited(node, "tone"), fill = Inherited(node, "fill"),
                stroke = Inherited(node, "stroke"), width = Inherited(node, "stroke-width");
    // Comes before the thinning, so flat shapes keep their ink lines as wide as written.
    if (tone == kFlat) continue;
    // No stroke counts as width 0, and a stroke without a width as 1, the default of SVG.
    // std::stof throws on a width that does not begin with a number.
    float line = stroke.empty() || stroke == "none" ? 0 : width.empty() ? 1 : std::stof(width);
    bool inInk = !ink.empty() && stroke == ink;
    // The product is stored in line as well, so the attribute and the later reckoning agree: 2.5
    // becomes 2. This also reaches shapes that the next check turns away, such as those without a
    // fill.
    if (inInk) Set(node, "stroke-width", fmt::format("{:.2f}", line *= kThinner));
    // Only a fill written as "#rrggbb" can be lit; "none", colour names and references to other
    // paints are left alone.
    if ((tone.empty() && !inInk) || fill.size() != 7 || fill[0] != '#') continue;
    node = WithGroup(node);
    out.push_back({node, tone.empty() ? "low" : tone, ParseColor(fill), inInk, line});
  }
}

void Measure(pugi::xml_node drawing, std::vector<Lighted>& shapes) {
  auto id = [](size_t i) { return fmt::format("lit{}", i); };
  // Passing ids by which the extents are asked for. All are set before Vector gets the drawing, so
  // that one Vector serves for all shapes.
  for (size_t i = 0; i < shapes.size(); ++i) Set(shapes[i].shape, "id", id(i));
  Vector measured(drawing);
  for (size_t i = 0; i < shapes.size(); ++i) {
    shapes[i].extent = measured.ExtentOf(id(i));
    shapes[i].shape.remove_attribute("id");
  }
}

// What the shapes are filled with; equal ones share it.
class Paints {
 public:
  std::string Volume(const Lighted& one) {
    // Throws on an unknown name, so tones have to pass IsTone before; "low" stands in where an ink
    // shape names none.
    const Tone& tone = kTones.at(one.tone);
    return Define(tone.kind, tone.run,
                  fmt::format(R"(<stop offset="0" stop-color="{}"/><stop offset="{}" stop-color="{}"/>)"
                              R"(<stop offset="{}" stop-color="{}"/><stop offset="1" stop-color="{}"/>)",
                              Hex(Lit(one.fill, tone.light)), tone.lightEnd, Hex(one.fill), tone.shadeStart,
                              Hex(one.fill), Hex(Shaded(one.fill, tone.shade))));
  }

  // An edge of light and one of shade, narrower on small shapes, and seen beside the outline.
  std::string Edges(const Lighted& one) {
    // The edge is 6% of the smaller side without the line, kept from 0.7 to 7. A shape of 40 by 60
    // with a line of 2 has 38 inside, so soft is 2.28, x about 2.1 and y about 3.44.
    float inside = std::min(one.extent.width, one.extent.height) - one.line;
    float soft = std::clamp(inside * 0.06f, 0.7f, 7.0f);
    float x = soft * 0.7f + one.line * 0.25f, y = soft * 1.2f + one.line * 0.35f;
    // The blurred silhouette is moved up and left, and what it no longer covers is the dark band
    // at the lower right. Moved the other way, it leaves the light band at the upper left. Both
    // are merged over the shape.
    return Define(
        "filter", R"(x="-2%" y="-2%" width="104%" height="104%" color-interpolation-filters="sRGB")",
        fmt::format(
            R"(<feGaussianBlur in="SourceAlpha" stdDeviation="{0:.2f}" result="soft"/>)"
            R"(<feOffset in="soft" dx="-{1:.2f}" dy="-{2:.2f}" result="to"/>)"
            R"(<feComposite in="SourceAlpha" in2="to" operator="out" result="away"/>)"
            R"(<feFlood flood-color="{3}" flood-opacity="0.7"/><feComposite in2="away" operator="in" result="dark"/>)"
            R"(<feOffset in="soft" dx="{1:.2f}" dy="{2:.2f}" result="from"/>)"
            R"(<feComposite in="SourceAlpha" in2="from" operator="out" result="near"/>)"
            R"(<feFlood flood-color="{4}" flood-opacity="0.8"/><feComposite in2="near" operator="in" result="light"/>)"
            R"(<feMerge><feMergeNode in="SourceGraphic"/><feMergeNode in="dark"/><feMergeNode in="light"/></feMerge>)",
            soft, x, y, Hex(Shaded(one.fill, 1.35f)), Hex(Lit(one.fill, 0.62f))));
  }

  const std::string& Definitions() const { return definitions_; }

 private:
  std::string Define(const std::string& kind, const std::string& attributes, const std::string& inside) {
    // The whole text is the key, so equal paints get one name. The size is read before the
    // insertion: the first is "light0", and for a known paint the new name is dropped.
    auto [known, isNew] = names_.emplace(kind + attributes + inside, fmt::format("light{}", names_.size()));
    if (isNew)
      definitions_ += fmt::format(R"(<{0} id="{1}" {2}>{3}</{0}>)", kind, known->second, attributes, inside);
    return "url(#" + known->second + ")";
  }

  std::string definitions_;
  std::map<std::string, std::string> names_;
};

// Shapes with less room than this inside their outline get the gradient without edges.
constexpr float kLeastForEdges = 5;

}  // namespace

bool Light::IsTone(const std::string& name) { return name == kFlat || kTones.contains(name); }

void Light::Fall(pugi::xml_node drawing, const std::string& ink) {
  std::vector<Lighted> shapes;
  Collect(drawing, ink, shapes);
  // A drawing with nothing to light gets no definitions, though its ink lines may have been
  // thinned.
  if (shapes.empty()) return;
  Measure(drawing, shapes);
  Paints paints;
  for (const Lighted& one : shapes) {
    // The outline is drawn last, so that light and shade never leave it.
    pugi::xml_node shape = one.shape, outline = shape.parent().insert_copy_after(shape, shape);
    Set(shape, "fill", paints.Volume(one));
    Set(shape, "stroke", "none");
    if (std::min(one.extent.width, one.extent.height) - one.line >= kLeastForEdges)
      Set(shape, "filter", paints.Edges(one));
    // The copy was made before the fill changed, so it still has the stroke and width; a stroke
    // not in ink keeps its colour.
    Set(outline, "fill", "none");
    if (one.inInk) Set(outline, "stroke", Hex(Outline(one.fill, ParseColor(ink))));
  }
  const std::string& definitions = paints.Definitions();
  drawing.prepend_child("defs").append_buffer(definitions.data(), definitions.size());
}
