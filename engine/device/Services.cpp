#include "engine/device/Services.h"

#include <sys/utsname.h>
#include <unistd.h>

#include <algorithm>
#include <cctype>
#include <cstdlib>
#include <sstream>

#include "engine/app/App.h"
#include "engine/data/Cipher.h"
#include "engine/data/Files.h"
#include "engine/device/Device.h"
#include "engine/device/DeviceLog.h"
#include "engine/device/standins/DeviceClock.h"
#include "engine/device/standins/DeviceMemory.h"
#include "engine/device/standins/StandIns.h"
#include "engine/net/Http.h"
#include "engine/net/WebSocket.h"
#include "engine/object/World.h"
#include "engine/sound/Sound.h"

namespace {

SystemLanguage MachineLanguage() {
  // By the first letters of the settings; the order is that of SystemLanguage.
  static constexpr const char* kCodes[] = {"af", "ar", "eu", "be", "bg", "ca", "zh", "cs", "da", "nl",
                                           "en", "et", "fo", "fi", "fr", "de", "el", "he", "hu", "is",
                                           "id", "it", "ja", "ko", "lv", "lt", "nb", "pl", "pt", "ro",
                                           "ru", "sr", "sk", "sl", "es", "sv", "th", "tr", "uk", "vi"};
  const char* given = std::getenv("LANG");
  // Two letters are enough: "de_DE.UTF-8" gives "de", which stands at 15, the number of German. A
  // missing or unlisted setting ends as English.
  std::string code = std::string(given ? given : "").substr(0, 2);
  for (size_t i = 0; i < std::size(kCodes); ++i)
    if (code == kCodes[i]) return static_cast<SystemLanguage>(i);
  return SystemLanguage::English;
}

// From the kernel's list of memory figures, in MB.
int MachineMemory(const std::string& which) {
  std::istringstream lines(Files::Read("/proc/meminfo").value_or(""));
  // The file counts in kB: "MemTotal: 16384000 kB" gives 16384000 / 1024 = 16000 MB. atoi skips
  // the blanks and stops before the unit.
  for (std::string line; std::getline(lines, line);)
    if (line.starts_with(which + ":")) return std::atoi(line.c_str() + which.size() + 1) / 1024;
  return 4096;
}

// Without a window every device is alike, so that a run can be repeated anywhere.
void LearnAboutDevice(bool isReal) {
  DeviceInfo& info = Device::Info();
  // Made once at random and then kept, so later runs with the same data find the same id.
  Json& kept = DeviceMemory::Of("device")["id"];
  if (!kept.IsText()) {
    kept = Json(Cipher::Md5Hex(Cipher::RandomBytes(16)));
    DeviceMemory::Changed();
  }
  info.id = kept.AsText();
  info.name = "Test phone";
  info.model = "Stand-in";
  info.os = "Android OS 13";
  if (!isReal) return;
  // One byte is held back from gethostname, so the name ends in a zero even if it was cut short.
  char host[256] = {};
  utsname system{};
  if (gethostname(host, sizeof(host) - 1) == 0) info.name = host;
  if (uname(&system) == 0) info.os = std::string(system.sysname) + " " + system.release;
  info.language = MachineLanguage();
  info.totalMemory = MachineMemory("MemTotal");
  Device::SetFreeMemory(MachineMemory("MemAvailable"));
}

}  // namespace

void Services::Open(const AppSettings& settings) {
  DeviceMemory::Open(settings.data + "/phone.json");
  DeviceLog::Open(settings.data + "/device.log", !settings.window);
  DeviceClock::Open(settings.window && !settings.startTime);
  // Needs DeviceMemory open, because the id is kept there.
  LearnAboutDevice(settings.window);
  Http::SetServer(settings.server);
  Sound::Open(settings.content + "/sounds", settings.window);
  StandIns& standIns = StandIns::Get();
  // Nobody sits before a game without a window to answer a form that may come at any time.
  if (!settings.window) standIns.consent.outcome = ConsentStandIn::Outcome::Ok;
  standIns.store.ReadPrices(settings.content + "/device/store.json");
  standIns.notifications.Open();
}

void Services::Step(double seconds) {
  // With a window the network may not hold up the picture, so it gets no waiting time.
  double mayWait = App::Settings().window ? 0 : seconds;
  Http::Step(mayWait);
  WebSocket::Step(mayWait);
  Sound::Step();
  DeviceClock::Step();
  Guarded("notifications", [] { StandIns::Get().notifications.Step(); });
  DeviceMemory::Step();
}

void Services::Close() {
  Http::Close();
  Sound::Close();
  StandIns::Forget();
  DeviceLog::Close();
  DeviceMemory::Close();
}
