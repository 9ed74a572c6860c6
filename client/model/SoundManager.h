#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Task.h"
#include "engine/sound/SoundClip.h"

namespace engine {
class SoundSource;
}

namespace game {

// Music, one piece at a time, and the sounds of battles and stories. Those of the screens are UISoundManager's.
class SoundManager : public Service {
public:
    static SoundManager& Instance(); // outlives scenes

    // What is playing fades out first.
    void PlayBGM(Ref<SoundClip> clip, float original_volume = 1, bool bLooping = true);
    void StopBGM();

    void PlaySound(Ref<SoundClip> clip, Vector3 position, float volume = 1, bool b2DSound = false);
    // On an object, where it goes. None when nothing can be heard.
    Ref<SoundSource> PlaySound(Ref<SoundClip> clip, Object& object, float volume, bool bLooping);
    void StopSound(Ref<SoundSource> source);

    // Kept on this device.
    static float BGMVolume();
    static float SFXVolume();
    static bool BGMMute();
    static bool SFXMute();
    void SetBGMVolume(float volume);
    void SetSFXVolume(float volume);
    void SetBGMMute(bool on);
    void SetSFXMute(bool on);

private:
    struct Attached {
        Ref<SoundSource> source;
        float volume; // before the player's own
    };
    Task<> PlayMusic(Ref<SoundClip> clip, float original_volume, bool bLooping);
    Task<> StopMusic();
    Running<> FadeOut(); // joins one that runs
    void UpdateVolume();

    Ref<SoundSource> music;
    float original_volume = 1;
    Running<> fade;
    std::vector<Attached> sources;
};

} // namespace game
