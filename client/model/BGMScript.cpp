#include "client/model/BGMScript.h"

#include "client/model/SoundManager.h"

namespace game {

void BGMScript::Play() {
    if (Clip) SoundManager::Instance().PlayBGM(Clip, Volume, Looping);
}

REGISTER(BGMScript, Component) {
    FIELDS(Clip, Looping, Volume);
    OPERATIONS(Play);
}

} // namespace game
