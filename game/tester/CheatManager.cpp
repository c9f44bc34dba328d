/*
 * Switches the testers' tools on and off as the server answers. SetEnabled is the one place that
 * changes the flag, and it creates or destroys the panel along with it.
 */
#include "game/tester/CheatManager.h"

#include "engine/canvas/ScreenFile.h"
#include "game/data/GameUtils.h"
#include "game/map/UIMap.h"
#include "game/server/requests/APIHandler.h"
#include "game/server/requests/APIPlayer.h"
#include "game/tester/CheatPanel.h"

void CheatManager::SetEnabled(bool enabled) {
  isEnabled_ = enabled;
  if (!enabled && panel_) World::Destroy(&panel_->node());
  // An existing panel is kept, so enabling twice makes no second one. If no screen can be created,
  // panel_ stays empty, which is why the methods below test it.
  if (enabled && !panel_)
    if (Node* screen = ScreenFile::Create(CheatPanel::Path, &World::PersistentRoot()))
      panel_ = screen->GetComponent<CheatPanel>();
  if (UIMap* map = UIMap::Instance()) map->CheckShowBtnPlayCheat();
}

void CheatManager::AskServer(Action<bool> onAnswer) {
  if (!GameUtils::HasInternet()) return;
  APIHandler::Instance().Send(APITesterDevice(), [onAnswer](const APITesterDeviceResult& reply) {
    onAnswer(reply.IsSucessRequest() && reply.t == 1);
  });
}

void CheatManager::CheckShowCheatBtn() {
  // Off until the answer comes; offline it stays off.
  HideCheat();
  AskServer({this, &CheatManager::SetEnabled});
}

void CheatManager::RefreshUserSegmentInfo() {
  if (panel_) panel_->RefreshUserSegmentInfo();
}
void CheatManager::SetEndlessLv(int level) {
  if (panel_) panel_->txtEndlessLv->SetText(std::to_string(level));
}
void CheatManager::ResetEndlessText() {
  if (panel_) panel_->txtEndlessLv->SetText("");
}
