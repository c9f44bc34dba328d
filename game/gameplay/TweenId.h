#pragma once

// Groups of tweens that a level pauses, resumes and kills together.
struct TWEEN_ID {
  static constexpr int GAMEPLAY = 1000, USING_PUDDING = 1001, COMBO = 1002, USING_CUPCAKE = 1003,
                       USING_GROCERIES = 1004;
};
