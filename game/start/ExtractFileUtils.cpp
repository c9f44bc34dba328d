#include "game/start/ExtractFileUtils.h"

#include <chrono>
#include <filesystem>
#include <future>
#include <mutex>
#include <thread>

#include "engine/app/App.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/data/Zip.h"
#include "game/core/download/DownloadManager.h"
#include "game/start/DownloadData.h"

namespace fs = std::filesystem;

static std::string ListOf(const std::string& archive) { return archive + ".files"; }
static int64_t SizeOf(const fs::path& path) {
  std::error_code error;
  auto size = fs::file_size(path, error);
  return error ? -1 : static_cast<int64_t>(size);
}

// Returns what is wrong, or an empty text.
static std::string UnpackAndList(const std::string& archive) {
  fs::path folder = fs::path(archive).parent_path();
  std::vector<std::string> names;
  std::string mistake = Zip::Unpack(archive, folder, &names);
  if (!mistake.empty()) return mistake;
  Json::Map sizes;
  for (const std::string& name : names) sizes.emplace_back(name, SizeOf(folder / name));
  return Files::Write(ListOf(archive), Json(std::move(sizes)).Write()) ? "" : "its list cannot be written";
}

bool ExtractFileUtils::IsWhole(const ModelDownload& file) {
  auto place = DownloadManager::PlaceOf(file.path_save, file.file_name);
  if (!place) return false;
  if (!file.is_zip) return SizeOf(*place) > 0;
  auto list = Files::Read(ListOf(*place));
  if (!list) return true;
  try {
    Json sizes = Json::Parse(*list);
    for (const auto& [name, size] : sizes.Members())
      if (SizeOf(fs::path(*place).parent_path() / name) != size.AsInt()) return false;
    return true;
  } catch (const std::exception&) {
    return false;
  }
}

// A browser's page has none, and some libraries then wait for ever instead of saying so.
static bool HasThreads() {
  try {
    std::thread([] {}).join();
    return true;
  } catch (const std::system_error&) {
    return false;
  }
}

// Beside the game, which goes on meanwhile: a restaurant takes longer than a picture may. Without threads it
// is done when it is asked for.
static std::shared_future<std::string> Unpack(const std::string& archive) {
  static std::mutex one;  // archives of one folder are unpacked in the same place
  static const bool hasThreads = HasThreads();
  return std::async(hasThreads ? std::launch::async : std::launch::deferred, [archive] {
    std::lock_guard lock(one);
    return UnpackAndList(archive);
  });
}

static Routine StartUnzip(ModelDownload file, Action<> onDone, Action<> onError) {
  co_await EndOfFrame();
  auto archive = DownloadManager::PlaceOf(file.path_save, file.file_name);
  std::string mistake = "no such place";
  if (archive) {
    // Without a window the game's time runs ahead of the work.
    std::chrono::milliseconds patience(App::Settings().window ? 0 : 10);
    auto unpacking = Unpack(*archive);
    auto isDone = [=] { return unpacking.wait_for(patience) != std::future_status::timeout; };
    co_await Until(isDone);
    mistake = unpacking.get();
    Files::Remove(*archive);
  }
  if (mistake.empty()) {
    onDone();
  } else {
    Log::Error("cannot unpack " + file.file_name + ": " + mistake);
    onError();
  }
}

void ExtractFileUtils::ExtractFile(const ModelDownload& file, Action<> onDone, Action<> onError) {
  DownloadData::Instance().StartRoutine(StartUnzip(file, std::move(onDone), std::move(onError)));
}
