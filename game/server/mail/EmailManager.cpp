/*
 * Keeps the inbox's state for the map and carries out mails that work without being shown. A fetch
 * replaces listEmailData, Walk goes through it to set hasUnReadMail and start silent work, and an
 * event then tells the map. Silent force-sets are reported to the server and applied once the
 * player is free; hidden mails act at once and are then marked read. Applying a force-set, silent
 * or confirmed, writes balances and restaurants before the map is loaded again.
 */
#include "game/server/mail/EmailManager.h"

#include "game/core/EventManager.h"
#include "game/core/events/ServerEvents.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/DataTutorial.h"
#include "game/data/GameUtils.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/RestDataManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/map/BundleGamePlayManager.h"
#include "game/map/TutorialMapManager.h"
#include "game/server/account/APIServerManager.h"
#include "game/server/mail/APIMail.h"
#include "game/server/mail/HotelEmailData.h"
#include "game/server/requests/APIHandler.h"
#include "game/server/requests/ServerGift.h"
#include "game/start/GameEventManager.h"
#include "game/start/GameSceneManager.h"
#include "game/ui/popups/Foreground.h"
#include "game/ui/popups/PopupManager.h"

static constexpr unsigned kPlayed = Foreground::Loading | Foreground::Elsewhere | Foreground::MiniGame;

static void TellMap() { EventManager::Fire(EmailUpdateEvent{}); }

void EmailManager::FetchNewEmailData() {
  // Without a connection or login the last list and unread state stay, and no event is fired.
  if (!GameUtils::HasInternet() || !APIServerManager::Instance().IsLoggedIn()) return;
  APIHandler::Instance().Send(APIGetListEmail(),
                              [](const APIGetListEmailResult& reply) {
                                // An answer without success keeps the previous list, which is then
                                // walked again.
                                if (reply.IsSucessRequest()) listEmailData = reply.datas;
                                Walk();
                                TellMap();
                              },
                              {.onFailed = [](int64_t, const std::string&) { TellMap(); }});
}

void EmailManager::SendEmailRead(int mailId, Action<> onSuccess) {
  APIHandler::Instance().Send(APIMailRead(mailId), [onSuccess](const APIResultBase& reply) {
    if (reply.IsSucessRequest()) onSuccess();
  });
}

// Works the unread flag out from scratch. A pending silent force-set ends the walk, so the flag
// then speaks only for the mails before it.
void EmailManager::Walk() {
  hasUnReadMail = false;
  for (const EmailData& mail : listEmailData) {
    // It changes everything, so the rest waits for the next fetch.
    if (mail.email_type == EMAIL_TYPE::FORCESET_NO_CONFIRM && !mail.IsClaimed())
      return CarryOutForceSet(mail);
    // For hidden mails is_read doubles as the mark that they have been carried out.
    if (mail.is_read != 0) continue;
    EmailExtendData extend = mail.GetEmailExtendData();
    if (extend.hide == 1) CarryOutHidden(mail, extend);
    if (extend.hide == 0 && mail.IsListed()) hasUnReadMail = true;
  }
}

void EmailManager::CarryOutForceSet(const EmailData& mail) {
  // The mail is captured by value: the next fetch replaces listEmailData, perhaps before the
  // answer or before the player is free.
  APIHandler::Instance().Send(APIClaimForceSetSuccess(mail.id), [mail](const APIResultBase& reply) {
    if (!reply.IsSucessRequest()) return;
    // Who plays, or has just begun to, finishes it. The mail may have come again meanwhile.
    auto apply = [mail] {
      if (!mail.IsClaimed()) ApplyForceSet(mail);
    };
    Foreground::WhenFree(apply, kPlayed);
  });
}

void EmailManager::CarryOutHidden(const EmailData& mail, const EmailExtendData& extend) {
  DataCurrency& saved = DataManager::Get().currency;
  if (extend.action == EMAIL_EXTEND_ACTION::SET_IAP_COUNT_SPENT) {
    // -1 leaves the saved total alone, whereas 0 is written like any other value.
    if (extend.set_total_buy_iap != -1) saved.SetTotalBuyIAP(extend.set_total_buy_iap);
    if (extend.set_total_money_spent != -1) saved.SetTotalMoneySpent(extend.set_total_money_spent);
  } else if (extend.action == EMAIL_EXTEND_ACTION::DISABLE_INTER_ADS) {
    saved.SetDisableInterAds(1);
  } else if (extend.action == EMAIL_EXTEND_ACTION::DOWNLOAD_REST) {
    BundleGamePlayManager::SetListHotelNeedDownLoad(extend.list_hotel_ids);
    BundleGamePlayManager::StartDownloadListHotel();
  }
  // Sent whatever the action, NONE included. Until a fetched list has the mail as read, each walk
  // carries it out again; the purchase values are totals, not additions, so a total of 5 stays 5.
  SendEmailRead(mail.id);
}

void EmailManager::ApplyForceSet(const EmailData& mail) {
  // Noted before anything is written, since IsClaimed looks for this note and callers use it to
  // avoid applying the mail twice.
  ServerGift::Note(ServerGift::OfMail(mail.id));
  GameUtils::SaveForceListGameRewardData(mail.ParseRewards(),
                                         {{"change_type", "EMAIL_FORCESET"},
                                          {"location", GameAnalytics::GetTrackingLocation()},
                                          {"rest", GamePlay::GamePlayManager::currentRes},
                                          {"level_format", GameAnalytics::GetLevelFormat()}});
  GameUtils::SaveForceHotelData(mail.ParseResDatas());
  PopupManager::Instance().CloseAllPopups();
  // Comes last, so that the map is built from the values just written.
  GameSceneManager::Instance().LoadScene(SCENE_NAME::MAP);
}

// --- what it does to restaurants

// What playing up to an unlocked restaurant would have marked as done.
static void CompleteSteps(DataMap& restaurant, const HotelEmailData& given) {
  restaurant.SetRewardUnlock(1);
  const MapData* row = RestDataManager::GetMapDataById(given.id);
  // With 40 levels in the table, a given level of 39 stops here and 40 counts as completed. The
  // default of -1, which leaves the level alone, does not complete a restaurant either.
  if (!row || given.level < row->total_level) return;
  restaurant.SetInt("sh_completed", 1);
  // The tutorial steps below belong to restaurant 1 alone.
  if (given.id != 1) return;
  for (const char* step : {"mcomplete_hotel2", "mcomplete_hotel", "open_map2"})
    DataManager::Get().tutorial.SetInt(step, 1);
}

void GameUtils::SaveForceHotelData(const std::vector<HotelEmailData>& list) {
  // A force-set of balances alone skips all the refreshing below.
  if (list.empty()) return;
  for (const HotelEmailData& given : list) {
    DataMap& restaurant = DataManager::Get().GetDataMap(given.id);
    // Any state but -1 is written, but only 1 goes on to mark steps as done.
    if (given.unlock_state != -1) {
      restaurant.SetUnLock(given.unlock_state);
      if (given.unlock_state == 1) CompleteSteps(restaurant, given);
    }
    // Written after CompleteSteps, which therefore has to look at the given level and not the
    // saved one.
    if (given.level >= 0) restaurant.SetLevel(given.level);
  }
  // From here on, what depends on restaurant progress is brought up to date, once for the whole
  // list and after its last write. The two managers are told only if they exist, as a force-set
  // can also be applied away from the map.
  AchievementManager::ForceSetAchievement();
  DataManager::Get().ResetDictDataHotel();
  GameEventManager::OpenNewestRestaurant();
  if (TutorialMapManager::HasInstance()) TutorialMapManager::Instance().OnForceSetData();
  if (GameEventManager::HasInstance()) GameEventManager::Instance().SetChooseData();
  EventManager::Fire(OnMapChangeEvent{GamePlay::GamePlayManager::currentRes, 0});
}
