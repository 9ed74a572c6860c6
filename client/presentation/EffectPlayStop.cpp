/*
 * Fades meshes by setting their _Color to a grey level in each frame of a fade. A fade starts with
 * Begin or with a playFlag that is set beforehand. It ends in onFrame, which resets playFlag.
 */
#include "client/presentation/EffectPlayStop.h"

#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/draw/MeshRenderer.h"

namespace game {

void EffectPlayStop::onCreated() {
    for (auto* renderer : object().allBelow<MeshRenderer>()) meshs.emplace_back(renderer);
}

void EffectPlayStop::onStarted() {
    // A startTime other than 0 means that Begin has already run, and its start must stand.
    if (playFlag != PLAY_FLAG::NONE && startTime == 0) startTime = gameTime();
}

void EffectPlayStop::Begin(PLAY_FLAG flag) {
    playFlag = flag;
    startTime = gameTime();
    onFrame();
}

void EffectPlayStop::onFrame() {
    if (playFlag == PLAY_FLAG::NONE) return;
    const bool appears = playFlag == PLAY_FLAG::PLAY;
    // With speed = 2, half a second gives 0.25: the light is 0.25 for PLAY and 0.75 for STOP. A
    // speed of 0 gives 2, which ends the fade at once.
    const float passed = speed > 0 ? (gameTime() - startTime) / speed : 2;
    const bool isOver = passed > 1;
    const float light = isOver ? (appears ? 1.0f : 0.0f) : appears ? passed : 1 - passed;
    for (auto& renderer : meshs)
        if (renderer)
            for (Material* material : renderer->ownMaterials()) material->set("_Color", Color{light, light, light, 1});
    if (!isOver) return;
    playFlag = PLAY_FLAG::NONE;
    if (!appears) object().hide();
}

REGISTER(EffectPlayStop, Component) {
    FIELDS(speed, playFlag);
    OPERATIONS(Play, Stop);
}

} // namespace game
