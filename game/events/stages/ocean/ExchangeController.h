#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/ListView.h"
#include "engine/canvas/Text.h"
#include "game/core/events/OceanEvents.h"
#include "game/data/tables/TableOcean.h"

namespace EventOcean::ExchangeTab {

// What can be had for fish cards, and how often still.
class ExchangeItem : public Component {
 public:
  Ref<Button> btnExchange, btnExchangeDis;
  Ref<Node> btnOutOfChance, txtChanceLeft, txtRunOutOfChance;
  Ref<Text> txtNumChance, txtNumFishCard, txtNumReward;
  Ref<Image> imgReward;

  void OnCreate() override;
  void Init(const ExchangeItemConfig& item);

  FIELDS(ExchangeItem, btnExchange, btnExchangeDis, btnOutOfChance, txtChanceLeft, txtRunOutOfChance,
         txtNumChance, txtNumFishCard, txtNumReward, imgReward)

 private:
  void Refresh();
  void OnCards(FishCardChangeEvent) { Refresh(); }
  void OnClickBtnExchange();
  void OnClickBtnExchangeDis();

  ExchangeItemConfig exchangeItem_;
};

// The offers, those that can be had first, and the panel that shows what was got.
class ExchangeController : public Component {
 public:
  Ref<ListView> scrollView;
  Ref<Node> convertDoneAnim, rootConvertDone;
  Ref<Image> imgConvertDone;
  Ref<Text> txtNumConvertDone;
  Ref<Button> btnCloseConvertAnim;

  void OnStart() override;

  FIELDS(ExchangeController, scrollView, convertDoneAnim, rootConvertDone, imgConvertDone, txtNumConvertDone,
         btnCloseConvertAnim)

 private:
  void OnExchange(ExchangeItemChangeEvent event);
  void OnClickBtnClose();
};

}  // namespace EventOcean::ExchangeTab
