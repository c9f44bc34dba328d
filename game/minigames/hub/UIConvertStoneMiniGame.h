#pragma once

#include <vector>

#include "engine/canvas/Image.h"
#include "engine/canvas/InputField.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

class UIConvertStoneMiniGame;

// A restaurant whose coins can be turned into stones.
class MiniGameHotelItem : public Component {
 public:
  Ref<Text> txtName, txtCoin;
  Ref<Image> imgCoin;

  void InitData(int restId, UIConvertStoneMiniGame* popup);
  void OnEnable() override;

  FIELDS(MiniGameHotelItem, txtName, txtCoin, imgCoin)

 private:
  int restId_ = 1;
};

// Turns a restaurant's coins into the stones that tickets cost. The player sets how many.
class UIConvertStoneMiniGame : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIConvertStoneMiniGame;

  int hotelId = 1;
  Ref<InputField> inputStone;
  Ref<Button> btnOk, btnOkDisabled, btnMinus, btnAdd, btnHotel, btnCloseHotels;
  Ref<Text> txtMissing, txtCoin, txtFly;
  Ref<Image> imgCoin;
  Ref<Node> hotels;  // the panel with the list of restaurants
  Ref<MiniGameHotelItem> itemHotel;

  void InitEvents() override;
  void OnShow() override;
  void OnClickBtnHotel(int restId);

  FIELDS(UIConvertStoneMiniGame, inputStone, btnOk, btnOkDisabled, btnMinus, btnAdd, btnHotel, btnCloseHotels,
         txtMissing, txtCoin, txtFly, imgCoin, hotels, itemHotel)

 private:
  int Coins() const;
  int Stones() const;  // as the field says; 0 for anything that is no sensible number
  void SetHotel(int restId);
  void SetDataBuy();
  void SetStones(int count) { inputStone->SetText(std::to_string(count)); }
  void Check();
  void OnEndEdit(std::string text);
  void Convert();
  void ShowHotels();
  void HideHotels();

  bool hasHotels_ = false;
};
