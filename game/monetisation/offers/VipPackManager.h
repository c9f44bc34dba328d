#pragma once

#include <string>

#include "engine/time/DateTime.h"

struct VipPackData;

// Packs that go on giving for days: an amount at once, and one each day until their time or their claims are
// over. Then they can be bought again. All times are the server's, so one must have been heard in this run.
class VipPackManager {
 public:
  static bool IsBuy(int id);
  static void OnBuy(const VipPackData& pack);
  static void BeginPaid();  // those that arrived before the login
  static void OnClaim(const VipPackData& pack);

  static int GetTimeRemaining(int id);      // seconds; -1 without a purchase
  static int GetTimeNextClaim(int id);      // below 1 it is open
  static int GetTotalClaimRemaing(int id);  // whole days
  static std::string GetTimeBuy(int id);
  static std::string GetTimeEnd(int id);
  // Some of what was bought is still to be claimed, now or later.
  static bool HasClaims(const VipPackData& pack);

  static bool CanShowButton();
  static bool HasClaimAvailable();
};
