#include "client/presentation/BGMScript.h"

#include "client/presentation/SoundManager.h"

namespace game {

void BGMScript::onStarted() {
    bStarted = true;
    Play();
}

// The first time, onStarted plays the music: onEnabled can run inside the call that clones a template, where the sound
// manager must not be used.
void BGMScript::onEnabled() {
    if (bStarted) Play();
}

void BGMScript::Play() {
    if (Clip) SoundManager::Instance().PlayBGM(Clip, Volume, Looping);
}

REGISTER(BGMScript, Component) {
    FIELDS(Clip, Looping, Volume);
    OPERATIONS(Play);
}

} // namespace game
