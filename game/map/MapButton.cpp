#include "game/map/MapButton.h"

#include "engine/canvas/ScreenFile.h"
#include "game/core/AudioManager.h"
#include "game/core/CommonResources.h"
#include "game/core/GameUtils.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableManager.h"
#include "game/map/RestaurantUtils.h"
#include "game/map/UIMap.h"
#include "game/ui/ButtonAnim.h"
#include "game/ui/HintText.h"
#include "game/ui/PopupManager.h"
#include "game/ui/ScoreToken.h"

COMPONENT(MapButton);

void MapButton::OnCreate() { Present(GetComponent<Button>()).AddListener({this, &MapButton::OnClick}); }

const UnlockData* MapButton::Condition() const {
  if (unlock.empty()) return nullptr;
  const TableGlobal& settings = *TableManager::Instance().tableGlobal;
  const Field* field = TableGlobal::OwnFields().Find(unlock);
  if (!field || field->type != FieldTypeOf<UnlockData>())
    throw std::logic_error("table_global has no condition " + unlock);
  return static_cast<const UnlockData*>(field->In(&settings));
}

void MapButton::Refresh() {
  const UnlockData* condition = Condition();
  bool isShown = (!condition || GameUtils::IsFeatureActiveBtn(*condition)) &&
                 (popup.empty() || ScreenFile::Find(popup)) && CanShow();
  int seconds = isShown ? SecondsLeft() : 0;
  node().SetActive(isShown && seconds > 0);
  if (!node().activeSelf()) return;
  if (txtTime && seconds != kEver) txtTime->SetText(GameUtils::GetTimeStringFormat(seconds));
  if (redDot) redDot->SetActive(HasNews());
}

void MapButton::RefreshAll() {
  UIMap* map = UIMap::Instance();
  if (!map) return;
  for (MapButton* button : map->node().GetInChildren<MapButton>())
    Guarded("map button", [&] { button->Refresh(); });
}

void MapButton::OnClick() {
  const UnlockData* condition = Condition();
  if (condition && !GameUtils::IsFeatureUnlocked(*condition)) return TellCondition(*condition);
  Open();
}

void MapButton::Open() { PopupManager::Instance().OpenPopup(popup); }

// The button may be there before its feature.
void MapButton::TellCondition(const UnlockData& condition) {
  UIMap::Instance()->ShowHint(node(), "unlock_text",
                              {{"LEVEL", std::to_string(condition.level - 1)},
                               {"HOTEL_NAME", RestaurantUtils::GetRestaurantNameI18n(condition.restId)}});
}

void MapButton::ShowAnimClaim(int numScore, float delay, Action<> onFinish) {
  Node* token = ScreenFile::Create("Prefabs/UI/Map/ScoreToken", &PopupManager::Instance().uiCanvas->node());
  if (!token) return onFinish();
  Present(token->GetComponent<ScoreToken>()).Fly(ScoreIcon(), numScore, delay, &node(), std::move(onFinish));
}
