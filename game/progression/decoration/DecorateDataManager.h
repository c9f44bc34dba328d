#pragma once

#include <optional>
#include <vector>

#include "engine/object/Singleton.h"
#include "game/progression/decoration/DecorateConfig.h"

class DataDecorate;

namespace Decorate {

// The rules of decorating: what there is to do in the restaurant after the current one, what the player has
// done there, and which gifts that earns.
class DecorateDataManager : public SingletonPersistent<DecorateDataManager> {
 public:
  std::optional<DecorateConfig> decorateConfig;  // of restReadConfig
  int restReadConfig = -1;

  // Reads what there is to do in the restaurant being decorated, unless it is read already.
  void ParseData(bool& canPlay);
  std::optional<DecorateConfig> ParseDataById(int restId) const;
  void ClearCache();

  std::optional<ItemInfor> GetItemInfor(int id) const;
  std::vector<ItemInfor> GetListItemInforToDo(int stage) const;
  static std::vector<ItemInfor> GetListItemInforToDoByCustomConfig(const DecorateConfig& config, int restId,
                                                                   int stage);
  bool CheckItemIsLastInStage(int stage) const;  // nothing is left to do in it
  int GetNumItemUnlock() const;
  std::vector<StageRewardItem> GetRewardDataByStage(int stage) const;
  std::optional<StageRewardItem> GetFinalGiftInStage(int stage) const;
  std::optional<ItemInfor> GetItemFocusWhenStart() const;
  int GetNumStageReward() const;

  // Marks a thing as done. The caller lets it be paid in the same frame. False if it was done before.
  bool DoItem(int id);
  bool IsFinished() const;  // every gift is the player's
  bool IsGiftDue() const;   // the list of tasks hands it over
  // Gives the player a gift that is due: it is granted in the same frame as its mark, and the last one opens
  // the restaurant. False when it is not its turn.
  bool TakeGift(const StageRewardItem& gift, int index);

  // After a replayed level: a small decoration shall never lack cards.
  void AddMissingDecoCards();
  // Levels bring a card each. Whoever won some before there were cards gets them now.
  void AddCardsOfWonLevels();
  // For testers: everything is done.
  void SetFullDecorateRest();

 private:
  static int CountSpentCards(const DecorateConfig& config, int restId);
  static void OpenRestaurant();
};

}  // namespace Decorate
