#pragma once

namespace Decorate {

// The decoration of restaurants. Only which one is being decorated is kept yet.
class DecorateManager {
 public:
  static inline int currentId = 2;  // the restaurant after the current one
};

}  // namespace Decorate
