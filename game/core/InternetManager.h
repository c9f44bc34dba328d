#pragma once

#include "engine/object/Singleton.h"

enum class NetStatus { Pending, NoInternet, NetVerified };

// Knows whether the device is online, and tells who wants to know of changes.
class InternetManager : public SingletonPersistent<InternetManager> {
 public:
  bool HasInternet();
  bool isNetVerified();
  void SubscribeNetWorkEvent(const Action<NetStatus>& listener);
  void UnSubscribeNetWorkEvent(const Action<NetStatus>& listener);
};
