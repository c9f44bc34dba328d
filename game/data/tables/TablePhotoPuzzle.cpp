/*
 * Checks the photo puzzle's table and returns a sentence for each fault, going on to the next
 * photo after each.
 */
#include "game/data/tables/TablePhotoPuzzle.h"

#include <fmt/format.h>

#include <algorithm>

using namespace EventPhotoPuzzle;

std::vector<std::string> TablePhotoPuzzle::Mistakes() const {
  std::vector<std::string> found;
  for (size_t i = 0; i < configs.size(); ++i) {
    const PhotoModel& photo = configs[i];
    // The album finds a photo's page by its id.
    if (photo.photoId != static_cast<int>(i) + 1)
      found.push_back(fmt::format("photo {} stands in place {}", photo.photoId, i + 1));
    // A photo still to come needs only its proper place; picture, cost and gifts may be missing.
    if (photo.comingSoon == 1) continue;
    if (photo.url.empty()) found.push_back(fmt::format("photo {} has no picture", photo.photoId));
    if (photo.cloverRequired < 1)
      found.push_back(fmt::format("pieces of photo {} cost nothing", photo.photoId));
    const auto& stages = photo.rewardStages;
    // The empty check must come first, as back() needs an element. With 20 pieces, gifts at 5, 10,
    // 20 pass, while 5, 10, 15 and 10, 5, 20 are reported; equal steps pass.
    if (stages.empty() || stages.back().pointRequired != defaultPieces ||
        !std::ranges::is_sorted(stages, {}, &RewardStage::pointRequired))
      found.push_back(
          fmt::format("the gifts of photo {} must rise to {} pieces", photo.photoId, defaultPieces));
  }
  return found;
}
