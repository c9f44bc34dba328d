/*
 * Packs and unpacks zip archives in a scratch folder and compares what lies there before and
 * after. Good input has to replace older files, and refused input has to leave the folder as it
 * was. WriteArchive builds through libarchive the archives that Zip::Pack is not asked for, and
 * Picture turns the files below the root into one string, so that one comparison shows a stray
 * file as well as a changed one.
 */
#include "engine/data/Zip.h"

#include <archive.h>
#include <archive_entry.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>

#include "engine/data/Cipher.h"
#include "engine/data/Files.h"

namespace fs = std::filesystem;

namespace {

struct Entry {
  std::string name, content, link = "";
};

// As an attacker would: whatever names and links are asked for.
void WriteArchive(const std::string& path, const std::vector<Entry>& entries) {
  struct archive* to = archive_write_new();
  archive_write_set_format_zip(to);
  // A failed ASSERT leaves this helper only; the test that called it goes on.
  ASSERT_EQ(archive_write_open_filename(to, path.c_str()), ARCHIVE_OK);
  for (const Entry& one : entries) {
    archive_entry* entry = archive_entry_new();
    archive_entry_set_pathname(entry, one.name.c_str());
    archive_entry_set_filetype(entry, one.link.empty() ? AE_IFREG : AE_IFLNK);
    if (!one.link.empty()) archive_entry_set_symlink(entry, one.link.c_str());
    archive_entry_set_size(entry, static_cast<la_int64_t>(one.content.size()));
    archive_entry_set_perm(entry, 0644);
    archive_write_header(to, entry);
    archive_write_data(to, one.content.data(), one.content.size());
    archive_entry_free(entry);
  }
  archive_write_close(to);
  archive_write_free(to);
}

class ZipTest : public testing::Test {
 protected:
  // The process id keeps test programs that run at the same time out of each other's folders.
  std::string root = fs::temp_directory_path().string() + "/zip-" + std::to_string(getpid());
  std::string folder = root + "/data/maps", archive = root + "/a.zip";
  void SetUp() override { Files::Write(folder + "/old.txt", "old"); }
  void TearDown() override { fs::remove_all(root); }

  // Everything below the root but the archive, with its content.
  std::string Picture() {
    std::vector<std::string> lines;
    // The iterator does not descend into linked folders, so a link back to the root causes no
    // endless walk. Empty folders and links to folders leave no trace in the result.
    for (const auto& entry : fs::recursive_directory_iterator(root))
      if (entry.is_regular_file() && entry.path() != archive)
        lines.push_back(fs::relative(entry.path(), root).string() + "=" +
                        *Files::Read(entry.path().string()) + " ");
    // A directory is listed in no fixed order, so the lines are sorted to make two pictures
    // comparable.
    std::sort(lines.begin(), lines.end());
    std::string all;
    for (const std::string& line : lines) all += line;
    return all;
  }
};

}  // namespace

TEST_F(ZipTest, UnpacksOverOlderFiles) {
  ASSERT_TRUE(Zip::Pack(archive, {{"old.txt", "new"}, {"deep/er/b.txt", "b"}}));
  EXPECT_EQ(Zip::Unpack(archive, folder), "");
  EXPECT_EQ(Picture(), "data/maps/deep/er/b.txt=b data/maps/old.txt=new ");
}

TEST_F(ZipTest, ARefusedArchiveLeavesNothingBehind) {
  // The byte case adds up to 600 + 600 = 1200, above 1000, though either file alone would pass;
  // the file case has four entries, above 3.
  Zip::Limits small{1000, 3};
  struct Case {
    const char* what;
    std::vector<Entry> entries;
  };
  // In the cases with two entries a harmless one comes first, so an unpacker that writes as it
  // reads would leave that file behind and change the picture. The paths that lead out end below
  // the root, for example data/maps/../../evil.txt at evil.txt, where Picture can see them.
  const Case cases[] = {
      {"path upwards", {{"fine.txt", "x"}, {"../../evil.txt", "x"}}},
      {"path upwards in the middle", {{"fine.txt", "x"}, {"a/../../evil.txt", "x"}}},
      {"absolute path", {{"fine.txt", "x"}, {root + "/evil.txt", "x"}}},
      {"link that leads out", {{"out", "", "../.."}, {"out/evil.txt", "x"}}},
      {"too many bytes", {{"fine.txt", std::string(600, 'x')}, {"more.txt", std::string(600, 'x')}}},
      {"too many files", {{"1", "x"}, {"2", "x"}, {"3", "x"}, {"4", "x"}}},
      {"nothing in it", {}},
      {"in the way of a folder", {{"new.txt", "x"}, {"old.txt/below", "x"}}},
  };
  std::string before = Picture();
  for (const Case& one : cases) {
    SCOPED_TRACE(one.what);
    WriteArchive(archive, one.entries);
    EXPECT_NE(Zip::Unpack(archive, folder, small), "");
    EXPECT_EQ(Picture(), before);
  }
  // Damaged in the middle of its second file.
  Zip::Pack(archive, {{"a", std::string(50'000, 'a')}, {"b", Cipher::RandomBytes(50'000)}});
  std::string bytes = *Files::Read(archive);
  bytes.replace(bytes.size() / 2, 200, 200, '\xff');
  // The first variant keeps its length but has 200 bytes overwritten, the second loses its latter
  // half and with it the directory that a zip has at its end, and the third was no zip at all.
  for (const std::string& damaged : {bytes, bytes.substr(0, bytes.size() / 2), std::string("no archive")}) {
    Files::Write(archive, damaged);
    // The default limits apply here: 100,000 bytes would break the small ones, and the refusal
    // would then say nothing about the damage.
    EXPECT_NE(Zip::Unpack(archive, folder), "");
    EXPECT_EQ(Picture(), before);
  }
}

TEST_F(ZipTest, ALinkThatWasThereIsNotFollowedOut) {
  fs::create_directory_symlink(root, folder + "/out");
  std::string before = Picture();
  WriteArchive(archive, {{"fine.txt", "x"}, {"out/evil.txt", "x"}});
  EXPECT_NE(Zip::Unpack(archive, folder), "");
  EXPECT_EQ(Picture(), before);
}
