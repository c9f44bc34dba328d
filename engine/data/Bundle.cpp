#include "engine/data/Bundle.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cstring>
#include <map>

#include "engine/canvas/ScreenFile.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/draw/AtlasPixels.h"
#include "engine/object/Node.h"
#include "engine/sound/Sound.h"

// The file: eight letters, the index's length in 4 bytes (little end first), the index as JSON ([[name,
// size], ...]), and then the parts one after another. In those that phones download, "packed/X" takes the
// place of "pixels/X": see phone/pack.py.
static constexpr std::string_view kMark = "BUNDLE1\n";

namespace {

// Stays open while something that was taken from the bundle has yet to be read, also when the file is
// replaced.
struct OpenFile {
  int handle = -1;
  explicit OpenFile(const std::string& path) : handle(open(path.c_str(), O_RDONLY | O_CLOEXEC)) {}
  ~OpenFile() {
    if (handle >= 0) close(handle);
  }
  bool Read(void* to, size_t size, int64_t offset) const {
    return handle >= 0 && pread(handle, to, size, offset) == static_cast<ssize_t>(size);
  }
};

struct Part {
  int64_t offset = 0, size = 0;
};

}  // namespace

struct Bundle::Content {
  std::string path;
  std::shared_ptr<OpenFile> file;
  std::map<std::string, Part, std::less<>> parts;
  mutable std::map<std::string, std::shared_ptr<const Atlas>, std::less<>> atlases;

  const Part* Find(std::string_view kind, std::string_view name) const {
    auto found = parts.find(std::string(kind) + "/" + std::string(name));
    return found == parts.end() ? nullptr : &found->second;
  }
  std::string Bytes(const Part& part) const {
    std::string bytes(static_cast<size_t>(part.size), '\0');
    if (!file->Read(bytes.data(), bytes.size(), part.offset)) Log::Error("bundle cannot be read: " + path);
    return bytes;
  }
  template <class F>
  void Each(std::string_view kind, const F& visit) const {
    for (const auto& [name, part] : parts)
      if (name.starts_with(kind) && name[kind.size()] == '/') visit(name.substr(kind.size() + 1), part);
  }
};

Bundle::Bundle(std::unique_ptr<Content> content) : content_(std::move(content)) {}
Bundle::~Bundle() = default;

std::shared_ptr<const Bundle> Bundle::Open(const std::string& path) {
  auto content = std::make_unique<Content>();
  content->path = path;
  content->file = std::make_shared<OpenFile>(path);
  struct stat state {};
  if (content->file->handle < 0 || fstat(content->file->handle, &state) != 0) {
    Log::Warning("bundle is missing: " + path);
    return nullptr;
  }
  try {
    char mark[8] = {};
    unsigned char length[4] = {};
    if (!content->file->Read(mark, 8, 0) || std::string_view(mark, 8) != kMark ||
        !content->file->Read(length, 4, 8))
      throw JsonError("is no bundle");
    int64_t size = length[0] | length[1] << 8 | length[2] << 16 | int64_t{length[3]} << 24;
    int64_t offset = 12 + size;
    if (offset > state.st_size) throw JsonError("is cut short");
    Json index = Json::Parse(content->Bytes({12, size}));
    constexpr int64_t kLargest = 32 << 20;  // of what is read as a whole; pixels are not
    for (const Json& item : index.Items()) {
      Part part{offset, item.Items().at(1).AsInt()};
      std::string name = item.Items()[0].AsText();
      if (part.size < 0 || part.size > state.st_size - offset) throw JsonError("is cut short");
      if (part.size > kLargest && !name.starts_with("pixels/")) throw JsonError("holds too much");
      offset += part.size;
      content->parts.emplace(std::move(name), part);
    }
    return std::shared_ptr<const Bundle>(new Bundle(std::move(content)));
  } catch (const std::exception& error) {
    Log::Error("bundle " + path + " " + error.what());
    return nullptr;
  }
}

std::shared_ptr<const Atlas> Bundle::FindAtlas(std::string_view name) const {
  if (auto found = content_->atlases.find(name); found != content_->atlases.end()) return found->second;
  const Part *index = content_->Find("atlas", name), *packed = content_->Find("packed", name);
  const Part* pixels = packed ? packed : content_->Find("pixels", name);
  if (!index || !pixels) return nullptr;
  auto read = [file = content_->file, part = *pixels, isPacked = packed != nullptr](size_t count) {
    HeldPixels held;
    if (isPacked) {
      std::string bytes(static_cast<size_t>(part.size), '\0');
      if (file->Read(bytes.data(), bytes.size(), part.offset)) held = AtlasPixels::Unpack(bytes, count);
    } else if (static_cast<int64_t>(count) * 4 == part.size && part.offset % 4 == 0) {
      held = HeldPixels::Map(file->handle, count, part.offset);
    }
    if (held.values.empty()) Log::Error("an atlas of a bundle is damaged");
    return held;
  };
  auto atlas = Atlas::Read(std::string(name), content_->Bytes(*index),
                           packed ? SIZE_MAX : static_cast<size_t>(pixels->size), read,
                           {content_->path, pixels->offset});
  content_->atlases.emplace(name, atlas);
  return atlas;
}

std::shared_ptr<const Node> Bundle::Template(std::string_view name) const {
  const Part* part = content_->Find("template", name);
  if (!part) return nullptr;
  content_->Each("atlas",
                 [&](const std::string& atlas, const Part&) { Sprites::AddAtlas(atlas, FindAtlas(atlas)); });
  try {
    std::shared_ptr<Node> made(
        ScreenFile::Read(content_->Bytes(*part), content_->path + "/" + std::string(name)));
    made->name = name;
    return made;
  } catch (const std::exception& error) {
    Log::Error(error.what());
    return nullptr;
  }
}

std::vector<std::shared_ptr<const SoundClip>> Bundle::Sounds() const {
  std::vector<std::shared_ptr<const SoundClip>> clips;
  content_->Each("sound", [&](const std::string& name, const Part& part) {
    clips.push_back(
        std::make_shared<SoundClip>(name, std::make_shared<const std::string>(content_->Bytes(part))));
  });
  return clips;
}

std::string Bundle::Text(std::string_view name) const {
  const Part* part = content_->Find("text", name);
  return part ? content_->Bytes(*part) : std::string();
}

std::vector<std::string> Bundle::Names() const {
  std::vector<std::string> names;
  for (const auto& [name, part] : content_->parts) names.push_back(name);
  return names;
}

std::string Bundle::Write(std::vector<std::pair<std::string, std::string>> parts) {
  // Pixels must begin at a multiple of their size: they come first, after an index that is filled up with
  // blanks.
  std::ranges::stable_partition(parts, [](const auto& part) { return part.first.starts_with("pixels/"); });
  Json index = Json::MakeList();
  for (const auto& [name, bytes] : parts)
    index.Add(Json(Json::List{Json(name), Json(static_cast<int64_t>(bytes.size()))}));
  std::string list = index.Write(), file(kMark);
  list.resize((list.size() + 3) / 4 * 4, ' ');
  for (int shift = 0; shift < 32; shift += 8) file += static_cast<char>(list.size() >> shift & 0xff);
  file += list;
  for (const auto& [name, bytes] : parts) file += bytes;
  return file;
}
