#pragma once

#include <optional>
#include <vector>

#include "engine/data/Fields.h"
#include "game/data/DataItemBase.h"

namespace Fashion {
struct FashionData;
}
namespace GamePlay {
// Who wears an outfit.
enum class CharType { MainChar, Reception };
inline constexpr const char* kCharTypeNames[] = {"waiter", "receptionist"};
constexpr auto& EnumNames(CharType) { return kCharTypeNames; }
}  // namespace GamePlay

// The outfits being worn.
struct FashionUsingModel {
  int wid = 1, rid = 2;
  FIELDS(FashionUsingModel, wid, rid)
  int GetWaiterId() const { return wid; }
  int GetReceptionistId() const { return rid; }
};

struct DataFashionModel {
  std::vector<int> waiterOutfits, receptionistOutfits;  // bought, in that order
  FashionUsingModel us;
};

// The outfits of the staff. The first two outfits belong to everybody.
class DataFashion : public DataItemBase {
 public:
  using DataItemBase::DataItemBase;

  const DataFashionModel& GetDataFashionModel();
  Json GetObjectValuesDict() override;

  bool CheckIsOwnWaiter(int id);
  bool CheckIsOwnReceptionist(int id);
  void SetOwnWaiter(int id);
  void SetOwnReceptionist(int id);
  void SetCurrentWaiter(int id);
  void SetCurrentReceptionist(int id);
  bool CheckUsingFashionDefault(GamePlay::CharType type);

  Fashion::FashionData GetCurrentWaiterFashionData();
  Fashion::FashionData GetCurrentReceptionistFashionData();
  // What the worn outfit adds in a restaurant.
  float GetFashionMoveSpeed(GamePlay::CharType type, int hotel_id);
  float GetFashionLevelCoin(GamePlay::CharType type, int hotel_id);
  float GetFashionWorkTime(GamePlay::CharType type, int hotel_id);
  float GetFashionPatience(GamePlay::CharType type, int hotel_id);
  std::string GetFashionGamePlayTemplateName(GamePlay::CharType type);

  // The outfits that the player has seen in the shop.
  const std::vector<int>& GetListFashionShowed();
  void AddListFashionShowed(int fashion_id);

 protected:
  void LoadObjectValues(const std::string& text) override;
  void ForgetObjectValues() override;
  bool IsWon(std::string_view key) const override { return key != "fs_show"; }

 private:
  DataFashionModel& Model();
  void Commit(const char* key);
  Fashion::FashionData WornBy(GamePlay::CharType type);

  std::optional<DataFashionModel> model_;
  std::optional<std::vector<int>> seen_;
};
