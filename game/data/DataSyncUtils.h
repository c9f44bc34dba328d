#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Json.h"

struct ChooseDataModel;

enum class DATA_SELECTION { NONE, SERVER, CLIENT };

// Stands between the saved game and its copy on the server. Notes which saved values have changed since the
// server last heard of them; builds what is sent, and writes down what comes from there. A category is one
// value map of a saved item, such as "cr_i".
class DataSyncUtils {
 public:
  using SavedTexts = std::vector<std::pair<std::string, std::string>>;  // by category

  static void AddChangedKey(const std::string& cateId, const std::string& k, Json v);
  static void AddDeletedKey(const std::string& cateId, const std::string& k);
  // The whole category is sent next time; what was noted of it no longer matters.
  static void AddCategoryForceSet(const std::string& category);
  static void AddKeysCategoryForceSetCheckDuplicate(const std::vector<std::string>& categories);
  static void SendChangesWhole();  // the same for each category in which something has changed

  // {category: {"ch": {key: value}, "del": [key]}}. Lost with the run: what is in it then is sent whole in
  // the next one.
  static const Json& SyncDatas() { return dictDataSync; }
  static const std::vector<std::string>& GetListCategoryForceSet();
  static bool IsNeedSync();  // until the server has said that it has everything
  static void ClearSyncDatas();
  static void ClearCategoryForceSet();

  // For a push: hand over what is to be sent, and begin anew. Until it is settled the categories count as
  // unsent, however the game ends; if it did not arrive they are sent whole.
  static Json TakeSyncDatas();
  static std::vector<std::string> TakeCategoryForceSet();
  static void SettlePush(const std::vector<std::string>& categories, bool hasArrived);
  static void GiveUpPushes();  // none of those under way will be settled
  static std::vector<std::string> GetAllKeysFromDict(const Json& journal);

  // The saved game as the server keeps it: {category: contents}.
  static Json GetAllPlayerDataDict();
  static Json GetPlayerDataForce(const std::vector<std::string>& categories);

  // Which of the two saved games is further along: by the newest restaurant in which they differ, and then by
  // gems.
  static DATA_SELECTION GetDataSelection(const Json& playerDataServer);
  // How often that one was sent to the server; see DataCurrency.
  static int GetPushCount(const Json& playerDataServer);

  // Each device notes in the saved game when something was last won on it. So whoever has two copies knows
  // whether all of one is in the other, wherever they were played. See DataItemBase::IsWon.
  static void NoteWin();
  static void WithoutWin(const std::function<void()>& change);  // whatever it changes, nothing was won
  static bool HasAllWins(const Json& playerDataServer);         // that were made in the saved game here
  // The saved game here takes that one's place, also on devices that know it.
  static void Replace(const Json& playerDataServer);
  // Another one after each win and each purchase, on any device.
  static std::string GetStanding();
  static std::string GetStanding(const Json& playerDataServer);
  // What the player is shown of them.
  static ChooseDataModel GetLocalData();
  static ChooseDataModel GetServerData(const Json& playerDataServer);

  // The server's copy as it is saved here; empty when any of it cannot be read.
  static SavedTexts ReadData(const Json& playerDataDict);
  // Puts it in the place of the saved game. What the copy lacks stays, unless it is somebody else's.
  static void SaveData(SavedTexts texts, bool isOthers = false);
  static void ReloadGameData();  // from the saved settings; all that is marked OF_PLAYER begins anew
  // Another one after each change of the saved game, also to one of the same player.
  static int NumberOfSavedGame() { return numberOfSavedGame; }
  // Forgets the player: every saved value goes, but for those of the device, the login and the consent.
  static void DeleteAllKeyWithIgnore();

 private:
  static bool IsIgnored(std::string_view category, std::string_view key);
  static Json& EntryOf(const std::string& category);
  static void SaveUnsent();

  static inline int numberOfSavedGame = 0;
  static inline Json dictDataSync = Json::MakeMap();
  static inline std::vector<std::string> listCategoryForceSet;
  static inline std::vector<std::string> underWay;
  static inline bool isForceSetLoaded = false;
};
