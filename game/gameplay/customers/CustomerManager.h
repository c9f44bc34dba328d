#pragma once

#include "engine/object/Singleton.h"

// Lets customers in, finds them a place at the counter, and knows who can be served.
class CustomerManager : public SingletonOnce<CustomerManager> {
 public:
  void CreateCus() {}
  bool DoneCreatCus() const { return true; }
  void HideAllCus() {}
};
