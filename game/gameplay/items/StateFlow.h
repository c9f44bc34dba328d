#pragma once

#include "engine/object/Node.h"

// One step of an item's life: "raw>cooked", or "raw>cooked!" if what is reached burns when it is left too
// long.
struct FlowData {
  std::string animStart, animTo;
  bool canGoToBurn = false;
  FIELDS(FlowData, animStart, animTo, canGoToBurn)

  static FlowData FromText(std::string_view text);
};

// An item's way from state to state.
class StateFlow : public Component {
 public:
  std::vector<FlowData> flow;
  const FlowData* GetFlowData(const std::string& startAnim) const;
  const FlowData* GetFlowDataBefore(const std::string& endAnim) const;
  FIELDS(StateFlow, flow)
};
