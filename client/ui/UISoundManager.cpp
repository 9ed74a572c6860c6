#include "client/ui/UISoundManager.h"

#include "client/settings/PlayerPrefsScript.h"
#include "engine/base/Log.h"
#include "engine/sound/Sound.h"
#include "engine/store/Content.h"
#include "engine/widgets/Button.h"

namespace game {

float UISoundManager::UIVolume() { return PlayerPrefsScript::GetFloat("UIVolume", 1); }

void UISoundManager::SetUIVolume(float volume) { PlayerPrefsScript::SetFloat("UIVolume", volume); }

bool UISoundManager::UIVoluemMute() { return PlayerPrefsScript::GetInt("UIVolumeMute") == 1; }

void UISoundManager::SetUIVoluemMute(bool on) { PlayerPrefsScript::SetInt("UIVolumeMute", on ? 1 : 0); }

void UISoundManager::PlaySound(UISOUNDKEY key, float volume) {
    const float heard = UIVoluemMute() ? 0 : UIVolume() * volume;
    if (heard == 0) return;
    if (auto* clip = static_cast<SoundClip*>(findAsset(SoundClip::kind, "ui/" + enumText(key))))
        Sound::play(clip, heard);
    else log::warning("Not found ui sound! {0}", enumText(key));
}

// Buttons of templates name their sound: sound=UI_BtTouch
static void playButtonSound(const std::string& name) {
    if (auto key = tryEnum<UISoundManager::UISOUNDKEY>(name)) UISoundManager::PlaySound(*key);
    else log::warning("Not found ui sound! {0}", name);
}
[[maybe_unused]] static const bool playsButtons = (Button::playSound = playButtonSound, true);

} // namespace game
