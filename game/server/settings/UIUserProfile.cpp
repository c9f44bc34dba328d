/*
 * Lets the player choose a name and a picture, and sends both as one change. InitUserData fills
 * the form and remembers the starting values; typing and taps alter the field and currentChecked_,
 * and OnClickBtnOke compares these with the start. A change goes out through UserChangeByAPI and,
 * once accepted or kept for later, ends in Apply, which puts it in force and closes the popup. A
 * login or a choice of saved data can fill the open form anew.
 */
#include "game/server/settings/UIUserProfile.h"

#include "engine/data/Random.h"
#include "engine/object/World.h"
#include "game/core/EventManager.h"
#include "game/data/DataLoginUtils.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableUser.h"
#include "game/server/account/APIServerManager.h"
#include "game/server/requests/APIHandler.h"
#include "game/server/settings/APIProfile.h"
#include "game/server/settings/PlayerText.h"
#include "game/server/settings/ProfileChange.h"
#include "game/social/OthersText.h"
#include "game/social/UserResourceManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/MessageBoxData.h"
#include "game/ui/messages/TipText.h"
#include "game/ui/popups/Popups.h"

COMPONENT(ProfileAvatarItem);
COMPONENT(UIUserProfile);

void ProfileAvatarItem::InitData(int avatarIndex) {
  currentIndex = avatarIndex;
  UserResourceManager::GetAvatarProfileSetting(avatarIndex, {this, [this](SpritePtr picture) {
                                                               if (picture) imgAvt->SetSprite(picture);
                                                             }});
  node().SetActive(true);
}

void UIUserProfile::InitEvents() {
  btnOke->AddListener({this, &UIUserProfile::OnClickBtnOke});
  // Stands in for btnOke while the name is invalid. It has the same listener, so that a tap brings
  // the error box.
  btnOkeDis->AddListener({this, &UIUserProfile::OnClickBtnOke});
  btnLogin->AddListener({this, &UIUserProfile::OnClickBtnConnect});
  inputName->onChange.Add({this, &UIUserProfile::OnValidInputField});
  InitUserData();
  EventManager::Subscribe(this, &UIUserProfile::OnLoginEvent);
  EventManager::Subscribe(this, &UIUserProfile::OnServerChooseData);
}

void UIUserProfile::InitUserData() {
  // Set before the field is filled, since ShowBtnOke below compares the field with it.
  startName_ = DataLoginUtils::SyncFullName();
  startChecked_ = DataLoginUtils::AvatarId();
  inputName->limit = 0;  // a name from the social network may be longer
  inputName->SetText(GameUtils::NeedChangeName() ? "" : startName_);
  inputName->limit = TableGlobal::Get().maxTextName;
  ShowBtnOke();
  UIUtils::Destroy(parentAvt.Get());
  listAvtItem_.clear();
  bool isSocial = DataLoginUtils::SyncLoginType() == LOGIN_TYPE::FACEBOOK;
  btnLogin->node().SetActive(!isSocial);
  // The last picture of the table is not for choosing.
  int count = static_cast<int>(TableUserAvatar::Get().data.size()) - 1;
  // With ten pictures in the table a guest is offered 0 to 8, and a Facebook player also -1.
  for (int index = isSocial ? -1 : 0; index < count; ++index) AddAvatar(index);
  // Who still has to choose a name may start on a random picture. startChecked_ keeps the old one,
  // so a different picture counts as a change in OnClickBtnOke.
  bool isRandom = GameUtils::NeedChangeName() && !GameUtils::HasKeyRandomAvatar() && !listAvtItem_.empty();
  OnClickUse(isRandom
                 ? listAvtItem_[static_cast<size_t>(Random::Range(0, static_cast<int>(listAvtItem_.size())))]
                       ->currentIndex
                 : startChecked_);
}

void UIUserProfile::AddAvatar(int index) {
  ProfileAvatarItem* item = World::Instantiate(prefabAvatar.Get(), parentAvt.Get());
  item->InitData(index);
  item->btnUse->AddListener({this, [this, index] { OnClickUse(index); }});
  listAvtItem_.push_back(item);
}

void UIUserProfile::OnClickUse(int index) {
  currentChecked_ = index;
  // If the index is not on offer no mark is shown, but currentChecked_ holds it all the same, so a
  // saved picture outside the list still counts as unchanged.
  for (const auto& item : listAvtItem_) item->objCheck->SetActive(item->currentIndex == index);
}

// --- the name

void UIUserProfile::OnValidInputField(std::string typed) {
  // The starting name is left as it is, even where Clean would alter it.
  if (typed != startName_) inputName->SetText(PlayerText::Clean(typed));
  ShowBtnOke();
}

void UIUserProfile::ShowBtnOke() {
  btnOke->node().SetActive(!IsInvalidInputField());
  btnOkeDis->node().SetActive(IsInvalidInputField());
}

bool UIUserProfile::IsInvalidInputField() const {
  const std::string& name = inputName->GetText();
  // The name that the player already has passes whatever its length. A new one must fit the limits
  // and hold more than spaces.
  if (!name.empty() && name == startName_) return false;
  return !PlayerText::IsValid(name, TableGlobal::Get().minTextName, TableGlobal::Get().maxTextName) ||
         name.find_first_not_of(' ') == name.npos;
}

// Takes away the close button and the tap outside, so that the popup is left by way of a valid
// name.
void UIUserProfile::ForceChangeName() {
  txtTitle->SetTerm("Profile/choose");
  btnClose->node().SetActive(false);
  btnOutSide->interactable = false;
}

bool UIUserProfile::AskForName(Action<> onHide) {
  // Here no popup opens and onHide is not run, so a caller that gets false must go on by itself.
  if (!GameUtils::NeedChangeName()) return false;
  Popups::Open<UIUserProfile>([](UIUserProfile& popup) { popup.ForceChangeName(); }, std::move(onHide));
  return true;
}

void UIUserProfile::OnClickBtnOke() {
  if (IsInvalidInputField()) {
    MessageBoxData box;
    box.title = "title_profile_error";
    box.message = "content_profile_error";
    box.yesText = "btn_ok";
    return UIUtils::ShowMsgBox(box);
  }
  const std::string& name = inputName->GetText();
  // A name that stays the same is not tested again.
  if (name != startName_ && !CanBeShown(name))
    return TipText::Create(&inputName->text->node(), TipDirection::Up, "Social/chat_not_shown");
  // With neither value changed there is nothing to send; the name is just marked as chosen.
  if (name != startName_ || currentChecked_ != startChecked_) return UserChangeByAPI();
  ProfileChange::SetNameChosen();
  OnClickBtnClose();
}

// Without a connection, or on one that hangs, it is sent later, of which the player need not know.
void UIUserProfile::UserChangeByAPI() {
  static constexpr const char* kIndicator = "profile";
  constexpr float kPatience = 5;
  // A copy, as the field may have changed by the time the answer comes.
  std::string name = inputName->GetText();
  // For a failed request, and for one that outlasts the indicator's five seconds. The change takes
  // effect here at once, as if the server had it.
  Action<> keep(this, [this, name] {
    ProfileChange::KeepForLater(name, currentChecked_);
    Apply(name);
  });
  UIUtils::ShowLoadIndicator(kPatience, keep, kIndicator);
  APIHandler::Instance().Send(
      APIUserChangeProfile(name, currentChecked_, DataLoginUtils::FaceBookAvatarUrl()),
      {this,
       [this, name](const APIResultBase& reply) {
         UIUtils::HideLoadIndicator(kIndicator);
         OnChanged(name, reply);
       }},
      {.onFailed = {this, [keep](int64_t, const std::string&) {
                      UIUtils::HideLoadIndicator(kIndicator);
                      keep();
                    }}});
}

void UIUserProfile::OnChanged(const std::string& name, const APIResultBase& reply) {
  // A refusal applies nothing and leaves the popup open, with the player's entries still in it.
  if (!reply.IsSucessRequest()) return UIUtils::UnExpectedErrorNotice();
  ProfileChange::ForgetKept();  // an older change must not come after this one
  Apply(name);
}

void UIUserProfile::Apply(const std::string& name) {
  ProfileChange::Apply(name, currentChecked_);
  OnClickBtnClose();
}

// --- the account

void UIUserProfile::OnClickBtnConnect() {
  if (!GameUtils::HasInternet()) return UIUtils::NoInternetConnection();
  APIServerManager::Instance().LoginFaceBook();
}

// A login whose result says WasPlayedElsewhere leaves the form alone; it is then filled anew when
// a ServerChooseDataEvent comes with chooseLocal.
void UIUserProfile::OnLoginEvent(ServerLoginEvent event) {
  if (event.loginFacebook && event.result && !event.result->WasPlayedElsewhere()) InitUserData();
}

void UIUserProfile::OnServerChooseData(ServerChooseDataEvent event) {
  if (event.chooseLocal) InitUserData();
}
