/*
 * Runs the team hub, which shows one of four parts: the tabs, the lock notice, the offline notice
 * or the loading panel. CheckShowElements picks among the last three until SetFirstTimeFetchData
 * brings in the tabs; after that it changes nothing. The introduction fills in the level at which
 * teams open.
 */
#include "game/social/UISocial.h"

#include "engine/canvas/Text.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableGlobal.h"
#include "game/social/APITeamManager.h"
#include "game/social/SocialManager.h"

namespace Social {

COMPONENT(UISocial);
COMPONENT(UISocialIntro);
COMPONENT(IntroductionModule);

void UISocial::InitEvents() {
  btnInfo->AddListener({this, &UISocial::OnClickBtnInfo});
  // Whoever leads a team sees at once that somebody asks to join.
  if (const auto& team = APITeamManager::myTeamData)
    APITeamManager::GetListMemberRequest(team->team_info.team_id);
}
void UISocial::OnClickBtnInfo() { uiInfo->Open(); }

void UISocial::CheckShowElements() {
  if (checkShow_) return;
  // The order matters: a locked player who is also offline sees the lock.
  ShowOnly(!SocialManager::IsUnlock() ? *infoLock : !GameUtils::HasInternet() ? *noInternet : *loadingData);
}

void UISocial::SetFirstTimeFetchData() {
  ShowOnly(menuBar->node());
  checkShow_ = true;
}

void UISocial::ShowOnly(const Node& part) {
  // Parts are compared by address, so a node other than these four would hide them all.
  for (Node* each : {&menuBar->node(), infoLock.Get(), noInternet.Get(), loadingData.Get()})
    each->SetActive(each == &part);
}

void UISocialIntro::InitEvents() { btnInfo->AddListener({this, &UISocialIntro::OnClickBtnInfo}); }
void UISocialIntro::OnClickBtnInfo() { uiInfo->Open(); }

void IntroductionModule::OnStart() {
  std::string level = std::to_string(TableGlobal::Get().minimumPlayedLevels);
  I18nExtension::SetTextI18n(txtAvailableLevel.Get(), "Social/txt_team_available", {{"LEVEL", level}});
  I18nExtension::SetTextI18n(txtLevelUnlock.Get(), "Social/txt_team_unlock", {{"LEVEL", level}});
}

}  // namespace Social
