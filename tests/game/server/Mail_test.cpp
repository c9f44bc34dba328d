/*
 * Checks that what comes by mail or gift code is paid once, whatever becomes of the connection or
 * the game. Each test steers the server to hold mails, codes and faults, then lets a phone fetch
 * and claim them through the real popups and compares the purse. Where a phone runs twice, the
 * second run starts from what the first one saved, often after a kill. The helpers wait for a
 * panel before they tap it, as popups take time to come in.
 */
#include <cstdlib>
#include <random>

#include "engine/canvas/InputField.h"
#include "game/core/text/I18nManager.h"
#include "game/data/DataAchievement.h"
#include "game/data/DataCurrency.h"
#include "game/data/GameUtils.h"
#include "game/server/mail/EmailController.h"
#include "game/server/mail/EmailManager.h"
#include "game/server/mail/HotelEmailData.h"
#include "game/server/settings/UISetting.h"
#include "game/ui/popups/Popups.h"
#include "tests/game/Player.h"
#include "tests/game/server/Account.h"

static void ArriveQuietly() {
  Arrive();
  WaitForQuietMap();
}

// Needs at least one mail in the inbox, for it waits until an item is shown. A failed ASSERT in
// this helper, as in the ones below, ends the helper and not the test.
static void OpenMail() {
  Popups::Open<EmailController>();
  ASSERT_TRUE(WaitFor([] { return Driver::IsShown("scrollEmail/content/email_item"); }, 5));
  Driver::Wait(1);
}

static void CloseBox() {
  ASSERT_TRUE(WaitFor([] { return Driver::IsShown("UIGiftBox/txtTap"); }, 10));
  Driver::Tap("UIGiftBox/btnClaim");
  ASSERT_TRUE(WaitFor([] { return !Driver::IsShown("UIGiftBox"); }, 10));
}

static void CloseMessage(const std::string& button = "UIMsgBox/btnYes") {
  ASSERT_TRUE(WaitFor([&] { return Driver::IsShown(button); }, 5));
  Driver::Wait(1);
  Driver::Tap(button);
  Driver::Wait(1);
}

// What can be paid comes from the first three: 100 + 50 coins of region 1, 7 coins of region 2 and
// 5 gems, which Purse() writes as "150 7 5". Late has expired, so its 99 gems must never show up,
// and the type 9999 of Newer is one that the game doesn't know.
static constexpr const char* kTwoGifts =
    R"({"mails":[{"title":"A","email_type":1,"gift":[{"type":0,"number":100,"region_id":1},{"type":1,"number":5}]},
                 {"title":"B","email_type":1,"gift":[{"type":0,"number":50,"region_id":1}]},
                 {"title":"C","email_type":1,"gift":[{"type":0,"number":7,"region_id":2}]},
                 {"title":"Late","email_type":1,"gift":[{"type":1,"number":99}],"expire_time":"2020/01/01 00:00:00"},
                 {"title":"Newer","email_type":1,"gift":[{"type":9999,"number":1}]}]})";

// Coins of region 1, coins of region 2, then gems.
static std::string Purse() {
  DataManager& data = DataManager::Get();
  return std::to_string(data.GetCoin(1)) + " " + std::to_string(data.GetCoin(2)) + " " +
         std::to_string(data.GetGem());
}

TEST(Mail, AllGiftsComeInOneBoxAndOnce) {
  GameServer server;
  Phone phone(server);
  server.Steer(kTwoGifts);
  phone.Run([&] {
    ArriveQuietly();
    ASSERT_EQ(Purse(), "0 0 0");
    EXPECT_TRUE(EmailManager::HasUnreadEmail());
    OpenMail();
    Driver::Tap("email_item(2)/btnSelect");
    Driver::Wait(1);
    EXPECT_FALSE(Driver::IsShown("email_item(2)/iconTick")) << "it is read, and still holds its gift";
    Driver::Tap("UIEmail/btnClaimAll");
    ASSERT_TRUE(WaitFor([] { return Driver::IsShown("UIGiftBox/txtTap"); }, 10));
    std::string box = Driver::TextOf("UIGiftBox");
    // The coins of A and B are added up into one entry: 150, not 100 and 50.
    EXPECT_NE(box.find("150"), box.npos) << box;
    // The purse is full while the box is still open. Were it filled only when the box closes, a
    // kill in between would lose the gifts.
    EXPECT_EQ(Purse(), "150 7 5");
    CloseBox();
    EXPECT_TRUE(Driver::IsShown("email_item(2)/iconTick"));
    EXPECT_FALSE(Driver::IsShown("UIEmail/btnClaimAll"));
    Play::Kill();  // before the server has heard of it
  });
  phone.Run([&] {
    ArriveQuietly();
    // Still the same sum after the kill: the gifts were saved on the phone, and fetching the mails
    // again doesn't offer them anew.
    EXPECT_EQ(Purse(), "150 7 5");
    OpenMail();
    EXPECT_FALSE(Driver::IsShown("UIEmail/btnClaimAll"));
    // What only a newer version of the game can pay out waits for it; the rest may go.
    Driver::Tap("UIEmail/btnDeleteAll");
    Driver::Wait(2);
    std::string left = Driver::TextOf("scrollEmail/content");
    EXPECT_NE(left.find("Newer"), left.npos) << left;
    EXPECT_EQ(left.find("Late"), left.npos) << left;
  });
}

TEST(Mail, WhatCouldNotBeFetchedIsNotCalledAnEmptyInbox) {
  GameServer server;
  Phone phone(server);
  server.Steer(kTwoGifts);
  phone.Run([&] {
    ArriveQuietly();
    // This fault strikes one request only, so the popup's first fetch fails and the one after
    // btnAgain succeeds.
    server.Steer(R"({"faults":[{"path":"/mail/get_mail","status":500}]})");
    Popups::Open<EmailController>();
    Driver::Wait(2);
    EXPECT_FALSE(Driver::IsShown("UIEmail/txtNoEmail"));
    Driver::Tap("UIEmail/fetchPanel/btnAgain");
    EXPECT_TRUE(WaitFor([] { return Driver::IsShown("scrollEmail/content/email_item"); }, 5));
    EXPECT_FALSE(Driver::IsShown("UIEmail/fetchPanel"));
  });
}

// The server has done it, and the game never hears of that: the next attempt pays, the one after it doesn't.
TEST(Mail, ALostAnswerNeitherTakesNorDoublesAGift) {
  GameServer server;
  Phone phone(server);
  server.Steer(kTwoGifts);
  phone.Run([&] {
    ArriveQuietly();
    // Two faults on one path are used up in turn: the first claim loses its answer and brings a
    // message, the second would be answered only after 30, long after the kill.
    server.Steer(R"({"faults":[{"path":"/mail/claim_all","cut":10},{"path":"/mail/claim_all","late":30}]})");
    OpenMail();
    Driver::Tap("UIEmail/btnClaimAll");
    CloseMessage();
    Driver::Tap("UIEmail/btnClaimAll");
    Driver::Wait(1);
    Play::Kill();
  });
  // Meanwhile the gifts have run out for whoever has not asked for them.
  server.Steer(R"({"faults":[]})");
  phone.Run([&] {
    ArriveQuietly();
    // Without an answer nothing has been paid, though the server has already given the gifts away.
    // The claim below must therefore bring all of them and not be refused as a repetition.
    ASSERT_EQ(Purse(), "0 0 0");
    OpenMail();
    Driver::Tap("UIEmail/btnClaimAll");
    CloseBox();
    EXPECT_EQ(Purse(), "150 7 5");
  });
}

// New gifts come all the time, and the game ends at any moment after each claim.
TEST(Mail, GiftsAreWholeHoweverTheGameEnds) {
  // Without DEVICE_TURNS there are 5 turns from a fixed seed, so each run is the same. With it the
  // seed is random too.
  const char* wanted = std::getenv("DEVICE_TURNS");
  const int turns = wanted ? std::atoi(wanted) : 5;
  std::mt19937 chance(wanted ? std::random_device()() : 3);
  GameServer server;
  Phone phone(server);
  // One round more than turns: the last has neither fault nor kill, so that all that is still open
  // can be settled.
  for (int turn = 0; turn <= turns; ++turn) {
    const char* faults[] = {"", R"({"path":"/mail/claim_all","cut":3})", R"({"path":"/player/*","cut":3})"};
    // Each round adds one mail with one gem and drops the faults that the last round left unused.
    server.Steer(R"({"mails":[{"email_type":1,"gift":[{"type":1,"number":1}]}],"faults":[]})");
    server.Steer(std::string(R"({"faults":[)") + faults[turn < turns ? chance() % 3 : 0] + "]}");
    // From 0 to 3.99 seconds, so the kill may hit before, during or after the claim.
    double life = chance() % 400 / 100.0;
    phone.Run([&] {
      ArriveQuietly();
      OpenMail();
      if (Driver::IsShown("UIEmail/btnClaimAll")) Driver::Tap("UIEmail/btnClaimAll");
      if (turn < turns) {
        Driver::Wait(life);
        Play::Kill();
      }
      Driver::Wait(5);
      // Only the last round gets here, as the others end in the kill. With 5 turns six mails have
      // come, so there must be 6 gems: fewer means one was lost, more that one was paid twice.
      EXPECT_EQ(DataManager::Get().GetGem(), turns + 1);
    });
  }
}

static void OpenGiftCode() {
  Popups::Open<UISetting>();
  Driver::Wait(1);
  Driver::Tap("UISetting/btnGiftCode");
  Driver::Wait(1);
}
static void EnterCode(const std::string& code) {
  Driver::Tap("popupClaim/inputCode");
  Driver::Type(code);
  Driver::Wait(0.1);
  Driver::Tap("popupClaim/btnClaim");
}

TEST(Mail, AGiftCodePaysOnce) {
  GameServer server;
  Phone phone(server);
  server.Steer(R"({"codes":[{"code":"WELCOME26","reward":[{"type":1,"number":8}]},
                            {"code":"BROKEN2026","reward":[{"type":"many"}]},
                            {"code":"USEDUP2026","reward":[{"type":1,"number":8}],"uses":0}]})");
  phone.Run([&] {
    ArriveQuietly();
    OpenGiftCode();
    // Reads the message before closing it, since its text can't be found afterwards. It suits only
    // codes that end in a message; one that pays opens the gift box instead.
    auto answer = [&](const std::string& code) {
      EnterCode(code);
      EXPECT_TRUE(WaitFor([] { return Driver::IsShown("UIMsgBox/txtMessage"); }, 5));
      std::string text = Driver::TextOf("UIMsgBox/txtMessage");
      CloseMessage();
      return text;
    };
    auto term = [](const char* key) { return I18nManager::Instance().GetTextI18n(key); };
    EXPECT_EQ(answer("no such-code!"), term("Setting/gift_not_available"));
    EXPECT_EQ(answer("USEDUP2026"), term("Setting/gift_limited"));
    EXPECT_EQ(answer("BROKEN2026"), term("unexpected_error_content"));
    // Emptied by hand, so that nothing of the broken code can stand before the next one.
    Driver::Find("popupClaim/inputCode")->GetComponent<InputField>()->SetText("");
    server.Steer(R"({"faults":[{"path":"/giftcode/claim","cut":0}]})");
    // Small letters are as good as capitals. The answer is lost, so no gems come yet, but the same
    // code must not count as claimed when it is sent again below.
    EXPECT_EQ(answer("welcome26"), term("no_answer"));
    EXPECT_EQ(DataManager::Get().GetGem(), 0);
    Driver::Tap("popupClaim/btnClaim");  // it still stands there
    CloseBox();
    EXPECT_EQ(DataManager::Get().GetGem(), 8);
    Driver::Wait(1);
    EXPECT_FALSE(Driver::IsShown("UISetting/popupClaim"));
    Driver::Tap("UISetting/btnGiftCode");
    Driver::Wait(1);
    EXPECT_EQ(answer("Welcome26"), term("Setting/gift_claimed"));
    // The wide space in front is not overlooked: the answer is the one for an unknown code, not
    // the one for a claimed code.
    EXPECT_EQ(answer("\u3000WELCOME26"), term("Setting/gift_not_available"));
    EXPECT_EQ(DataManager::Get().GetGem(), 8);
  });
}

TEST(Mail, AGiftCodeStaysGoodForWhoLeavesBeforeItsAnswer) {
  GameServer server;
  Phone phone(server);
  server.Steer(R"({"codes":[{"code":"WELCOME26","reward":[{"type":1,"number":8}]}],
                   "faults":[{"path":"/giftcode/claim","late":14}]})");
  phone.Run([&] {
    ArriveQuietly();
    OpenGiftCode();
    EnterCode("WELCOME26");
    Driver::Wait(6);  // the indicator has given up
    PopupManager::Instance().CloseAllPopups();
    // 6 and 12 make 18, more than the 14 by which the answer is late. So it arrives while no popup
    // is open, and must neither pay unseen nor use up the code.
    Driver::Wait(12);
    EXPECT_EQ(DataManager::Get().GetGem(), 0);
    OpenGiftCode();
    EnterCode("WELCOME26");
    CloseBox();
    EXPECT_EQ(DataManager::Get().GetGem(), 8);
  });
}

TEST(Mail, WhatIsSetByMailIsSetOnce) {
  GameServer server;
  Phone phone(server);
  // Both mails take effect without being opened. They set values and don't add to them, so doing
  // it again would overwrite what was played since.
  server.Steer(
      R"({"mails":[{"email_type":4,"gift":{"reward":[{"type":1,"number":70}],"res":[{"id":1,"level":12}]}},
                   {"data_extension":{"action":4,"hide":1,"set_total_money_spent":12.5}}]})");
  phone.Run([&] {
    Arrive();
    ASSERT_TRUE(WaitFor([] { return DataManager::Get().GetGem() == 70; }));
    EXPECT_EQ(DataManager::Get().GetLevel(1), 12);
    // Spent down from 70 to 3. If the next fetch applied the mail again, the gems would be back at
    // 70.
    DataManager::Get().SetGem(3);
    Driver::Wait(8);
    EmailManager::FetchNewEmailData();
    Driver::Wait(2);
    EXPECT_EQ(DataManager::Get().GetGem(), 3);
    EXPECT_FALSE(EmailManager::HasUnreadEmail());
    EXPECT_EQ(DataManager::Get().currency.TotalMoneySpent(), 12.5);
    // The sum spent is set, but no purchase is counted for it.
    EXPECT_EQ(DataManager::Get().currency.TotalBuyIAP(), 0);
    constexpr int kLevelsOfTheFirst = 16;
    GameUtils::SaveForceHotelData({{.id = 1, .level = 20, .unlock_state = 1}});
    // The level was 12 and is now forced to 20. The score must follow to 20, and be neither the 8
    // levels gained nor 12 and 20 added up.
    EXPECT_EQ(DataManager::Get().achievement.GetModel(kLevelsOfTheFirst).score, 20) << "an award is missing";
  });
}

TEST(Mail, OnlyWebPagesAreOpened) {
  // The last one begins with "http" and is still no web page, so a look at the first four letters
  // would not be enough: the "://" counts too. For all that is refused WebAddress() gives an empty
  // text.
  const std::pair<const char*, bool> addresses[] = {{"https://a/b", true},         {"http://a/b", true},
                                                    {"file:///etc/passwd", false}, {"app-settings:", false},
                                                    {"javascript:1", false},       {"httpfile:/a", false}};
  for (auto [address, isPage] : addresses) {
    EmailData mail;
    EmailExtendData extend;
    extend.action = EMAIL_EXTEND_ACTION::OPEN_URL;
    extend.web_url = address;
    mail.data_extension = ToJson(extend).Write();
    EXPECT_EQ(mail.WebAddress(), isPage ? address : "");
  }
}
