#include "game/core/download/WebPicture.h"

#include <map>
#include <vector>

#include "engine/data/Files.h"
#include "engine/net/Http.h"
#include "engine/object/Guarded.h"
#include "game/core/Md5Utils.h"
#include "game/core/download/DownloadManager.h"
#include "game/core/download/IOUtils.h"

static constexpr size_t kMost = 50;  // kept in memory
static constexpr int64_t kMostBytes = 2 << 20;

static std::map<std::string, SpritePtr> pictures;                      // by their files
static std::map<std::string, std::vector<Action<SpritePtr>>> awaited;  // who waits for those on their way

// None if the file is no picture; it is deleted then.
static SpritePtr Read(const std::string& path) {
  SpritePtr picture;
  if (Files::Exists(path)) Guarded("a picture", [&] { picture = IOUtils::LoadSpriteFromCache(path); });
  if (!picture) return nullptr;
  if (pictures.size() >= kMost) pictures.clear();
  return pictures[path] = picture;
}

void WebPicture::Load(const std::string& url, const std::string& folder, Action<SpritePtr> onLoaded) {
  auto place = url.empty() ? std::nullopt : DownloadManager::PlaceOf(folder, Md5Utils::CreateMD5Hash(url));
  if (!place) return onLoaded(nullptr);
  if (auto kept = pictures.find(*place); kept != pictures.end()) return onLoaded(kept->second);
  if (SpritePtr picture = Read(*place)) return onLoaded(picture);
  // A list may show the same one many times.
  awaited[*place].push_back(std::move(onLoaded));
  if (awaited[*place].size() > 1) return;
  Http::Send({.url = url, .saveTo = *place, .maxBytes = kMostBytes}, [path = *place](const HttpReply& reply) {
    SpritePtr picture = reply.IsOk() ? Read(path) : nullptr;
    auto waiting = awaited.extract(path);  // lives as long as the loop
    for (const auto& tell : waiting.mapped()) tell(picture);
  });
}
