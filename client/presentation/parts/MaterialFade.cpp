#include "client/presentation/parts/MaterialFade.h"

#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/SkinRenderer.h"
#include "engine/draw/TrailRenderer.h"

namespace game {

void MaterialFade::onStarted() {
    auto gather = [this](auto renderers) {
        for (auto* renderer : renderers)
            for (Material* material : renderer->ownMaterials())
                if (material && material->has("_Color")) materials.push_back({material, material->color()});
    };
    gather(object().allBelow<ParticleSystem>(Hidden::Include));
    gather(object().allBelow<TrailRenderer>(Hidden::Include));
    gather(object().allBelow<MeshRenderer>(Hidden::Include));
    gather(object().allBelow<SkinRenderer>(Hidden::Include));
}

void MaterialFade::onEnabled() {
    if (isPlayOnAwake) Play();
}

void MaterialFade::Play() {
    state = STATE::START;
    isPlaying = true;
    startTime = gameTime();
}

void MaterialFade::Stop() {
    state = STATE::STOP;
    startTime = gameTime();
}

float MaterialFade::Passed(float of) const { return of > 0 ? static_cast<float>(gameTime() - startTime) / of : 1; }

void MaterialFade::onFrame() {
    if (!isPlaying || state == STATE::IDLE || state == STATE::END) return;
    float level = 1;
    if (state == STATE::START) {
        level = Passed(start_durationTime);
        if (level < 1) return Write(level);
        level = 1;
        if (isWaitStopMessage) state = STATE::IDLE;
        else Stop();
    }
    if (state == STATE::STOP) {
        level = 1 - Passed(end_durationTime);
        if (level <= 0) {
            level = 0;
            state = STATE::END;
            isPlaying = false;
            if (isAutoDestruction) object().destroy();
        }
    }
    Write(level);
}

void MaterialFade::Write(float level) const {
    if (fade_type == FADE_TYPE::NONE) return;
    const float color = fade_type == FADE_TYPE::ALPHA ? 1 : level, alpha = fade_type == FADE_TYPE::RGB ? 1 : level;
    for (auto& [material, original] : materials)
        if (material) material->setColor(original * Color{color, color, color, alpha});
}

REGISTER(MaterialFade, ObjectAnimator) {
    FIELDS(fade_type, start_durationTime, end_durationTime, isWaitStopMessage, isAutoDestruction);
}

} // namespace game
