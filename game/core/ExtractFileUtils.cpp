#include "game/core/ExtractFileUtils.h"

#include <chrono>
#include <filesystem>
#include <future>
#include <mutex>

#include "engine/app/App.h"
#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/data/Zip.h"
#include "game/core/DownloadData.h"
#include "game/core/DownloadManager.h"

// Beside the game, which goes on meanwhile: a restaurant takes longer than a picture may.
static std::shared_future<std::string> Unpack(const std::string& archive) {
  static std::mutex one;  // archives of one folder are unpacked in the same place
  return std::async(std::launch::async, [archive] {
    std::lock_guard lock(one);
    return Zip::Unpack(archive, std::filesystem::path(archive).parent_path().string());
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
    auto isDone = [=] { return unpacking.wait_for(patience) == std::future_status::ready; };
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
