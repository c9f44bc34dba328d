/*
 * Plays team chat and free lives on a Phone against a GameServer, while a Teammate speaks and
 * gives through the server from the other side. EnterTeam comes before OpenChat, as it waits until
 * the room is set and the socket connected; Write and Texts then work on the open UIChat. Server
 * faults tell two cases apart: "cut" loses the answer to something the server has done, "status"
 * 500 refuses it. Some tests fire chat events themselves instead, and the last one parses team
 * records with no server at all.
 */
#include <algorithm>
#include <filesystem>
#include <memory>
#include <optional>

#include "engine/canvas/ScreenFile.h"
#include "engine/data/SkipBadItems.h"
#include "engine/time/Time.h"
#include "game/core/EventManager.h"
#include "game/core/events/ChatEvents.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataTeamQuest.h"
#include "game/data/DataUtils.h"
#include "game/data/GameUtils.h"
#include "game/data/HeartManager.h"
#include "game/server/requests/APIHandler.h"
#include "game/social/APITeamManager.h"
#include "game/social/TeamQuestManager.h"
#include "game/social/UIFreeLive.h"
#include "game/social/UserResourceManager.h"
#include "game/social/chat/GameSocketManager.h"
#include "game/social/chat/MsgGiftCodeItem.h"
#include "game/social/chat/UIChat.h"
#include "game/ui/popups/Popups.h"
#include "tests/game/Player.h"
#include "tests/game/TapOften.h"
#include "tests/game/social/Teammate.h"

namespace {

constexpr int kFarEnough = 30;  // levels won, so that teams are open

// Returns once the phone is in the team's room with a live socket, so what is said afterwards can
// reach it. A failed ASSERT_TRUE ends this helper but not the test that called it.
void EnterTeam(int team) {
  Device::Steer("advert", "none");
  DataManager::Get().currency.SetInt("change_name", 1);  // has a name already
  ASSERT_TRUE(WaitFor(IsLoggedIn));
  WaitForQuietMap();
  // The team is fetched from the callback, after the join has been answered.
  Social::APITeamManager::JoinTeam(team, Social::TeamType::Public,
                                   [] { Social::APITeamManager::GetMyTeam(); });
  ASSERT_TRUE(WaitFor([=] { return GameSocketManager::Instance().currentRoomId == team; }));
  ASSERT_TRUE(WaitFor([] { return GameSocketManager::Instance().isConnectedSocket; }));
}

// Waits for a filled list, so it can't be used while fetching messages is made to fail; those
// tests open the popup themselves. Joining alone is enough to fill it: some tests open the chat
// before anybody has spoken, and Texts leaves out what isn't a text.
void OpenChat() {
  PopupManager::Instance().OpenPopup(UIConstants::UIChat);
  ASSERT_TRUE(WaitFor([] { return UIChat::Instance() && !UIChat::Instance()->listCurrentChat.empty(); }));
  Driver::Wait(1);
}

// The texts in the open chat, in order.
std::vector<std::string> Texts() {
  std::vector<std::string> all;
  for (const auto& message : UIChat::Instance()->listCurrentChat)
    if (message->Kind() == ChatKind::Text) all.push_back(message->msg);
  return all;
}

// Waits for the button first, since it isn't active at every moment. It returns a second after the
// tap whether or not the text was sent, so the caller has to check what became of it.
void Write(const std::string& text) {
  ASSERT_TRUE(WaitFor([] { return UIChat::Instance()->btnChat->node().IsActive(); }));
  UIChat::Instance()->inputChat->SetText(text);
  Driver::Tap("UIChat/btnChat");
  Driver::Wait(1);
}

using Strings = std::vector<std::string>;

}  // namespace

TEST(Chat, TextsReachTheTeamUpToTheirLimitAndOthersAreShownPlain) {
  GameServer server;
  Teammate mate(server);
  Phone phone(server, kFarEnough);
  phone.Run([&] {
    EnterTeam(mate.team);
    OpenChat();
    std::string longest;
    // 299 characters, every tenth a space. An "ă" takes two bytes in UTF-8, which makes 569 bytes
    // in all, so a limit that counted bytes would show here.
    for (int i = 0; i < 299; ++i) longest += i % 10 == 9 ? " " : "ă";
    Write(longest);
    EXPECT_TRUE(WaitFor([&] { return Texts() == Strings{longest}; }));
    EXPECT_EQ(UIChat::Instance()->inputChat->GetText(), "");
    // The 300th character is one too many: the list stays at one text and the input keeps its
    // words.
    Write(longest + "!");
    EXPECT_EQ(Texts().size(), 1u);
    EXPECT_EQ(UIChat::Instance()->inputChat->GetText(), longest + "!") << "what is too long can be shortened";
    Write(" \U000F0000");  // which nobody could see
    EXPECT_TRUE(Driver::IsShown("UITips")) << "it didn't vanish for no reason";
    Write("Great 👍🏽");
    // Neither the long text nor the invisible one has got into the list in between.
    EXPECT_TRUE(WaitFor([&] { return Texts() == Strings{longest, "Great 👍🏽"}; }));
    EXPECT_NE(Driver::TextOf("UIChat/scrollView").find("Great 👍🏽"), std::string::npos);

    mate.Say("<b>Hi</b> \xE2\x80\xAE there");  // with a sign that turns the line round
    ASSERT_TRUE(WaitFor([] { return Texts().size() == 3; }));
    Driver::Wait(0.5);
    // The tags are shown as they were typed instead of making the text bold, while the turning
    // sign is taken out.
    EXPECT_NE(Driver::TextOf("UIChat/scrollView").find("<b>Hi</b>"), std::string::npos);
    EXPECT_EQ(Driver::TextOf("UIChat/scrollView").find("\xE2\x80\xAE"), std::string::npos);
  });
  EXPECT_EQ(mate.Messages().back().Find("user_id")->AsInt(), mate.id);
}

// Both passes send the same words. In the first the answer is lost though the team has heard; in
// the second the server refuses. "Hello" therefore stands once in the list after either pass, and
// the one from the first pass must not make the second look sent.
TEST(Chat, WhatTheTeamHasHeardIsNotCalledUnsent) {
  GameServer server;
  Teammate mate(server);
  Phone phone(server, kFarEnough);
  phone.Run([&] {
    EnterTeam(mate.team);
    mate.Say("Hi");
    OpenChat();
    for (bool isLost : {true, false}) {
      SCOPED_TRACE(isLost);
      std::string fault = isLost ? R"("cut": 0}]})" : R"("status": 500}]})";
      auto fail = [&](const std::string& path) {
        // The sockets are cut as well, so the phone can't count on them for news of its own
        // message.
        server.Steer(R"({"cut_sockets": true, "faults": [{"path": "/chat/)" + path + R"(", )" + fault);
      };
      fail("chat_message_to_topic");
      Write("Hello");
      EXPECT_EQ(UIChat::Instance()->inputChat->GetText(), isLost ? "" : "Hello");
      EXPECT_EQ(Driver::IsShown("UITipPopup"), !isLost);
      EXPECT_EQ(Texts(), (Strings{"Hi", "Hello"}));

      server.Steer(isLost ? R"({"clock": 7200})" : R"({"clock": 14400})");  // lives may be asked for again
      fail("chat_send_request_heart");
      int sent = 0;
      GameSocketManager::Instance().EmitSendAskHeart([&] { ++sent; });
      Driver::Wait(2);
      // The callback runs once for a request that was made though its answer was lost, and not at
      // all for a refused one.
      EXPECT_EQ(sent, isLost);
      EXPECT_EQ(Driver::IsShown("UIMsgBox"), !isLost);
    }
  });
}

// Sending and fetching fail together, so the phone can't know whether the team has heard. It has
// to show "Sending..." without complaint, and settle the matter when the messages can be fetched
// again, also if the chat was closed meanwhile.
TEST(Chat, AMessageIsOnItsWayUntilTheTeamsMessagesTell) {
  GameServer server;
  Teammate mate(server);
  Phone phone(server, kFarEnough);
  phone.Run([&] {
    EnterTeam(mate.team);
    mate.Say("Hi");
    OpenChat();
    struct {
      bool isHeard, isClosed;
    } cases[] = {{true, false}, {false, false}, {true, true}, {false, true}};
    for (auto [isHeard, isClosed] : cases) {
      SCOPED_TRACE(isHeard);
      SCOPED_TRACE(isClosed);
      // Gives Hello1, Hello2, Hello2 and Hello3: the second isn't heard, so the count stays at 2
      // and the third case says the same words again. That one is heard and must be found exactly
      // once.
      std::string text = "Hello" + std::to_string(Texts().size());
      server.Steer(
          R"({"cut_sockets": true, "faults": [{"path": "/chat/chat_get_current_message", "cut": 0, "times": 99},
                                              {"path": "/chat/chat_message_to_topic", )" +
          std::string(isHeard ? R"("cut": 0}]})" : R"("status": 500}]})"));
      Write(text);
      Driver::Wait(6);
      EXPECT_NE(Driver::TextOf("UIChat/scrollView").find("Sending..."), std::string::npos);
      EXPECT_FALSE(Driver::IsShown("UITipPopup"));
      EXPECT_EQ(UIChat::Instance()->inputChat->GetText(), "");
      if (isClosed) PopupManager::Instance().CloseAllPopups();
      Driver::Wait(1);
      // Ends both faults, and the next list of messages can decide.
      server.Steer(R"({"faults": []})");
      if (isClosed) OpenChat();
      ASSERT_TRUE(WaitFor(
          [] { return Driver::TextOf("UIChat/scrollView").find("Sending...") == std::string::npos; }, 8));
      EXPECT_EQ(Driver::IsShown("UITipPopup"), !isHeard);
      // A text that wasn't heard comes back into the input, even into a chat that was opened anew.
      EXPECT_EQ(UIChat::Instance()->inputChat->GetText(), isHeard ? "" : text);
      EXPECT_EQ(std::ranges::count(Texts(), text), isHeard);
      // Leaves the tip time to go, as the next case begins by expecting none.
      Driver::Wait(3);
    }
  });
}

// Said before, said twice, and before the team's messages were there.
TEST(Chat, EachMessageOnItsWayIsSettledByItself) {
  GameServer server;
  Teammate mate(server);
  Phone phone(server, kFarEnough);
  phone.Run([&] {
    EnterTeam(mate.team);
    OpenChat();
    Write("Hello");
    // Puts some time between this "Hello" and the next, which fails and must not be taken for the
    // old one.
    Driver::Wait(15);
    PopupManager::Instance().CloseAllPopups();
    Driver::Wait(1);
    // The three sending faults are used up in order: "Hello" is refused, the first "Twice" is
    // heard but its answer is lost, the second "Twice" is refused. Fetching fails throughout, so
    // all three are still open when the faults end.
    server.Steer(
        R"({"cut_sockets": true, "faults": [{"path": "/chat/chat_get_current_message", "cut": 0, "times": 99},
                                            {"path": "/chat/chat_message_to_topic", "status": 500},
                                            {"path": "/chat/chat_message_to_topic", "cut": 0},
                                            {"path": "/chat/chat_message_to_topic", "status": 500}]})");
    // Not OpenChat, which would wait for messages that can't come now.
    PopupManager::Instance().OpenPopup(UIConstants::UIChat);
    Driver::Wait(2);
    for (const char* text : {"Hello", "Twice", "Twice"}) {
      Write(text);
      Driver::Wait(1);
    }
    server.Steer(R"({"faults": []})");
    ASSERT_TRUE(WaitFor([] { return !UIChat::Instance()->inputChat->GetText().empty(); }, 15));
    // What was refused returns to the input joined by a space, while the list holds the old
    // "Hello" and the one "Twice" that was heard.
    EXPECT_EQ(UIChat::Instance()->inputChat->GetText(), "Hello Twice");
    EXPECT_EQ(Texts(), (Strings{"Hello", "Twice"}));
  });
}

// Goes through three failures in one chat: the list says so in its own panel with a button to try
// again, help in a message box, and a sticker by a tip once it's known that it wasn't sent.
TEST(Chat, WhatFailsIsToldInItsPlace) {
  GameServer server;
  Teammate mate(server);
  // Asked before the phone joins, so that the list has a request with a help button.
  mate.Chat("chat_send_request_heart", R"("reward_type": 11)");
  Phone phone(server, kFarEnough);
  phone.Run([&] {
    EnterTeam(mate.team);
    const std::string fault = R"({"faults": [{"path": "/chat/*", "status": 500, "times": 99}]})";
    server.Steer(fault);
    PopupManager::Instance().OpenPopup(UIConstants::UIChat);
    ASSERT_TRUE(WaitFor([] { return Driver::IsShown("UIChat/fetchPanel/btnAgain"); }, 3));
    EXPECT_FALSE(Driver::IsShown("UIMsgBox")) << "once is enough";
    server.Steer(R"({"faults": []})");
    Driver::Wait(1);
    Driver::Tap("UIChat/fetchPanel/btnAgain");
    ASSERT_TRUE(WaitFor([] { return Driver::IsShown("msg_ask_heart_guest/btnHelp"); }, 3));
    EXPECT_FALSE(Driver::IsShown("UIChat/fetchPanel"));
    Driver::Wait(1);
    server.Steer(fault);
    Driver::Tap("msg_ask_heart_guest/btnHelp");
    ASSERT_TRUE(WaitFor([] { return Driver::IsShown("UIMsgBox/btnYes"); }, 3));
    Driver::Wait(1);
    // Closes the box about the help, so that the check at the end speaks of the sticker alone.
    Driver::Tap("UIMsgBox/btnYes");
    Driver::Wait(1);
    Driver::Tap("UIChat/btnSticker");
    Driver::Wait(1);
    Driver::Tap("sticker_item_row/btn");
    Driver::Wait(3);
    // Fetching fails too, so the sticker stays until a list without it can be read.
    EXPECT_TRUE(Driver::IsShown("msg_sticker")) << "nobody knows yet";
    server.Steer(R"({"faults": []})");
    EXPECT_TRUE(WaitFor([] { return Driver::IsShown("UITipPopup"); }, 6)) << "the sticker wasn't sent";
    EXPECT_FALSE(Driver::IsShown("msg_sticker"));
    EXPECT_FALSE(Driver::IsShown("UIMsgBox"));
  });
}

// Such as the one that was asked for before the first message.
TEST(Chat, AMessageBringsItsSendersNewName) {
  GameServer server;
  Teammate mate(server);
  Phone phone(server, kFarEnough);
  phone.Run([&] {
    EnterTeam(mate.team);
    mate.Say("Hi");
    OpenChat();
    Driver::Wait(1);
    // Done on the server with the mate's token, so the phone has no part in the change and still
    // has the name it got with "Hi".
    server.Post("/player/change_profile", R"({"fullname":"Mai Mai","avatar_id":3,"avatar_url":""})",
                mate.token);
    mate.Say("It's me");
    ASSERT_TRUE(WaitFor([] { return Texts().size() == 2; }));
    Driver::Wait(0.5);
    EXPECT_NE(Driver::TextOf("UIChat/scrollView").find("Mai Mai"), std::string::npos);
  });
}

// The first press is refused and the next two come without a pause between them. Together they
// must make one help: 20 coins, one step of the quest and one life for the mate.
TEST(Chat, HelpIsPaidOnceAndGivesOneLife) {
  GameServer server;
  server.Steer(R"({"events": {"team_quest": {"hours": 24, "shown": 48}}})");
  Teammate mate(server);
  mate.Chat("chat_send_request_heart", R"("reward_type": 11)");
  Phone phone(server, kFarEnough);
  phone.Run([&] {
    EnterTeam(mate.team);
    OpenChat();
    int coins = CurrencyManager::GetCoin(1);
    EXPECT_NE(Driver::TextOf("UIChat/scrollView").find("0/5"), std::string::npos);
    // Held as a reference so that the presses can follow each other at once, without looking for
    // the button again.
    auto& help = Present(Driver::Find("msg_ask_heart_guest/btnHelp")->GetComponent<Button>());
    // Without "times" the fault serves one request, so the second press gets through.
    server.Steer(R"({"faults": [{"path": "/chat/chat_accept_request_heart", "status": 500, "body": "no"}]})");
    help.Press();
    Driver::Wait(1);
    help.Press();
    help.Press();
    ASSERT_TRUE(WaitFor([] { return Driver::TextOf("UIChat/scrollView").find("1/5") != std::string::npos; }));
    Driver::Wait(2);
    EXPECT_EQ(CurrencyManager::GetCoin(1), coins + 20);
    const auto& quests = Social::TeamQuestManager::quests;
    // Looks for the quest by what it counts, so its id and place in the list don't matter.
    auto quest =
        std::ranges::find(quests, Social::CountType::SEND_HEART_CHAT, &Social::QuestConfig::countType);
    ASSERT_NE(quest, quests.end());
    EXPECT_EQ(DataManager::Get().teamQuest.GetModelById(quest->id).sc, 1) << "the first tap helped nobody";
    EXPECT_FALSE(Driver::IsShown("msg_ask_heart_guest/btnHelp"));

    // Joins after the phone has opened the chat, so this player's data has to be fetched when the
    // message comes.
    Teammate newcomer(server, "newcomer", mate.team);
    newcomer.Say("Hello!");
    EXPECT_TRUE(WaitFor([&] { return UserResourceManager::Find(newcomer.id); })) << "nobody knows the face";
  });
  EXPECT_EQ(mate.Gifts(), 1u);
}

// The request for a card is made by hand and goes in by event; accepting it takes one of the three
// cards. The gift code is tried on an item from a sample screen, where a wrong code and a second
// use must give the button back.
TEST(Chat, HelpWithACardCostsOneAndAGiftCodePaysOnce) {
  GameServer server;
  server.Steer(R"({"codes": [{"code": "QUICK", "reward": [{"type": 1, "number": 8}]}]})");
  Teammate mate(server);
  Phone phone(server, kFarEnough);
  phone.Run([&] {
    EnterTeam(mate.team);
    OpenChat();
    auto request = std::make_shared<MsgChatData>();
    request->user_id = mate.id;
    request->request_id = 1000;
    request->request_type = static_cast<int>(ChatKind::AskCard);
    request->object_type = static_cast<int>(RewardType::CardPudding);
    GameUtils::SaveGameRewardItem({RewardType::CardPudding, 3});
    EventManager::Fire(ChatNewMsgEvent{request, ""});
    Driver::Wait(1);
    EventManager::Fire(ChatAcceptItemEvent{request});
    EXPECT_EQ(CurrencyManager::GetGameRewardQuantity(RewardType::CardPudding, -1), 2);

    auto& item =
        *ScreenFile::Create("Samples/Team", &UIChat::Instance()->node())->GetInChildren<MsgGiftCodeItem>()[0];
    int gems = CurrencyManager::GetGem();
    for (const char* code : {"WRONG", "QUICK", "QUICK"}) {
      SCOPED_TRACE(code);
      // True for the first "QUICK" alone: "WRONG" fails the first half, and after the 8 gems have
      // come the second "QUICK" fails the other.
      bool pays = code == std::string("QUICK") && CurrencyManager::GetGem() == gems;
      item.Init({.giftcode = code, .max_users = 10, .used_user = 4, .gift_code_type = 1});
      // 10 users allowed and 4 used leave 6.
      EXPECT_EQ(Driver::TextOf("txtTotalClaim"), "Gifts left: 6");
      item.btnClaim->Press();
      // The button has to be gone at once, before any answer, so that a second press can't claim
      // again.
      EXPECT_FALSE(item.btnClaim->node().activeSelf());
      EXPECT_TRUE(
          WaitFor([&] { return pays ? Driver::IsShown("UIGiftBox") : item.btnClaim->node().activeSelf(); }));
    }
    EXPECT_EQ(CurrencyManager::GetGem(), gems + 8);
  });
}

TEST(Chat, NothingIsMissingOrDoubledAfterABreakAndANewStartOfTheServer) {
  // The process id keeps test runs at the same time out of each other's folder.
  std::string folder = std::filesystem::temp_directory_path() / ("chat" + std::to_string(getpid()));
  std::filesystem::create_directories(folder);
  {
    // An optional, so that a new server can be built in the very place of the old one; mate and
    // phone were given a reference to it. The folder carries the messages over.
    std::optional<GameServer> server(std::in_place, folder);
    Teammate mate(*server);
    mate.Say("one");
    Phone phone(*server, kFarEnough);
    phone.Run([&] {
      EnterTeam(mate.team);
      OpenChat();
      mate.Say("two");
      ASSERT_TRUE(WaitFor([] { return Texts().size() == 2; }));
      // "three" is said while the phone is offline, "four" as its socket is cut. Both have to be
      // made up for after the connection is back.
      Device::isOnline = false;
      Driver::Wait(1);
      mate.Say("three");
      Driver::Wait(1);
      Device::isOnline = true;
      ASSERT_TRUE(WaitFor([] { return Texts().size() == 3; }));
      server->Steer(R"({"cut_sockets": true})");
      mate.Say("four");
      ASSERT_TRUE(WaitFor([] { return Texts().size() == 4; }));
      // Without a live socket here, "five" would test catching up once more instead of a message
      // that comes straight in.
      ASSERT_TRUE(WaitFor([] { return GameSocketManager::Instance().isConnectedSocket; }));
      mate.Say("five");
      ASSERT_TRUE(WaitFor([] { return Texts().size() == 5; }));
      // What follows the last colon of the address. The new server takes the same port, so the
      // phone finds it where the old one was; it has to be read before emplace destroys that one.
      std::string port = server->url().substr(server->url().rfind(':') + 1);
      server.emplace(folder, port);
      mate.Say("six");
      ASSERT_TRUE(WaitFor([] { return Texts().size() == 6; }));
      // Time for a message to turn up twice, if it were going to.
      Driver::Wait(5);
      EXPECT_EQ(Texts(), (Strings{"one", "two", "three", "four", "five", "six"}));
      server.reset();
    });
  }
  std::filesystem::remove_all(folder);
}

// Asking for lives starts an hour's wait. The hour passes with the game paused: on resuming, the
// missed message must be there and asking be open again, with the new request taking the old one's
// place.
TEST(Chat, AnHourInTheBackgroundLeavesNothingBehind) {
  GameServer server;
  Teammate mate(server);
  Phone phone(server, kFarEnough);
  phone.Run([&] {
    EnterTeam(mate.team);
    OpenChat();
    Driver::Tap("UIChat/btnAskHeart");
    ASSERT_TRUE(
        WaitFor([] { return Driver::TextOf("UIChat/txtAskHeartTimer").find("59m") != std::string::npos; }));
    App::onPause(true);
    // The server counts this clock in seconds and the phone below counts milliseconds; 3600 and
    // 3,600,000 are the same hour. Both must move, or the two would disagree on whether the wait
    // is over.
    server.Steer(R"({"cut_sockets": true, "clock": 3600})");
    mate.Say("while you were away");
    constexpr int64_t kHour = 3'600'000;
    Time::SetWallClocks(Time::TrustedMillis() + kHour, Time::DeviceMillis() + kHour);
    App::onPause(false);
    EXPECT_TRUE(WaitFor([] { return Texts() == Strings{"while you were away"}; }));
    ASSERT_TRUE(WaitFor([] { return Driver::IsShown("UIChat/btnAskHeart"); }));
    Driver::Tap("UIChat/btnAskHeart");  // in the place of the last one
    ASSERT_TRUE(
        WaitFor([] { return Driver::TextOf("UIChat/txtAskHeartTimer").find("59m") != std::string::npos; }));
    EXPECT_EQ(std::ranges::count(UIChat::Instance()->listCurrentChat, ChatKind::AskHeart, &MsgChatData::Kind),
              1);
  });
}

// Signing in keeps the player and so the team's texts; logging out brings a new player, who must
// find nothing of the old team, neither in its data nor in the chat.
TEST(Chat, WhoeverPlaysNextHearsTheirOwnTeam) {
  GameServer server;
  Teammate mate(server);
  mate.Say("only for the team");
  Phone phone(server, kFarEnough);
  phone.Run([&] {
    EnterTeam(mate.team);
    OpenChat();
    int before = DataLoginUtils::SyncUserId();
    SignIn("Ann");  // takes the player along
    Driver::Wait(3);
    EXPECT_EQ(Texts(), Strings{"only for the team"});
    APIServerManager::Instance().DoLogOut();
    ASSERT_TRUE(WaitFor([=] { return IsLoggedIn() && DataLoginUtils::SyncUserId() != before; }));
    EXPECT_EQ(Social::APITeamManager::myTeamData, nullptr);
    Teammate captain(server, "captain");
    captain.Say("welcome");
    EnterTeam(captain.team);
    OpenChat();
    // Said before "have fun", so it has had its chance to slip in by the time that one is seen.
    mate.Say("secret");
    captain.Say("have fun");
    ASSERT_TRUE(WaitFor([] { return Texts().size() > 1; }));
    Driver::Wait(2);
    EXPECT_EQ(Texts(), (Strings{"welcome", "have fun"}));
  });
}

// The events are fired directly, which allows 1200 messages without sending each through the
// server.
TEST(Chat, WithdrawnRequestsGoAndTheListStaysBounded) {
  GameServer server;
  Teammate mate(server);
  Phone phone(server, kFarEnough);
  phone.Run([&] {
    EnterTeam(mate.team);
    OpenChat();
    std::string topic = std::to_string(mate.team);
    auto message = [&](int number) {
      auto made = std::make_shared<MsgChatData>();
      made->request_id = number;
      made->user_id = mate.id;
      made->msg = "No. " + std::to_string(number);
      made->topic_name = topic;
      return made;
    };
    std::vector<MsgChatPtr> many;
    for (int i = 0; i < 1200; ++i) many.push_back(message(10000 + i));
    // Numbers 10000 to 11199 arrive at once. The list must drop the oldest, so the last one is
    // still to be seen.
    EventManager::Fire(ChatGetCurrentMsgEvent{many, "team", topic});
    EXPECT_EQ(UIChat::Instance()->listCurrentChat.size(), UIChat::kMostMessages);
    Driver::Wait(0.5);
    EXPECT_NE(Driver::TextOf("UIChat/scrollView").find("No. 11199"), std::string::npos);
    // With the two newest gone, 11197 is the last. The 300 that follow one by one fill the list
    // again and must not push it past its bound.
    EventManager::Fire(ChatHasRequestRemoveEvent{{11199, 11198}, ""});
    EXPECT_EQ(UIChat::Instance()->listCurrentChat.back()->request_id, 11197);
    for (int i = 0; i < 300; ++i) EventManager::Fire(ChatNewMsgEvent{message(20000 + i), ""});
    EXPECT_EQ(UIChat::Instance()->listCurrentChat.size(), UIChat::kMostMessages);
  });
}

// Asks the team, which sends a life from each of these devices, and looks at them.
static void GetLives(const GameServer& server, Teammate& mate, std::initializer_list<const char*> devices) {
  EnterTeam(mate.team);
  GameSocketManager::Instance().EmitSendAskHeart();
  Driver::Wait(1);
  // Keeps the last match, so it finds the newest request for lives.
  int request = 0;
  for (const Json& message : mate.Messages())
    if (message.Find("request_type")->AsInt() == 0)
      request = static_cast<int>(message.Find("request_id")->AsInt());
  for (const char* device : devices) {
    Teammate other(server, device, mate.team);
    other.Chat("chat_accept_request_heart", R"("request_id": )" + std::to_string(request));
  }
  // Fetched after all have given, so the popup gets the whole list.
  APIHandler::Instance().Send(APIGetGift(), [](const APIGetGift::Result& reply) {
    Popups::Open<UIFreeLive>([&](UIFreeLive& popup) { popup.SetGift(reply.payload->list_gift); });
  });
  ASSERT_TRUE(WaitFor([] { return Driver::IsShown("FreeLiveItem/btnClaim"); }));
  Driver::Wait(1);
}

// Four gifts and room for exactly four. The taps all go to item 0, so each claimed gift must have
// made way for the next by the following tap.
TEST(FreeLives, AreClaimedAsFastAsOneTaps) {
  GameServer server;
  Teammate mate(server);
  Phone phone(server, kFarEnough);
  phone.Run([&] {
    GetLives(server, mate, {"b", "c", "d", "e"});
    HeartManager::SetFullHeart();
    for (int i = 0; i < 4; ++i) HeartManager::Minus();
    TapOften("FreeLiveItem(0)/btnClaim", 4, 0.4);
    EXPECT_TRUE(HeartManager::IsFull());
  });
}

TEST(FreeLives, TwoQuickClaimsTakeOneGiftWhenThereIsRoomForOne) {
  GameServer server;
  Teammate mate(server);
  Phone phone(server, kFarEnough);
  phone.Run([&] {
    GetLives(server, mate, {"b", "c"});
    HeartManager::SetFullHeart();
    HeartManager::Minus();
    int hearts = HeartManager::GetHeart();
    EXPECT_EQ(Driver::TextOf("UIFreeLive/txtNumHeart"), "2");
    // Both buttons are looked up first, so that the second press follows the first before any
    // answer can come.
    auto &first = Present(Driver::Find("FreeLiveItem(0)/btnClaim")->GetComponent<Button>()),
         &second = Present(Driver::Find("FreeLiveItem(1)/btnClaim")->GetComponent<Button>());
    first.Press();
    second.Press();
    Driver::Wait(3);
    Driver::Tap("FreeLiveItem(0)/btnClaim");  // full now
    Driver::Wait(1);
    // Three presses, one life: the first fills the hearts, and neither the second nor the later
    // tap may use up the other gift.
    EXPECT_EQ(HeartManager::GetHeart(), hearts + 1);
    EXPECT_EQ(Driver::TextOf("UIFreeLive/txtNumHeart"), "1");
  });
}

// The first run claims a life and helps the mate, but loses both answers. The second run must make
// good on each exactly once.
TEST(FreeLives, AndPayForHelpComeOnceWhenTheAnswersAreLost) {
  GameServer server;
  Teammate mate(server);
  mate.Chat("chat_send_request_heart", R"("reward_type": 11)");
  Phone phone(server, kFarEnough);
  phone.Run([&] {
    EnterTeam(mate.team);
    GameSocketManager::Instance().EmitSendAskHeart();
    Driver::Wait(1);
    mate.Chat("chat_accept_request_heart",
              R"("request_id": )" + std::to_string(mate.Messages().back().Find("request_id")->AsInt()));
    int request = 0, gift = 0;
    for (const Json& message : mate.Messages())
      if (message.Find("request_type")->AsInt() == 0 && message.Find("user_id")->AsInt() == mate.id)
        request = static_cast<int>(message.Find("request_id")->AsInt());
    APIHandler::Instance().Send(APIGetGift(), [&](const APIGetGift::Result& reply) {
      ASSERT_EQ(reply.payload->list_gift.size(), 1u);
      gift = reply.payload->list_gift[0].gift_id;
      Popups::Open<UIFreeLive>([&](UIFreeLive& popup) { popup.SetGift(reply.payload->list_gift); });
    });
    ASSERT_TRUE(WaitFor([&] { return gift > 0 && Driver::IsShown("FreeLiveItem/btnClaim"); }));
    HeartManager::SetFullHeart();
    // Room for two, so a life that was wrongly given twice would show.
    HeartManager::Minus();
    HeartManager::Minus();
    int hearts = HeartManager::GetHeart(), coins = CurrencyManager::GetCoin(1);
    // Written to the game's stored values, because the second run has to compare with them and the
    // variables here end with this one.
    DataUtils::SetInt("hearts before", hearts);
    DataUtils::SetInt("coins before", coins);
    // The claim and the help are done on the server but their answers are cut, and the list of
    // gifts is refused, so the phone can't look up what became of the claim.
    server.Steer(
        R"({"faults": [{"path": "/player/claim_gift", "cut": 0}, {"path": "/player/get_gift", "status": 500},
                                {"path": "/chat/chat_accept_request_heart", "cut": 0}]})");
    UIFreeLive::Instance()->ClaimGift(gift, UIFreeLive::Instance()->btnRequest->node());
    GameSocketManager::Instance().CloseSocket();
    GameSocketManager::Instance().EmitAccceptHeart(request);
    Driver::Wait(3);
    // Nothing is given on a guess while the outcome is unknown.
    EXPECT_EQ(HeartManager::GetHeart(), hearts);
    EXPECT_EQ(CurrencyManager::GetCoin(1), coins);
  });
  phone.Run([&] {
    ASSERT_TRUE(WaitFor([] { return GameSocketManager::Instance().currentRoomId != 0; }));
    WaitForQuietMap();
    // Looks for gifts and messages twice: the first round may bring what was owed, the second must
    // add nothing.
    for (int i = 0; i < 2; ++i) {
      PopupManager::Instance().OpenPopup(UIConstants::UIBuyHeart);
      Driver::Wait(2);
      PopupManager::Instance().CloseAllPopups();
      GameSocketManager::Instance().EmitGetCurrentMsg();
      Driver::Wait(1);
    }
    EXPECT_EQ(HeartManager::GetHeart(), DataUtils::GetInt("hearts before") + 1);
    EXPECT_EQ(CurrencyManager::GetCoin(1), DataUtils::GetInt("coins before") + 20);
  });
}

// Its answer was lost, and by now the player has found other lives.
TEST(FreeLives, OneThatWasClaimedWaitsUntilThereIsRoom) {
  GameServer server;
  Phone phone(server, kFarEnough);
  phone.Run([&] {
    Arrive();
    WaitForQuietMap();
    // As if gift 7 had been claimed and no answer had come.
    DataUtils::SetString("asked_lives", "[7]");
    auto lookForLives = [] {
      PopupManager::Instance().OpenPopup(UIConstants::UIBuyHeart);
      Driver::Wait(2);
      PopupManager::Instance().CloseAllPopups();
      Driver::Wait(1);
    };
    HeartManager::SetFullHeart();
    // The hearts are full here, so the life can't be taken yet, but it must not be forgotten
    // either: the next look, with room for one, brings it.
    lookForLives();
    HeartManager::Minus();
    int hearts = HeartManager::GetHeart();
    lookForLives();
    EXPECT_EQ(HeartManager::GetHeart(), hearts + 1);
    // Closed at once, so the answer finds no popup. The test has only to get through the wait.
    PopupManager::Instance().OpenPopup(UIConstants::UIBuyHeart);
    PopupManager::Instance().CloseAllPopups();  // before the answer
    Driver::Wait(2);
  });
}

// The mate removes the player while the chat is open. It has to close, say why, and leave the
// player free to join another team.
TEST(Chat, ClosesAndForgetsTheTeamOfWhoWasRemoved) {
  GameServer server;
  Teammate mate(server);
  Phone phone(server, kFarEnough);
  phone.Run([&] {
    EnterTeam(mate.team);
    mate.Say("Hello!");
    OpenChat();
    mate.Ask("kick_member", Member(mate.team, DataLoginUtils::SyncUserId()));
    EXPECT_TRUE(WaitFor([] { return !UIChat::Instance(); }));
    EXPECT_FALSE(Social::SocialManager::IsJoinTeam());
    EXPECT_TRUE(WaitFor([] { return Driver::IsShown("UITipPopup"); }));
    EXPECT_EQ(Driver::TextOf("UITipPopup"), "You're no longer in Hot Pans. Find a new team!");
    bool isIn = false;
    Social::APITeamManager::JoinTeam(3, Social::TeamType::Public, [&] { isIn = true; });
    EXPECT_TRUE(WaitFor([&] { return isIn; }));
  });
}

TEST(Chat, OneHostileClientHarmsNobody) {
  GameServer server;
  Teammate mate(server), hostile(server, "hostile", mate.team), asker(server, "asker", mate.team);
  // Post throws when the server turns a request down, and that counts as refused. The outer braces
  // are added here, so callers pass the bare fields.
  auto refuses = [&](const std::string& path, const std::string& fields) {
    try {
      server.Post(path, "{" + fields + "}", hostile.token);
      return false;
    } catch (const std::runtime_error&) {
      return true;
    }
  };
  std::string topic = R"("type": "team", "name": )" + std::to_string(mate.team);
  // Too large in exponent form, too large in digits, and below zero.
  for (const char* sticker : {"1e30", "1000000000000000000000000000000", "-5"})
    EXPECT_TRUE(refuses("/chat/chat_message_to_topic",
                        topic + R"(, "request_type": 1, "sticker_cate": 1, "sticker_id": )" + sticker));
  // A name of nothing but spaces, one of them the wide U+3000, counts as no name.
  EXPECT_TRUE(
      refuses("/player/change_profile", R"("fullname": " \u3000 ", "avatar_id": 1, "avatar_url": "")"));
  for (const std::string& address :
       {std::string("http://192.168.1.1/off"), std::string("https://").append(5000, 'a')}) {
    // Whether the change is refused doesn't matter, as long as others get an empty address to load
    // from.
    refuses("/player/change_profile",
            R"("fullname": "Eve", "avatar_id": -1, "avatar_url": ")" + address + "\"");
    EXPECT_EQ(server
                  .Post("/player/user_info_get_list", R"({"user_ids": [)" + std::to_string(hostile.id) + "]}",
                        mate.token)
                  .Find(std::to_string(hostile.id))
                  ->Find("avatar_url")
                  ->AsText(),
              "");
  }
  // The level is 2 to the power of 62, which fits 64 bits; the list of the best players must not
  // believe it.
  server.Post("/team/suggest_team", R"({"level": 4611686018427387904, "country": "VN"})", hostile.token);
  Json top = server.Post("/team/top_player", R"({"top_type": "global", "country": ""})", mate.token);
  EXPECT_LT(top.Find("list_player")->Items()[0].Find("level")->AsInt(), 10000);

  asker.Chat("chat_send_request_heart", R"("reward_type": 11)");
  mate.Chat("chat_accept_request_heart",
            R"("request_id": )" + std::to_string(mate.Messages().back().Find("request_id")->AsInt()));
  ASSERT_EQ(asker.Gifts(), 1u);
  // The first gift on this new server belongs to the asker, and must still be there after somebody
  // else has tried to claim it.
  EXPECT_TRUE(refuses("/player/claim_gift", R"("gift_id": 1)")) << "a life for somebody else";
  EXPECT_EQ(asker.Gifts(), 1u);
  int said = 0;
  // Counts what gets through; of 300 messages in a row it must be fewer than 20.
  for (int i = 0; i < 300; ++i)
    said += !refuses("/chat/chat_message_to_topic", topic + R"(, "request_type": -1, "msg": "spam")");
  EXPECT_LT(said, 20);
  // The flood hasn't driven the asker's request out of the team's messages.
  EXPECT_EQ(std::ranges::count_if(mate.Messages(),
                                  [](const Json& one) { return one.Find("request_type")->AsInt() == 0; }),
            1);
}

TEST(Chat, OneRecordThatCannotBeReadTakesNoOtherAway) {
  // Has to live as long as the parsing does; it lets the reading go on past a bad record.
  SkipBadItems others;
  auto teams = FromJson<std::vector<Social::TeamData>>(
      Json::Parse(R"([{"team_id": 1}, {"team_id": 2, "score": 1e40}, {"team_id": 3, "name": {"a": 1}},
                      {"team_id": 4}])"));
  std::vector<int> ids;
  for (const auto& team : teams) ids.push_back(team.team_id);
  // Only the first and last are checked, so it stays open whether records 2 and 3 are dropped or
  // kept without the field that can't be read.
  EXPECT_EQ(ids.front(), 1);
  EXPECT_EQ(ids.back(), 4);
}
