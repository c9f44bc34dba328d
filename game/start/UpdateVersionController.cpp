/*
 * Shows the update dialog from the row in TableUpdateVersion and reports which button was tapped.
 * IsForced decides how far it can be dismissed: a forced update hides the later and close buttons
 * and ignores taps outside.
 */
#include "game/start/UpdateVersionController.h"

#include "engine/device/Device.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableUpdateVersion.h"

COMPONENT(UpdateVersionController);

// Read anew at each use, so texts, force flag and reported version come from the same table.
static const UpdateVersionData& Data() { return TableUpdateVersion::Get().update_data; }
static bool IsForced() { return Data().is_force == 1; }

void UpdateVersionController::OnEnable() {
  btnLater->node().SetActive(!IsForced());
  // Unlike the later button, this one may be missing from the screen.
  if (btnClose) btnClose->node().SetActive(!IsForced());
  txtTitle->SetText(I18nExtension::GetTextI18n(Data().title));
  txtContent->SetText(I18nExtension::GetTextI18n(Data().content));
  // OnEnable runs each time the dialog is enabled; without the removal a second showing would
  // handle one tap twice.
  btnUpdate->RemoveAllListeners();
  btnUpdate->AddListener({this, &UpdateVersionController::OnClickUpdate});
  btnLater->RemoveAllListeners();
  btnLater->AddListener({this, &UpdateVersionController::OnClickLater});
}

void UpdateVersionController::OnClickBtnOutSide() {
  if (!IsForced()) OnHideAnimation();
}

void UpdateVersionController::OnClickUpdate() {
  Device::OpenUrl(urlAndroid + "?id=" + Device::Info().appId);
  GameAnalytics::TrackEvent("UpdateVersionClick", {{"version", Data().version}});
}

void UpdateVersionController::OnClickLater() {
  OnHideAnimation();
  GameAnalytics::TrackEvent("UpdateVersionClickLater", {{"version", Data().version}});
}
