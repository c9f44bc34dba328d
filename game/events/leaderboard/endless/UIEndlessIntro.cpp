/*
 * Presents the current event and leads on to its boards by way of the name prompt, if one is
 * needed. The start button and both ways of closing take the same path, so the boards follow even
 * when the button has been hidden because the time ran out.
 */
#include "game/events/leaderboard/endless/UIEndlessIntro.h"

#include "game/events/leaderboard/endless/EventEndlessAPIManager.h"
#include "game/events/leaderboard/endless/UILeaderEndless.h"
#include "game/server/settings/UIUserProfile.h"
#include "game/ui/popups/Popups.h"

namespace EventEndless {

COMPONENT(EventEndless::UIEndlessIntro);

void UIEndlessIntro::InitEvents() {
  btnStart->AddListener({this, &UIEndlessIntro::CloseAndShowLeader});
  btnInfor->AddListener({uiInfor.Get(), &UIPiggyBankInfor::Open});
}

void UIEndlessIntro::OnStart() {
  UIPopup::OnStart();
  txtContent->SetTerm(APIManager::GetContentTerm());
  timeLeft->Begin([] { return APIManager::GetTimeRemainEvent(); },
                  {this, [this] {
                     timeLeft->txtTime->SetTerm("txt_finish");
                     btnStart->node().SetActive(false);
                   }});
  uiInfor->Open();
}

void UIEndlessIntro::CloseAndShowLeader() {
  Action<> show(this, &UIEndlessIntro::ShowLeader);
  // Either the prompt takes over the callback or it is called at once, so the boards are not
  // opened twice.
  if (!UIUserProfile::AskForName(show)) show();
}

// Whoever opened the intro waits until the boards have been seen, too.
void UIEndlessIntro::ShowLeader() {
  // The exchange leaves hideCallBack empty, so hiding the intro does not call it too early.
  // Without an event it stays here and the intro just closes.
  if (APIManager::eventData)
    Popups::Open<UILeader>([](UILeader& popup) { popup.InitUI(); }, std::exchange(hideCallBack, {}));
  OnHideAnimation();
}

}  // namespace EventEndless
