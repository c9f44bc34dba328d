/*
 * Runs server.py as a child process and talks to it over HTTP. The constructor waits for the line
 * in which the child tells its address, which goes into url_; the other methods send their
 * requests there, except FillDisk, which works on the process itself. The destructor ends the
 * process.
 */
#include "tests/tools/GameServer.h"

#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <ctime>
#include <stdexcept>

#include "SourceFolder.h"
#include "engine/data/Cipher.h"
#include "engine/data/Fields.h"
#include "tests/Play.h"
#include "tools/robot/Control.h"

// Seconds between the machine's clock and the test's: the same for a server that is started again.
static std::string Ahead() {
  // StartTime counts milliseconds: 5,000,000 against a clock at 4,000 seconds is 1,000 ahead.
  static const int64_t ahead = StartTime() / 1000 - std::time(nullptr);
  return std::to_string(ahead);
}

GameServer::GameServer() : GameServer("") {}

// With an empty folder a null stands in place of --state and ends the argument list there, so the
// server gets no folder.
GameServer::GameServer(const std::string& folder, const std::string& port) {
  std::string ahead = Ahead();
  int ends[2];
  if (pipe(ends) != 0) throw std::runtime_error("no pipe");
  process_ = fork();
  if (process_ == 0) {
    dup2(ends[1], 1);
    close(ends[0]);
    close(ends[1]);
    setenv("PYTHONDONTWRITEBYTECODE", "1", 1);
    // Called "python3" it would look for its libraries in a virtual environment that is active.
    execl("/usr/bin/python3", "/usr/bin/python3", SOURCE_FOLDER "/tools/gameserver/server.py", "--port",
          port.c_str(), "--ahead", ahead.c_str(), "--content", ContentFolder().c_str(),
          folder.empty() ? nullptr : "--state", folder.c_str(), nullptr);
    // Reached only when execl fails; the pipe then closes without a line, and the parent throws.
    _exit(127);
  }
  // If the parent kept the writing end open too, fgets would wait forever for a child that has
  // died.
  close(ends[1]);
  std::FILE* said = fdopen(ends[0], "r");
  char line[256] = {};
  std::string text = std::fgets(line, sizeof(line), said) ? line : "";
  std::fclose(said);
  size_t at = text.find("http://");
  if (at == text.npos) throw std::runtime_error("the game server did not start");
  url_ = text.substr(at, text.find_last_not_of("\r\n") + 1 - at);
  Steer(R"({"event_popups":[]})");  // those of the week would stand in every test's way
}

GameServer::~GameServer() {
  kill(process_, SIGKILL);
  // Without this wait the killed process would stay as a zombie.
  waitpid(process_, nullptr, 0);
}

void GameServer::Steer(const std::string& json) const {
  if (::Steer(url_, "/control", json) != R"({"ok": true})")
    throw std::runtime_error("the game server did not take " + json);
}

void GameServer::SetFile(const std::string& path, std::string_view bytes) const {
  Steer(Json(Json::Map{{"files", Json(Json::Map{{path, Json(Cipher::ToBase64(bytes))}})}}).Write());
}

std::vector<std::string> GameServer::TakeRequests() const {
  return FromJson<std::vector<std::string>>(std::string_view(LookUp(url_, "/control")));
}

std::vector<Json> GameServer::TakeBodies(const std::string& path) const {
  std::vector<Json> bodies;
  Json all = Json::Parse(LookUp(url_, "/control/bodies"));
  // Each item is a pair of the path and the body, which is JSON kept as text and is parsed in
  // turn.
  for (const Json& one : all.Items())
    if (one.Items()[0].Text() == path) bodies.push_back(Json::Parse(one.Items()[1].Text()));
  return bodies;
}

Json GameServer::SavedGame(int player) const {
  return Json::Parse(LookUp(url_, "/control/save?player=" + std::to_string(player)));
}

void GameServer::FillDisk(bool isFull) const {
  // Only the soft limit drops to 0; the hard one stays infinite, so that the soft one can be
  // raised again.
  rlimit most{isFull ? 0 : RLIM_INFINITY, RLIM_INFINITY};
  if (prlimit(process_, RLIMIT_FSIZE, &most, nullptr) != 0) throw std::runtime_error("no such limit");
}

Json GameServer::Post(const std::string& path, const std::string& json, const std::string& token) const {
  Json answer = Json::Parse(::Steer(url_, path, json, token));
  if (answer.Find("success")->AsInt() != 1)
    throw std::runtime_error(path + " was refused: " + answer.Write());
  return answer.Find("data") ? *answer.Find("data") : Json();
}
