/*
 * Declares the starter pack's popup and map button. Each remembers a pack type: the popup the one
 * it was opened with, the button the one last found due.
 */
#pragma once

#include "engine/canvas/Image.h"
#include "game/data/DataStarterPack.h"
#include "game/data/tables/TableOffers.h"
#include "game/map/MapButton.h"
#include "game/monetisation/offers/OfferPopup.h"
#include "game/ui/popups/UIConstants.h"

class UIStarterPack : public OfferPopup {
 public:
  static constexpr const char* Path = UIConstants::UIStarterPack;

  Ref<Text> txtTitle;
  Ref<Image> imgPack;

  void Init(const StarterPackData& data, STARTER_PACK type);
  FIELDS(UIStarterPack, txtTitle, imgPack)

 protected:
  void OnClickBtnBuy() override;

 private:
  /* The popup's own copy, with the rewards' regions already filled in; the purchase grants from
     it. */
  StarterPackData packData_;
  STARTER_PACK packType_ = STARTER_PACK::NONE;
};

class StarterPackButton : public MapButton {
 protected:
  int SecondsLeft() override;
  void Open() override;

 private:
  /* Stays NONE until SecondsLeft has been asked. */
  STARTER_PACK type_ = STARTER_PACK::NONE;
};
