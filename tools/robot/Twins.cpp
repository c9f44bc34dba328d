/*
 * Tests whether a saved game survives being killed at a random write. Between Watch and Compare,
 * the pwrite64 defined here lets OnWrite copy the data folder and the server just before a write
 * happens. Compare adds the values before and after the tap and sends the job through a pipe to a
 * keeper process forked in the constructor. The keeper runs a few twins at a time, which start on
 * a copy, are killed again, and at last are judged; the verdicts are appended to the file "kills".
 */
#include "tools/robot/Twins.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <sys/mman.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <csignal>
#include <cstring>
#include <filesystem>
#include <random>
#include <set>

#include "engine/app/Driver.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/SettingsStore.h"
#include "engine/device/Device.h"
#include "engine/net/Http.h"
#include "engine/time/Time.h"
#include "game/Game.h"
#include "game/data/GameUtils.h"
#include "game/level_screens/lessons/TutorialController.h"
#include "tools/robot/Control.h"

namespace fs = std::filesystem;

namespace {

constexpr int kAtOnce = 3;         // twins
constexpr uint32_t kWaiting = 12;  // copies: each has a server
constexpr size_t kOfOneTap = 6;
constexpr int kOneOf = 3;  // writes

// Called before the write goes through, so a copy or a kill made here leaves the file without it.
void (*onWrite)(void* who, int file) = nullptr;
void* listener = nullptr;

std::mt19937 dice{1};  // the game's own luck must not change with the kills

}  // namespace

// The library that writes the saved game finds this one first.
extern "C" ssize_t pwrite64(int file, const void* bytes, size_t size, off64_t place) {
  if (onWrite) onWrite(listener, file);
  // Goes to the kernel directly, because calling pwrite64 by name would end up in this function
  // again.
  return syscall(SYS_pwrite64, file, bytes, size, place);
}

// Lies in memory that the game and the keeper share across the fork: the keeper counts finished
// twins, and Compare holds the game back by that count.
struct Shared {
  std::atomic<uint32_t> done;
};

// Splits a value that is a JSON map into its fields, so "shop" holding a field "day" becomes
// "shop/day" and Judge can name the very field that differs. A text that starts with a brace but
// does not parse is kept whole. An empty map leaves no entry.
static Twins::Values Saved() {
  Twins::Values all;
  for (const auto& [key, value] : SettingsStore::All()) {
    std::string text = std::visit([](const auto& held) { return fmt::format("{}", held); }, value);
    bool isMap = false;
    if (text.starts_with('{')) try {
        Json json = Json::Parse(text);
        for (const auto& [field, held] : json.Members())
          all[key + "/" + field] = held.IsList() || held.IsMap() ? held.Write() : held.AsText();
        isMap = true;
      } catch (const std::exception&) {  // a text like any other
      }
    if (!isMap) all[key] = text;
  }
  return all;
}

// Everything but the saved game's own files is only ever replaced whole, and need not be copied.
static void CopyFolder(const fs::path& from, const fs::path& to) {
  fs::create_directories(to);
  std::error_code error;
  for (const auto& file : fs::recursive_directory_iterator(from, error)) {
    fs::path place = to / fs::relative(file.path(), from);
    // Files that are written in place need a real copy, since a hard link shares its contents with
    // the original and the twin would change the running game's save. What cannot be copied or
    // linked is left out without stopping.
    std::string name = file.path().filename().string();
    if (file.is_directory())
      fs::create_directories(place, error);
    else if (name.starts_with("save.db") || name == "phone.json" || name == "device.log")
      fs::copy_file(file.path(), place, error);
    else
      fs::create_hard_link(file.path(), place, error);
  }
}

// --- the twins

namespace {

// Travels as JSON in a file of its own; just the file's name goes through the pipe. The process is
// that of the copied server, which RunTwin has to kill, and time is the game's clock at the copy
// in milliseconds.
struct Job {
  std::string what;
  std::string folder, server;
  int process = 0;
  int64_t time = 0;
  Twins::Values before, after;
  Twins::Values onDisk;  // what the kill left
  FIELDS(Job, what, folder, server, process, time, before, after, onDisk)
};

int writesLeft = 0;
void DieAtWrite(void*, int) {
  // Kills before the write that brings the count to zero: with writesLeft at 1, the very first
  // write is lost.
  if (--writesLeft == 0) raise(SIGKILL);
}

void OpenTwin(const Job& job, int64_t later) {
  AppSettings settings;
  const char* content = std::getenv("CONTENT_FOLDER");
  settings.content = content ? content : "build/content";
  settings.data = job.folder;
  settings.server = job.server;
  settings.window = false;
  settings.seed = dice();
  // The twin wakes later than its copy was made, as a player would return after a crash. The
  // server is set to the same moment before the game opens and asks it anything.
  settings.startTime = job.time + later;
  // Without the channel for chats, which only makes it wait.
  Steer(
      job.server, "/control",
      fmt::format(R"({{"clock": {}, "faults": [{{"path": "/socket.io/*", "status": 503, "times": 1000}}]}})",
                  static_cast<double>(*settings.startTime) / 1000 - static_cast<double>(time(nullptr))));
  Game::Open(settings);
  for (auto [service, outcome] : {std::pair{"advert", "none"}, {"store", "fail"}, {"review", "fail"}})
    Device::Steer(service, outcome);
  GamePlay::TutorialController::isOff = true;
}

// Until the map has stood there for a while. The server needs its time too.
void ComeToRest() {
  // Both times are counted in frames of the game, not in real seconds, and onMap adds up even if
  // the map is left in between. While requests run, a short real sleep gives the server a chance
  // to answer.
  double onMap = 0;
  for (double waited = 0; waited < 60 && onMap < 8; waited += Driver::kFrame) {
    App::Step(Driver::kFrame);
    if (Http::RunningCount() > 0) usleep(300);
    if (GameUtils::InSceneMap()) onMap += Driver::kFrame;
  }
}

// What the tap changed, by whether the twin has it as it was before or after; what it has otherwise; and what
// it has lost although it was saved.
Json Judge(const Job& job, const Twins::Values& twin) {
  // A missing key counts as an empty text, so added and removed keys are compared like changed
  // ones.
  auto of = [](const Twins::Values& values, const std::string& key) {
    auto found = values.find(key);
    return found == values.end() ? std::string() : found->second;
  };
  std::set<std::string> keys;
  for (const Twins::Values* values : {&job.before, &job.after, &twin})
    for (const auto& [key, value] : *values) keys.insert(key);
  Json old = Json::MakeMap(), now = old, other = old, lost = old;
  for (const std::string& key : keys) {
    std::string before = of(job.before, key), after = of(job.after, key), has = of(twin, key);
    // Lost means that the disk already had a new value and the twin is back at the old one: before
    // 50, on disk 40, twin 50 gives "50 > 40 | 50". The same key may also appear under "old".
    if (std::string saved = of(job.onDisk, key); has == before && saved != before)
      lost[key] = Json(before + " > " + saved + " | " + has);
    if (has != before && has != after)
      other[key] = Json(before + " > " + after + " | " + has);
    else if (before != after)
      (has == before ? old : now)[key] = Json(before + " > " + after);
  }
  return Json(Json::Map{{"old", old}, {"new", now}, {"other", other}, {"lost", lost}});
}

// In a process of its own.
int InChild(const std::function<void()>& act) {
  // Runs act in a fork, so that what it opens stays out of the caller, and returns the raw wait
  // status. The alarm ends a child that hangs for a minute. Leaving by _exit skips the exit
  // handlers inherited from the parent, which is why the message is flushed by hand.
  pid_t child = fork();
  if (child == 0) {
    alarm(60);
    try {
      act();
    } catch (const std::exception& error) {
      fmt::print("A twin failed: {}\n", error.what());
      std::fflush(stdout);
      _exit(1);
    }
    _exit(0);
  }
  int status = 0;
  waitpid(child, &status, 0);
  return status;
}

void RunTwin(Job job, int results) {
  std::string saved = job.folder + ".saved";
  // Reads the copy before a twin has touched it. The child's memory is its own, so the result
  // comes back through a file.
  InChild([&] {
    SettingsStore::Open(job.folder);
    job.onDisk = Saved();
    Files::Write(saved, ToJson(job).Write());
  });
  job = FromJson<Job>(std::string_view(Files::Read(saved).value_or("{}")));
  Files::Remove(saved);
  dice.seed(static_cast<unsigned>(job.time) + static_cast<unsigned>(job.process));
  int64_t later = 2000;
  int kills = 1;  // the copy itself
  bool hasFailed = false;
  // One to three starts, 15 seconds apart on the game's clock: with three they lie 2, 17 and 32
  // seconds after the copy, and the last, judged one at 47.
  for (int starts = 1 + static_cast<int>(dice() % 3); starts > 0; --starts, later += 15000) {
    int killed = InChild([&] {
      writesLeft = 1 + static_cast<int>(dice() % 60);
      onWrite = DieAtWrite;
      OpenTwin(job, later);
      ComeToRest();
      // A twin that comes to rest before its chosen write is killed here, so a proper run ends by
      // SIGKILL either way. An exit or the alarm counts as a failure below.
      raise(SIGKILL);
    });
    bool isDead = WIFSIGNALED(killed) && WTERMSIG(killed) == SIGKILL;
    kills += isDead;
    hasFailed = hasFailed || !isDead;
  }
  auto tell = [&](Json verdict) {
    verdict["what"] = job.what;
    verdict["kills"] = kills;
    std::string line = verdict.Write() + "\n";
    // One write to a file opened for appending keeps the lines of twins that run side by side
    // apart.
    if (write(results, line.data(), line.size()) < 0) _exit(1);
  };
  // No write hook is set for this last start, so it runs to its rest and judges what it has
  // itself.
  int ended = InChild([&] {
    OpenTwin(job, later);
    ComeToRest();
    tell(Judge(job, Saved()));
  });
  // The number is the raw status of the last run: 256 for an exit with 1, and 0 if just an earlier
  // start failed.
  if (hasFailed || ended != 0) tell(Json(Json::Map{{"failed", Json(ended)}}));
  kill(job.process, SIGKILL);
  Files::Remove(job.folder);
}

[[noreturn]] void Keep(int jobs, const std::string& folder, Shared& shared) {
  int results = open((folder + "/kills").c_str(), O_WRONLY | O_CREAT | O_APPEND, 0644);
  if (!std::freopen("/dev/null", "w", stderr)) _exit(1);  // the games tell what they do
  std::FILE* lines = fdopen(jobs, "r");
  int running = 0;
  auto wait = [&] {
    ::wait(nullptr);
    --running;
    ++shared.done;
  };
  char* line = nullptr;
  size_t room = 0;
  // Ends when the game closes its side of the pipe or dies; the twins still running are then
  // waited for.
  while (getline(&line, &room, lines) > 0) {
    if (running == kAtOnce) wait();
    std::string file(line, strcspn(line, "\n"));
    if (fork() == 0) {
      Job job = FromJson<Job>(std::string_view(Files::Read(file).value_or("{}")));
      Files::Remove(file);
      RunTwin(job, results);
      _exit(0);
    }
    ++running;
  }
  while (running > 0) wait();
  _exit(0);
}

}  // namespace

// --- the game that is copied

Twins::Twins(const std::string& folder, std::string server) : folder_(folder), server_(std::move(server)) {
  // Mapped as shared before the fork, or the keeper would count in a copy of its own.
  void* page = mmap(nullptr, sizeof(Shared), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
  shared_ = new (page) Shared{};
  int ends[2];
  if (pipe(ends) != 0) throw std::runtime_error("no pipe");
  // Output still in buffers would otherwise be printed by both processes.
  std::fflush(nullptr);
  keeper_ = fork();
  if (keeper_ == 0) {
    // If the keeper held the writing end too, it would never see the pipe close.
    close(ends[1]);
    Keep(ends[0], folder, *shared_);
  }
  close(ends[0]);
  jobs_ = ends[1];
  dice.seed(static_cast<unsigned>(getpid()));
  listener = this;
  // Set after the fork, so the keeper and its twins start without this hook.
  onWrite = OnWrite;
}

Twins::~Twins() {
  // Unhooked first, so that no later write reaches an object that is gone. Closing the pipe then
  // lets the keeper finish, and waitpid lasts until its twins are done.
  onWrite = nullptr;
  Drop();
  close(jobs_);
  waitpid(keeper_, nullptr, 0);
}

void Twins::OnWrite(void* who, int file) {
  auto* twins = static_cast<Twins*>(who);
  if (!twins->isWatching_ || twins->copies_.size() >= kOfOneTap || dice() % kOneOf != 0) return;
  std::error_code error;
  // A write knows just its descriptor, so the name is looked up through /proc.
  std::string name = fs::read_symlink(fmt::format("/proc/self/fd/{}", file), error).filename().string();
  if (name.starts_with("save.db") && !name.starts_with("save.db.copy")) twins->Take();
}

void Twins::Take() {
  // Without this the writes made while copying could lead back into Take.
  isWatching_ = false;  // copying writes too
  Copy copy{fmt::format("{}/twins/{}-{}", folder_, getpid(), number_++), "", 0, Time::TrustedMillis()};
  CopyFolder(App::Settings().data, copy.folder);
  int port = 0;
  // The server copies itself and answers with the port and the process number of the copy.
  std::sscanf(Steer(server_, "/control/copy", "").c_str(), "%d %d", &port, &copy.process);
  copy.server = fmt::format("http://127.0.0.1:{}", port);
  copies_.push_back(copy);
  isWatching_ = true;
}

// For copies that were not handed over; those in the keeper's hands are cleaned up by RunTwin.
void Twins::Drop() {
  for (const Copy& copy : copies_) {
    kill(copy.process, SIGKILL);
    Files::Remove(copy.folder);
  }
  copies_.clear();
}

void Twins::Watch(const std::string& what) {
  Drop();
  what_ = what;
  before_ = Saved();
  isWatching_ = true;
}

void Twins::Compare() {
  isWatching_ = false;
  if (copies_.empty()) return;
  Values after = Saved();
  for (const Copy& copy : copies_) {
    std::string file = copy.folder + ".job";
    // The job file is complete before its name goes into the pipe, so the keeper can read it at
    // once.
    Files::Write(
        file, ToJson(Job{what_, copy.folder, copy.server, copy.process, copy.time, before_, after}).Write());
    file += "\n";
    if (write(jobs_, file.data(), file.size()) < 0) throw std::runtime_error("nobody takes the copies");
    ++handedOver_;
  }
  // Cleared and not dropped, since the keeper owns them now. The wait below limits how many
  // servers live on: with 20 handed over and 7 done the game stands still until the eighth is
  // done.
  copies_.clear();
  while (handedOver_ > shared_->done + kWaiting) usleep(1000);
}
