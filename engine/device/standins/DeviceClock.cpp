#include "engine/device/standins/DeviceClock.h"

#include <chrono>
#include <cstdlib>
#include <ctime>

#include "engine/data/Files.h"
#include "engine/device/standins/DeviceMemory.h"
#include "engine/time/Time.h"

static int64_t WallMillis() {
  return std::chrono::duration_cast<std::chrono::milliseconds>(
             std::chrono::system_clock::now().time_since_epoch())
      .count();
}
// A browser counts from when the page was opened.
#ifdef __EMSCRIPTEN__
static constexpr clockid_t kSteadyClock = CLOCK_MONOTONIC;
#else
static constexpr clockid_t kSteadyClock = CLOCK_BOOTTIME;
#endif

static int64_t MillisSinceBoot() {
  timespec now{};
  clock_gettime(kSteadyClock, &now);
  return now.tv_sec * int64_t{1000} + now.tv_nsec / 1'000'000;
}
// Differs whenever the count begins anew.
static const std::string& BootId() {
  static const std::string id =
      Files::Read("/proc/sys/kernel/random/boot_id").value_or("opened " + std::to_string(WallMillis()));
  return id;
}

void DeviceClock::Open(bool real) {
  isReal = real;
  nextLook = 0;
  Json& kept = DeviceMemory::Of("clock");
  const Json *shift = kept.Find("shift"), *base = kept.Find("trustedAtBoot"), *boot = kept.Find("boot");
  if (const Json* home = kept.Find("home")) Time::SetHomeOffset(static_cast<int>(home->AsInt()));
  int64_t device = Time::DeviceMillis(), trusted = device;
  if (!isReal) {
    if (shift) device += shift->AsInt();
  } else if (base && boot && boot->AsText() == BootId()) {
    trusted = base->AsInt() + MillisSinceBoot();
  } else if (shift) {
    trusted -= shift->AsInt();
  }
  // A small difference comes from the machine's own corrections, not from a player who turned the clock.
  if (isReal && std::abs(trusted - device) < 120'000) trusted = device;
  Time::SetWallClocks(trusted, device);
  Remember();
}

void DeviceClock::Remember() {
  Json now = Json::MakeMap();
  now["shift"] = Json(Time::DeviceShiftMillis());
  now["home"] = Json(Time::HomeOffsetMinutes());
  if (isReal) {
    now["boot"] = Json(BootId());
    now["trustedAtBoot"] = Json(Time::TrustedMillis() - MillisSinceBoot());
  }
  DeviceMemory::Of("clock") = now;
  DeviceMemory::Changed();
}

void DeviceClock::Trust(int64_t utcMillis) {
  // A small difference may just be the time that the message took.
  if (!isReal || std::abs(utcMillis - Time::TrustedMillis()) < 120'000) return;
  Time::SetWallClocks(utcMillis, Time::DeviceMillis());
  Remember();
}

void DeviceClock::Step() {
  Json& kept = DeviceMemory::Of("clock");
  if (!isReal) {
    if (kept["shift"].AsInt() != Time::DeviceShiftMillis()) Remember();
    return;
  }
  if (Time::RealNow() < nextLook) return;
  nextLook = Time::RealNow() + 1;
  // Frames leave out the time that the device slept; the clocks must not.
  int64_t trusted = kept["trustedAtBoot"].AsInt() + MillisSinceBoot(), device = WallMillis();
  if (std::abs(device - trusted - Time::DeviceShiftMillis()) < 2000)
    device = trusted + Time::DeviceShiftMillis();
  bool hasMoved = device - trusted != Time::DeviceShiftMillis();
  Time::SetWallClocks(trusted, device);
  if (hasMoved) Remember();
}
