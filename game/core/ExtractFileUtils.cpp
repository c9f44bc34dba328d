#include "game/core/ExtractFileUtils.h"

#include <filesystem>

#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/data/Zip.h"
#include "game/core/DownloadData.h"
#include "game/core/DownloadManager.h"

static Routine StartUnzip(ModelDownload file, Action<> onDone, Action<> onError) {
  co_await EndOfFrame();
  auto archive = DownloadManager::PlaceOf(file.path_save, file.file_name);
  std::string mistake = "no such place";
  if (archive) {
    mistake = Zip::Unpack(*archive, std::filesystem::path(*archive).parent_path().string());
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
