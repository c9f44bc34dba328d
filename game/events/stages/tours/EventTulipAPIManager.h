#pragma once

#include <memory>

#include "engine/object/Action.h"

struct TableEventTulip;

namespace EventTulip {

struct StageData;

// The tulip event: stages of short levels. A lost one leads back to the stage's first, unless the player pays
// to keep the place; each complete stage pays, and a flower grows.
class APIManager {
 public:
  static inline std::shared_ptr<const TableEventTulip> data;
  static inline bool playTulip = false;  // a level was played: the map shows the event again
  static inline int levelReset = -1;     // the level held before the last fall, until that is shown

  static void SetData(std::shared_ptr<const TableEventTulip> table) { data = std::move(table); }
  static void GetEventData();  // waits for the server's clock
  static void ClearAllData();  // the account is another one
  static int GetTimeRemainEvent();
  static int GetRunId();
  static bool IsUnlocked();
  static bool HotelDownloaded();
  static void DownloadHotel();

  static int GetMaxStage();
  static int GetCurrentStage();  // how many are complete and paid
  static int GetCurrentLevel();  // the last one won; the next is to be played
  static const StageData* GetCurrentStageData();
  static bool GetAllStage();   // all are complete and paid
  static bool HasLevel();      // one is still to be won
  static bool IsStageDone();   // and waits to be paid
  static bool IsShowNSC();     // there is something to lose
  static bool CanKeepLevel();  // which a second chance would save
  static bool ClaimStage();    // once for each
  static void LevelUp();       // a level is won
  static void ResetLevel();    // lost or left: back to the stage's first level, and a heart is gone
  static void NoteLoss();      // lost, but the player may still keep the place
  static void KeepLevel();     // and has paid for it
  static void SettleLoss();    // back on the map: whoever left instead of answering has given the place up

  static bool HasShowFirstTime();
  static void SetKeyShowFirstTime();
  static Action<> CanAutoPopEventTulip();

 private:
  static void FallBack();
};

}  // namespace EventTulip
