/*
 * Keeps the two volumes in SettingsStore; without a saved value, sound reads as 1 and music as
 * 0.5.
 */
#include "game/core/device/AudioConstant.h"

#include <algorithm>

#include "engine/data/SettingsStore.h"

float AudioConstant::GetSoundVolume() { return SettingsStore::GetFloat(KeySound, 1); }
float AudioConstant::GetMusicVolume() { return SettingsStore::GetFloat(KeyMusic, 0.5f); }
void AudioConstant::SetSoundVolume(float value) {
  // Clamped before saving: 1.3 is stored as 1.
  SettingsStore::SetFloat(KeySound, std::clamp(value, 0.f, 1.f));
}
void AudioConstant::SetMusicVolume(float value) {
  SettingsStore::SetFloat(KeyMusic, std::clamp(value, 0.f, 1.f));
}
