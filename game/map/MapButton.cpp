/*
 * Decides for a feature's button whether it stands on the map, what time and news it shows and
 * what a tap does, and sends newly won points flying into it. RefreshAll runs Refresh on the
 * buttons below UIMap, and Refresh puts its questions to the virtual methods that a feature
 * overrides. Won points take a path of their own: the action from CanAutoAddScoreAnim waits in
 * MapController's queue, empties the counters behind NewScore and, once the points have landed,
 * has the queue go on.
 */
#include "game/map/MapButton.h"

#include "engine/canvas/ScreenFile.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableGlobal.h"
#include "game/map/AutoCheckScrollBtn.h"
#include "game/map/MapController.h"
#include "game/map/RestaurantUtils.h"
#include "game/map/StarGiftManager.h"
#include "game/map/UIMap.h"
#include "game/ui/messages/HintText.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/rewards/ScoreToken.h"

COMPONENT(MapButton);

void MapButton::OnCreate() { Present(GetComponent<Button>()).AddListener({this, &MapButton::OnClick}); }

const UnlockData* MapButton::Condition() const {
  if (unlock.empty()) return nullptr;
  const TableGlobal& settings = TableGlobal::Get();
  // `unlock` is looked up by name among TableGlobal's fields. The type has to match before the
  // cast below, which takes a bare address for an UnlockData; a misspelt name or a field of
  // another type throws.
  const Field* field = TableGlobal::OwnFields().Find(unlock);
  if (!field || field->type != FieldTypeOf<UnlockData>())
    throw std::logic_error("table_global has no condition " + unlock);
  return static_cast<const UnlockData*>(field->In(&settings));
}

void MapButton::Refresh() {
  const UnlockData* condition = Condition();
  bool isShown = (!condition || GameUtils::IsFeatureActiveBtn(*condition)) &&
                 (popup.empty() || ScreenFile::Find(popup)) && CanShow();
  // CatchUp goes before SecondsLeft because it may change what the questions answer. A button that
  // isn't shown is asked no further: seconds stays 0 and the && spares SecondsAfterEnd.
  if (isShown) CatchUp();
  int seconds = isShown ? SecondsLeft() : 0;
  node().SetActive(isShown && (seconds > 0 || SecondsAfterEnd() > 0));
  if (!node().activeSelf()) return;
  // With 0 seconds left and 60 still granted by SecondsAfterEnd, the button stays and reads
  // txt_finish. At kEver the caption is left alone.
  if (txtTime && seconds != kEver)
    txtTime->SetText(seconds > 0 ? GameUtils::GetTimeStringFormat(seconds)
                                 : I18nExtension::GetTextI18n("txt_finish"));
  if (redDot) redDot->SetActive(HasNews());
  ShowDetails();
}

void MapButton::RefreshAll() {
  UIMap* map = UIMap::Instance();
  if (!map) return;
  for (MapButton* button : map->node().GetInChildren<MapButton>())
    Guarded(button->node().name.c_str(), [&] { button->Refresh(); });
}

bool MapButton::ShowsNews(const Node* button) {
  Node* dot = button->activeSelf() ? button->Find("redDot") : nullptr;
  return dot && dot->activeSelf();
}

bool MapButton::IsPlayed(const Node* button) {
  auto* own = button->GetComponent<MapButton>();
  return own && !own->isOffer;
}

void MapButton::OnClick() {
  const UnlockData* condition = Condition();
  if (condition && !GameUtils::IsFeatureUnlocked(*condition)) return TellCondition(*condition);
  Open();
}

void MapButton::Open() { PopupManager::Instance().OpenPopup(popup); }

// The button may be there before its feature.
void MapButton::TellCondition(const UnlockData& condition) {
  // The hint names one level below the condition's: 10 is told as 9.
  UIMap::Instance()->ShowHint(node(), "unlock_text",
                              {{"LEVEL", std::to_string(condition.level - 1)},
                               {"HOTEL_NAME", RestaurantUtils::GetRestaurantNameI18n(condition.restId)}});
}

std::vector<MapButton*> MapButton::WithNewScore() {
  UIMap* map = UIMap::Instance();
  if (!map) return {};
  std::vector<MapButton*> buttons = map->node().GetInChildren<MapButton>();
  std::erase_if(buttons, [](MapButton* button) {
    const int* score = button->node().IsActive() ? button->NewScore() : nullptr;
    return !score || *score <= 0;
  });
  return buttons;
}

Action<> MapButton::CanAutoAddScoreAnim() {
  if (WithNewScore().empty()) return {};
  return [] {
    static constexpr float kApart = 0.15f, kUntilTheyLand = 1.3f, kWidth = 190;
    StarGiftManager::ShowNewStar();
    // Collected anew, as buttons may have come or gone since the asking. They are spread about the
    // middle: three start at -190, 0 and 190, two at -95 and 95.
    std::vector<MapButton*> buttons = WithNewScore();
    float delay = 0, aside = -kWidth / 2 * static_cast<float>(buttons.size() - 1);
    for (MapButton* button : buttons) {
      // The exchange sets the feature's counter to 0 as the flight is ordered, so the same points
      // don't fly again.
      button->ShowAnimClaim(std::exchange(*button->NewScore(), 0), delay, {}, aside);
      delay += kApart;
      aside += kWidth;
    }
    // The next popup would cover what they fly to.
    MapController* map = MapController::Instance();
    Tween::Delay(map, delay + kUntilTheyLand, {map, &MapController::CheckInvokeAutoPopup}).UseRealTime();
  };
}

void MapButton::ShowAnimClaim(int numScore, float delay, Action<> onFinish, float aside) {
  // On the map, so that what the player opens meanwhile lies above.
  Node* token = ScreenFile::Create("Prefabs/UI/Map/ScoreToken", &UIMap::Instance()->node());
  // Without a token the callback still runs, so whoever waits for the end isn't left waiting.
  if (!token) return onFinish();
  token->SetAnchoredPosition({aside, 0});
  auto* column = node().GetInParents<AutoCheckScrollBtn>();
  Node* into = column ? &column->InSightFor(node()) : &node();
  Present(token->GetComponent<ScoreToken>()).Fly(ScoreIcon(), numScore, delay, into, std::move(onFinish));
}
