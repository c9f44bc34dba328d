/*
 * Shows and changes sound, music and language. The switches write straight to the audio settings
 * and the language button to I18nManager, so there is no separate step to save.
 */
#include "game/server/UISetting.h"

#include "engine/device/Device.h"
#include "game/core/AudioManager.h"
#include "game/core/GameUtils.h"
#include "game/core/I18nManager.h"

COMPONENT(UISetting);

void UISetting::OnShow() {
  UIPopup::OnShow();
  // Any volume above 0 shows as on. The switches write only 0 or 1, so 0.4 turned off and on again
  // becomes 1.
  btnSound->SetIsOn(AudioConstant::GetSoundVolume() > 0);
  btnMusic->SetIsOn(AudioConstant::GetMusicVolume() > 0);
  txtVersion->SetText(Device::Info().appVersion);
  ShowLanguage();
}

void UISetting::InitEvents() {
  btnSound->onChange.Add({this, &UISetting::OnSound});
  btnMusic->onChange.Add({this, &UISetting::OnMusic});
  btnLanguage->AddListener({this, &UISetting::OnClickBtnLanguage});
}

void UISetting::OnSound(bool isOn) { AudioConstant::SetSoundVolume(isOn ? 1 : 0); }

void UISetting::OnMusic(bool isOn) {
  AudioConstant::SetMusicVolume(isOn ? 1 : 0);
  // The scene decides which track to start or stop, as the map and a level have their own.
  const char* music = GameUtils::InSceneGamePlay() ? AudioConstant::Bg_Gameplay : AudioConstant::Bg_Map;
  isOn ? AudioManager::Instance().PlayAudio(music) : AudioManager::Instance().StopSingleAudio(music);
}

void UISetting::OnClickBtnLanguage() {
  I18nManager& texts = I18nManager::Instance();
  // Switches between two languages; from any other than English it goes to English.
  texts.ChangeLanguage(texts.GetCurrentLanguage() == "English" ? "Vietnamese" : "English");
  ShowLanguage();
}

// Sets a term to be looked up, not the text itself. Any language but English is shown as
// Vietnamese.
void UISetting::ShowLanguage() {
  txtLanguage->SetTerm(I18nManager::Instance().GetCurrentLanguage() == "English" ? "language_english"
                                                                                 : "language_vietnamese");
}
