#pragma once

#include "game/map/MapButton.h"
#include "game/monetisation/offers/OfferPopup.h"
#include "game/ui/popups/UIConstants.h"

struct TulipPackData;

// The packs of the tulip event are on offer one after another, each once in a run of it.
class TulipPackManager {
 public:
  static constexpr int kNone = -1;

  // None when the event is shut, over, won or without its kitchen, or when the last one is bought.
  static const TulipPackData* GetAvailablePackData(int eventId);
  static int GetAvailablePackId(int eventId);
  static bool IsBuyPackId(int eventId, int packId);
  static void SetBuyPackId(int eventId, int packId);
};

class UITulipPack : public OfferPopup {
 public:
  static constexpr const char* Path = UIConstants::UITulipPack;

  void OnShow() override;
  FIELDS(UITulipPack)

 protected:
  void OnClickBtnBuy() override;

 private:
  int packId_ = TulipPackManager::kNone;
};

class TulipPackButton : public MapButton {
 public:
  Ref<Text> txtSale;

  FIELDS(TulipPackButton, txtSale)

 protected:
  bool CanShow() override;
  void ShowDetails() override;
  int SecondsLeft() override;
};
