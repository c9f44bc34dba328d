#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "game/data/GameRewardItem.h"
#include "game/server/mail/HotelEmailData.h"

enum class EMAIL_TYPE {
  NORMAL,
  GIFT,
  IMPORTANT,
  FORCESET,             // sets the player's balances and progress, once the player agrees
  FORCESET_NO_CONFIRM,  // the same without being asked or shown
};

enum class EMAIL_EXTEND_ACTION { NONE, OPEN_URL, DOWNLOAD_REST, DISABLE_INTER_ADS, SET_IAP_COUNT_SPENT };

// What a mail can do beside being read.
struct EmailExtendData {
  EMAIL_EXTEND_ACTION action = EMAIL_EXTEND_ACTION::NONE;
  std::string web_url;
  std::string button_text, button_key_multi;  // the second is a term, and goes first
  std::vector<int> list_hotel_ids;            // restaurants to download
  int hide = 0;                               // 1: done at once, and never shown
  int set_total_buy_iap = -1;                 // -1 leaves it
  float set_total_money_spent = -1;
  FIELDS(EmailExtendData, action, web_url, button_text, button_key_multi, list_hotel_ids, hide,
         set_total_buy_iap, set_total_money_spent)
};

// One mail of the player's inbox, as the server sends it.
struct EmailData {
  int id = 0;
  std::string title, content, createdAt, sent_by;
  std::string expire_time;  // of a gift, by the server's clock; empty for never
  EMAIL_TYPE email_type = EMAIL_TYPE::NORMAL;
  int is_read = 0, is_claimed = 0;
  std::string gift;            // JSON: rewards, or what a force-set sets
  std::string data_extension;  // JSON of EmailExtendData, or empty
  FIELDS(EmailData, id, title, content, createdAt, sent_by, expire_time, email_type, is_read, is_claimed,
         gift, data_extension)

  bool IsForceSet() const {
    return email_type == EMAIL_TYPE::FORCESET || email_type == EMAIL_TYPE::FORCESET_NO_CONFIRM;
  }
  bool IsListed() const;
  bool IsClaimed() const;  // what it holds is in the saved game
  bool IsExpired() const;
  int SecondsLeft() const;  // to its expiry
  bool IsClaimable() const;

  // What cannot be read is logged, and as if it were not there.
  EmailExtendData GetEmailExtendData() const;
  std::string WebAddress() const;  // behind its button; empty for none, or for anything but a web page
  std::vector<GameRewardItem> ParseRewards() const;
  std::vector<HotelEmailData> ParseResDatas() const;
};
