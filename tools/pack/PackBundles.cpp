#include <fmt/format.h>
#include <fnmatch.h>

#include <sstream>

#include "engine/data/Bundle.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "tools/pack/Steps.h"

namespace fs = std::filesystem;

namespace {

using Words = std::vector<std::string>;

struct Mistake : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Calls back with the words of each line; a mistake gets its place. "#" begins a comment.
void EachLine(Packing& packing, const std::string& file, const std::function<void(const Words&)>& take) {
  std::istringstream lines(Files::Read(file).value_or(""));
  int number = 0;
  for (std::string line; std::getline(lines, line);) {
    ++number;
    std::istringstream rest(line.substr(0, line.find('#')));
    Words words;
    for (std::string word; rest >> word;) words.push_back(word);
    if (words.empty()) continue;
    try {
      take(words);
    } catch (const std::exception& mistake) {
      packing.Report(fmt::format("{}:{}: {}", file, number, mistake.what()));
    }
  }
}

std::string MustRead(const std::string& file) {
  auto bytes = Files::Read(file);
  if (!bytes) throw Mistake("there is no " + file);
  return *bytes;
}

// Paths below a folder that fit a pattern such as "tables/*.json", in order.
std::vector<std::string> Matching(const std::string& folder, const std::string& pattern) {
  std::vector<std::string> found;
  std::string start = pattern.substr(0, pattern.find_first_of("*?["));
  fs::path from = folder + "/" + start.substr(0, start.rfind('/') == start.npos ? 0 : start.rfind('/'));
  if (fs::exists(from))
    for (const auto& entry : fs::recursive_directory_iterator(from)) {
      std::string path = fs::relative(entry.path(), folder).string();
      if (entry.is_regular_file() && fnmatch(pattern.c_str(), path.c_str(), 0) == 0) found.push_back(path);
    }
  std::sort(found.begin(), found.end());
  if (found.empty()) throw Mistake("no file fits " + pattern);
  return found;
}

}  // namespace

// content/bundles/NAME.bundle becomes bundles/NAME. A line names an asset as the game does, and may rename
// it:
//   template Prefabs/UI/Loading/UILoading
//   atlas shop as shop_atlas
//   sound Open_Popup
//   text remote_config/remote_config.json as remote_config
void PackBundles(Packing& packing) {
  auto changed = std::max(Newest(packing.output + "/atlas"), Newest(packing.output + "/sounds"));
  changed = std::max({changed, Newest(packing.content + "/screens"), Newest(packing.content + "/bundles")});
  packing.Each("bundles", ".bundle", [&](const fs::directory_entry& file, const std::string& path) {
    std::string target = "bundles/" + fs::path(path).replace_extension().string();
    if (packing.IsFresh(target, changed)) return;
    NamedFiles parts;
    int before = packing.Mistakes();
    EachLine(packing, file.path().string(), [&](const Words& words) {
      if (words.size() != 2 && (words.size() != 4 || words[2] != "as"))
        throw Mistake("takes: KIND PATH [as NAME]");
      const std::string &kind = words[0], &from = words[1], &output = packing.output;
      std::string name = words.size() == 4 ? words[3] : fs::path(from).filename().string();
      if (kind == "template") {
        parts.emplace_back("template/" + name, MustRead(output + "/screens/" + from + ".xml"));
      } else if (kind == "atlas") {
        parts.emplace_back("atlas/" + name, MustRead(output + "/atlas/" + from + ".json"));
        parts.emplace_back("pixels/" + name, MustRead(output + "/atlas/" + from + ".rgba"));
      } else if (kind == "sound") {
        parts.emplace_back("sound/" + name, MustRead(output + "/sounds/" + from + ".sound"));
      } else if (kind == "text") {
        parts.emplace_back("text/" + name, MustRead(output + "/" + from));
      } else {
        throw Mistake("no such kind of asset: " + kind);
      }
    });
    if (packing.Mistakes() == before) packing.Write(target, Bundle::Write(parts));
  });
}

// content/packages/NAME.package becomes packages/NAME.zip, which the game server gives out:
//   files tables/*.json         what the pack tool has made, by its path there; only its name is kept
//   into Restaurant3            the files of the following lines go into this folder of the archive
//   list file_key game_config   a field of its record in the content list, which names none without fields
// The list's "version auto" grows whenever the package changes.
void PackPackages(Packing& packing) {
  packing.Each("packages", ".package", [&](const fs::directory_entry& file, const std::string& path) {
    std::string name = fs::path(path).replace_extension().string();
    NamedFiles files;
    Json record = Json::MakeMap();
    std::string into;
    int before = packing.Mistakes();
    EachLine(packing, file.path().string(), [&](const Words& words) {
      if (words[0] == "into" && words.size() == 2) {
        into = words[1] + "/";
      } else if (words[0] == "files" && words.size() == 2) {
        for (const std::string& found : Matching(packing.output, words[1]))
          files.emplace_back(into + fs::path(found).filename().string(),
                             MustRead(packing.output + "/" + found));
      } else if (words[0] == "list" && words.size() == 3) {
        bool isNumber = words[2].find_first_not_of("0123456789") == std::string::npos;
        record[words[1]] = isNumber ? Json(static_cast<int64_t>(std::stoll(words[2]))) : Json(words[2]);
      } else {
        throw Mistake("takes: files PATTERN, into FOLDER, or list KEY VALUE");
      }
    });
    if (packing.Mistakes() != before) return;
    int version = WriteArchive(packing, name, files);
    if (record.Size() == 0) return;
    record["file_name"] = Json(name + ".zip");
    record["is_zip"] = Json(1);
    if (Json* wanted = record.Find("version"); wanted && wanted->IsText()) *wanted = Json(version);
    packing.Write("packages/" + name + ".json", record.Write());
  });
}
