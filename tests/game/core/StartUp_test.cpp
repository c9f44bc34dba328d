#include <gtest/gtest.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>

#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/data/Zip.h"
#include "engine/device/Device.h"
#include "engine/object/Scenes.h"
#include "engine/time/Time.h"
#include "game/core/EventManager.h"
#include "game/core/events/ServerEvents.h"
#include "game/data/DataDownLoad.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/GameUtils.h"
#include "game/data/analytics/FirebaseController.h"
#include "game/data/tables/TableManager.h"
#include "game/map/NaviController.h"
#include "game/server/requests/APIConstants.h"
#include "game/start/DownloadDataScene.h"
#include "game/ui/popups/Popups.h"
#include "tests/Play.h"
#include "tests/tools/GameServer.h"
#include "tests/tools/Peer.h"

namespace fs = std::filesystem;

namespace {

// Plays on until something holds; the game's seconds at that moment, or -1 if it never did.
template <class Condition>
double TimeOf(const Condition& condition, double atMost = 30) {
  while (Time::RealNow() < atMost) {
    if (condition()) return Time::RealNow();
    App::Step(Driver::kFrame);
  }
  return -1;
}

double DataStep() {
  return TimeOf([] { return FirebaseController::Instance().isCallDownloadData; });
}
double TablesLoaded() {
  return TimeOf([] { return TableManager::Instance().IS_INIT; });
}
double Arrival() {
  return TimeOf([] { return !GameUtils::InSceneDownloadData() && !Scenes::Active().empty(); });
}

// A player who has won a level, so that the game opens on the map.
void HavePlayed(Play& play) {
  play.RunEngine([] { DataManager::Get().GetDataMap(1).SetLevel(3); });
}

int Version(const char* key) { return DataManager::Get().download.GetInt(key); }

// What the server offers: a list of content files, at a version.
struct Content {
  GameServer server;
  Json files = Json::MakeList();

  void Add(const std::string& key, const std::string& bytes, int isZip = 0,
           const std::string& folder = "extra") {
    server.SetFile(key, bytes);
    Json file;
    file["file_key"] = key;
    file["file_name"] = key;
    file["path_save"] = folder;
    file["path_download"] = "/files/" + key;
    file["version"] = 10303005;
    file["is_zip"] = isZip;
    files.Add(file);
  }
  void Publish(int version) {
    server.SetFile("list.json", files.Write());
    Json list;
    list["file_key"] = "remote_config133";
    list["file_name"] = "list.json";
    list["path_save"] = "remote_config";
    list["path_download"] = "/files/list.json";
    list["version"] = version;
    Json values, steer;
    values["remote_db_android_live"] = list.Write();
    steer["values"] = values;
    server.Steer(steer.Write());
  }
};

long FileRequests(const std::vector<std::string>& requests) {
  return std::count_if(requests.begin(), requests.end(),
                       [](const auto& line) { return line.starts_with("GET /files/"); });
}

}  // namespace

TEST(StartUp, TheFirstPlayGoesStraightIntoTheFirstLevel) {
  Play play;
  Content content;
  content.Add("a", "1");
  content.Publish(5);
  play.settings.server = content.server.url();
  play.Run([&] {
    double dataStep = DataStep();
    EXPECT_NEAR(dataStep, 0.1, 0.05);
    EXPECT_NEAR(TablesLoaded(), dataStep + 1, 0.05);
    bool sawMap = false;
    EXPECT_GT(TimeOf([&] { return sawMap |= GameUtils::InSceneMap(), GameUtils::InSceneGamePlay(); }), 0);
    EXPECT_FALSE(sawMap);
    EXPECT_EQ(FileRequests(content.server.TakeRequests()), 0);
  });
}

TEST(StartUp, TheFirstLevelWaitsForTheAnswerAboutAdverts) {
  GameServer server;
  Play play;
  play.settings.server = server.url();
  play.Run([] {
    Device::Steer("consent", "ask");
    Driver::Until("Consent/btnRefuse", 5);
    Driver::Wait(10);
    EXPECT_TRUE(GameUtils::InSceneDownloadData());
    Driver::Tap("Consent/btnRefuse");
    EXPECT_GT(TimeOf([] { return GameUtils::InSceneGamePlay(); }), 0);
  });
}

TEST(StartUp, WaitsForRemoteValuesButNotForLong) {
  struct Case {
    const char* remote;
    bool isOnline;
    double dataStep;
  };
  for (const Case& one : {Case{"2", true, 2.3},
                          {"7", true, 5.1},
                          {"unusable", true, 5.1},
                          {"fail", true, 0.1},
                          {"ok", false, 0.1}}) {
    SCOPED_TRACE(one.remote);
    Play play;
    GameServer server;
    server.Steer(R"({"values":{"api_config_LIVE":"{\"api_url\":\"\",\"api_timeout_request\":9}"}})");
    play.settings.server = server.url();
    HavePlayed(play);
    play.Run([&] {
      Device::isOnline = one.isOnline;
      Device::Steer("remote", one.remote);
      EXPECT_NEAR(DataStep(), one.dataStep, 0.1);
      EXPECT_GT(Arrival(), 0);
      EXPECT_TRUE(GameUtils::InSceneMap());
      // A late answer still counts for the server's settings; its empty address leaves the built-in one.
      if (std::string(one.remote) == "7") {
        EXPECT_GT(TimeOf([] { return APIConstants::DEFAULT_TIME_OUT == 9; }), 7);
        EXPECT_EQ(APIConstants::API_URL, "");
      }
    });
  }
}

TEST(StartUp, ANewListBringsItsFilesOnce) {
  Play play;
  HavePlayed(play);
  Content content;
  std::string archive = play.settings.data + "/made.zip";
  ASSERT_TRUE(Zip::Pack(archive, {{"inside.txt", "unpacked"}}));
  content.Add("one", "1");
  content.Add("two", std::string(4 << 20, 'x'));
  content.Add("three", *Files::Read(archive), 1);
  content.Add("four", "4");
  content.Publish(5);
  play.settings.server = content.server.url();
  play.Run([&] {
    std::string data = App::Settings().data;
    std::vector<std::string> finished;
    int reports = 0;
    EventManager::Subscribe<FileDownloadFinishEvent>(nullptr, [&](const FileDownloadFinishEvent& event) {
      finished.push_back(event.fileKey);
      if (event.fileKey != "three") return;
      EXPECT_EQ(Files::Read(data + "/extra/inside.txt"), "unpacked");
      EXPECT_FALSE(Files::Exists(data + "/extra/three"));
      EXPECT_EQ(Version("three"), 0) << "kept only once it is unpacked";
    });
    EventManager::Subscribe<FileDownloadingEvent>(nullptr, [&](const FileDownloadingEvent& event) {
      if (event.fileKey == "remote_config133") return;
      // Each file is a quarter of the bar: half of the second stands at 0.375.
      float done = static_cast<float>(finished.size()) - 1;
      EXPECT_FLOAT_EQ(DownloadDataScene::Instance()->imgProcess->fill, (done + event.progress) / 4);
      reports += event.fileKey == "two" && event.progress < 1;
    });
    EXPECT_GT(Arrival(), 0);
    EXPECT_EQ(finished, (std::vector<std::string>{"remote_config133", "one", "two", "three", "four"}));
    EXPECT_GT(reports, 0);
    for (const char* key : {"one", "two", "three", "four"}) EXPECT_EQ(Version(key), 10303005) << key;
  });
  EXPECT_EQ(FileRequests(content.server.TakeRequests()), 5);
  play.Run([&] { EXPECT_GT(Arrival(), 0); });
  EXPECT_EQ(FileRequests(content.server.TakeRequests()), 0) << "an unchanged list";
}

TEST(StartUp, AFileThatFailedOrWasDamagedComesWithTheNextStart) {
  Play play;
  HavePlayed(play);
  Content content;
  std::string archive = play.settings.data + "/made.zip";
  ASSERT_TRUE(Zip::Pack(archive, {{"inside.txt", "unpacked"}, {"other.txt", "x"}}));
  content.Add("one", "1");
  content.Add("packed", *Files::Read(archive), 1);
  content.Publish(5);
  content.server.Steer(R"({"faults":[{"path":"/files/one","status":500}]})");
  play.settings.server = content.server.url();
  std::string folder = play.settings.data + "/extra/";
  play.Run([&] {
    EXPECT_GT(Arrival(), 0);
    EXPECT_EQ(Version("one"), 0);
  });
  auto startAgain = [&](long expected) {
    content.server.TakeRequests();
    play.Run([] { EXPECT_GT(Arrival(), 0); });
    EXPECT_EQ(FileRequests(content.server.TakeRequests()), expected);
    EXPECT_EQ(Files::Read(folder + "one"), "1");
    EXPECT_EQ(Files::Read(folder + "inside.txt"), "unpacked");
  };
  startAgain(2);
  startAgain(0);
  Files::Write(folder + "inside.txt", "unpa");
  startAgain(1);
  Files::Remove(folder + "one");
  startAgain(1);
}

// By drops, but without an end.
TEST(StartUp, ASlowDownloadDoesNotKeepThePlayerWaiting) {
  Peer slow([](const Peer::Line& line) {
    line.Read();
    line.Say("HTTP/1.1 200 OK\r\nContent-Length: 1000000\r\n\r\n");
    for (;; usleep(50'000)) line.Say("x");
  });
  for (const char* victim : {"list", "file"}) {
    SCOPED_TRACE(victim);
    Play play;
    HavePlayed(play);
    Content content;
    content.Add("late", "x");
    content.files.Items()[0]["path_download"] = slow.url();
    content.Publish(5);
    if (victim == std::string("list"))
      content.server.Steer(
          R"({"values":{"remote_db_android_live":{"file_key":"remote_config133","file_name":"list.json",)"
          R"("path_save":"remote_config","version":6,"path_download":")" +
          slow.url() + "\"}}}");
    play.settings.server = content.server.url();
    play.Run([] {
      EXPECT_GT(Arrival(), 0);
      EXPECT_LT(Time::RealNow(), 15);
      EXPECT_TRUE(GameUtils::InSceneMap());
    });
  }
}

// What comes too late for the start is there for the next one.
TEST(StartUp, TheRestOfADownloadComesDuringPlay) {
  Play play;
  HavePlayed(play);
  std::string sign = play.settings.data + "/on-the-map";
  Peer late([&](const Peer::Line& line) {
    line.Read();
    while (!Files::Exists(sign)) usleep(10'000);
    line.Say("HTTP/1.1 200 OK\r\nContent-Length: 1\r\n\r\n1");
  });
  Content content;
  content.Add("late", "1");
  content.files.Items()[0]["path_download"] = late.url();
  content.Publish(5);
  play.settings.server = content.server.url();
  play.Run([&] {
    EXPECT_GT(Arrival(), 0);
    EXPECT_EQ(Version("late"), 0);
    Files::Write(sign, "");
    EXPECT_GT(TimeOf([] { return Version("late") > 0; }, 60), 0);
  });
}

TEST(StartUp, FilesThatCannotBeTrustedAreNotInstalled) {
  // The first bytes of an archive whose only file would lie beside the saved values.
  auto outside = [](const std::string& folder) {
    std::string path = folder + "/outside.zip";
    EXPECT_TRUE(Zip::Pack(path, {{"xxxsave.db", "stolen"}}));
    std::string bytes = *Files::Read(path);
    for (size_t at = bytes.find("xxxsave"); at != bytes.npos; at = bytes.find("xxxsave"))
      bytes.replace(at, 3, "../");
    return bytes;
  };
  struct Case {
    const char *what, *folder, *fault;
    int isZip;
    std::string bytes;
  };
  Play maker;
  const Case cases[] = {
      {"an error page", "extra", R"([{"path":"/files/bad","status":404,"body":"no such file"}])", 0, "x"},
      {"a path out of the archive's folder", "extra", "[]", 1, outside(maker.settings.data)},
      {"no archive at all", "extra", "[]", 1, "not a zip"},
      {"a folder outside", "../../stolen", "[]", 0, "x"},
      {"the folder of the saved values", ".", "[]", 0, "x"},
      {"in the place of the store's log", "save.db-journal", "[]", 0, "x"},
      {"in the place of the next copy", "save.db.copy.part", "[]", 0, "x"},
      {"in the place of the device's memory", "phone.json", "[]", 0, "x"},
  };
  for (const Case& one : cases) {
    SCOPED_TRACE(one.what);
    Play play;
    HavePlayed(play);
    Content content;
    content.Add("bad", one.bytes, one.isZip, one.folder);
    content.Publish(5);
    content.server.Steer(std::string(R"({"faults":)") + one.fault + "}");
    play.settings.server = content.server.url();
    std::string before = *Files::Read(play.settings.data + "/save.db");
    play.Run([] {
      EXPECT_GT(Arrival(), 0);
      EXPECT_EQ(Version("bad"), 0);
      std::string data = App::Settings().data;
      for (const char* trace : {"/extra/bad", "/bad", "/save.db-journal", "/save.db.copy.part",
                                "/extra/xxxsave.db", "/../../stolen"})
        EXPECT_FALSE(Files::Exists(data + trace)) << trace;
    });
    play.RunEngine(
        [] { EXPECT_EQ(DataManager::Get().GetDataMap(1).Level(), 3) << "the saved values are whole"; });
  }
}

TEST(StartUp, AForcedFileIsTriedAgainUntilItIsThere) {
  Play play;
  HavePlayed(play);
  play.RunEngine([] { DataManager::Get().download.SetInt("needed", 5); });
  Content content;
  content.Add("needed", "new");
  content.files.Items()[0]["require_version"] = 10303004;
  content.Publish(5);
  content.server.Steer(R"({"faults":[{"path":"/files/needed","status":500,"times":2}]})");
  play.settings.server = content.server.url();
  play.Run([] {
    for (int i = 0; i < 2; ++i) {
      Driver::Until("uiForceDownLoad", 10);
      Driver::Wait(3);
      EXPECT_TRUE(GameUtils::InSceneDownloadData());
      Driver::Tap("uiForceDownLoad/btnOk");
      EXPECT_FALSE(Driver::IsShown("uiForceDownLoad"));
    }
    EXPECT_GT(Arrival(), 0);
    EXPECT_EQ(Version("needed"), 10303005);
  });
}

TEST(StartUp, DamagedFilesAreToldToThePlayer) {
  struct Case {
    const char *file, *notice;
    bool opensMap;
  };
  for (const Case& one : {Case{"tables/table_map.json", "uiDamaged/txtDamaged", false},
                          {"screens/Scenes/DownloadData.xml", "UINotice/panel/txtMessage", false},
                          {"screens/Scenes/Map.xml", "UINotice/panel/txtMessage", false},
                          {"screens/styles/kit.xml", "UINotice/panel/txtMessage", false},
                          {"texts/en/goals.json", "UINotice/panel/txtMessage", false},
                          {"atlas/common.json", "UINotice/panel/txtMessage", false},
                          {"levels/Restaurant1/DataFile.json", "UINotice/panel/txtMessage", false},
                          {"levels/Restaurant1/UpgradeConfig.json", "UINotice/panel/txtMessage", false},
                          {"screens/Prefabs/UI/Map/UINavi.xml", "UINotice/panel/txtMessage", true}}) {
    SCOPED_TRACE(one.file);
    Play play;
    HavePlayed(play);
    std::string content = play.settings.data + "-content";
    for (const auto& entry : fs::recursive_directory_iterator(play.settings.content)) {
      fs::path copy = fs::path(content) / entry.path().lexically_relative(play.settings.content);
      fs::create_directories(copy.parent_path());
      if (entry.is_regular_file()) fs::create_symlink(fs::absolute(entry.path()), copy);
    }
    std::string whole = *Files::Read(content + "/" + one.file);
    fs::remove(content + "/" + one.file);
    Files::Write(content + "/" + one.file, whole.substr(whole.size() / 2));
    play.settings.content = content;
    play.Run([&] {
      Device::isOnline = false;
      if (one.opensMap) {
        Driver::Until("UIMap/btnPlay2", 30);
        Driver::Wait(2.5);
        EXPECT_FALSE(Driver::IsShown(one.notice));
        Popups::Open<NaviController>();
      }
      Driver::Until(one.notice, 10);
      EXPECT_TRUE(Driver::TextOf(one.notice).find("damaged") != std::string::npos);
      if (!one.opensMap) return;
      Driver::Tap("UINotice");
      Driver::Wait(0.5);
      EXPECT_FALSE(Driver::IsShown(one.notice));
      EXPECT_TRUE(Driver::IsShown("UIMap")) << "the rest can be played";
    });
    fs::remove_all(content);
  }
}
