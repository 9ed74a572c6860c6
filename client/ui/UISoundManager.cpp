/*
 * Plays interface sounds at a loudness made of the player's volume, the mute setting and the
 * caller's volume. Sounds at a position are started and then left alone. Sounds at an object get a
 * SoundSource that is remembered in `sources`, so that UpdateVolume can adjust it when a setting
 * changes.
 */
#include "client/ui/UISoundManager.h"

#include <algorithm>
#include <vector>

#include "client/settings/PlayerPrefsScript.h"
#include "engine/base/Log.h"
#include "engine/core/Object.h"
#include "engine/draw/Camera.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundSource.h"
#include "engine/store/Content.h"
#include "engine/widgets/Button.h"

namespace game {

static constexpr float MinDistance = 1, MaxDistance = 20;

struct SoundSourceInfo {
    // Becomes null when the source is destroyed; PlaySound then uses the entry again.
    Ref<SoundSource> source;
    float volume; // before the player's volume is applied
};
static std::vector<SoundSourceInfo> sources;

static float realUIVolume() { return UISoundManager::UIVoluemMute() ? 0 : UISoundManager::UIVolume(); }

static void UpdateVolume() {
    // Starts from the stored volume each time, so repeated changes do not add up: 0.5 at a
    // player's volume of 0.8 gives 0.4, and at 0.2 it gives 0.1.
    for (auto& info : sources)
        with(info.source, [&](SoundSource& source) { source.volume = info.volume * realUIVolume(); });
}

float UISoundManager::UIVolume() { return PlayerPrefsScript::GetFloat("UIVolume", 1); }
void UISoundManager::SetUIVolume(float volume) {
    PlayerPrefsScript::SetFloat("UIVolume", volume);
    UpdateVolume();
}
bool UISoundManager::UIVoluemMute() { return PlayerPrefsScript::GetInt("UIVolumeMute") == 1; }
void UISoundManager::SetUIVoluemMute(bool on) {
    PlayerPrefsScript::SetInt("UIVolumeMute", on ? 1 : 0);
    UpdateVolume();
}

static SoundClip* clipOf(UISoundManager::UISOUNDKEY key) {
    auto* clip = static_cast<SoundClip*>(findAsset(SoundClip::kind, "ui/" + enumText(key)));
    if (!clip) log::warning("Not found ui sound! {0}", enumText(key));
    return clip;
}

void UISoundManager::PlaySound(UISOUNDKEY key, Vector3 pos, float volume) {
    const float heard = realUIVolume() * volume;
    // A silent sound is not even looked up, so a muted game logs no warnings about lacking clips.
    SoundClip* clip = heard != 0 ? clipOf(key) : nullptr;
    if (!clip) return;
    if (pos == Vector3() && MainCamera && MainCamera->object().isActive()) pos = MainCamera->transform().position();
    // The position is still zero if there is no active camera, or if the camera itself is at the
    // origin.
    if (pos == Vector3()) Sound::play(clip, heard);
    else Sound::playAt(pos, clip, heard, MinDistance, MaxDistance);
}

// The result is the index of the sound's entry in `sources`. While muted, no source is added, so
// unmuting later does not bring the sound back.
int UISoundManager::PlaySound(UISOUNDKEY key, Object& object, float volume) {
    const float heard = realUIVolume();
    SoundClip* clip = heard != 0 ? clipOf(key) : nullptr;
    if (!clip) return -1;
    SoundSource& source = object.add<SoundSource>();
    source.clip = clip;
    source.volume = heard * volume;
    source.positioned = true;
    source.minimumDistance = MinDistance;
    source.maximumDistance = MaxDistance;
    source.Play();
    auto free = std::find_if(sources.begin(), sources.end(), [](auto& info) { return !info.source; });
    // The iterator must be replaced, since growing the vector invalidates the old one.
    if (free == sources.end()) free = sources.emplace(free);
    *free = {source, volume};
    return static_cast<int>(free - sources.begin());
}

// Plays the sound that a button names in its template, for example sound=UI_BtTouch.
static void playButtonSound(const std::string& name) {
    if (auto key = tryEnum<UISoundManager::UISOUNDKEY>(name)) UISoundManager::PlaySound(*key);
    else log::warning("Not found ui sound! {0}", name);
}
// The comma expression installs the handler while static objects are initialised; the bool merely
// gives it a place to run.
[[maybe_unused]] static const bool playsButtons = (Button::playSound = playButtonSound, true);

} // namespace game
