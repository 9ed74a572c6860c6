#include "client/story/clips/ScenarioEmoticonControllor.h"

#include "engine/base/Number.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/draw/ObjectRenderer.h"

namespace game {

void ScenarioEmoticonControllor::onStarted() { start(Live()); }

Task<> ScenarioEmoticonControllor::Live() {
    const float half = Time / 2;
    for (float t = 0; t <= Time; t += frameTime()) {
        auto* picture = object().below<ObjectRenderer>();
        if (Material* material = picture && t >= half ? picture->ownMaterial() : nullptr)
            material->setColor(material->color().withAlpha(1 - clamp01((t - half) / half)));
        co_await nextFrame();
    }
    object().destroy();
}

REGISTER(ScenarioEmoticonControllor, Component) { FIELDS(Time); }

} // namespace game
