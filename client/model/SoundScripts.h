#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/sound/SoundClip.h"

namespace game {

// What scenes, templates and animations play by themselves.

class BGMScript : public Component { // music, each time it is shown
public:
    Ref<SoundClip> Clip;
    bool Looping = true;
    float Volume = 1;

    void Play();
    void onEnabled() override { Play(); }
};

class SoundScript : public Component { // a sound, each time it is shown
public:
    Ref<SoundClip> Clip;
    bool Looping = false;
    float Volume = 1;

    void Play();
    void onEnabled() override { Play(); }
};

class SoundOneshot : public Component { // sounds by number, heard from its object
public:
    std::vector<Ref<SoundClip>> audioClips;
    void PlaySound(int index);
};

class KVSoundPlay : public Component { // sounds by number, heard from everywhere
public:
    std::vector<Ref<SoundClip>> sounds;
    void OnPlaySound(int clip_idx);
};

} // namespace game
