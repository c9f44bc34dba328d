#include "game/core/DownloadManager.h"

#include "engine/app/App.h"
#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/net/Http.h"

std::optional<std::string> DownloadManager::PlaceOf(const std::string& folder, const std::string& fileName) {
  const std::string& data = App::Settings().data;
  if (folder.empty() || folder.starts_with('.')) return std::nullopt;
  auto place = Files::Inside(data, folder);
  if (place) place = Files::Inside(*place, fileName);
  if (!place) Log::Error("refused as a place for a download: " + folder + "/" + fileName);
  return place;
}

void DownloadManager::Download(const std::string& url, const std::string& folder, const std::string& fileName,
                               Action<float> onProgress, Action<> onDone, Action<> onError) {
  auto place = PlaceOf(folder, fileName);
  if (!place) return onError();
  Http::Send(
      {.url = url, .saveTo = *place}, [=](const HttpReply& reply) { reply.IsOk() ? onDone() : onError(); },
      [=](int64_t received, int64_t all) {
        if (all > 0) onProgress(static_cast<float>(received) / static_cast<float>(all) * 100);
      });
}
