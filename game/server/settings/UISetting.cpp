/*
 * Shows the settings and passes taps on to the sound, account, mail and clipboard code; the gift
 * for the social login and the panel about the game are here too. InitEvents binds the buttons and
 * subscribes to the login, data choice and profile events. OnShow sets what depends on the volumes
 * and the tables, then calls UpdateUi. The account's part is drawn in UpdateUi, which the events
 * call again, so that a login or a new name shows while the popup is open.
 */
#include "game/server/settings/UISetting.h"

#include "engine/device/Device.h"
#include "engine/net/Http.h"
#include "game/core/EventManager.h"
#include "game/core/device/ClipboardExtension.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/DataLoginUtils.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableGlobal.h"
#include "game/map/UIMap.h"
#include "game/server/account/APIServerManager.h"
#include "game/server/account/SocialPlatformManager.h"
#include "game/server/account/UIRecommendLogin.h"
#include "game/server/settings/SupportMail.h"
#include "game/server/settings/UILanguage.h"
#include "game/server/settings/UIUserProfile.h"
#include "game/social/UserResourceManager.h"
#include "game/tester/CheatManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/MessageBoxData.h"
#include "game/ui/messages/TipText.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/resources/AudioManager.h"

COMPONENT(UIRewardFB);
COMPONENT(UISetting);
COMPONENT(UISettingAbout);

// The publisher's pages may be on the game server.
static bool OpenPage(const std::string& link) { return !link.empty() && Device::OpenUrl(Http::Whole(link)); }

void UIRewardFB::OnStart() {
  const auto& rewards = TableGlobal::Get().rewardLoginFb;
  node().SetActive(!rewards.empty() && !FacebookManager::HasLoginRunOut() &&
                   !FirstLoginReward::WasPaidHere());
  // The list may be empty, and front() on an empty vector is undefined.
  if (rewards.empty()) return;
  rewardItem->Show(rewards.front());
}

void UISetting::InitEvents() {
  btnSound->onChange.Add({this, &UISetting::OnSound});
  btnMusic->onChange.Add({this, &UISetting::OnMusic});
  btnConnect->AddListener({this, &UISetting::OnClickBtnConnect});
  btnLogOut->AddListener({this, &UISetting::OnClickBtnLogOut});
  btnLanguage->AddListener([] { Popups::Open<UILanguage>(); });
  btnEdit->AddListener([] { Popups::Open<UIUserProfile>(); });
  btnGiftCode->AddListener({this, [this] { popupClaim->SetActive(true); }});
  btnAbout->AddListener({this, [this] { popupAbout->SetActive(true); }});
  btnContact->AddListener([] { SupportMail::Write("Feedback"); });
  btnFanpage->AddListener({this, &UISetting::OnClickFanpage});
  btnCopyUserId->AddListener({this, &UISetting::OnClickBtnCopy});
  btnCheat->AddListener({this, &UISetting::OnClickBtnCheat});
  EventManager::Subscribe(this, &UISetting::OnServerLoginEvent);
  EventManager::Subscribe(this, &UISetting::OnServerChooseDataEvent);
  EventManager::Subscribe(this, &UISetting::OnProfileChange);
}

void UISetting::OnShow() {
  UIPopup::OnShow();
  // Any volume above zero counts as on: 0.3 shows as on, though a switch by the player writes 1 or
  // 0.
  btnSound->SetIsOn(AudioConstant::GetSoundVolume() > 0);
  btnMusic->SetIsOn(AudioConstant::GetMusicVolume() > 0);
  btnFanpage->node().SetActive(!TableGlobal::Get().linkFanpageAndroid.empty() ||
                               !TableGlobal::Get().linkFanpageWeb.empty());
  I18nExtension::SetTextI18n(txtVersion.Get(), "Setting/txt_version",
                             {{"VERSION", Device::Info().appVersion}});
  UpdateUi();
}

// Shows exactly one of the two account buttons: log out for a Facebook account whose login still
// holds, connect for anybody else.
void UISetting::UpdateUi() {
  // Who left with a login that has run out might find no way back into the account.
  bool canLeave =
      DataLoginUtils::SyncLoginType() == LOGIN_TYPE::FACEBOOK && !FacebookManager::HasLoginRunOut();
  btnConnect->node().SetActive(!canLeave);
  btnLogOut->node().SetActive(canLeave);
  I18nExtension::SetTextI18n(txtUserId.Get(), "txt_user_id",
                             {{"USER_ID", std::to_string(DataLoginUtils::SyncUserId())}});
  txtName->SetText(DataLoginUtils::SyncFullName());
  // The picture comes through a callback; a null one leaves the former picture standing.
  UserResourceManager::GetAvatarProfileSetting(DataLoginUtils::AvatarId(),
                                               {this, [this](SpritePtr picture) {
                                                  if (picture) userAvatarItem->SetSprite(picture);
                                                }});
}

void UISetting::OnSound(bool isOn) { AudioConstant::SetSoundVolume(isOn ? 1 : 0); }

void UISetting::OnMusic(bool isOn) {
  AudioConstant::SetMusicVolume(isOn ? 1 : 0);
  // The track depends on the scene, so the switch starts or stops the music of the place where the
  // popup is open.
  const char* music = GameUtils::InSceneGamePlay() ? AudioConstant::Bg_Gameplay : AudioConstant::Bg_Map;
  isOn ? AudioManager::Instance().PlayAudio(music) : AudioManager::Instance().StopSingleAudio(music);
}

// --- the account

void UISetting::OnClickBtnConnect() {
  // Further taps are ignored for two seconds. The release is set before the connection is tested,
  // as the early return would otherwise leave the button dead.
  if (std::exchange(isClickBtnConnect_, true)) return;
  Tween::Delay(this, 2, {this, [this] { isClickBtnConnect_ = false; }}).UseRealTime();
  if (!GameUtils::HasInternet()) return UIUtils::NoInternetConnection();
  APIServerManager::Instance().LoginFaceBook();
}

void UISetting::OnClickBtnLogOut() {
  if (!GameUtils::HasInternet()) return UIUtils::NoInternetConnection();
  MessageBoxData box;
  box.title = "notice";
  box.message = "log_out_confirm";
  // The button that stands out is the one that changes nothing.
  box.yesText = "Popup/btn_no";
  box.noText = "Popup/btn_yes";
  // Belongs to the button labelled yes, since the two labels are swapped. The connection is tested
  // again because the box may have stood open for a while.
  box.chooseNo = [] {
    GameUtils::HasInternet() ? APIServerManager::Instance().DoLogOut() : UIUtils::NoInternetConnection();
  };
  UIUtils::ShowMsgBox(box);
}

// A failed login still redraws the account, but the popup stays open for another try.
void UISetting::OnServerLoginEvent(ServerLoginEvent event) {
  UpdateUi();
  if (!event.result || !event.result->IsSucessRequest()) return;
  OnClickBtnClose();
}

// --- the other buttons

void UISetting::OnClickFanpage() {
  // The second link is tried if the first is empty or cannot be opened. OnShow hides the button
  // when both are empty.
  if (!OpenPage(TableGlobal::Get().linkFanpageAndroid)) OpenPage(TableGlobal::Get().linkFanpageWeb);
  GameAnalytics::TrackEvent("ClickBtnFanpage");
}

void UISetting::OnClickBtnCopy() {
  // Copies the text of the label, which UpdateUi builds from the term txt_user_id and the number,
  // so it may hold more than the number.
  ClipboardExtension::CopyToClipboard(txtUserId->Shown());
  TipText::Create(&txtUserId->node(), TipDirection::Up, "txt_copy_done");
}

void UISetting::OnClickBtnCheat() {
  // Nine taps just count. The tenth sets the count back to zero and hides the tools if they are
  // on, or else asks for their button; ten more are needed to turn that round. The taps may be any
  // time apart.
  if (++countCheatTouch_ < 10) return;
  countCheatTouch_ = 0;
  CheatManager& tools = CheatManager::Instance();
  tools.IsEnableCheat() ? tools.HideCheat() : tools.CheckShowCheatBtn();
}

// --- about the game

void UISettingAbout::OnStart() {
  I18nExtension::SetTextI18n(txtVersion.Get(), "content_about3", {{"VERSION", Device::Info().appVersion}});
  btnDelete->AddListener({this, &UISettingAbout::OnClickBtnDelete});
  btnPolicy->AddListener({this, &UISettingAbout::OnClickBtnPolicy});
  // Without a link a tap would open nothing and merely close the panel.
  btnPolicy->node().SetActive(!TableGlobal::Get().linkPolicy.empty());
}

void UISettingAbout::OnClickBtnPolicy() {
  OpenPage(TableGlobal::Get().linkPolicy);
  OnClickBtnClose();
}

// Deletes nothing by itself: it starts a mail to the support with the text of the request already
// in it.
void UISettingAbout::OnClickBtnDelete() {
  SupportMail::Write("Feedback delete profile", I18nExtension::GetTextI18n("content_delete_profile") + "\n");
  OnClickBtnClose();
}
