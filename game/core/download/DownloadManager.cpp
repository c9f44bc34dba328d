/*
 * Fetches single files into the data folder. Download first asks PlaceOf for a path and hands it
 * to Http, whose reply decides between onDone and onError. PlaceOf also serves alone, to find
 * where a file lies.
 */
#include "game/core/download/DownloadManager.h"

#include <algorithm>
#include <initializer_list>

#include "engine/app/App.h"
#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/net/Http.h"

// A folder in the place of one of the game's own files, or of a log that its store is about to begin, would
// make them useless.
static bool IsOurs(const std::string& folder) {
  // Compares the beginning only, so a folder below "save.db" or one called "save.db-old" is
  // refused as well.
  return std::ranges::any_of(std::initializer_list<const char*>{"save.db", "phone.json", "device.log"},
                             [&](const char* name) { return folder.starts_with(name); });
}

std::optional<std::string> DownloadManager::PlaceOf(const std::string& folder, const std::string& fileName) {
  std::optional<std::string> place;
  if (!folder.starts_with('.') && !IsOurs(folder)) place = Files::Inside(App::Settings().data, folder);
  // Checked against the folder rather than the data folder, so that a file name cannot lead into a
  // neighbouring folder.
  if (place) place = Files::Inside(*place, fileName);
  if (!place) Log::Error("refused as a place for a download: " + folder + "/" + fileName);
  return place;
}

void DownloadManager::Download(const std::string& url, const std::string& folder, const std::string& fileName,
                               Action<float> onProgress, Action<> onDone, Action<> onError) {
  auto place = PlaceOf(folder, fileName);
  // A refused place calls onError before Download returns, and no request is sent.
  if (!place) return onError();
  Http::Send(
      {.url = url, .saveTo = *place}, [=](const HttpReply& reply) { reply.IsOk() ? onDone() : onError(); },
      [=](int64_t received, int64_t all) {
        // Without a known total there is nothing to divide by, so no progress is told; 512 of 2048
        // bytes gives 25.
        if (all > 0) onProgress(static_cast<float>(received) / static_cast<float>(all) * 100);
      });
}
