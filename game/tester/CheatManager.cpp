#include "game/tester/CheatManager.h"

#include "game/core/GameUtils.h"
#include "game/map/UIMap.h"
#include "game/server/APIHandler.h"
#include "game/server/APIPlayer.h"

static void RefreshMap() {
  if (UIMap* map = UIMap::Instance()) map->CheckShowBtnPlayCheat();
}

void CheatManager::HideCheat() {
  isEnabled_ = false;
  RefreshMap();
}

void CheatManager::CheckShowCheatBtn() {
  HideCheat();
  if (!GameUtils::HasInternet()) return;
  APIHandler::Instance().Send(APITesterDevice(), {this, [this](const APITesterDeviceResult& reply) {
                                                    isEnabled_ = reply.IsSucessRequest() && reply.t == 1;
                                                    RefreshMap();
                                                  }});
}
