#include "client/story/scenario/ScenarioStageCaption.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

void ScenarioStageCaption::Play(const std::string& key) {
    stopTasks();
    isWhole = false;
    start(Fade(key));
}

Task<> ScenarioStageCaption::Fade(std::string key) {
    setText(label, localized("Text_Scenario_" + key));
    const auto setAlpha = [this](float alpha) {
        if (Area* own = object().component<Area>()) own->setAlpha(alpha);
    };
    for (float remaining = FadeTime; remaining > 0 && !isWhole;) {
        remaining -= frameTime();
        setAlpha(1 - std::max(0.0f, remaining) / FadeTime);
        co_await nextFrame();
    }
    setAlpha(1);
    for (float remaining = TimeLength; remaining > 0; remaining -= frameTime()) co_await nextFrame();
    for (float remaining = FadeTime; remaining > 0;) {
        remaining -= frameTime();
        setAlpha(std::max(0.0f, remaining) / FadeTime);
        co_await nextFrame();
    }
    setAlpha(0);
    object().hide();
}

REGISTER(ScenarioStageCaption, Component) { FIELDS(label, FadeTime, TimeLength); }

} // namespace game
