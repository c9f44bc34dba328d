/*
 * Turns the records of a lesson step into effects: finding the node to point at, putting items
 * into a prepared or burning state, and packing the bubble's settings. TutorialController calls
 * these while it sets up a step.
 */
#include "game/level_screens/lessons/TutorialSteps.h"

#include "game/core/layout/GetWorldPos.h"

COMPONENT_AS(GamePlay::FocusData, FocusData);
COMPONENT_AS(GamePlay::CusStartInfor, CusStartInfor);
COMPONENT_AS(GamePlay::OverrideTimerData, OverrideTimerData);
COMPONENT_AS(GamePlay::OverrideItemStart, OverrideItemStart);
COMPONENT_AS(GamePlay::ItemGoBurnData, ItemGoBurnData);
COMPONENT_AS(GamePlay::TutModel, TutModel);
COMPONENT_AS(GamePlay::TutGamePlayConfig, TutGamePlayConfig);

namespace GamePlay {

// A name, when given, wins over objectFocus, and the first place that carries it is taken. Null
// makes SetUpFocus skip the target.
Node* FocusData::Target() const {
  if (focusByName.empty()) return objectFocus.Get();
  for (GetWorldPos* place : World::FindComponents<GetWorldPos>())
    if (place->nameCode == focusByName) return &place->node();
  return nullptr;
}

void OverrideItemStart::SetUp() const {
  if (!collection) return;
  collection->SetActive(true);
  // An empty animSet leaves the item in the state it has once switched on.
  if (!animSet.empty()) ItemState::Set(*collection, animSet);
}

// Showing the item starts its ordinary cooking, which is stopped first.
void ItemGoBurnData::SetUpBurn() const {
  if (!showTimer) return;
  showTimer->node().SetActive(true);
  Present(showTimer->GetComponent<ShowFoodTimer>()).ForceKill();
  showTimer->DoWorkingToBurn(animStart, fillFrom, timeGoBurn);
}

BubbleTutData TutModel::BubbleData() const {
  BubbleTutData data;
  data.keyContent = keyContent;
  data.bubbleLocalPos = bubbleLocalPos;
  data.bubbleScale = {bubbleScale, bubbleScale, 1};
  data.isShowTap = isShowTap;
  data.faceType = isSad ? FaceType::Sad : FaceType::Happy;
  return data;
}

}  // namespace GamePlay
