#pragma once

#include <string>
#include <vector>

#include "game/core/device/GATrackingItemType.h"
#include "game/data/analytics/GameAnalytics.h"

enum class RewardType;
struct GameRewardItem;
struct HotelEmailData;
struct UnlockData;

// Grants rewards of every kind and answers what many screens ask about the player and the device.
class GameUtils {
 public:
  // --- rewards. The balance operation completes and sends the analytics data, if given.
  static void SaveGameRewardItem(const GameRewardItem& reward, bool raiseEvent = true,
                                 const AnalyticData& analytic = {},
                                 const std::string& trackingItemType = GATrackingItemType::Other);
  static void SaveListGameRewardItem(const std::vector<GameRewardItem>& list, bool raiseEvent = true,
                                     const AnalyticData& analytic = {},
                                     const std::string& trackingItemType = GATrackingItemType::Other);
  static void MinusGameRewardItem(const GameRewardItem& reward, bool raiseEvent = true,
                                  const AnalyticData& analytic = {},
                                  const std::string& trackingItemType = GATrackingItemType::Other);
  static void SaveForceGameReward(const GameRewardItem& reward, bool raiseEvent,
                                  const AnalyticData& analytic = {});
  static void SaveForceListGameRewardData(const std::vector<GameRewardItem>& list,
                                          const AnalyticData& analyticData = {});

  static std::string GetRewardIcon(const GameRewardItem& reward);
  static bool IsUnLockRewardItem(RewardType type);
  static bool IsUnlockAnyBoost();
  static std::vector<RewardType> GetRandomBoostReward(int numReward);
  static std::vector<RewardType> GetRandomBoostCardReward(int numReward);
  static std::vector<GameRewardItem> GetRandomRewardUnlockRestaurant(
      const std::vector<GameRewardItem>& originalRewards);
  // Rewards of a gift code or a chat gift; what cannot be read or is no honest reward is left out.
  static std::vector<GameRewardItem> GetRewardFromServer(const std::string& textReward);

  // --- for reports of balances that name the coin and the cause
  static std::string getGATrackingResourceCoinName(int regionId);
  static std::string getGATrackingItemIdByAnalyticData(const AnalyticData& analyticDatas);

  // --- progress
  static bool IsFeatureUnlocked(const UnlockData& data);               // has reached the level
  static bool IsFeatureUnlockedCompleteLevel(const UnlockData& data);  // has won it
  static bool IsFeatureUnlockedV2(const UnlockData& data);             // has won the level two before it
  static bool IsFeatureActiveBtn(const UnlockData& data);
  static bool RestIsUnlock(int restId);
  static int GetNewestRestId();
  static int GetNewestRegionId();
  static int FindRegionByRestId(int restId);
  static int GetTotalStars();
  static std::string GetRestaurantName(int restaurantId);

  // --- profile and device
  static constexpr const char* KeyRandomAvt = "rand_avt";
  static inline bool isShowUpdate = false;  // the map has offered the update in this run
  static inline bool isFirstTimeGoMap = true;
  static bool FirstTimeGoMap();  // true once in a run, for what greets the player only then
  static void SetFirstTimeGoMap() { isFirstTimeGoMap = true; }
  static bool HasInternet();
  static bool InSceneMap();
  static bool InSceneGamePlay();
  static bool InSceneDownloadData();
  static bool IsScreenIpad();
  static std::string RemoveEmoji(const std::string& text);
  static bool HasSpecialChars(const std::string& text);
  static bool NeedChangeName();
  static bool HasKeyRandomAvatar();
  static void SetKeyRandomAvatar();
  static bool IsNeedUpdateVersion(const std::string& oldVersion, const std::string& newVersion);

  // --- durations
  static std::string GetTimeString(std::string format, int seconds);  // fills %dd %hh %mm %ss and %d %h %m %s
  static std::string GetTimeString(int numberSeconds);                // "1h30m"
  static std::string GetTimeStringFormat(int seconds);                // "01h 02m"
  static std::string GetTimeStringFormat2(int seconds);               // "01h 02m 05s"
  static std::string GetTimeStringFormat3(int seconds);               // "01:02:05"
  static std::string GetTimeStringByTimeSpan(double seconds);         // "01h:02m"

  // --- written in server/settings/ProfileChange.cpp
  static void CheckChangeNameDisconnect();
  static void DeleteKeyCacheChangeName();
  static void RandomAvatar();

  // --- written in server/mail/EmailManager.cpp
  static void SaveForceHotelData(const std::vector<HotelEmailData>& list);
};
