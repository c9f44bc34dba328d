#include "engine/data/Zip.h"

#include <archive.h>
#include <archive_entry.h>
#include <fcntl.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <memory>
#include <set>

#include "engine/data/Files.h"

namespace fs = std::filesystem;

namespace {

using Reader = std::unique_ptr<struct archive, decltype(&archive_read_free)>;
using Writer = std::unique_ptr<struct archive, decltype(&archive_write_free)>;

// The way in which our own archives are packed, or not packed at all. Others may ask for gigabytes to unpack
// a few bytes.
bool IsPackedPlainly(struct archive* from) {
  std::string_view format = archive_format_name(from);
  return format.ends_with("(deflation)") || format.ends_with("(uncompressed)");
}

// Writes the entry's content to a file; counts down what may still come.
std::string SaveEntry(struct archive* from, const std::string& path, int64_t& bytesLeft) {
  std::ofstream out(path, std::ios::binary | std::ios::trunc);
  const void* block = nullptr;
  size_t size = 0;
  la_int64_t offset = 0;
  for (int result; (result = archive_read_data_block(from, &block, &size, &offset)) != ARCHIVE_EOF;) {
    if (result != ARCHIVE_OK)
      return archive_error_string(from) ? archive_error_string(from) : "cannot be read";
    if ((bytesLeft -= static_cast<int64_t>(size)) < 0) return "unpacks to more than allowed";
    out.write(static_cast<const char*>(block), static_cast<std::streamsize>(size));
  }
  out.close();
  // Onto the disk itself, or a flat battery could leave a saved note of files whose content never got there.
  int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
  bool isSafe = file >= 0 && fsync(file) == 0;
  if (file >= 0) close(file);
  return out && isSafe ? "" : "cannot be written";
}

// Whether a file can be put there: no folder in its place, and nothing but folders on the way.
bool HasRoom(const std::string& folder, const std::string& name) {
  auto target = Files::Inside(folder, name);
  std::error_code error;
  if (!target || fs::is_directory(*target, error)) return false;
  fs::path above = fs::path(*target).parent_path();
  while (!fs::exists(above, error) && above.has_relative_path()) above = above.parent_path();
  return fs::is_directory(above, error);
}

// Unpacks into an empty folder and lists the files that it made.
std::string UnpackBeside(const std::string& archive, const std::string& beside, Zip::Limits left,
                         std::vector<std::string>& made) {
  Reader reader(archive_read_new(), archive_read_free);
  archive_read_support_format_zip(reader.get());
  if (archive_read_open_filename(reader.get(), archive.c_str(), 1 << 16) != ARCHIVE_OK)
    return "is no archive";
  std::set<std::string> names;
  for (archive_entry* entry = nullptr;;) {
    int result = archive_read_next_header(reader.get(), &entry);
    if (result == ARCHIVE_EOF) break;
    if (result != ARCHIVE_OK)
      return archive_error_string(reader.get()) ? archive_error_string(reader.get()) : "is damaged";
    const char* given = archive_entry_pathname_utf8(entry);
    if (!given) given = archive_entry_pathname(entry);
    std::string name = given ? given : "";
    auto type = archive_entry_filetype(entry);
    if (type == AE_IFDIR) {
      // Folders come into being with their files; their names must be harmless all the same.
      while (name.ends_with('/')) name.pop_back();
      if (name != "." && !Files::Inside(beside, name)) return "names a place outside of its folder: " + name;
      continue;
    }
    if (type != AE_IFREG || archive_entry_hardlink(entry) || archive_entry_symlink(entry))
      return "holds a link: " + name;
    auto target = Files::Inside(beside, name);
    if (!target || name.ends_with('/')) return "names a place outside of its folder: " + name;
    if (--left.files < 0) return "holds more files than allowed";
    if (!IsPackedPlainly(reader.get())) return "is packed in another way: " + name;
    std::error_code error;
    fs::create_directories(fs::path(*target).parent_path(), error);
    if (std::string wrong = SaveEntry(reader.get(), *target, left.bytes); !wrong.empty())
      return wrong + ": " + name;
    name = fs::path(name).lexically_normal().string();
    if (names.insert(name).second) made.push_back(name);
  }
  return made.empty() ? "is empty" : "";
}

}  // namespace

std::string Zip::Unpack(const std::string& archive, const std::string& folder, const Limits& limits,
                        std::vector<std::string>* names) {
  std::error_code error;
  std::string beside = folder + ".unpacking";
  bool wasThere = fs::exists(folder, error);
  fs::remove_all(beside, error);
  fs::create_directories(beside, error);
  if (error) return "there is no place to unpack to: " + error.message();
  std::vector<std::string> made;
  std::string wrong = UnpackBeside(archive, beside, limits, made);
  // All or none: what could stand in the way is looked at before the first file moves.
  for (size_t i = 0; i < made.size() && wrong.empty(); ++i) {
    if (!HasRoom(folder, made[i])) wrong = "something stands in the way of " + made[i];
  }
  for (size_t i = 0; i < made.size() && wrong.empty(); ++i) {
    fs::path target = fs::path(folder) / made[i];
    fs::create_directories(target.parent_path(), error);
    fs::rename(fs::path(beside) / made[i], target, error);
    if (error) wrong = "cannot be put in place: " + made[i] + ": " + error.message();
  }
  fs::remove_all(beside, error);
  if (!wrong.empty() && !wasThere) fs::remove_all(folder, error);
  if (names) *names = std::move(made);
  return wrong.empty() ? "" : archive + " " + wrong;
}

bool Zip::Pack(const std::string& archive, const std::vector<std::pair<std::string, std::string>>& files) {
  Writer writer(archive_write_new(), archive_write_free);
  archive_write_set_format_zip(writer.get());
  std::string part = archive + ".part";
  std::error_code error;
  fs::create_directories(fs::path(archive).parent_path(), error);
  if (archive_write_open_filename(writer.get(), part.c_str()) != ARCHIVE_OK) return false;
  bool done = true;
  for (const auto& [name, content] : files) {
    std::unique_ptr<archive_entry, decltype(&archive_entry_free)> entry(archive_entry_new(),
                                                                        archive_entry_free);
    archive_entry_set_pathname_utf8(entry.get(), name.c_str());
    archive_entry_set_size(entry.get(), static_cast<la_int64_t>(content.size()));
    archive_entry_set_filetype(entry.get(), AE_IFREG);
    archive_entry_set_perm(entry.get(), 0644);
    archive_entry_set_mtime(entry.get(), 946'684'800,
                            0);  // always the same, so that equal content gives equal archives
    done = done && archive_write_header(writer.get(), entry.get()) == ARCHIVE_OK &&
           archive_write_data(writer.get(), content.data(), content.size()) ==
               static_cast<la_ssize_t>(content.size());
  }
  done = archive_write_close(writer.get()) == ARCHIVE_OK && done;
  if (done) fs::rename(part, archive, error);
  if (done && !error) return true;
  fs::remove(part, error);
  return false;
}
