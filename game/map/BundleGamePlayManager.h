#pragma once

#include <string>
#include <vector>

#include "engine/draw/Sprite.h"
#include "engine/object/Action.h"

class Routine;
struct ModelDownload;

// The data packages of restaurants: what is on the device, and what is fetched. All but the first two
// restaurants play from one; a package of those two replaces what came with the game.
class BundleGamePlayManager {
 public:
  static inline std::vector<int> listBundleHotelDownloading;
  static inline std::vector<int> listHotelNeedDownLoad;  // asked for by a mail of the server

  static const ModelDownload* GetModelDownload(int hotelId);  // none for a restaurant without a package
  static bool NeedDownload(int restId);
  static bool IsDownloaded(int hotelId);  // at any version
  static bool IsDownloadingBundle(int restId);
  static void AddToListBundleDownloading(int restId);
  static void RemoveFromListBundleDownloading(int restId);
  // Notes packages that somebody else downloads; to be told when that is over.
  static Action<> NoteDownloading(const std::vector<ModelDownload>& packages);
  // The folder of a restaurant's downloaded files.
  static std::string GetHotelPath(int restId);
  // A data file of a restaurant, still enciphered, from its package or as it came with the game; empty if
  // missing.
  static std::string ReadFile(int restId, const std::string& file);

  // Fetches, unpacks and remembers one package. Progress is in percent; exactly one of the other two is
  // called, unless there is no package.
  static void Download(const ModelDownload* config, Action<float> onProgress, Action<> onDone,
                       Action<> onError);
  // The same, told to everybody by events. Does nothing for a package that is on its way already: two
  // downloads would write the same file.
  static void StartDownloadHotel(int hotelId, Action<> onDone = {}, Action<> onError = {});

  // After a level: fetches the restaurant after the next in good time.
  static void CheckAutoDownLoad();
  // At the start of the game: packages that the game must not do without or that were damaged, and the others
  // in the background.
  static std::vector<ModelDownload> CheckHasBundleForceUpdate();
  static void CheckHasBundleAutoUpdate();

  static void SetListHotelNeedDownLoad(std::vector<int> restIds) {
    listHotelNeedDownLoad = std::move(restIds);
  }
  static void StartDownloadListHotel();

  // From its address, or from the device if it was there before; none if it cannot be read.
  static void LoadHotelIcon(const std::string& url, Action<SpritePtr> callBack);

 private:
  static Routine DownloadList();
};
