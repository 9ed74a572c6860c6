#include "client/model/SoundScripts.h"

#include "client/model/SoundManager.h"
#include "engine/core/Object.h"

namespace game {

void BGMScript::Play() {
    if (Clip) SoundManager::Instance().PlayBGM(Clip, Volume, Looping);
}

void SoundScript::Play() {
    if (Looping) SoundManager::Instance().PlaySound(Clip, object(), Volume, true);
    else SoundManager::Instance().PlaySound(Clip, transform().position(), Volume);
}

static Ref<SoundClip> numbered(const std::vector<Ref<SoundClip>>& clips, int index) {
    return index >= 0 && index < static_cast<int>(clips.size()) ? clips[static_cast<size_t>(index)] : nullptr;
}
void SoundOneshot::PlaySound(int index) {
    SoundManager::Instance().PlaySound(numbered(audioClips, index), transform().position());
}
void KVSoundPlay::OnPlaySound(int clip_idx) {
    SoundManager::Instance().PlaySound(numbered(sounds, clip_idx), {}, 1, true);
}

REGISTER(BGMScript, Component) {
    FIELDS(Clip, Looping, Volume);
    OPERATIONS(Play);
}
REGISTER(SoundScript, Component) {
    FIELDS(Clip, Looping, Volume);
    OPERATIONS(Play);
}
REGISTER(SoundOneshot, Component) {
    FIELDS(audioClips);
    OPERATIONS(PlaySound);
}
REGISTER(KVSoundPlay, Component) {
    FIELDS(sounds);
    OPERATIONS(OnPlaySound);
}

} // namespace game
