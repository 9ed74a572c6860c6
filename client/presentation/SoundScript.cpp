#include "client/presentation/SoundScript.h"

#include "client/presentation/SoundManager.h"
#include "engine/core/Object.h"
#include "engine/sound/SoundSource.h"

namespace game {

void SoundScript::onStarted() {
    bStarted = true;
    Play();
}

// The first time, onStarted plays the sound: onEnabled can run inside the call that clones a template, where the sound
// manager must not be used.
void SoundScript::onEnabled() {
    if (bStarted) Play();
}

// A loop that could not begin because sounds were muted begins as soon as the player unmutes them.
void SoundScript::onFrame() {
    if (Looping && Clip && !loop) Play();
}

void SoundScript::Play() {
    if (Looping) {
        SoundManager::Instance().StopSound(loop);
        loop = SoundManager::Instance().PlaySound(Clip, object(), Volume, true);
        if (loop) loop->positioned = !Everywhere;
    } else SoundManager::Instance().PlaySound(Clip, transform().position(), Volume, Everywhere);
}

REGISTER(SoundScript, Component) {
    FIELDS(Clip, Looping, Volume, Everywhere);
    OPERATIONS(Play);
}

} // namespace game
