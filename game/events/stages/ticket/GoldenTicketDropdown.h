#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Text.h"

namespace GoldenTicket {

// Tells beside a level's goal how many points winning it gives, and leads to the pass.
class GoldenTicketDropdown : public Component {
 public:
  Ref<Text> txtPoints;

  void OnCreate() override;
  void Init(bool isHardLevel);
  FIELDS(GoldenTicketDropdown, txtPoints)

 private:
  void OnClick();
};

}  // namespace GoldenTicket
