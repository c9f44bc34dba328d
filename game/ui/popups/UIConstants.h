/*
 * Gives the code one spelling for each screen file path. The compiler checks the constant's name
 * where it is used, but the text itself is tried only when a screen is loaded. Each path starts
 * with Prefabs/UI/, goes on with one or two folders and ends in a last part equal to the
 * constant's own name. ShowOverlay hands the whole path to ScreenFile::Create, while
 * AssetbundleLoader::LoadBundleUI keeps only the last part and looks for a table row with exactly
 * that bundleName. So a changed string must go together with the screen file and with any table
 * row that names it.
 */
#pragma once

// The names of all popups: the path of each one's screen file.
struct UIConstants {
  // A closing UIPopup reports popupName + suffixName to the popup manager, so a suffix must not
  // turn one name into another. UIGameWin with the suffix "Replay" would give precisely the text
  // of UIGameWinReplay.
  static constexpr const char* UIGameWinReplay = "Prefabs/UI/GamePlay/UIGameWinReplay";
  static constexpr const char* UIGameWin = "Prefabs/UI/GamePlay/UIGameWin";
  static constexpr const char* UIGameLose = "Prefabs/UI/GamePlay/UIGameLose";
  static constexpr const char* UIGamePause = "Prefabs/UI/GamePlay/UIGamePause";
  static constexpr const char* UIGoal = "Prefabs/UI/GamePlay/UIGoal";
  static constexpr const char* UILoseHeart = "Prefabs/UI/GamePlay/UILoseHeart";
  static constexpr const char* UISecondChance = "Prefabs/UI/GamePlay/UISecondChance";
  // From here on come three pairs in which the second name is the first with Ads at its end. They
  // are separate screen files. FindRow compares whole names, so a search for UINeedMoreTime does
  // not stop at a row called UINeedMoreTimeAds.
  static constexpr const char* UINeedMoreTime = "Prefabs/UI/GamePlay/UINeedMoreTime";
  static constexpr const char* UINeedMoreTimeAds = "Prefabs/UI/GamePlay/UINeedMoreTimeAds";
  static constexpr const char* UINeedMoreCus = "Prefabs/UI/GamePlay/UINeedMoreCus";
  static constexpr const char* UINeedMoreCusAds = "Prefabs/UI/GamePlay/UINeedMoreCusAds";
  static constexpr const char* UINeedMoreSpecial = "Prefabs/UI/GamePlay/UINeedMoreSpecial";
  static constexpr const char* UINeedMoreSpecialAds = "Prefabs/UI/GamePlay/UINeedMoreSpecialAds";
  static constexpr const char* UIBoosterHelp = "Prefabs/UI/GamePlay/UIBoosterHelp";

  // How LoadBundleUI reads such a path: in Prefabs/UI/Map/UILevelGoal the last slash is at index
  // 14, so the text from index 15, UILevelGoal, is compared with bundleName. ScreenFile::Create
  // gets all of it, folder included.
  static constexpr const char* UILevelGoal = "Prefabs/UI/Map/UILevelGoal";
  static constexpr const char* UIBuyBoost = "Prefabs/UI/Map/UIBuyBoost";
  // These are plain character pointers, so == between two of them compares addresses and not text.
  // Make one side a std::string before comparing, as UIPopup has done already by keeping its
  // popupName as a string.
  static constexpr const char* UIShop = "Prefabs/UI/Map/UIShop";
  static constexpr const char* UISmallIAP = "Prefabs/UI/Map/UISmallIAP";
  static constexpr const char* UIMsgBox = "Prefabs/UI/Map/UIMsgBox";
  static constexpr const char* UIBuyHeart = "Prefabs/UI/Map/UIBuyHeart";
  static constexpr const char* UISetting = "Prefabs/UI/Map/UISetting";
  static constexpr const char* UILanguage = "Prefabs/UI/Map/UILanguage";
  static constexpr const char* UIChooseData = "Prefabs/UI/Map/UIChooseData";
  static constexpr const char* UIChooseDataAuto = "Prefabs/UI/Map/UIChooseDataAuto";
  static constexpr const char* UIMultipleDeviceLogin = "Prefabs/UI/Map/UIMultipleDeviceLogin";
  static constexpr const char* UIRewardHotel = "Prefabs/UI/Map/UIRewardHotel";
  static constexpr const char* UICompletedHotel = "Prefabs/UI/Map/UICompletedHotel";
  static constexpr const char* UIComingSoon = "Prefabs/UI/Map/UIComingSoon";
  static constexpr const char* UIEmail = "Prefabs/UI/Map/UIEmail";
  static constexpr const char* UIFreeReward = "Prefabs/UI/Map/UIFreeReward";
  // This one lies in Map, although UILoading and UILoadingNew lie in the folder Loading. Moving it
  // means changing the path here for ScreenFile::Create; a lookup by the last part would not
  // notice the move, since it drops the folder.
  static constexpr const char* UILoadingScene = "Prefabs/UI/Map/UILoadingScene";
  static constexpr const char* UILoadIndicator = "Prefabs/UI/Map/UILoadIndicator";
  static constexpr const char* UIMap = "Prefabs/UI/Map/UIMap";
  static constexpr const char* UINavi = "Prefabs/UI/Map/UINavi";
  static constexpr const char* UITopBar = "Prefabs/UI/Map/UITopBar";
  static constexpr const char* UIReward = "Prefabs/UI/Map/UIReward";
  static constexpr const char* UIAchievement = "Prefabs/UI/Map/UIAchievement";
  static constexpr const char* UIDoubleReward = "Prefabs/UI/Map/UIDoubleReward";
  static constexpr const char* UIStarterPack = "Prefabs/UI/Map/UIStarterPack";
  static constexpr const char* UIEasterDay = "Prefabs/UI/Map/UIEasterDay";
  static constexpr const char* UIRewardRate = "Prefabs/UI/Map/UIRewardRate";
  static constexpr const char* UIRate = "Prefabs/UI/Map/UIRate";
  static constexpr const char* UISpinWheel = "Prefabs/UI/Map/UISpinWheel";
  static constexpr const char* UIWatchAds = "Prefabs/UI/Map/UIWatchAds";
  static constexpr const char* UIUserProfile = "Prefabs/UI/Map/UIUserProfile";
  static constexpr const char* UIDailyQuest = "Prefabs/UI/Map/UIDailyQuest";
  static constexpr const char* UIUpdateVersion = "Prefabs/UI/Map/UIUpdateVersion";
  static constexpr const char* UIRewardUpdate = "Prefabs/UI/Map/UIRewardUpdate";
  // The underscore belongs to the last path part as well. FindRow compares exactly, so a row
  // spelled without it, or with other capitals, is not found and LoadBundleUI ends in onError.
  static constexpr const char* UIIOS14_Request = "Prefabs/UI/Map/UIIOS14_Request";
  static constexpr const char* UIIOS14_RequestConfig = "Prefabs/UI/Map/UIIOS14_RequestConfig";
  static constexpr const char* UIPiggyBank = "Prefabs/UI/Map/UIPiggyBank";
  static constexpr const char* UIBeginnerPack = "Prefabs/UI/Map/UIBeginnerPack";
  static constexpr const char* UIVipPack = "Prefabs/UI/Map/UIVipPack";
  // The spelling Infor stands in the string too. Changing it in the string alone would ask for
  // another screen file, and changing it in the constant alone would end the match between name
  // and last part.
  static constexpr const char* UIVipPackInfor = "Prefabs/UI/Map/UIVipPackInfor";
  static constexpr const char* UIRecommendLogin = "Prefabs/UI/Map/UIRecommendLogin";
  static constexpr const char* UIPurchaseCancel = "Prefabs/UI/Map/UIPurchaseCancel";
  static constexpr const char* UIChat = "Prefabs/UI/Map/UIChat";
  static constexpr const char* UIFanpage = "Prefabs/UI/Map/UIFanpage";
  static constexpr const char* UIBackPack = "Prefabs/UI/Map/UIBackPack";
  static constexpr const char* UILuckyBoxAds = "Prefabs/UI/Map/UILuckyBoxAds";
  static constexpr const char* UIAchievementUnlock = "Prefabs/UI/Map/UIAchievementUnlock";
  static constexpr const char* UIDailyQuestUnlock = "Prefabs/UI/Map/UIDailyQuestUnlock";
  static constexpr const char* UIBubbleAds = "Prefabs/UI/Map/UIBubbleAds";
  static constexpr const char* UIFreeCoin = "Prefabs/UI/Map/UIFreeCoin";
  static constexpr const char* UIChapter = "Prefabs/UI/Map/UIChapter";
  static constexpr const char* UIHappiness = "Prefabs/UI/Map/UIHappiness";
  static constexpr const char* UICupcakeBakery = "Prefabs/UI/Map/UICupcakeBakery";
  static constexpr const char* UIFreeGem = "Prefabs/UI/Map/UIFreeGem";
  static constexpr const char* UINoAds = "Prefabs/UI/Map/UINoAds";
  static constexpr const char* UIFailurePack = "Prefabs/UI/Map/UIFailurePack";
  static constexpr const char* UISpecialOffer = "Prefabs/UI/Map/UISpecialOffer";
  static constexpr const char* UIPhotoAlbum = "Prefabs/UI/Map/UIPhotoAlbum";
  static constexpr const char* UIExtendTimeByGem = "Prefabs/UI/Map/UIExtendTimeByGem";
  static constexpr const char* UINoInternet = "Prefabs/UI/Map/UINoInternet";
  static constexpr const char* UIBundleFailurePack = "Prefabs/UI/Map/UIBundleFailurePack";
  static constexpr const char* UIRecommendJoinTeam = "Prefabs/UI/Map/UIRecommendJoinTeam";
  static constexpr const char* UIFreeLive = "Prefabs/UI/Map/UIFreeLive";
  static constexpr const char* UIRecommendJoinTeamUnlock = "Prefabs/UI/Map/UIRecommendJoinTeamUnlock";

  // One folder deeper than the other paths. LastPart searches from the end, so the additional
  // DailyBonus folder makes no difference there and UIDailyBonus is left.
  static constexpr const char* UIDailyBonus = "Prefabs/UI/Map/DailyBonus/UIDailyBonus";

  static constexpr const char* UILoading = "Prefabs/UI/Loading/UILoading";
  static constexpr const char* UILoadingNew = "Prefabs/UI/Loading/UILoadingNew";

  static constexpr const char* UIUpgrade = "Prefabs/UI/Upgrade/UIUpgrade";
  // Upgrade, Fashion and Decorate each have a convert screen, and the feature is written into the
  // last part for a reason. Were all three called UIConvert, FindRow would return the first such
  // row for each of them, and they would share one entry in cacheUI_.
  static constexpr const char* UIUpgradeConvert = "Prefabs/UI/Upgrade/UIUpgradeConvert";
  static constexpr const char* UIUpgradeClaim = "Prefabs/UI/Upgrade/UIUpgradeClaim";

  static constexpr const char* UIQuestHT = "Prefabs/UI/EventHT/UIQuestHT";
  static constexpr const char* UILeaderHT = "Prefabs/UI/EventHT/UILeaderHT";

  static constexpr const char* UIFashion = "Prefabs/UI/Fashion/UIFashion";
  static constexpr const char* UIBuyFashion = "Prefabs/UI/Fashion/UIBuyFashion";
  static constexpr const char* UIFashionCardConvert = "Prefabs/UI/Fashion/UIFashionCardConvert";

  static constexpr const char* UITaskDecorate = "Prefabs/UI/Decorate/UITaskDecorate";
  static constexpr const char* UIRequireCard = "Prefabs/UI/Decorate/UIRequireCard";
  static constexpr const char* UIDecorateInfor = "Prefabs/UI/Decorate/UIDecorateInfor";
  static constexpr const char* UIDecorateConvert = "Prefabs/UI/Decorate/UIDecorateConvert";

  static constexpr const char* UIWorldTour = "Prefabs/UI/WorldTour/UIWorldTour";
  static constexpr const char* UIWorldTourWin = "Prefabs/UI/WorldTour/UIWorldTourWin";
  static constexpr const char* UIWorldTourLose = "Prefabs/UI/WorldTour/UIWorldTourLose";
  // The ending WT keeps this apart from UIBuyHeart in Map and UIBuyHeartTulip in EventTulip once
  // the folders are cut off.
  static constexpr const char* UIBuyHeartWT = "Prefabs/UI/WorldTour/UIBuyHeartWT";
  static constexpr const char* UIWorldTourIntro = "Prefabs/UI/WorldTour/UIWorldTourIntro";

  static constexpr const char* UIFinishEndless = "Prefabs/UI/Endless/UIFinishEndless";
  // A level goal screen besides the ones in Map and EventTulip. The constants must differ within
  // one struct anyway, and repeating the constant in the path makes the last parts differ too.
  static constexpr const char* UILevelGoalEndless = "Prefabs/UI/Endless/UILevelGoalEndless";
  static constexpr const char* UIEndlessIntro = "Prefabs/UI/Endless/UIEndlessIntro";
  static constexpr const char* UILeaderEndless = "Prefabs/UI/Endless/UILeaderEndless";

  static constexpr const char* UIEventTulip = "Prefabs/UI/EventTulip/UIEventTulip";
  static constexpr const char* UIBuyHeartTulip = "Prefabs/UI/EventTulip/UIBuyHeartTulip";
  static constexpr const char* UILevelGoalTulip = "Prefabs/UI/EventTulip/UILevelGoalTulip";
  static constexpr const char* UIGameLoseTulip = "Prefabs/UI/EventTulip/UIGameLoseTulip";
  // Here the folder keeps the full names apart: UIGameWin with the suffix "Tulip" gives a path in
  // GamePlay, this one is in EventTulip. Their last parts would be equal, though, so a lookup that
  // drops the folder could not tell the two.
  static constexpr const char* UIGameWinTulip = "Prefabs/UI/EventTulip/UIGameWinTulip";
  static constexpr const char* UITulipPack = "Prefabs/UI/EventTulip/UITulipPack";
  static constexpr const char* UIConfirmTulip = "Prefabs/UI/EventTulip/UIConfirmTulip";

  static constexpr const char* UIMiniGame = "Prefabs/UI/MiniGame/UIMiniGame";
  static constexpr const char* UIConvertRuby = "Prefabs/UI/MiniGame/UIConvertRuby";
  static constexpr const char* UIBuyTicketMiniGame = "Prefabs/UI/MiniGame/UIBuyTicketMiniGame";
  static constexpr const char* UIConvertStoneMiniGame = "Prefabs/UI/MiniGame/UIConvertStoneMiniGame";

  static constexpr const char* UIAmazingOcean = "Prefabs/UI/EventAmazingOcean/UIAmazingOcean";
  static constexpr const char* UIConvertSeashell = "Prefabs/UI/EventAmazingOcean/UIConvertSeashell";

  static constexpr const char* UIPhotoPuzzle = "Prefabs/UI/EventPhotoPuzzle/UIPhotoPuzzle";
  // The folder cannot be worked out from the name, as here, where nothing in UITimeBundle points
  // to EventPhotoPuzzle. Pass the constant on instead of building a path from a popup's name.
  static constexpr const char* UITimeBundle = "Prefabs/UI/EventPhotoPuzzle/UITimeBundle";

  static constexpr const char* UILeaderReplay = "Prefabs/UI/ReplayEvent/UILeaderReplay";

  static constexpr const char* UIGoldenTicket = "Prefabs/UI/GoldenTicket/UIGoldenTicket";
  static constexpr const char* UIGoldenTicketLossAlert = "Prefabs/UI/GoldenTicket/UIGoldenTicketLossAlert";
  static constexpr const char* UIGoldenTicketEnd = "Prefabs/UI/GoldenTicket/UIGoldenTicketEnd";
  static constexpr const char* UIGoldenTicketPurchase = "Prefabs/UI/GoldenTicket/UIGoldenTicketPurchase";

  static constexpr const char* UIDailyHappiness = "Prefabs/UI/DailyHappiness/UIDailyHappiness";
  static constexpr const char* UIWaitTask = "Prefabs/UI/DailyHappiness/UIWaitTask";
  static constexpr const char* UIFillTextTask = "Prefabs/UI/DailyHappiness/UIFillTextTask";
  static constexpr const char* UIReadAloudTask = "Prefabs/UI/DailyHappiness/UIReadAloudTask";

  // The silver and gold wheels have files of their own in Loyalty, beside the plain UISpinWheel in
  // Map. Code that picks one at run time has to choose between whole constants; adding "Gold" to
  // the path of UISpinWheel would stay in the folder Map.
  static constexpr const char* UISpinWheelSilver = "Prefabs/UI/Loyalty/UISpinWheelSilver";
  static constexpr const char* UISpinWheelGold = "Prefabs/UI/Loyalty/UISpinWheelGold";
  static constexpr const char* UIChooseSpinWheel = "Prefabs/UI/Loyalty/UIChooseSpinWheel";

  static constexpr const char* UIChefRaceIntro = "Prefabs/UI/EventChefRace/UIChefRaceIntro";
  static constexpr const char* UIChefRace = "Prefabs/UI/EventChefRace/UIChefRace";

  static constexpr const char* UITipPopup = "Prefabs/UI/Common/UITipPopup";

  static constexpr const char* UISocial = "Prefabs/UI/SocialUI/UISocial";
  static constexpr const char* UITeamEmblem = "Prefabs/UI/SocialUI/UITeamEmblem";
  static constexpr const char* UITeamSearch = "Prefabs/UI/SocialUI/UITeamSearch";
  static constexpr const char* UITeamAbout = "Prefabs/UI/SocialUI/UITeamAbout";
  // Several names in SocialUI do without the UI at the front. No lookup asks for that prefix, only
  // for the whole last part, so JoinTeamModule is found by precisely this word and not by
  // UIJoinTeamModule.
  static constexpr const char* JoinTeamModule = "Prefabs/UI/SocialUI/JoinTeamModule";
  static constexpr const char* CreateTeamModule = "Prefabs/UI/SocialUI/CreateTeamModule";
  static constexpr const char* UIChangeTeam = "Prefabs/UI/SocialUI/UIChangeTeam";
  static constexpr const char* ChatModule = "Prefabs/UI/SocialUI/ChatModule";
  static constexpr const char* MyTeamModule = "Prefabs/UI/SocialUI/MyTeamModule";
  static constexpr const char* TopTeamModule = "Prefabs/UI/SocialUI/TopTeamModule";
  static constexpr const char* TopPlayerModule = "Prefabs/UI/SocialUI/TopPlayerModule";
  static constexpr const char* UILeaveTeam = "Prefabs/UI/SocialUI/UILeaveTeam";
  static constexpr const char* UITeamMeAbout = "Prefabs/UI/SocialUI/UITeamMeAbout";
  static constexpr const char* UITeamEdit = "Prefabs/UI/SocialUI/UITeamEdit";
  static constexpr const char* UIMemberRequest = "Prefabs/UI/SocialUI/UIMemberRequest";
  static constexpr const char* UITransferLeadership = "Prefabs/UI/SocialUI/UITransferLeadership";
  static constexpr const char* UISocialIntro = "Prefabs/UI/SocialUI/UISocialIntro";
  static constexpr const char* IntroductionModule = "Prefabs/UI/SocialUI/IntroductionModule";
  static constexpr const char* UITeamQuest = "Prefabs/UI/SocialUI/UITeamQuest";
  static constexpr const char* RatingsModule = "Prefabs/UI/SocialUI/RatingsModule";
  // Not to be mixed up with UITeamQuest and UITeamQuestIntro: the three share words but are three
  // files, and a mistaken constant compiles just as well because all have the same type.
  static constexpr const char* TeamQuestModule = "Prefabs/UI/SocialUI/TeamQuestModule";
  // A new entry should end its path in its own name. The compiler refuses two members with one
  // name, so this habit also keeps the last parts, and with them the keys of cacheUI_, from
  // clashing.
  static constexpr const char* UITeamQuestIntro = "Prefabs/UI/SocialUI/UITeamQuestIntro";
};
