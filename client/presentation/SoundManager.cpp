/*
 * Plays one piece of music through a lasting source, and sounds either as one-shots or as sources
 * attached to objects. The player's volumes and mutes are read from PlayerPrefsScript whenever a
 * volume is computed, so each setter stores its value first and then calls UpdateVolume to apply
 * it to what is playing. Music changes run as tasks: PlayMusic waits for the shared fade before it
 * replaces the clip.
 */
#include "client/presentation/SoundManager.h"

#include <algorithm>

#include "client/settings/PlayerPrefsScript.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundSource.h"

namespace game {

// Metres. Sounds have their full volume up to MinDistance, and are silent from MaxDistance on.
static constexpr float MinDistance = 12, MaxDistance = 18.5f;
// Used for the fade when stepLength() isn't above 0. A step of 0 would leave fadeLevel unchanged,
// and StopMusic would loop on.
static constexpr float ordinaryStep = 0.02f;

SoundManager& SoundManager::Instance() {
    static Ref<SoundManager> instance;
    if (!instance) {
        Object& object = World::make("SoundManagerObject");
        object.keep();
        instance = object.add<SoundManager>();
        instance->music = object.add<SoundSource>();
    }
    return *instance;
}

// ---- Volumes ----

float SoundManager::BGMVolume() { return PlayerPrefsScript::GetFloat("BGM", 0.45f); }
float SoundManager::SFXVolume() { return PlayerPrefsScript::GetFloat("SFX", 1); }
bool SoundManager::BGMMute() { return PlayerPrefsScript::GetInt("BGMMute") == 1; }
bool SoundManager::SFXMute() { return PlayerPrefsScript::GetInt("SFXMute") == 1; }
// Muting leaves the stored volume alone, so unmuting brings the old level back.
static float realBGMVolume() { return SoundManager::BGMMute() ? 0 : SoundManager::BGMVolume(); }
static float realSFXVolume() { return SoundManager::SFXMute() ? 0 : SoundManager::SFXVolume(); }

void SoundManager::SetBGMVolume(float volume) {
    PlayerPrefsScript::SetFloat("BGM", volume);
    UpdateVolume();
}
void SoundManager::SetSFXVolume(float volume) {
    PlayerPrefsScript::SetFloat("SFX", volume);
    UpdateVolume();
}
void SoundManager::SetBGMMute(bool on) {
    PlayerPrefsScript::SetInt("BGMMute", on ? 1 : 0);
    UpdateVolume();
}
void SoundManager::SetSFXMute(bool on) {
    PlayerPrefsScript::SetInt("SFXMute", on ? 1 : 0);
    UpdateVolume();
}

// With a player's volume of 0.45, an original_volume of 1 and a fade that is half done, the source
// gets 0.225. Because fadeLevel is a factor here, changing the settings during a fade doesn't undo
// it.
void SoundManager::UpdateMusicVolume() { music->volume = realBGMVolume() * original_volume * fadeLevel; }
void SoundManager::UpdateVolume() {
    UpdateMusicVolume();
    for (auto& attached : sources)
        with(attached.source, [&](SoundSource& source) { source.volume = realSFXVolume() * attached.volume; });
}

// ---- Music ----

void SoundManager::PlayBGM(Ref<SoundClip> clip, float original_volume, bool bLooping) {
    if (!clip) {
        log::warning("PlayBGM: no clip");
        return;
    }
    log::info("PlayBGM: {0}", clip->name());
    start(PlayMusic(clip, original_volume, bLooping));
}

void SoundManager::StopBGM() {
    log::info("StopBGM");
    FadeOut();
}

// During a fade this is still the old piece, since the clip changes only afterwards.
const SoundClip* SoundManager::Music() const { return music->isPlaying() ? music->clip.get() : nullptr; }

Running<> SoundManager::FadeOut() {
    // A second StopMusic beside the first would lower fadeLevel twice per frame, so callers share
    // the running one.
    if (!fade.isRunning()) fade = start(StopMusic());
    return fade;
}

Task<> SoundManager::PlayMusic(Ref<SoundClip> clip, float original_volume, bool bLooping) {
    co_await FadeOut();
    // Set only after the fade, or the old piece would jump to the new piece's volume.
    this->original_volume = original_volume;
    fadeLevel = 1;
    music->clip = clip;
    UpdateMusicVolume();
    music->looping = bLooping;
    log::info("PlayMusic {0}", clip ? clip->name() : "null");
    music->Play();
}

Task<> SoundManager::StopMusic() {
    if (!music->isPlaying()) co_return;
    // Muted music already has volume 0, so it stops without waiting.
    while (music->volume > 0) { // the fade takes a second
        // A slow frame counts as one physics step, so that a stutter doesn't cut the music off.
        const float step = std::min(stepLength() > 0 ? stepLength() : ordinaryStep, realFrameTime());
        fadeLevel = clamp01(fadeLevel - step);
        UpdateMusicVolume();
        co_await nextFrame();
    }
    log::info("StopMusic {0}", music->clip ? music->clip->name() : "null");
    music->Stop();
    music->clip = nullptr;
}

// ---- Sounds ----

// Returns false if the same sound has just begun: two at once would only be louder.
bool SoundManager::MayBegin(const SoundClip& clip) {
    constexpr double apart = 0.07;
    // A new name starts at -1, so a sound at time 0 passes: 0 - (-1) is more than 0.07.
    double& last = lastPlayed.try_emplace(clip.name(), -1).first->second;
    if (realTime() - last < apart) return false;
    // Refused attempts don't count: after a start at 1.00, one at 1.05 is refused, but one at 1.08
    // plays.
    last = realTime();
    return true;
}

void SoundManager::PlaySound(Ref<SoundClip> clip, Vector3 position, float volume, bool b2DSound) {
    const float heard = realSFXVolume() * volume;
    // MayBegin comes last because it needs a clip and records the time, which a silent sound must
    // not do.
    if (!clip || heard == 0 || !MayBegin(*clip)) return;
    if (b2DSound) Sound::play(clip, heard);
    else Sound::playAt(position, clip, heard, MinDistance, MaxDistance);
}

Ref<SoundSource> SoundManager::PlaySound(Ref<SoundClip> clip, Object& object, float volume, bool bLooping) {
    if (!clip || realSFXVolume() == 0) return nullptr;
    SoundSource& source = object.add<SoundSource>();
    source.clip = clip;
    source.volume = realSFXVolume() * volume;
    source.looping = bLooping;
    source.positioned = true;
    source.minimumDistance = MinDistance;
    source.maximumDistance = MaxDistance;
    source.Play();
    // Drops entries whose source is gone, so that the list doesn't keep growing.
    std::erase_if(sources, [](auto& attached) { return !attached.source; });
    // Keeps the volume without the player's factor, so that UpdateVolume can compute it afresh:
    // 0.5 gives 0.4 at a setting of 0.8, and 0.2 at 0.4.
    sources.push_back({source, volume});
    return source;
}

void SoundManager::StopSound(Ref<SoundSource> source) {
    // The entry in sources stays until the next attached sound clears it out.
    with(source, [](SoundSource& playing) { playing.remove(); });
}

} // namespace game
