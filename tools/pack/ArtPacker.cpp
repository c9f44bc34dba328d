/*
 * Turns the SVG drawings below one folder into a single page of raw pixels and a JSON list of
 * where they lie on it. Read fills in colours, parts and shared definitions until a drawing is one
 * SVG text; Rasterise makes pixels of that text or takes them from the cache; Trim cuts the empty
 * edges; Pack lays the results out and writes them. Reading runs on the calling thread and stops
 * at the first mistake, while drawing is spread over worker threads and gathers its mistakes. The
 * output is written last, so a mistake in a drawing leaves the previous atlas as it was.
 */
#include "tools/pack/ArtPacker.h"

#include <fmt/format.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <cstring>
#include <filesystem>
#include <map>
#include <mutex>
#include <pugixml.hpp>
#include <regex>
#include <set>
#include <thread>
#include <vector>

#include "engine/data/Cipher.h"
#include "engine/data/Fields.h"
#include "engine/data/Files.h"
#include "engine/data/Names.h"
#include "engine/data/Palette.h"
#include "tools/pack/Light.h"
#include "tools/pack/Page.h"
#include "tools/pack/Vector.h"

namespace fs = std::filesystem;

namespace {

struct Drawing {
  std::string name, file, svg;
  float width = 0, height = 0;
  std::vector<float> border, pivot;
  int w = 0, h = 0;
  std::vector<uint32_t> pixels;
  std::vector<int> trimmed;  // left, bottom, right, top
};

// Counts the line breaks before the offset: in "a\nb" offset 2 has one before it, so the line is
// 2. The clamp lets a negative offset stand for the start of the text and one that is too large
// for its end.
[[noreturn]] void Fail(const std::string& file, const std::string& text, ptrdiff_t offset,
                       const std::string& what) {
  auto line =
      1 + std::count(text.begin(),
                     text.begin() + std::clamp<ptrdiff_t>(offset, 0, static_cast<ptrdiff_t>(text.size())),
                     '\n');
  throw std::runtime_error(fmt::format("{}:{}: {}", file, line, what));
}

// Replaces $names: the part's own parameters first, then the palette's colours.
std::string Colored(const std::string& file, const std::string& text,
                    const std::map<std::string, std::string>& parameters) {
  return FillNames(text, [&](const std::string& name, size_t at) {
    // A value that is itself a $name is looked up with no parameters, so it can only be a palette
    // colour. That ends the recursion after one step, even for skin="$skin". Such values come from
    // the defaults on a part's root, as those are read before the part is coloured.
    if (auto given = parameters.find(name); given != parameters.end())
      return given->second.starts_with('$') ? Colored(file, given->second, {}) : given->second;
    try {
      // Seven characters hold a # and six digits, as in #ffcc99.
      return WriteColor(ParseColor(name)).substr(0, 7);
    } catch (const std::exception&) {
      Fail(file, text, static_cast<ptrdiff_t>(at), "no such colour: " + name);
    }
  });
}

// Patterns, gradients and filters that any drawing may use by their names: fill="url(#wood)".
constexpr const char* kShared = "/parts/shared.svg";

// Read once for the whole run, so the art folder of the first call decides for later ones. A
// missing file counts as an empty svg, with nothing to share. If reading throws, call_once doesn't
// count it as done and the next call tries again.
pugi::xml_node Shared(const std::string& art) {
  static pugi::xml_document shared;
  static std::once_flag read;
  std::call_once(read, [&] {
    std::string file = art + kShared, text = Colored(file, Files::Read(file).value_or("<svg/>"), {});
    if (auto result = shared.load_string(text.c_str()); !result)
      Fail(file, text, result.offset, result.description());
  });
  return shared.document_element();
}

// Adds what the drawing uses of them, and what that uses in turn.
void AddShared(const std::string& art, pugi::xml_node root) {
  std::set<std::string> added;
  pugi::xml_node defs = root.prepend_child("defs");
  // The text is written anew in each round, because a definition just added may name another. If a
  // drawing uses wood and wood uses grain, the first round adds wood, the second grain, and the
  // third finds nothing new and ends the loop.
  for (bool isMore = true; isMore;) {
    isMore = false;
    std::string text = WriteXml(root);
    for (pugi::xml_node one : Shared(art).children()) {
      std::string id = one.attribute("id").value();
      // The insertion stands last on purpose: an id that isn't used yet must not be marked as
      // added, or a later round would pass it over.
      if (id.empty() || text.find("#" + id) == text.npos || !added.insert(id).second) continue;
      defs.append_copy(one);
      isMore = true;
    }
  }
}

void CheckTones(const std::string& file, const std::string& text, pugi::xml_node root) {
  for (const pugi::xpath_node& found : root.select_nodes("//*[@tone]"))
    if (std::string tone = found.node().attribute("tone").value(); !Light::IsTone(tone))
      Fail(file, text, found.node().offset_debug(), "no such tone: " + tone);
}

// What a part defines for itself keeps apart from other parts, and from the same part in another colour.
void NameApart(std::string& text, int number) {
  static const std::regex kId(" id=\"([^\"]+)\"");
  // The ids are gathered before anything is replaced, since the iterator walks the same text that
  // the replacing changes.
  std::set<std::string> ids;
  for (std::sregex_iterator it(text.begin(), text.end(), kId), end; it != end; ++it) ids.insert((*it)[1]);
  // Renames the definition and the two ways to refer to it, url(#eye) and "#eye". With number 3,
  // eye becomes eye-3. The closing bracket or quote belongs to the search, so that #eyelid stays
  // as it is.
  for (const std::string& id : ids) {
    std::string own = fmt::format("{}-{}", id, number);
    ReplaceAll(text, " id=\"" + id + "\"", " id=\"" + own + "\"");
    ReplaceAll(text, "#" + id + ")", "#" + own + ")");
    ReplaceAll(text, "\"#" + id + "\"", "\"#" + own + "\"");
  }
}

// Puts the parts' drawings in the places of their <part> elements.
void Assemble(const std::string& art, const std::string& file, const std::string& text,
              pugi::xml_node element, int depth, int& parts) {
  for (pugi::xml_node child = element.first_child(); child;) {
    // Taken now, because a part's element is removed below and then has no next sibling to ask
    // for.
    pugi::xml_node next = child.next_sibling();
    if (std::string_view(child.name()) != "part") {
      // Plain elements keep the depth; it grows only on the way into a part's own file.
      Assemble(art, file, text, child, depth, parts);
      child = next;
      continue;
    }
    std::string source = child.attribute("src").value(), partFile = art + "/parts/" + source + ".svg";
    auto partText = Files::Read(partFile);
    if (!partText) Fail(file, text, child.offset_debug(), "no such part: " + source);
    // Parts may be nested nine deep, at depths 0 to 8. One more counts as a circle, which would
    // otherwise never end.
    if (depth > 8) Fail(file, text, child.offset_debug(), "parts that use each other in a circle");
    std::map<std::string, std::string> parameters;
    // The element's attributes go in first and emplace below doesn't replace them, so what the
    // user gives wins over the part's defaults. All attributes count, so $x and $scale can be used
    // in the part too.
    for (pugi::xml_attribute attribute : child.attributes()) parameters[attribute.name()] = attribute.value();
    // The part may give defaults for its parameters on its root.
    pugi::xml_document part;
    // The part is parsed as it is written before its names are filled in: the defaults on its root
    // are needed for that, and the offset of an error fits the file.
    if (auto read = part.load_string(partText->c_str()); !read)
      Fail(partFile, *partText, read.offset, read.description());
    for (pugi::xml_attribute attribute : part.document_element().attributes())
      parameters.emplace(attribute.name(), attribute.value());
    std::string colored = Colored(partFile, *partText, parameters);
    // The counter is shared by the whole drawing, so a part that is used twice gets two numbers
    // and its gradients don't mix.
    NameApart(colored, ++parts);
    part.load_string(colored.c_str());
    CheckTones(partFile, colored, part.document_element());
    // The part's own parts are put in before it is copied, so the copy has no part elements left.
    // The coloured text goes along because the offsets of these nodes count in it.
    Assemble(art, partFile, colored, part.document_element(), depth + 1, parts);
    pugi::xml_node group = element.insert_child_before("g", child);
    // SVG applies the rightmost step first: a point is scaled, then turned, then moved. Flipping
    // turns only the x scale round. With x="10" y="20" scale="1.2" flip="1" the point (5, 0)
    // becomes (-6, 0) and lands at (4, 20).
    group.append_attribute("transform") =
        fmt::format("translate({} {}) rotate({}) scale({} {})", child.attribute("x").as_float(),
                    child.attribute("y").as_float(), child.attribute("turn").as_float(),
                    child.attribute("scale").as_float(1) * (child.attribute("flip").as_bool() ? -1 : 1),
                    child.attribute("scale").as_float(1))
            .c_str();
    if (child.attribute("opacity")) group.append_attribute("opacity") = child.attribute("opacity").value();
    // Only the children of the part's root are copied, so a tone given on the root has to move to
    // the group or it would be lost.
    if (auto tone = part.document_element().attribute("tone")) group.append_attribute("tone") = tone.value();
    for (pugi::xml_node inner : part.document_element().children()) group.append_copy(inner);
    element.remove_child(child);
    child = next;
  }
}

// Gives a drawing without pixels yet: svg holds the finished text, width and height the size on
// the canvas, w and h the size in pixels before trimming. A file that can't be read counts as
// empty text, which fails in the parser.
Drawing Read(const std::string& art, const fs::path& path, const std::string& name) {
  Drawing drawing;
  drawing.name = name;
  drawing.file = path.string();
  std::string text = Colored(drawing.file, Files::Read(drawing.file).value_or(""), {});
  pugi::xml_document document;
  if (auto read = document.load_string(text.c_str()); !read)
    Fail(drawing.file, text, read.offset, read.description());
  pugi::xml_node root = document.document_element();
  drawing.width = root.attribute("width").as_float();
  drawing.height = root.attribute("height").as_float();
  if (drawing.width <= 0 || drawing.height <= 0)
    Fail(drawing.file, text, root.offset_debug(), "a drawing needs width and height");
  try {
    drawing.border = ParseFloats(root.attribute("data-border").as_string("0 0 0 0"), 4, 4);
    drawing.pivot = ParseFloats(root.attribute("data-pivot").as_string("0.5 0.5"), 2, 2);
  } catch (const std::exception& error) {
    Fail(drawing.file, text, root.offset_debug(), error.what());
  }
  float detail = root.attribute("data-detail").as_float(1);  // below 1 for large soft drawings
  // Rounded up and at least 1, so that even a tiny drawing has a pixel: a width of 101 with a
  // detail of 0.5 gives 50.5 and so 51 pixels.
  drawing.w = std::max(1, static_cast<int>(std::ceil(drawing.width * detail)));
  drawing.h = std::max(1, static_cast<int>(std::ceil(drawing.height * detail)));
  // States the drawing's own units, which the pixel size no longer tells when data-detail isn't 1.
  if (!root.attribute("viewBox"))
    root.append_attribute("viewBox") = fmt::format("0 0 {} {}", drawing.width, drawing.height).c_str();
  int parts = 0;
  CheckTones(drawing.file, text, root);
  Assemble(art, drawing.file, text, root, 0, parts);
  // Must follow Assemble, since the parts that were put in may use shared definitions as well.
  AddShared(art, root);
  drawing.svg = WriteXml(root);
  return drawing;
}

void Rasterise(Drawing& drawing, const std::string& cache) {
  size_t count = static_cast<size_t>(drawing.w) * drawing.h;
  // The hash is taken of the finished text, so a change in a part, in a colour filled in or in a
  // shared definition that is used leads to another file. The version has everything drawn again
  // when the lighting changes.
  std::string kept =
      cache + "/" +
      Cipher::Md5Hex(drawing.svg + fmt::format("{}x{} {}", drawing.w, drawing.h, Light::kVersion));
  // A pixel takes four bytes. A kept file of another length, one that was cut short for instance,
  // is passed over and written again.
  if (auto bytes = Files::Read(kept); bytes && bytes->size() == count * 4) {
    drawing.pixels.resize(count);
    std::memcpy(drawing.pixels.data(), bytes->data(), bytes->size());
    return;
  }
  try {
    pugi::xml_document document;
    document.load_string(drawing.svg.c_str());
    const Color* ink = Palette::Find("ink");
    Light::Fall(document.document_element(), ink ? WriteColor(*ink).substr(0, 7) : "");
    drawing.pixels = Vector(document.document_element()).Pixels(drawing.w, drawing.h);
  } catch (const std::exception& error) {
    throw std::runtime_error(fmt::format("{}:1: {}", drawing.file, error.what()));
  }
  // Kept before trimming: the length must match the full size above, and Picture uses the same
  // pixels untrimmed.
  Files::Write(kept, {reinterpret_cast<const char*>(drawing.pixels.data()), drawing.pixels.size() * 4});
}

// Leaves out the transparent edges, but for one pixel that lets the shape end softly.
void Trim(Drawing& drawing) {
  // The bounds start inside out, so the first painted pixel sets all four; right and bottom lie
  // one past the last painted pixel. If columns 3 to 5 of 10 are painted, left is 3 and right 6,
  // and with the soft edge 2 and 7. That keeps 5 columns and trims 2 on the left and 3 on the
  // right.
  int left = drawing.w, right = 0, top = drawing.h, bottom = 0;
  for (int y = 0; y < drawing.h; ++y)
    for (int x = 0; x < drawing.w; ++x)
      if (drawing.pixels[static_cast<size_t>(y) * drawing.w + x]) {
        left = std::min(left, x);
        right = std::max(right, x + 1);
        top = std::min(top, y);
        bottom = std::max(bottom, y + 1);
      }
  // With nothing painted the bounds are still inside out. Set to 0 they grow to one pixel below,
  // so a drawing never has a size of 0.
  if (left >= right) left = right = top = bottom = 0;
  left = std::max(left - 1, 0);
  top = std::max(top - 1, 0);
  right = std::min(right + 1, drawing.w);
  bottom = std::min(bottom + 1, drawing.h);
  std::vector<uint32_t> kept;
  for (int y = top; y < bottom; ++y) {
    auto row = drawing.pixels.begin() + static_cast<ptrdiff_t>(y) * drawing.w;
    kept.insert(kept.end(), row + left, row + right);
  }
  // Needs the old w and h, so it stands before they are replaced.
  drawing.trimmed = {left, drawing.h - bottom, drawing.w - right, top};
  drawing.w = right - left;
  drawing.h = bottom - top;
  drawing.pixels = std::move(kept);
}

}  // namespace

ArtPacker::ArtPacker(std::string artFolder, std::string cacheFolder)
    : art_(std::move(artFolder)), cache_(std::move(cacheFolder)) {}

void ArtPacker::Pack(const std::string& atlas, const std::string& output) {
  std::vector<Drawing> drawings;
  fs::path folder = fs::path(art_) / atlas;
  for (const auto& entry : fs::recursive_directory_iterator(folder))
    if (entry.path().extension() == ".svg")
      drawings.push_back(Read(art_, entry.path(), entry.path().stem().string()));
  // A folder lists its files in no fixed order; sorting gives the page and the list a settled one.
  std::sort(drawings.begin(), drawings.end(), [](auto& a, auto& b) { return a.name < b.name; });

  std::atomic<size_t> next{0};
  std::vector<std::string> mistakes;
  std::mutex lock;
  std::vector<std::jthread> workers;
  // The number of cores may be given as 0 when it isn't known; one worker is started then.
  for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
    workers.emplace_back([&] {
      // Taking the next index in one atomic step gives a drawing to a single worker, so the
      // drawings need no lock. Only the list of mistakes does.
      for (size_t at; (at = next++) < drawings.size();) {
        // An exception that left a thread would end the whole program, so it is caught here and
        // told after the workers are done.
        try {
          Rasterise(drawings[at], cache_);
          Trim(drawings[at]);
        } catch (const std::exception& error) {
          std::lock_guard guard(lock);
          mistakes.push_back(error.what());
        }
      }
    });
  // Destroying a jthread waits for it to end. Only after that may the drawings and mistakes be
  // read without the lock.
  workers.clear();
  if (!mistakes.empty()) throw std::runtime_error(fmt::format("{}", fmt::join(mistakes, "\n")));

  std::vector<Placed> places;
  for (const Drawing& drawing : drawings) places.push_back({drawing.w, drawing.h});
  auto [width, height] = FillPage(places);
  std::vector<uint32_t> page(static_cast<size_t>(width) * height);
  Json sprites = Json::MakeList();
  for (size_t i = 0; i < drawings.size(); ++i) {
    const Drawing& drawing = drawings[i];
    auto [w, h, left, top] = places[i];
    // Copies row by row, as the page is wider than the drawing. On a page 256 wide, row 2 of a
    // drawing at left 10 and top 20 begins at 22 * 256 + 10 = 5642.
    for (int y = 0; y < h; ++y)
      std::copy_n(&drawing.pixels[static_cast<size_t>(y) * w], w,
                  &page[static_cast<size_t>(top + y) * width + left]);
    // x, y, w, h and trimmed count pixels, while width and height are the size on the canvas; the
    // two differ when data-detail isn't 1.
    sprites.Add(Json(Json::Map{{"name", drawing.name},
                               {"x", left},
                               {"y", top},
                               {"w", w},
                               {"h", h},
                               {"trimmed", ToJson(drawing.trimmed)},
                               {"width", drawing.width},
                               {"height", drawing.height},
                               {"pivotX", drawing.pivot[0]},
                               {"pivotY", drawing.pivot[1]},
                               {"border", ToJson(drawing.border)}}));
  }
  // Bare pixels without a header: the width and height needed to read them stand in the JSON file.
  Files::Write(output + ".rgba", {reinterpret_cast<const char*>(page.data()), page.size() * 4});
  Files::Write(
      output + ".json",
      Json(Json::Map{{"width", width}, {"height", height}, {"sprites", std::move(sprites)}}).Write());
}

std::string ArtPacker::Picture(const std::string& file) {
  Drawing drawing = Read(art_, file, fs::path(file).stem().string());
  Rasterise(drawing, cache_);
  return Vector::Png(drawing.pixels, drawing.w, drawing.h);
}
