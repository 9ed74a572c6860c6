#pragma once

#include <map>
#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Task.h"
#include "engine/sound/SoundClip.h"

namespace engine {
class SoundSource;
}

namespace game {

// Plays the music, one piece at a time, and the sounds of battles and stories. UISoundManager plays the sounds of the
// user interface.
class SoundManager : public Service {
public:
    static SoundManager& Instance(); // created at the first call; outlives scenes

    // Music that is playing fades out first. original_volume is multiplied with the volume that the player has chosen.
    void PlayBGM(Ref<SoundClip> clip, float original_volume = 1, bool bLooping = true);
    void StopBGM(); // fades out
    const SoundClip* Music() const; // the clip that is playing, or null

    void PlaySound(Ref<SoundClip> clip, Vector3 position, float volume = 1, bool b2DSound = false);
    // Plays a sound that moves with an object. Returns null without a clip, or if the player has switched sounds off.
    Ref<SoundSource> PlaySound(Ref<SoundClip> clip, Object& object, float volume, bool bLooping);
    void StopSound(Ref<SoundSource> source);

    // The player's settings, which are stored on the device.
    static float BGMVolume();
    static float SFXVolume();
    static bool BGMMute();
    static bool SFXMute();
    void SetBGMVolume(float volume);
    void SetSFXVolume(float volume);
    void SetBGMMute(bool on);
    void SetSFXMute(bool on);

private:
    struct SoundSourceInfo {
        Ref<SoundSource> source;
        float volume; // before the player's volume is applied
    };
    Task<> PlayMusic(Ref<SoundClip> clip, float original_volume, bool bLooping);
    Task<> StopMusic();
    Running<> FadeOut(); // fades the music out; returns the fade that is running already, if there is one
    void UpdateVolume();
    void UpdateMusicVolume();
    bool MayBegin(const SoundClip& clip);

    Ref<SoundSource> music;
    float original_volume = 1;
    float fadeLevel = 1; // sinks to 0 while the music fades out
    Running<> fade;
    std::vector<SoundSourceInfo> sources;
    std::map<std::string, double> lastPlayed; // real time, by the name of the sound
};

} // namespace game
