#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "game/server/account/ChooseDataModel.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// One of the two saved games.
class ChooseDataItem : public Component {
 public:
  Ref<Text> txtDevice, txtTime, txtGem, txtCoin, txtHotel, txtHotelIndex, txtLevel;
  Ref<Image> imgCoin, imgHotel;
  Ref<Button> btnChoose;

  void SetData(const ChooseDataModel& data, Action<> close);

  FIELDS(ChooseDataItem, txtDevice, txtTime, txtGem, txtCoin, txtHotel, txtHotelIndex, txtLevel, imgCoin,
         imgHotel, btnChoose)

 private:
  ChooseDataModel model_;
};

// The account was played on two devices: shows both saved games side by side, and the player picks one. There
// is no other way out.
class UIChooseData : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIChooseData;

  Ref<ChooseDataItem> serverData, localData;
  Ref<Text> txtUserId, txtLastSyncTime;

  void Init(const ChooseDataModel& server, const ChooseDataModel& local, int userId,
            const std::string& lastSyncTime);
  void OnShow() override;
  void OnClickBtnOutSide() override {}

  FIELDS(UIChooseData, serverData, localData, txtUserId, txtLastSyncTime)
};
