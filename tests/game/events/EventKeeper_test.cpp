/*
 * Checks that the saved progress of an event outlives bad or misleading answers from the server.
 * Each test plants a false answer as a fault, lets the event fetch it, and then fetches again to
 * get the real one. In between the event may look as if it were over, but what the player has
 * bought and scored must still be there afterwards. The golden ticket and the World Tour are both
 * put through the same answers.
 */
#include "game/events/EventKeeper.h"

#include "engine/time/Time.h"
#include "game/core/TimeUtils.h"
#include "game/data/DataGoldenTicket.h"
#include "game/data/DataHeartEvent.h"
#include "game/events/stages/ticket/GoldenTicketAPIManager.h"
#include "game/events/stages/tours/EventWTManagers.h"
#include "tests/game/Player.h"

using Pass = GoldenTicket::APIManager;
using Tour = EventWT::EventManagers;

TEST(EventKeeper, AnAnswerThatCannotBeReadErasesNothing) {
  // "ID" stands for the number of the run that is on.
  const char* const answers[] = {
      R"({"id": ID, "time_to": "soon", "time_show_to": "soon"})",
      R"({"id": ID, "time_show_to": "2099/01/01 00:00:00"})",
      R"({"id": [ID], "time_to": "2099/01/01 00:00:00", "time_show_to": "2099/01/01 00:00:00"})",
      R"({"id": true, "time_to": "2099/01/01 00:00:00", "time_show_to": "2099/01/01 00:00:00"})",
      R"({"time_to": "2099/01/01 00:00:00", "time_show_to": "2099/01/01 00:00:00"})",
      R"("{\"id\": ID, \"time")",
      "ID",
      "{}",  // "there is none", while it goes on
  };
  DuringEvent event("world_tour");
  event.server.Steer(R"({"events": {"golden_pass": {}}})");
  event.Run([&] {
    auto ask = [&](const char* path, int id, std::string data, void (*fetch)(), int (*secondsLeft)()) {
      // The number is only known once the event runs, so it is filled in here; answers without the
      // letters go out as they stand.
      if (size_t at = data.find("ID"); at != data.npos) data.replace(at, 2, std::to_string(id));
      Json fault = Json::Map{{"path", path}, {"body", R"({"success": 1, "data": )" + data + "}"}};
      event.server.Steer(R"({"faults": [)" + fault.Write() + "]}");
      fetch();
      // The bad answer leaves no time on the event. The fault is then used up, so the second fetch
      // hears the real run and the time comes back.
      EXPECT_TRUE(WaitFor([=] { return secondsLeft() < 1; }, 5)) << path;
      fetch();
      EXPECT_TRUE(WaitFor([=] { return secondsLeft() > 0; }, 5)) << path;
    };
    DataGoldenTicket& ticket = DataManager::Get().goldenTicket;
    DataWorldTour& tour = DataManager::Get().worldTour;
    for (const char* data : answers) {
      SCOPED_TRACE(data);
      // Set anew for each answer, so that one that erases something does not spoil the checks of
      // those after it.
      ticket.SetBuyGoldenTicket(1);
      ticket.SetTotalScores(60);
      tour.SetInt("buy_vip", 1);
      tour.SetInt("level", 3);
      ask("/event/get_current_with_type", Pass::EventId(), data, &Pass::GetEventData,
          &Pass::GetEventTimeLeft);
      ask("/event_wt_get_current", Tour::GetRunId(), data, &Tour::GetEventData, &Tour::GetTimeRemainEvent);
      EXPECT_EQ(ticket.BuyGoldenTicket(), 1);
      EXPECT_EQ(ticket.TotalScores(), 60);
      EXPECT_TRUE(Tour::IsVipUser());
      EXPECT_EQ(Tour::GetCurrentLevel(), 3);
    }
    // An end that can be read is not enough: the time until which the event is shown must be
    // readable too.
    ask("/event/get_current_with_type", Pass::EventId(),
        R"({"id": ID, "time_to": "2099/01/01 00:00:00", "time_show_to": "soon"})", &Pass::GetEventData,
        &Pass::GetEventTimeLeft);
    EXPECT_EQ(ticket.BuyGoldenTicket(), 1);
  });
}

// Nor when it began while the clock was ahead: then the present one begins anew.
TEST(EventKeeper, ARunFromBeforeTheSavedOneErasesNothing) {
  DuringEvent event("golden_pass");
  event.Run([&] {
    DataGoldenTicket& ticket = DataManager::Get().goldenTicket;
    auto hear = [&](int id, const char* start) {
      Json run = Json::Map{{"id", id},
                           {"time_from", start},
                           {"time_to", "2099/01/01 00:00:00"},
                           {"time_show_to", "2099/01/01 00:00:00"}};
      Json fault = Json::Map{{"path", "/event/get_current_with_type"},
                             {"body", R"({"success": 1, "data": )" + run.Write() + "}"}};
      event.server.Steer(R"({"faults": [)" + fault.Write() + "]}");
      Pass::GetEventData();
      Driver::Wait(1);
    };
    Time::ShiftDeviceClock(TimeUtils::GetStableServerTime() - DateTime::UtcNow());
    ticket.SetBuyGoldenTicket(1);
    ticket.SetTotalScores(300);
    // This run has a lower number and an earlier start than the saved one, so it is not taken up:
    // no time is left, but pass and score stay for the real answer.
    hear(5, "2020/01/01 00:00:00");
    EXPECT_LT(Pass::GetEventTimeLeft(), 1);
    Pass::GetEventData();
    Driver::Wait(1);
    EXPECT_GT(Pass::GetEventTimeLeft(), 0);
    EXPECT_EQ(ticket.BuyGoldenTicket(), 1);
    EXPECT_EQ(ticket.TotalScores(), 300);

    // Now the saved run is the one that starts far ahead, and the real answer looks older than it.
    // It must be accepted all the same, or the event would stay shut until 2098.
    hear(900000, "2098/01/01 00:00:00");
    Pass::GetEventData();
    Driver::Wait(1);
    EXPECT_GT(Pass::GetEventTimeLeft(), 0);
  });
}
