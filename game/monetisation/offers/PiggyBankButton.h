#pragma once

#include "engine/object/Singleton.h"
#include "game/map/MapButton.h"

// The map's way to the piggy bank, with the gems that are in it. Once it is full, the time that it stays.
class PiggyBankButton : public SingletonOnce<PiggyBankButton, MapButton> {
 public:
  Ref<Text> txtQuantity;

  FIELDS(PiggyBankButton, txtQuantity)

 protected:
  bool CanShow() override;
  void ShowDetails() override;
  int SecondsLeft() override;
  bool HasNews() override;
  int* NewScore() override;
  std::string ScoreIcon() override { return "gem"; }
};
