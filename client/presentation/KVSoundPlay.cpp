/*
 * Plays a sound from a component's list by its index.
 */
#include "client/presentation/KVSoundPlay.h"

#include "client/presentation/SoundManager.h"

namespace game {

// Gives null for an index outside the list: with three clips, -1 and 3 both give null.
static Ref<SoundClip> numbered(const std::vector<Ref<SoundClip>>& clips, int index) {
    return index >= 0 && index < static_cast<int>(clips.size()) ? clips[static_cast<size_t>(index)] : nullptr;
}

void KVSoundPlay::OnPlaySound(int clip_idx) {
    SoundManager::Instance().PlaySound(numbered(sounds, clip_idx), {}, 1, true);
}

REGISTER(KVSoundPlay, Component) {
    FIELDS(sounds);
    OPERATIONS(OnPlaySound);
}

} // namespace game
