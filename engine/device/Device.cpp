#include "engine/device/Device.h"

#include <stdexcept>

void Device::Steer(const std::string& service, const std::string& outcome) {
  throw std::invalid_argument("no such service or outcome: " + service + " " + outcome);
}
