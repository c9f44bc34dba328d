/*
 * Fills the popup in which the player picks one of two saved games. Init gives each item its model
 * and the same close action, and the item turns the model into texts and pictures. A tap on an
 * item's button closes the popup and then runs that model's onChooseData. Each item keeps a copy
 * of its model, so onChooseData must be set before Init is called.
 */
#include "game/server/account/UIChooseData.h"

#include "engine/draw/Atlas.h"
#include "game/core/DateTimeUtils.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/tables/RestDataManager.h"
#include "game/map/BundleGamePlayManager.h"
#include "game/ui/resources/CommonResources.h"

COMPONENT(ChooseDataItem);
COMPONENT(UIChooseData);

void ChooseDataItem::SetData(const ChooseDataModel& data, Action<> close) {
  model_ = data;
  // Without this, a second SetData would leave the earlier listener in place, and one tap would
  // close and choose twice.
  btnChoose->RemoveAllListeners();
  btnChoose->AddListener({this, [this, close] {
                            // Copied to a local before close(), because closing releases the
                            // popup, and model_ may go with it before the choice is run.
                            Action<> choose = model_.onChooseData;
                            close();
                            choose();
                          }});
  txtDevice->SetText(data.device);
  txtTime->SetText(DateTimeUtils::ToLocalTime(data.time));
  txtHotel->SetText(data.hotelName);
  txtGem->SetText(std::to_string(data.gem));
  txtCoin->SetText(std::to_string(data.coin));
  txtLevel->SetText(std::to_string(data.level));
  txtHotelIndex->SetText(std::to_string(data.hotelId));
  imgCoin->SetSprite(CommonResources::LoadIconCoin(RestDataManager::GetRegionIdByMapId(data.hotelId)));
  // The atlas picture, "rest3" for restaurant 3, is set first and stays if the row has no icon
  // address or its icon doesn't load.
  if (auto pictures = CommonResources::LoadNaviAtlas())
    imgHotel->SetSprite(pictures->Find("rest" + std::to_string(data.hotelId)));
  const MapData* row = RestDataManager::GetMapDataById(data.hotelId);
  if (row && !row->icon_url.empty())
    BundleGamePlayManager::LoadHotelIcon(row->icon_url, {this, [this](SpritePtr icon) {
                                                           // The icon may come late or not at all, so both it
                                                           // and the image are checked before the picture is
                                                           // replaced.
                                                           if (icon && imgHotel) imgHotel->SetSprite(icon);
                                                         }});
}

void UIChooseData::Init(const ChooseDataModel& server, const ChooseDataModel& local, int userId,
                        const std::string& lastSyncTime) {
  Action<> close(this, &UIChooseData::Release);
  serverData->SetData(server, close);
  localData->SetData(local, close);
  I18nExtension::SetTextI18n(txtUserId.Get(), "txt_user_id", {{"USER_ID", std::to_string(userId)}});
  txtLastSyncTime->SetText(DateTimeUtils::ToLocalTime(lastSyncTime));
}

void UIChooseData::OnShow() {
  UIPopup::OnShow();
  // Above lessons too: they would take the taps.
  canvas->SetSorting(SortingLayer::Tutorial, 100);
}
