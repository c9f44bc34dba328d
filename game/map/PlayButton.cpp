/*
 * Chooses the number and look of the Play button for the current restaurant's next level; the
 * first case that fits wins, so the golden ticket goes before replay, and a challenge before a
 * hard level.
 */
#include "game/map/PlayButton.h"

#include "game/data/Whereabouts.h"
#include "game/data/tables/RestDataManager.h"
#include "game/events/stages/ticket/GoldenTicketManager.h"
#include "game/gameplay/GamePlayDataManager.h"
#include "game/map/LevelManager.h"

void PlayButton::UpdateUiBtnPlay() {
  int restId = GamePlay::Whereabouts::currentRes;
  nextLevelId = LevelManager::GetNextLevelPlay(restId);
  std::string number = std::to_string(nextLevelId);
  if (GoldenTicket::GoldenTicketManager::CanShowDropDownOnLevelGoal()) return ShowLook("blue", true, number);
  // With 40 levels, a next level of 41 means that all are won.
  isLevelRePlay = nextLevelId > RestDataManager::GetTotalLevel(restId);
  isHideReplay = isLevelRePlay && !GamePlayDataManager::Instance().GetReplayDataByRestId();
  if (isHideReplay) return ShowLook("xanh", false, "");
  if (RestDataManager::IsLevelChallenge(nextLevelId, restId)) return ShowLook("hong", true, number);
  auto level = GamePlayDataManager::Instance().GetLevelData(nextLevelId);
  // A level without data counts as an ordinary one.
  bool isHard = level && level->show_ui_hard == 1;
  ShowLook(isHard ? "tim" : "xanh", isHard, number);
}

void PlayButton::ShowLook(const char* animation, bool isHard, const std::string& number) {
  // Without the puppet the texts stay untouched too.
  if (!skeletonBtnPlay) return;
  txtLevel->SetText(number);
  txtLevelHard->SetText(number);
  txtLevel->node().SetActive(!isHard);
  txtLevelHard->node().SetActive(isHard);
  skeletonBtnPlay->animation = animation;
  skeletonBtnPlay->loop = true;
  skeletonBtnPlay->Initialize();
}
