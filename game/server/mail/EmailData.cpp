/*
 * Works out what one mail is and holds: whether it is listed, claimed, expired or claimable, and
 * what its two JSON strings contain. Nothing parsed is kept, so each call reads the JSON anew.
 * Text that fails to parse here is logged and gives defaults or an empty list.
 */
#include "game/server/mail/EmailData.h"

#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "game/core/JsonUtils.h"
#include "game/core/TimeUtils.h"
#include "game/data/GameUtils.h"
#include "game/server/requests/ServerGift.h"

bool EmailData::IsListed() const {
  return email_type != EMAIL_TYPE::FORCESET_NO_CONFIRM && GetEmailExtendData().hide != 1;
}

// Either source is enough. The note in ServerGift counts even while this copy of the mail still
// carries is_claimed 0.
bool EmailData::IsClaimed() const { return is_claimed == 1 || ServerGift::Has(ServerGift::OfMail(id)); }

int EmailData::SecondsLeft() const {
  auto expiredAt = DateTime::Parse(expire_time);
  return expiredAt ? expiredAt->SecondsSince(TimeUtils::GetStableServerTime()) : 0;
}

// An expiry that is there but cannot be parsed gives 0 seconds and so counts as expired, as does
// the exact second of expiry.
bool EmailData::IsExpired() const { return !expire_time.empty() && SecondsLeft() <= 0; }

bool EmailData::IsClaimable() const {
  return email_type == EMAIL_TYPE::GIFT && !IsClaimed() && !IsExpired() && !ParseRewards().empty();
}

EmailExtendData EmailData::GetEmailExtendData() const {
  if (data_extension.empty()) return {};
  try {
    return JsonUtils::DeserializeObject<EmailExtendData>(data_extension);
  } catch (const std::exception& error) {
    Log::Error(std::string("GetEmailExtendData : ") + error.what());
    return {};
  }
}

std::string EmailData::WebAddress() const {
  EmailExtendData extend = GetEmailExtendData();
  bool isPage = extend.web_url.starts_with("https://") || extend.web_url.starts_with("http://");
  return extend.action == EMAIL_EXTEND_ACTION::OPEN_URL && isPage ? extend.web_url : "";
}

// One part of what a force-set holds.
static Json PartOf(const std::string& gift, const char* key) {
  // The part is returned as a copy because payload ends with this block. A missing key gives the
  // same empty list as unreadable text.
  try {
    Json payload = Json::Parse(gift);
    if (const Json* part = payload.Find(key)) return *part;
  } catch (const std::exception& error) {
    Log::Error(std::string("a mail's contents cannot be read: ") + error.what());
  }
  return Json::MakeList();
}

std::vector<GameRewardItem> EmailData::ParseRewards() const {
  if (gift.empty()) return {};
  // GetRewardFromServer takes text, so a force-set's "reward" part is written back to JSON first;
  // a gift's string is passed whole.
  return GameUtils::GetRewardFromServer(IsForceSet() ? PartOf(gift, "reward").Write() : gift);
}

std::vector<HotelEmailData> EmailData::ParseResDatas() const {
  if (gift.empty() || !IsForceSet()) return {};
  try {
    return FromJson<std::vector<HotelEmailData>>(PartOf(gift, "res"));
  } catch (const std::exception& error) {
    Log::Error(std::string("a mail's restaurants cannot be read: ") + error.what());
    return {};
  }
}
