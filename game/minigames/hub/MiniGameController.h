#pragma once

#include <memory>
#include <vector>

#include "engine/object/Singleton.h"
#include "game/core/download/ModelDownload.h"

struct MiniGameModel;

// Keeps the mini-games' packages up to date, and loads and ends the game that is played: one at a time, over
// the map.
class MiniGameController : public SingletonPersistent<MiniGameController> {
 public:
  static inline std::shared_ptr<const MiniGameModel> currentModelGame;  // the one started last
  static inline std::vector<ModelDownload> listFileDownload;  // on their way since the start of the game

  void OnStart() override;

  // Starts a game from its package. When it cannot be opened nothing runs: ask IsPlaying, and only then take
  // a ticket. The package is then fetched again.
  void InitGame(int gameId, const MiniGameModel& model);
  bool IsPlaying() const { return static_cast<bool>(objGame_); }

  bool CheckFileDownloaded() const;                            // of the current game
  bool CheckFileDownloaded(const MiniGameModel& model) const;  // at any version
  bool CheckFileIsDownloading(const ModelDownload& file) const;
  static void CheckHasFileToDownload();  // all that are new or damaged
  // Fetches packages one after another. Whoever waits hears the events of their files.
  static void Fetch(const std::vector<ModelDownload>& files);

  void QuitGame();                 // back to the hub
  void QuitGameSyncData();         // another saved game has come: the map begins anew
  void QuitGameFinishBuyTicket();  // the player goes to play a level; the top bar is left to the caller

  static bool CheckHasNoti();  // the hub has not been looked at for a day
  static void SaveDayClickNoti();

 private:
  static Node* Load(const MiniGameModel& model);
  void OnSceneLoaded();
  bool EndGame();

  Ref<Node> objGame_;
};
