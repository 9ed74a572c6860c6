/*
 * Turns an index into a clip and hands it to the shared sound manager together with the object's
 * world position.
 */
#include "client/presentation/SoundOneshot.h"

#include "client/presentation/SoundManager.h"
#include "engine/core/Object.h"

namespace game {

// An index below 0 or past the end gives null instead of reading outside the list.
static Ref<SoundClip> numbered(const std::vector<Ref<SoundClip>>& clips, int index) {
    return index >= 0 && index < static_cast<int>(clips.size()) ? clips[static_cast<size_t>(index)] : nullptr;
}

void SoundOneshot::PlaySound(int index) {
    SoundManager::Instance().PlaySound(numbered(audioClips, index), transform().position());
}

REGISTER(SoundOneshot, Component) {
    FIELDS(audioClips);
    OPERATIONS(PlaySound);
}

} // namespace game
