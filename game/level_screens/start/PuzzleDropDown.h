#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Text.h"

// Leads from a level's goal to the photo puzzle, with the clovers that are there and that are needed.
class PuzzleDropDown : public Component {
 public:
  Ref<Text> txtQuantity;
  Ref<Button> btnPhotoPuzzle;

  void OnStart() override;
  void Init();

  FIELDS(PuzzleDropDown, txtQuantity, btnPhotoPuzzle)

 private:
  void OnClick();
};
