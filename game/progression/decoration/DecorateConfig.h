#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "game/data/GameRewardItem.h"

namespace Decorate {

// What becomes of a thing in the picture once the player has done it.
enum class DecorateType {
  Replace = 1,  // an old one gives way to a new one
  ShowToHide,   // it is cleared away
  HideToShow    // it appears
};

// One thing to do in a restaurant that is to open.
struct ItemInfor {
  int item_id = 0;       // also of its object in the picture, and of its text
  int star_require = 0;  // its price in decoration cards
  std::string img_preview, img_lock, img_unlock;
  int stage = 1;
  DecorateType deco_type = DecorateType::Replace;
  FIELDS(ItemInfor, item_id, star_require, img_preview, img_lock, img_unlock, stage, deco_type)
};

// A gift for so many things done, counted over the whole restaurant.
struct StageRewardItem {
  int stage_id = 1, gift_index = 0, score_require = 0;
  std::vector<GameRewardItem> rewards;
  FIELDS(StageRewardItem, stage_id, gift_index, score_require, rewards)
};

// All that there is to do in a restaurant, and to get for it. The last gift of the last stage opens it.
struct DecorateConfig {
  std::vector<StageRewardItem> reward_config;
  std::vector<ItemInfor> task_data;
  FIELDS(DecorateConfig, reward_config, task_data)
};

}  // namespace Decorate
