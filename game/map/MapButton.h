#pragma once

#include <string>
#include <vector>

#include "engine/canvas/Button.h"
#include "engine/canvas/Text.h"

struct UnlockData;

// A feature's button on the map. Each stands in a file of its own in "Prefabs/UI/Map/Buttons": in Left, Right
// or Menu, in the order of the files' numbers. The map asks it once a second, and whenever a popup has
// closed, whether it is shown, how much time is left and whether there is news; a feature answers by
// overriding the questions below. One that only opens a popup needs no class.
//
//   <MapButton base="ColumnButton" face="btn_square_leaf" icon="ico_map" caption="restaurants"
//              popup="Prefabs/UI/Map/UINavi" unlock="naviUnlock"/>
class MapButton : public Component {
 public:
  std::string popup;          // what a tap opens; without its screen there is no button
  std::string unlock;         // the condition in table_global that opens the feature
  OptionalRef<Text> txtTime;  // the time left, in the place of the caption
  Ref<Node> redDot;
  bool isOffer = false;       // what is sold stands after all that is played
  bool isBesidePlay = false;  // at the bottom, not in the column of its side; there is room for two a side

  void OnCreate() override;
  void Refresh();
  void OnClick();
  // Points won fly into the button: "+N". Several in a row begin one after another.
  // `aside` moves the flying points to the right, so that those of several buttons don't cover each other.
  void ShowAnimClaim(int numScore, float delay, Action<> onFinish = {}, float aside = 0);
  // On arrival, for all buttons with new points; empty without any.
  static Action<> CanAutoAddScoreAnim();

  // All buttons of the map, shown or not.
  static void RefreshAll();
  // These take any button of a column or the menu: the server's are no MapButtons, and all of them sell.
  static bool ShowsNews(const Node* button);
  static bool IsPlayed(const Node* button);

  FIELDS(MapButton, popup, unlock, txtTime, redDot, isOffer, isBesidePlay)

 protected:
  virtual bool CanShow() { return true; }      // asked only when the feature is open
  virtual void CatchUp() {}                    // does what has become due since; the questions change nothing
  virtual int SecondsLeft() { return kEver; }  // below 1 the button goes,
  virtual int SecondsAfterEnd() { return 0; }  // unless it still says for so long that the feature is over
  virtual bool HasNews() { return false; }     // shown by a red dot
  virtual void ShowDetails() {}                // what else is to be seen on it, while it is shown
  virtual void Open();
  // Where the feature keeps the points that were won and have not been shown on the map; null if it has no
  // points.
  virtual int* NewScore() { return nullptr; }
  // The picture that flies with won points.
  virtual std::string ScoreIcon() { return "star"; }

  static constexpr int kEver = 1 << 30;

 private:
  static std::vector<MapButton*> WithNewScore();
  const UnlockData* Condition() const;
  void TellCondition(const UnlockData& condition);
};
